using System.Numerics;

namespace Zorvane.Racing;

partial class RacingVehicleSelectionView
{
    const float BoxSpacing = 76;

    internal static SceneObject Template()
    {
        var strip = MenuParts.Group(
            "SelectionHolder",
            0,
            -44,
            SelectionBox.Template("CarSelectionBox", "choice-vehicle", -BoxSpacing),
            SelectionBox.Template("DriverSelectionBox", "choice-driver", 0),
            SelectionBox.Template("PowerupSelectionBox", "choice-powerup", BoxSpacing)
        );
        // The order is that of RacingGameVehicleSettings.GetNormalisedStatLevel.
        var stats = MenuParts.Group(
            "Stats",
            -16,
            28,
            StatBox.Template("Strength", -198, "#FF5D5D"),
            StatBox.Template("Steering", -66, "#4CC3FF"),
            StatBox.Template("Speed", 66, "#5CCB5F"),
            StatBox.Template("Acceleration", 198, "#AE93F8")
        );
        var canvas = MenuArt.ScreenCanvas(
            strip.AnchoredAt(0.5f, 1),
            stats.AnchoredAt(0.5f, 0),
            Widgets.Button("LeftArrow", UiRect.Box(-216, -4, 62, 62), "back", color: "sky"),
            Widgets.Button("RightArrow", UiRect.Box(216, -4, 62, 62), "next", color: "sky"),
            Widgets.Button(
                "ContinueButton",
                UiRect.At(Vector2.UnitX, -42, 46, 72, 72),
                "tick",
                color: "leaf",
                shape: "dome"
            )
        );
        var curtains = ShowRoomStage.Curtains();
        canvas.Add(curtains);
        curtains.SiblingIndex = 0;
        canvas.Add(Confetti.Template(below: 150, aside: 190));
        var portraitCamera = ShowRoomStage.PortraitCamera();
        return new SceneObject
        {
            new RacingVehicleSelectionView(),
            new VehicleSelectVOPlayer(),
            ShowRoomStage.Backdrop(),
            ShowRoomStage.Podium(),
            portraitCamera,
            SelectorCarousel.Template(portraitCamera.Require<Camera>()),
            canvas,
        };
    }
}
