namespace Zorvane;

partial class LevelCompleteOverlay
{
    /// <summary>The scale at which the panel is shown. Its parts are laid out at scale 1.</summary>
    const float PanelScale = 0.8f;

    internal static SceneObject Template()
    {
        var overlay = PopupTemplate.Create(
            "Canvas",
            new LevelCompleteOverlay(),
            PopupTemplate.Panel(
                "Panel",
                390,
                350,
                new SceneObject("Awards")
                {
                    UiRect.Box(0, 0, 0, 0),
                    Stars("Holders", "star_holder"),
                    Stars("Stars", "star"),
                    Emblem(),
                },
                new SceneObject("Buttons")
                {
                    UiRect.Box(0, -98, 0, 0),
                    Widgets.Button(ReplayButton, UiRect.Box(-116, 0, 78, 78), "replay"),
                    Widgets.Button(ContinueButton, UiRect.Box(0, 0, 104, 104), "next", color: "leaf", shape: "dome"),
                    Widgets.Button(ChangeDifficultyButton, UiRect.Box(116, 0, 78, 78), "difficulty"),
                },
                Confetti.Template(below: 240, aside: 330)
            )
        );
        var canvas = overlay.Require("Canvas");
        canvas.Require<Image>("Overlay").Color = StageCompleteOverlay.Veil;
        canvas.Add(CharacterImage("LeftCharacter", -240));
        canvas.Add(CharacterImage("RightCharacter", 240));
        return overlay;
    }

    /// <summary>Builds three stars in an arch, with the largest in the middle.</summary>
    static SceneObject Stars(string name, string spriteName)
    {
        var stars = new SceneObject(name) { UiRect.Box(0, 88, 0, 0) };
        for (var side = -1; side <= 1; side++)
        {
            var (size, y) = side == 0 ? (112, 20) : (92, -4);
            var star = PopupTemplate.Image("Star", UiRect.Box(side * 112, y, size, size), spriteName);
            star.LocalAngleZ = side * -12;
            stars.Add(star);
        }
        return stars;
    }

    static SceneObject Emblem()
    {
        var holder = PopupTemplate.Image("Emblem", UiRect.Box(0, 6, 88, 88), "rennic_emblem_holder");
        holder.Add(PopupTemplate.Image("Emblem", UiRect.Fill(), "rennic_emblem"));
        return holder;
    }
}
