using System.Numerics;
using static Zorvane.MenuParts;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>
/// The show room's little theatre. The main camera draws the painted backdrop, the podium and the model; the UI camera
/// draws the curtains over them. This component keeps the 3D stage in step with the UI in a window of any shape.
/// </summary>
public sealed class ShowRoomStage : Component
{
    /// <summary>The UI units that a world unit covers on the podium.</summary>
    const float UnitsPerMetre = 120;

    const float CameraDistance = 7;
    const float CameraPitch = 14;

    /// <summary>The height above the podium of the point in the centre of the screen.</summary>
    const float FocusHeight = 0.45f;

    /// <summary>The object layer of what the pictures of the chosen models leave out.</summary>
    const int SceneryLayer = 31;

    /// <summary>Builds the scene's cameras. The top of the podium is the world's origin.</summary>
    public static IEnumerable<SceneObject> Cameras()
    {
        var camera = new Camera
        {
            Orthographic = false,
            Antialiased = true,
            Near = 1,
            Far = 40,
        };
        var main = LookingAt("MainCamera", FocusHeight, camera, tag: "MainCamera");
        main.Add(new ShowRoomStage());
        return [main, new SceneObject("GameCamera") { GameScenes.UiCamera() }];
    }

    /// <summary>Builds the disabled camera that frames what is at the origin closely, without the scenery.</summary>
    public static SceneObject PortraitCamera() =>
        LookingAt(
            "PortraitCamera",
            height: 0,
            new Camera
            {
                HalfHeight = 0.98f,
                Near = 1,
                Far = 20,
                Order = -1,
                Background = Color.Clear,
                LayerMask = ~(1u << SceneryLayer),
                Enabled = false,
            }
        );

