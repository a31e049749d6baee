/*
 * Builds the object tree of the difficulty popup in code: Template makes the panel with one Card
 * per difficulty, and each Card gets its picture from Climber and its arrows from Arrow. The other
 * half of the class finds these objects by name, so renaming a card, "Sprite", "TextBox", an arrow
 * or "CloseButton" here breaks its lookups there.
 */
namespace Zorvane;

partial class DifficultyChangePopup
{
    /// <summary>The side of one of the steps' stones, in UI units.</summary>
    const float StoneSize = 21.6f;

    internal static SceneObject Template() =>
        PopupTemplate.Create(
            new DifficultyChangePopup(),
            PopupTemplate.Panel(
                "Panel",
                540,
                280,
                PopupTemplate.Title("Title", UiRect.Box(0, 96, 400, 44), Strings.change_difficulty_title),
                new SceneObject("Buttons")
                {
                    UiRect.Box(0, -12, 0, 0),
                    Card(Difficulty.Easy, Strings.difficulty_easy),
                    Card(Difficulty.Medium, Strings.difficulty_medium),
                    Card(Difficulty.Hard, Strings.difficulty_hard),
                },
                Widgets.Button("CloseButton", UiRect.Box(264, 134, 48, 48), "close", color: "coral")
            ),
            backdropIsButton: true
        );

    /// <summary>
    /// Builds the button of one difficulty: Rennic on steps that are higher for harder levels, a label, and arrows that
    /// point to the neighbouring difficulties.
    /// </summary>
    static SceneObject Card(Difficulty difficulty, string key)
    {
        // The popup looks the button up by the enum's own name, so this must stay untranslated;
        // the visible text comes from the key.
        var name = difficulty.ToString();
        var box = PopupTemplate.Image("Sprite", UiRect.Box(0, 8, 136, 144), "rounded_box");
        box.Add(Climber(difficulty));
        var label = PopupTemplate.Image("TextBox", UiRect.Box(0, -66, 124, 36), "pack_title_box");
        label.Add(Widgets.Label(key, UiRect.Box(0, 1, 108, 28), size: 18));
        // Values 0, 1 and 2 put the cards at x -168, 0 and 168; at 140 wide they leave gaps of 28.
        var card = new SceneObject(name)
        {
            UiRect.Box(((int)difficulty - 1) * 168, 0, 140, 172),
            new TouchArea(),
            new Button(),
            new LattixUGUIButton(),
            new ButtonAnimator { Look = box },
            box,
            label,
        };
        // The end cards have no neighbour on one side, so Setup has to tolerate a missing arrow
        // when it hides them all.
        if (difficulty < Difficulty.Hard)
            card.Add(Arrow("UpArrow", side: 1));
        if (difficulty > Difficulty.Easy)
            card.Add(Arrow("DownArrow", side: -1));
        return card;
    }

    /// <summary>Builds the steps with Rennic on the top stone. Fewer steps are larger, so that all fill their cards.</summary>
    static SceneObject Climber(Difficulty difficulty)
    {
        var count = (int)difficulty + 1;
        var (scale, heroScale) = difficulty switch
        {
            Difficulty.Easy => (1.6f, 1.15f),
            Difficulty.Medium => (1.25f, 0.95f),
            _ => (1, 0.85f),
        };
        var stone = StoneSize * scale;
        // The top stone is in the rightmost column. With three steps of 21.6, Rennic stands at x
        // 21.6 and y 64.8; with one step he is centred.
        var rennic = new SceneObject("Rennic", at: new((count - 1) * stone / 2, count * stone, 0), scale: heroScale)
        {
            HeroArt.CreateCharacter("rennic"),
            HeroArt.CreateAnimator(new AnimationGraph(new AnimationState("idle"))),
        };
        var steps = Widgets.GetSprite($"steps-{difficulty}".ToLowerInvariant());
        return MenuParts.Group("Climber", 0, -45, MenuArt.Picture("Steps", steps, scale: scale), rennic);
    }

    /// <summary>
    /// Side is 1 for the harder neighbour on the right and -1 for the easier one on the left.
    /// </summary>
    static SceneObject Arrow(string name, int side)
    {
        var arrow = PopupTemplate.Image(name, UiRect.Box(side * 80, 10, 56, 56), side > 0 ? "icon-next" : "icon-back");
        // The arrow reaches 108 from its card's centre, past the next card's edge at 98, so it
        // must be drawn above that card.
        arrow.Require<Image>().SortingOrder = 1;
        // The tilt roughly follows the popup's (9, 3) drift, up to the right or down to the left.
        arrow.LocalAngleZ = 20;
        return arrow;
    }
}
