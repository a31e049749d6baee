using System.Numerics;
using Zorvane.UI;

namespace Zorvane;

partial class ZVRobotController
{
    /// <summary>A layer used only by the guide, so that his camera renders nothing else.</summary>
    const int Layer = 30;

    /// <summary>Builds the guide at the world's origin. His canvas hides him from the scene's other cameras.</summary>
    static SceneObject Template()
    {
        var camera = new Camera
        {
            Order = ViewLayers.GuideCamera,
            ClearMode = ClearMode.Depth,
            LayerMask = 1u << Layer,
            Enabled = false,
        };
        var canvas = new Canvas { Camera = camera };
        var (figure, tile) = (ZivvetFigure.Template(), DraggableInstruction.Template());
        var character = figure.Require<Character>();
        // A carried tile hangs behind the hand.
        character.SortingOrder = InstructionArt.LiftedOrder + 1;
        var (left, right) = (Arm(character, "far", side: 1), Arm(character, "near", side: -1));
        var body = new SceneObject("ZVRobot", active: false) { figure, left, right };
        var picture = new SceneObject("CarriedPicture", angle: -7, active: false)
        {
            UiRect.Box(0, 0, 52, 52),
            new Image { Color = Color.White.WithAlpha(0.9f), BlocksPointers = false },
        };
        var guide = new SceneObject("Guide")
        {
            new ZVRobotController
            {
                ZVRobot = body,
                ZVRenderCamera = camera,
                ZVRobotDraggableInstruction = tile.Require<DraggableInstruction>(),
                LeftArmTargetController = left.Require<TargetController>(),
                RightArmTargetController = right.Require<TargetController>(),
                _carriedPicture = picture.Require<Image>(),
                _figure = figure.Require<ZivvetFigure>(),
            },
            new SceneObject("ZVRenderCamera", at: new Vector3(0, 0, -canvas.Distance)) { camera },
            new SceneObject("Canvas") { UiRect.Fill(), canvas, body, tile, picture },
        };
        guide.SetLayer(Layer, includeChildren: true);
        return guide;
    }

    /// <param name="character">The character whose arm it is.</param>
    /// <param name="prefix">The prefix of the arm's part names.</param>
    /// <param name="side">1 for the arm on the right of the screen, -1 for the other.</param>
    static SceneObject Arm(Character character, string prefix, int side)
    {
        var solver = new ChainSolver
        {
            Character = character,
            BoneNames = [$"{prefix}-arm", $"{prefix}-forearm", $"{prefix}-hand"],
            Tip = new Vector2(side * 19, -16.5f),
            Bend = side * 35,
        };
        return new SceneObject($"{prefix}-arm-target", at: new Vector3(side * 51, -44, 0))
        {
            new TargetController
            {
                IK = solver,
                PalmName = $"{prefix}-palm",
                LiftedArmPosition = new Vector3(side * 61, 4, 0),
                MinRotation = side * -10,
                MaxRotation = side * 55,
            },
            solver,
        };
    }
}
