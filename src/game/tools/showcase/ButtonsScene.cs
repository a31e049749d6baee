/*
 * Builds one stage of sample buttons and leaves their behaviour to a view. Build lays out the
 * widgets and names them; ButtonsView, added to the stage's Canvas, then finds the buttons below
 * it and decides by name which are disabled, which one pulses and which two turn the page.
 * Renaming a button can therefore change what it does. The page dots are found by type instead,
 * and ChangePage lights one of them at a time.
 */
namespace Zorvane.Showcase;

/// <summary>Shows the game's buttons in every colour, shape and state. Each plays its own note when pressed.</summary>
static class ButtonsScene
{
    static readonly string[] _tools =
    [
        "back",
        "next",
        "home",
        "settings",
        "pause",
        "replay",
        "sound-on",
        "music-on",
        "plus",
        "tick",
        "close",
        "bin",
        "parents",
        "shop",
        "sound-off",
        "music-off",
    ];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var panel = new SceneObject("Panel")
        {
            UiRect.Box(0, 50, 596, 168),
            new Image { Sprite = Widgets.GetSprite("panel") },
        };
        // Eight buttons to a row, 66 apart, which leaves gaps of 6. Index 10 is in column 2 of row
        // 1, so it goes to x = -231 + 132 = -99 and y = 36 - 66 = -30.
        for (var i = 0; i < _tools.Length; i++)
            panel.Add(Widgets.Button(_tools[i], UiRect.Box(-231 + i % 8 * 66, 36 - i / 8 * 66, 60, 60), _tools[i]));
        var pages = new SceneObject("Pages") { UiRect.Box(-236, -173, 0, 0) };
        for (var i = 0; i < 4; i++)
            pages.Add(Widgets.PaginationDot($"Page {i + 1}", i * 24, 0));

        var stage = ShowcaseScenes.Stage(
            "#A9E3F8",
            panel,
            Widgets.Button(
                "Yes",
                UiRect.Box(-213, -72, 170, 60),
                "tick",
                key: Strings.pre_notification_yes,
                color: "leaf"
            ),
            Widgets.Button(
                "Again",
                UiRect.Box(-33, -72, 174, 60),
                "replay",
                key: Strings.racing_replay_race,
                color: "grape"
            ),
            Widgets.Button("OK", UiRect.Box(90, -72, 60, 60), key: Strings.ok, color: "sky"),
            Widgets.Button("Cancel", UiRect.Box(178, -72, 100, 60), key: Strings.cancel, color: "coral"),
            Widgets.Button("Gift", UiRect.Box(266, -72, 60, 60), "shop", color: "sun"),
            Widgets.Header("Header", UiRect.Box(-200, -134, 196, 50), "My buttons"),
            pages,
            Widgets.Button("Small", UiRect.Box(-62, -144, 45, 45), "pause"),
            Widgets.Button("Disabled no", UiRect.Box(10, -144, 84, 60), key: Strings.cancel, color: "coral"),
            Widgets.Button("Disabled home", UiRect.Box(90, -144, 60, 60), "home"),
            Widgets.Button("Disabled play", UiRect.Box(160, -144, 61, 61), "play", color: "leaf", shape: "dome"),
            Widgets.Button("Play", UiRect.Box(252, -146, 80, 80), "play", color: "leaf", shape: "dome")
        );
        stage.Require("Canvas").Add(new ButtonsView(art));
        yield return stage;
    }

    /// <summary>Sets up the scene's buttons, as a real view does.</summary>
    sealed class ButtonsView(ShowcaseArt art) : AbstractView
    {
        int _page;

        protected override void OnStarted()
        {
            var notes = 0;
            foreach (var button in Object.GetAllInChildren<LattixUGUIButton>())
            {
                // Declared inside the loop, so that each handler keeps its own note. The count
                // wraps after ten: the eleventh button has note 0 again.
                var note = notes++ % 10;
                button.Setup(this);
                button.AddButtonDownHandlerNoButton(() => art.PlayScaleStep(note));
                // The argument is false for names with the prefix "Disabled". "Disabled play" is
                // one of them, and doesn't match the "Play" that pulses below.
                button.ToggleButtonInactive(!button.Name.StartsWith("Disabled", StringComparison.Ordinal));
                if (button.Name == "Play")
                    button.PulseLoop();
                else if (button.Name is "back" or "next")
                    button.AddButtonPressedHandler(pressed => ChangePage(pressed.Name == "next" ? 1 : -1));
            }
            // A step of 0 stays on page 0 and brings all the dots into line with it.
            ChangePage(0);
        }

        void ChangePage(int direction)
        {
            var dots = Object.GetAllInChildren<PaginationDot>();
            // Adding the count keeps the remainder from going negative. With four dots, back from
            // page 0 gives (0 - 1 + 4) % 4 = 3, and next from page 3 gives 0.
            _page = (_page + direction + dots.Count) % dots.Count;
            for (var i = 0; i < dots.Count; i++)
                if (i == _page)
                    dots[i].On();
                else
                    dots[i].Off();
        }
    }
}
