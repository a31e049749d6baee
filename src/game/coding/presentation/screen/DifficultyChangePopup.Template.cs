namespace Zorvane;

partial class DifficultyChangePopup
{
    internal static SceneObject Template() =>
        PopupTemplate.Create(
            "UICanvas",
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
    /// Builds the button of one difficulty: stairs that are higher for harder levels, a label, and arrows that point to
    /// the neighbouring difficulties.
    /// </summary>
    static SceneObject Card(Difficulty difficulty, string key)
    {
        var name = difficulty.ToString();
        var box = PopupTemplate.Image("Sprite", UiRect.Box(0, 8, 136, 144), "rounded_box");
        box.Add(PopupTemplate.Image("Stairs", UiRect.Box(0, 7, 96, 113), "stairs-" + name.ToLowerInvariant()));
        var label = PopupTemplate.Image("TextBox", UiRect.Box(0, -66, 124, 36), "pack_title_box");
        label.Add(Widgets.Label(key, UiRect.Box(0, 1, 108, 28), size: 18));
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
        if (difficulty < Difficulty.Hard)
            card.Add(Arrow("UpArrow", side: 1));
        if (difficulty > Difficulty.Easy)
            card.Add(Arrow("DownArrow", side: -1));
        return card;
    }

    static SceneObject Arrow(string name, int side)
    {
        var arrow = PopupTemplate.Image(name, UiRect.Box(side * 80, 10, 56, 56), side > 0 ? "icon-next" : "icon-back");
        arrow.Require<Image>().SortingOrder = 1;
        arrow.LocalAngleZ = 20;
        return arrow;
    }
}
