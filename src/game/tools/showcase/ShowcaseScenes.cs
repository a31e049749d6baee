/*
 * Keeps the ordered table of showcase scenes and registers each with the world, along with a
 * template for each hero. A registered scene consists of what its builder returns plus a signpost,
 * whose arrows load the neighbours in the table by name. The signpost has a camera of its own, so
 * it does not depend on how a scene sets up its view. Stage, Caption and PointerWorldPosition are
 * helpers for the scene builders.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// The showcase: one scene for each engine feature, for checking by eye. Arrow buttons lead from scene to scene.
/// </summary>
public static class ShowcaseScenes
{
    /// <summary>
    /// The order here is the order in which the arrows lead. A name serves as the key for loading
    /// and as the title on screen, so it has to be unique.
    /// </summary>
    static readonly (string Name, Func<ShowcaseArt, IEnumerable<SceneObject>> Build)[] _scenes =
    [
        ("Heroes", HeroesScene.Build),
        ("Texts", TextScene.Build),
        ("Controls", ControlsScene.Build),
        ("Buttons", ButtonsScene.Build),
        ("Gestures", GesturesScene.Build),
        ("Lists", ListsScene.Build),
        ("Flow", FlowScene.Build),
        ("Thumbnails", ThumbnailsScene.Build),
        ("Moves", MovesScene.Build),
        ("Effects", EffectsScene.Build),
        ("Looks", LooksScene.Build),
        ("Confetti", ConfettiScene.Build),
        ("Space", SpaceScene.Build),
        ("Shapes", ShapesScene.Build),
        ("Toys", ToysScene.Build),
        ("Driving", DrivingScene.Build),
        ("Props", PropsScene.Build),
        ("Film", FilmScene.Build),
        ("Sounds", SoundScene.Build),
    ];

    public static IEnumerable<string> Names => _scenes.Select(scene => scene.Name);

    public static void Register(World world)
    {
        // A foreach variable is new in each round, so the lambda can capture it directly.
        foreach (var hero in HeroArt.Names)
            world.Templates.Add("showcase", hero, () => HeroesScene.Template(world.Singleton<ShowcaseArt>(), hero));
        for (var i = 0; i < _scenes.Length; i++)
        {
            // A for loop has one variable for all rounds. Without this copy, each scene's factory
            // would see i after the loop, equal to the table's length, and index past its end.
            var at = i;
            world.Scenes.Add(
                _scenes[i].Name,
                () =>
                    [.. _scenes[at].Build(world.Singleton<ShowcaseArt>()), Signpost(world.Singleton<ShowcaseArt>(), at)]
            );
        }
    }

    /// <summary>
    /// Builds a main camera that measures in UI units, with a full-screen canvas holding the elements.
    /// </summary>
    internal static SceneObject Stage(string background, params SceneObject[] elements)
    {
        // The canvas needs this same instance as its camera, so it is created before both objects.
        var camera = new Camera { Background = Color.Hex(background) };
        var canvas = new SceneObject("Canvas", at: new Vector3(0, 0, 100))
        {
            UiRect.Fill(),
            new Canvas { Camera = camera },
        };
        foreach (var element in elements)
            canvas.Add(element);
        // Stands 1000 in front of the plane z = 0, where the scenes place their sprites.
        // PointerWorldPosition relies on that distance.
        return new SceneObject("Camera", at: new Vector3(0, 0, -1000), tag: "MainCamera") { camera, canvas };
    }

    internal static SceneObject Caption(string text, float x, float y) =>
        new("Caption")
        {
            UiRect.Box(x, y, 400, 30),
            new Text
            {
                Value = text,
                Size = 18,
                Color = Widgets.Ink,
            },
        };

    /// <summary>Returns the world position of the first pointer, as seen through the main camera.</summary>
    internal static Vector3 PointerWorldPosition(World world)
    {
        // Needs an object tagged "MainCamera" that holds a camera, as Stage builds it.
        var camera = world.FindTagged("MainCamera")!.Require<Camera>();
        // The depth of 1000 matches the camera's z of -1000, so the point falls on the plane z = 0
        // as long as the camera keeps that distance.
        return camera.ScreenToWorld(new Vector3(world.Input.Pointer(0).Position, 1000));
    }

    static SceneObject Signpost(ShowcaseArt art, int at)
    {
        // The direction is -1 for back or 1 for on. It picks the target scene, moves the arrow
        // inwards from its corner and decides on mirroring.
        SceneObject Arrow(int direction, Vector2 corner)
        {
            // Adding the length keeps the remainder from going negative, and the ends join up.
            // With 19 scenes, back from 0 gives (0 - 1 + 19) % 19 = 18, and on from 18 gives 38 %
            // 19 = 0.
            var to = _scenes[(at + direction + _scenes.Length) % _scenes.Length].Name;
            var face = new SceneObject("Face")
            {
                UiRect.Fill(),
                new Image { Sprite = art["back"] },
            };
            // The arrow's sprite points left.
            var arrow = new SceneObject(direction < 0 ? "Back" : "On")
            {
                UiRect.At(corner, -direction * 34, -34, 55, 55),
                new TouchArea(),
                new Button { Face = face, Clicked = { () => World.Current.Scenes.Load(to) } },
                face,
            };
            // Gives 1 for the back arrow and -1 for the other, which mirrors the sprite to point
            // right.
            arrow.LocalScale = new Vector3(-direction, 1, 1);
            return arrow;
        }

        // Clears depth but not colour, so the scene's picture stays visible behind the arrows and
        // the title.
        var camera = new Camera { Order = 10, ClearMode = ClearMode.Depth };
        // The great height keeps the signpost and the scene's own objects out of each other's
        // camera views.
        return new SceneObject("Signpost", at: new Vector3(0, 10_000, 0))
        {
            camera,
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = camera, Order = 10 },
                Arrow(-1, new Vector2(0, 1)),
                Arrow(1, new Vector2(1, 1)),
                new SceneObject("Name")
                {
                    UiRect.At(new Vector2(0.5f, 1), 0, -30, 300, 40),
                    new Text
                    {
                        Value = _scenes[at].Name,
                        Font = "Title",
                        Size = 26,
                        Color = Color.White,
                        Outline = 0.12f,
                        OutlineColor = Widgets.Ink,
                    },
                },
            },
        };
    }
}
