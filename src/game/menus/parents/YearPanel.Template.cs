using System.Numerics;

namespace Zorvane;

// The question and the field on the left. On the right a number pad, as a phone would show for the field.
partial class YearPanel
{
    const string Digits = "1234567890";
    const float KeyPitch = 60;
    const float KeySize = 52;

    /// <param name="questionKey">The question's text key, or "" if the gate sets <see cref="Question"/>.</param>
    internal static SceneObject Template(string questionKey)
    {
        var view = new YearPanel();
        var panel = PopupTemplate.Panel(
            "Panel",
            520,
            316,
            MenuParts.PanelHeader(Strings.parents_gate_title, 340),
            MenuParts.Group(
                "Canvas",
                -108,
                0,
                PopupTemplate.Image("Picture", UiRect.Box(0, 78, 92, 92), "icon-parents"),
                PopupTemplate.Message("Question", UiRect.Box(0, -6, 230, 80), questionKey).Bind(out view.Question),
                YearField(-82).Bind(out view.Field)
            ),
            MenuParts.Sprigs(),
            MenuParts.CloseButton().Bind(out view.CloseButton)
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -6);
        return panel.With(view);
    }

    /// <summary>The number pad is a child of the field, because a press outside the field ends editing.</summary>
    static SceneObject YearField(float y)
    {
        var text = new Text
        {
            Font = "Title",
            Size = 28,
            Color = Widgets.Ink,
        };
        return new SceneObject("InputField")
        {
            UiRect.Box(0, y, 170, 54),
            new Image { Sprite = MenuArt.GetSprite("text-field", "popups") },
            new TextField { Text = text, Filter = TextFilter.Integer },
            new SceneObject("TextArea")
            {
                UiRect.Fill(8),
                new Mask(),
                new SceneObject("Text") { UiRect.Fill(), text },
            },
            new SceneObject("Keys")
            {
                UiRect.Box(228, -4 - y, 3 * KeyPitch, 4 * KeyPitch),
                MenuParts.Group("Digits", 0, 0, [.. Digits.Select(DigitKey)]),
                Widgets.Button("KeyErase", KeyRect(9), "back"),
                Widgets.Button("KeyEnter", KeyRect(11), "tick", color: "leaf"),
            },
        };
    }

    static SceneObject DigitKey(char digit, int index)
    {
        var key = Widgets.Button($"Key{digit}", KeyRect(digit == '0' ? 10 : index), text: $"{digit}", shape: "round");
        key.Require<LattixUGUIButton>().Label.Size = 24;
        return key;
    }

    /// <summary>Returns the rectangle of a place on the pad, counted in rows of three from the top left.</summary>
    static UiRect KeyRect(int place)
    {
        var position = new Vector2(place % 3 - 1, 1.5f - place / 3) * KeyPitch;
        return UiRect.Box(position.X, position.Y, KeySize, KeySize);
    }
}