    static SceneObject LookingAt(string name, float height, Camera camera, string tag = "")
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(CameraPitch));
        var position = new Vector3(0, height + sine * CameraDistance, -cosine * CameraDistance);
        return new SceneObject(name, position, tag: tag) { camera }.Rotated(CameraPitch, 0, 0);
    }

    protected override void OnCreated() => FitView();

    protected override void OnLate() => FitView();

    void FitView()
    {
        var halfHeight = World.Display.Size.Y / Display.PointsPerUnit / UnitsPerMetre / 2;
        Object.Require<Camera>().FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(halfHeight / CameraDistance));
    }

    public static Sprite? GetSprite(string name) => MenuArt.GetSprite(name, "showroom");

    public static SceneObject Picture(string name, string sprite, float x = 0, float y = 0, float scale = 1) =>
        MenuArt.Picture(name, GetSprite(sprite), x, y, scale);

    /// <summary>Creates the motion that the podium's plate and the model on it share.</summary>
    public static IdleMotion Turning() =>
        new()
        {
            Sway = new Vector3(0, 26, 0),
            Period = 6,
            Phase = 0,
        };

    /// <summary>Builds the canvas behind the podium. Its camera must be set to the main one.</summary>
    public static SceneObject Backdrop() =>
        new SceneObject("BGCanvas")
        {
            UiRect.Fill(),
            new Canvas { Order = ViewLayers.Backdrop, Distance = 30 },
        }.With(
            Picture("Wall", "stage-wall", scale: 5.1f),
            Picture("Rays", "stage-rays", scale: 4).With(new Turning { DegreesPerSecond = -3 }),
            Sparkle(-150, 70, 0.9f),
            Sparkle(-96, 104, 0.55f),
            Sparkle(-205, 98, 0.65f),
            Sparkle(104, 110, 0.7f),
            Sparkle(196, 84, 1),
            Sparkle(-178, 10, 0.5f),
            Sparkle(172, 6, 0.6f),
            RacingMenuParts.Mirrored(Picture("Floor", "stage-floor", 0, -14)),
            Beam(side: -1),
            Beam(side: 1)
        );

    static SceneObject Sparkle(float x, float y, float scale) =>
        Picture("Sparkle", "stage-sparkle", x, y, scale)
            .With(
                new Swaying
                {
                    Swell = new Vector2(0.45f),
                    Seconds = 1.2f + scale,
                    Phase = MathF.Abs(x) / 70,
                }
            );

    static SceneObject Beam(int side)
    {
        var beam = Picture("Beam", "stage-beam", side * 215, 270, scale: 3);
        beam.LocalAngleZ = side * -30;
        return beam.With(
            new Swaying
            {
                Rock = side * 7,
                Seconds = 7,
                Phase = side * 0.1f,
            }
        );
    }

    /// <summary>Builds the curtains, from behind which the models come.</summary>
    public static SceneObject Curtains()
    {
        var right = Group("Right", 0, 0, Picture("Cloth", "stage-curtain")).AnchoredAt(1, 0.5f);
        right.LocalScale = new Vector3(-1, 1, 1);
        return new SceneObject("Curtains")
        {
            UiRect.Fill(),
            Group("Left", 0, 0, Picture("Cloth", "stage-curtain")).AnchoredAt(0, 0.5f),
            right,
            RacingMenuParts.Mirrored(Picture("Valance", "stage-valance")).AnchoredAt(0.5f, 1),
        };
    }

    public static SceneObject Podium()
    {
        var plate = Toy.Part("Plate", Plate, ToyRole.Vehicle).With(Turning());
        var podium = Toy.Part("Podium", Drum, ToyRole.Vehicle).With(plate);
        podium.Layer = plate.Layer = SceneryLayer;
        return InCloseUp(podium.Scaled(0.9f));
    }

    /// <summary>Builds the shadow on the podium of something that hovers over it.</summary>
    public static SceneObject Shadow(float radius) => LeaveOutOfPictures(Toy.Shadow(radius, radius));

    /// <summary>Hides a model from the camera that takes the pictures of the chosen models, and returns it.</summary>
    public static SceneObject LeaveOutOfPictures(SceneObject model)
    {
        model.Layer = SceneryLayer;
        foreach (var part in model.Children)
            LeaveOutOfPictures(part);
        return model;
    }

    /// <summary>Returns the height of the middle of what a model's picture shows.</summary>
    public static float MiddleOf(SceneObject model)
    {
        var (bottom, top) = (float.MaxValue, float.MinValue);
        foreach (var part in model.GetAllInChildren<LodMeshRenderer>())
        {
            if (part.Object.Layer == SceneryLayer || part.Mesh is not { } mesh)
                continue;
            var sphere = mesh.Bounds.Transformed(part.Object.LocalToWorld);
            (bottom, top) = (
                MathF.Min(bottom, sphere.Center.Y - sphere.Radius),
                MathF.Max(top, sphere.Center.Y + sphere.Radius)
            );
        }
        return bottom < top ? (bottom + top) / 2 : 0;
    }

    /// <summary>Gives a model finer meshes than a race can afford, and returns it.</summary>
    public static SceneObject InCloseUp(SceneObject model)
    {
        foreach (var part in model.GetAllInChildren<LodMeshRenderer>())
            part.ScreenTolerance = 1 / 4000f;
        return model;
    }

    static void Drum(Pen pen)
    {
        pen.At(0.06, -0.33, -0.04).Patch(Wood.Flat, 1.42, 1.36);
        pen = pen.Ink(0.5);
        pen.Lathe(Coral.Matt, Cream.Matt, 20, (0, -0.3), (1.24, -0.3), (1.24, -0.06), (0, -0.06));
        pen.At(0, -0.29, 0).Ring(Grape.Matt, 1.25, 0.04);
        pen.At(0, -0.05, 0).Ring(Sun.Matt, 1.21, 0.055);
        foreach (var spoke in pen.Rotate(0, 9, 0).Ink(0.25).Around(20))
            spoke.At(0, -0.18, 1.24).Ball(Lamplight, 0.042);
    }

    static void Plate(Pen pen)
    {
        pen.At(0, -0.035, 0).Patch(Cream.Flat, 1.2, 1.2);
        pen.At(0, -0.02, 0).Patch(Sun.Lit, 0.82, 0.82);
        foreach (var spoke in pen.Around(16))
            spoke.At(0, -0.02, 0.99).Patch(Sun.Flat, 0.055, 0.055);
    }
}
