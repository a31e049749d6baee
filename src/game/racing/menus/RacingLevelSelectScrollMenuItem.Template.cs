/*
 * Builds the object tree of one level entry: the island, a frame with flags and a turning wheel,
 * two rows of emblems, the title, the score, the sandbox icon with its confetti, and the padlock.
 * The parts carry names by which they can be found, so a rename must be matched wherever a name is
 * looked up.
 */
using static Zorvane.MenuParts;

namespace Zorvane.Racing;

partial class RacingLevelSelectScrollMenuItem
{
    internal static SceneObject Template()
    {
        var confetti = Confetti.Template(below: 50, aside: 50);
        confetti.Name = "ConfettiCone";
        confetti.Require<Confetti>().AutoKill = false;
        // Both emblem rows come from the same method with the same positions, so each emblem lies
        // exactly over its holder. A change to the arc moves both.
        return new SceneObject("Level")
        {
            new UiRect(),
            new CanvasGroup(),
            new RacingLevelSelectScrollMenuItem(),
            new Floating { Height = 2, Seconds = 2.8f },
            MenuArt.Picture("Island", "level-island"),
            Group(
                "Frame",
                0,
                0,
                RacingMenuParts.Flag(side: -1, x: 54, y: -42),
                RacingMenuParts.Flag(side: 1, x: 54, y: -42),
                RacingMenuParts.Picture("Wheel", "level-wheel", 0, 6).With(new Turning { DegreesPerSecond = -14 }),
                RacingMenuParts.Picture("Hub", "level-hub", 0, 6)
            ),
            EmblemRow("StarsHolder", "UI_objective_holder"),
            EmblemRow("Stars", "UI_objective_emblem"),
            Group("Title", 0, 6, LevelSelectScrollMenuItem.Number("Text", size: 52)),
            RacingMenuParts.ScoreBox(0, -90),
            Group("SandBox", 0, 0, MenuArt.Picture("Icon", "track-builder-tile", 0, 16, scale: 0.8f), confetti),
            Padlock.Template("Locked", 44, -32, 0.85f),
            LevelSelectScrollMenuItem.UnlockEffect(),
        };
    }

    /// <summary>Builds an arc of three emblems. Their atlas is that of the selected pack.</summary>
    static SceneObject EmblemRow(string name, string sprite) =>
        Group(
            name,
            0,
            0,
            Emblem("Left", sprite, -45, 66, angle: 20),
            Emblem("Middle", sprite, 0, 80, angle: 0),
            Emblem("Right", sprite, 45, 66, angle: -20)
        );

    /// <summary>
    /// With NativeSize off, the box keeps each emblem at 47 by 47 whichever pack's sprite it shows.
    /// </summary>
    static SceneObject Emblem(string name, string sprite, float x, float y, float angle) =>
        new(name, angle: angle)
        {
            UiRect.Box(x, y, 47, 47),
            new AtlasedImage
            {
                SpriteName = sprite,
                NativeSize = false,
                DelayRegisteringAtlas = true,
                BlocksPointers = false,
            },
        };
}
