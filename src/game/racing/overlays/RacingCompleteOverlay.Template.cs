/*
 * Builds the object tree of the result screen and binds its parts to the view's private fields,
 * which the other half of the class then fills and animates. The panel holds the awards or cup,
 * the counters and the buttons. Behind it lie rays, balloons and bunting, and the two character
 * pictures are added to the canvas beside it. The button names are the constants under which
 * HandlePanelShown later registers its handlers, so both places must use the same ones.
 */
using System.Numerics;

namespace Zorvane.Racing;

partial class RacingCompleteOverlay
{
    /// <summary>The scale at which the panel is shown. Its parts are laid out at scale 1.</summary>
    const float PanelScale = 0.8f;

    internal static SceneObject Template()
    {
        // The view has to exist before the parts do, since each Bind below writes into one of its
        // fields.
        var view = new RacingCompleteOverlay();
        // The awards and the cup share the space at the top of the panel. Setup activates one of
        // them, depending on whether the race is a sandbox race.
        var panel = PopupTemplate.Panel(
            "Panel",
            390,
            370,
            MenuParts
                .Group("Awards", 0, 116, Arch("StarsHolder", isHolder: true), Arch("Stars").Bind(out view._stars))
                .Bind(out view._awards),
            RaceArt.Picture("Cup", "cup", y: 138, scale: 1.2f).With(new Swaying { Rock = 5 }).Bind(out view._cup),
            Counter("Score", UiRect.Box(6, 38, 150, 52), Widgets.GetSprite("star"), out view._scoreText),
            Counter("Time", UiRect.Box(-76, -20, 132, 38), RaceArt.Get("stopwatch"), out view._timeText),
            Counter("HiScore", UiRect.Box(86, -20, 132, 38), RaceArt.Get("cup"), out view._hiScoreText),
            Widgets.Button(ReplayButton, UiRect.Box(-116, -110, 78, 78), "replay"),
            Widgets.Button(ContinueButton, UiRect.Box(0, -110, 104, 104), "next", color: "leaf", shape: "dome"),
            Widgets.Button(MenuButton, UiRect.Box(116, -110, 78, 78), "home"),
            Widgets.Button(ChangeDifficultyButton, UiRect.Box(142, 38, 52, 52), "difficulty"),
            Confetti.Template(below: 240, aside: 330).Bind(out view._awardConfetti)
        );
        var overlay = PopupTemplate.Create("Canvas", view, panel);
        overlay.Require<Image>("Canvas/Overlay").Color = Color.Hex("#7B4FE0").WithAlpha(0.72f);
        // The backdrop's children fade in with it.
        overlay
            .Require("Canvas/Overlay")
            .With(Rays(), Balloons().Bind(out view._balloons), Bunting(side: -1), Bunting(side: 1));
        // Goes into the left character's picture, which shows the vehicle. OnShowStart passes it
        // to the driver's Copy call, so that the driver appears in the car.
        var seat = new SceneObject("Seat", new Vector3(-6, 28, 0), scale: 2).Bind(out view._seat);
        overlay
            .Require("Canvas")
            .With(
                CharacterImage("LeftCharacter", -244, seat).Bind(out view._leftCharacter),
                CharacterImage("RightCharacter", 240).Bind(out view._rightCharacter)
            );
        return overlay;
    }

    /// <summary>Builds three slots in an arch, with the largest in the middle.</summary>
    static SceneObject Arch(string name, bool isHolder = false)
    {
        // The slots are added from left to right, and WonAwards takes the first children, so
        // awards fill up from the left. The holders and the stars come from the same loop, which
        // puts each star exactly over its holder.
        var arch = MenuParts.Group(name, 0, 0);
        for (var side = -1; side <= 1; side++)
        {
            // The middle slot is 118 wide and raised by 20; the outer ones are 98 wide, at x -112
            // and 112, and lean by 12 and -12 degrees.
            var (size, y) = side == 0 ? (118, 20) : (98, 0);
            arch.Add(
                RaceArt.Objective("Award", UiRect.Box(side * 112, y, size, size), isHolder).Rotated(0, 0, side * -12)
            );
        }
        return arch;
    }

    static SceneObject Counter(string name, UiRect rect, Sprite? icon, out Text label)
    {
        var counter = RaceArt.Counter(name, rect, icon);
        // Relies on RaceArt.Counter naming its text object "Label".
        counter.Require("Label").Bind(out label);
        return counter;
    }

    static SceneObject Rays()
    {
        var rays = RaceArt
            .Picture("Rays", "starburst", scale: 4.4f)
            .With(new Turning { DegreesPerSecond = -9 })
            .With(new Backdrop());
        rays.Require<Image>().Color = Color.White.WithAlpha(0.6f);
        return rays;
    }

    static SceneObject Bunting(int side)
    {
        var bunting = RaceArt.Picture("Bunting", "bunting").AnchoredAt(side < 0 ? 0 : 1, 1);
        // The left bunting keeps its scale of 1, and the right one gets -1 in x, so that one
        // sprite serves both corners as mirror images.
        bunting.LocalScale = new Vector3(-side, 1, 1);
        return bunting
            .With(
                new Swaying
                {
                    Swell = new(0, 0.04f),
                    Seconds = 1.6f,
                    Phase = side * 0.2f,
                }
            )
            .With(new Backdrop());
    }

    /// <summary>
    /// The emitter sits 50 units below the bottom edge, so that balloons drift in from outside the
    /// view. It doesn't play on enable, because OnShowComplete starts it, and leaves it off when a
    /// result is reopened.
    /// </summary>
    static SceneObject Balloons() =>
        new("Balloons")
        {
            UiRect.At(new Vector2(0.5f, 0), 0, -50, 0, 0),
            new ParticleEmitter
            {
                Effect = new ParticleEffect
                {
                    Loop = true,
                    Duration = 60,
                    Rate = 1.6f,
                    Bursts = [new Burst(0, 9), new Burst(0.5f, 7), new Burst(1.1f, 6)],
                    Shape = EmitterShape.Box(720, 20),
                    Speed = new FloatRange(50, 150),
                    Acceleration = new Vector3(0, 14, 0),
                    Lifetime = 7,
                    Size = new FloatRange(60, 88),
                    Rotation = new FloatRange(-12, 12),
                    Spin = new FloatRange(-4, 4),
                },
                Sprites =
                [
                    .. ((string[])["coral", "sun", "sky", "leaf"]).Select(static name =>
                        RaceArt.Get("balloon-" + name)
                    ),
                ],
                PlayOnEnable = false,
            },
        };
}
