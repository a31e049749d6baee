using System.Numerics;

namespace Zorvane;

partial class LevelSelectView
{
    /// <summary>The centre of the key's frame, from the bottom right corner of the safe area.</summary>
    internal static readonly Vector2 KeyFramePosition = new(-39, 40);

    /// <summary>The scale of the key in its frame.</summary>
    internal const float KeyScale = 0.48f;

    internal static SceneObject Template()
    {
        var background = Widgets.Canvas("BGCanvas", ViewLayers.Screen - 1);
        background.Add(PackPicture("BG"));
        var menu = new BaseScrollMenu { ItemTemplate = LevelSelectScrollMenuItem.Template() };
        var carousel = BaseScrollMenu.Template("LevelMenu", menu, 0, MenuArt.Picture("Glow", "level-glow", scale: 2));

        var frame = MenuArt.Picture("Frame", "easter-egg-frame");
        frame.Add(MenuArt.Picture("Key", "key-silver", 0, 1, KeyScale));
        var badge = new SceneObject("EasterEgg")
        {
            UiRect.At(Vector2.UnitX, KeyFramePosition.X, KeyFramePosition.Y, 0, 0),
            frame,
        };
        return new SceneObject
        {
            new LevelSelectView(),
            background,
            MenuArt.ScreenCanvas(carousel, PackPicture("Foreground"), badge, DifficultySteps()),
        };
    }

    /// <summary>
    /// Builds the stone steps of the difficulty whose stars the list shows. They stand on the pack's ground without a
    /// frame, because they can't be pressed.
    /// </summary>
    static SceneObject DifficultySteps()
    {
        var steps = UiRect.Box(0, -19, 46, 54);
        steps.Pivot = new Vector2(0.48f, 0.05f);
        return new SceneObject("Difficulty")
        {
            UiRect.At(Vector2.Zero, 46, 56, 0, 0),
            MenuArt.Picture("Island", "level-island", 0, 5, 0.5f),
            PopupTemplate.Image("Steps", steps, "steps-flag-easy"),
        };
    }

    /// <summary>Builds the place of one of the pack's pictures, which is scaled to cover a window of any shape.</summary>
    static SceneObject PackPicture(string name) =>
        new(name)
        {
            UiRect.Box(0, 0, 960, 540),
            new RawImage { BlocksPointers = false },
            new CoversParent(),
        };
}
