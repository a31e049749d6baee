using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>Everything that can be pressed, dragged and typed into, in groups that arrange themselves.</summary>
static class ControlsScene
{
    static readonly Color _ink = Color.Hex("#2B1E4A");

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var said = Words("Press something", 16);
        said.Name = "Said";
        void Say(string text) => World.Current.Find("Said")!.Get<Text>()!.Value = text;

        yield return ShowcaseScenes.Stage(
            "#605BA2",
            new SceneObject("Panel")
            {
                UiRect.Box(0, 28, 600, 190),
                new Image { Sprite = art["panel"] },
                new SceneObject("Rows")
                {
                    UiRect.Fill(22),
                    new VerticalLayout
                    {
                        Spacing = 10,
                        Vertical = VerticalAlign.Middle,
                        Horizontal = HorizontalAlign.Center,
                    },
                    Row(
                        PlayButton(art, true, () => Say("Play!")),
                        PlayButton(art, false, () => Say("This should never be said")),
                        Switch(art, "Music", on => Say(on ? "Music on" : "Music off")),
                        Knob(art, value => Say($"{value:0} of 10"))
                    ),
                    Row(Field(art, text => Say($"Hello {text}")), said),
                },
            },
            Tiles(art, Say)
        );
    }

    static SceneObject Row(params SceneObject[] things)
    {
        var row = new SceneObject("Row")
        {
            UiRect.Box(0, 0, 540, 64),
            new HorizontalLayout
            {
                Spacing = 24,
                Horizontal = HorizontalAlign.Center,
                Vertical = VerticalAlign.Middle,
            },
        };
        foreach (var thing in things)
            row.Add(thing);
        return row;
    }

    static SceneObject Words(string text, float size) =>
        new("Words")
        {
            UiRect.Box(0, 0, 200, 30),
            new Text
            {
                Value = text,
                Size = size,
                Color = _ink,
            },
        };

    static SceneObject PlayButton(ShowcaseArt art, bool works, Action pressed)
    {
        var picture = new Image { Sprite = art["play"] };
        var button = new Button
        {
            Interactable = works,
            Picture = picture,
            PressedSprite = art["play-pressed"],
            OffSprite = art["play-disabled"],
        };
        button.Clicked.Add(pressed);
        return new SceneObject("Play") { UiRect.Box(0, 0, 64, 64), picture, button };
    }

    static SceneObject Switch(ShowcaseArt art, string name, Action<bool> changed)
    {
        var mark = new SceneObject("Mark")
        {
            UiRect.Box(0, 0, 34, 34),
            new Image { Sprite = art["star"], CatchesPointers = false },
        };
        var toggle = new Toggle { Mark = mark, Value = true };
        toggle.Changed.Add(changed);
        return new SceneObject(name)
        {
            UiRect.Box(0, 0, 56, 56),
            new Image { Sprite = art["slot"] },
            toggle,
            mark,
        };
    }

    static SceneObject Knob(ShowcaseArt art, Action<float> changed)
    {
        var handle = new SceneObject("Handle")
        {
            UiRect.Box(0, 0, 34, 34),
            new Image { Sprite = art["dot-now"] },
        };
        var slider = new Slider
        {
            Max = 10,
            Whole = true,
            Handle = handle.Rect,
        };
        slider.Changed.Add(changed);
        return new SceneObject("Slider")
        {
            UiRect.Box(0, 0, 170, 34),
            new Image { Color = Color.Clear },
            slider,
            new SceneObject("Groove")
            {
                UiRect.Box(0, 0, 170, 16),
                new Image { Sprite = art["slot"], CatchesPointers = false },
            },
            new SceneObject("Way") { UiRect.Fill(17), handle },
        };
    }

    static SceneObject Field(ShowcaseArt art, Action<string> ended)
    {
        var text = new Text
        {
            Size = 18,
            Color = _ink,
            Horizontal = HorizontalAlign.Left,
        };
        var hint = new SceneObject("Hint")
        {
            UiRect.Fill(12),
            new Text
            {
                Value = "Your name",
                Size = 18,
                Color = _ink.WithAlpha(0.4f),
                Horizontal = HorizontalAlign.Left,
            },
        };
        var field = new TextField { Text = text, Placeholder = hint };
        field.Ended.Add(ended);
        return new SceneObject("Field")
        {
            UiRect.Box(0, 0, 200, 44),
            new Image { Sprite = art["tile"] },
            field,
            hint,
            new SceneObject("Value") { UiRect.Fill(12), text },
        };
    }

    /// <summary>All instruction signs on a strip that is dragged and flung.</summary>
    static SceneObject Tiles(ShowcaseArt art, Action<string> say)
    {
        var content = new SceneObject("Content")
        {
            UiRect.At(new Vector2(0, 0.5f), 0, 0, 0, 70),
            new HorizontalLayout
            {
                Spacing = 6,
                Padding = new Padding(8),
                Vertical = VerticalAlign.Middle,
            },
            new ContentFitter { Width = true },
        };
        content.Rect!.Pivot = new Vector2(0, 0.5f);
        foreach (var name in art.Signs)
        {
            var face = new SceneObject("Face")
            {
                UiRect.Fill(),
                new Image { Sprite = art["tile"] },
                new SceneObject("Sign")
                {
                    UiRect.Box(0, 2, 40, 40),
                    new Image
                    {
                        Sprite = art[name],
                        KeepsShape = true,
                        CatchesPointers = false,
                    },
                },
            };
            var button = new Button { Face = face };
            button.Clicked.Add(() => say(name["icon-".Length..].Replace('-', ' ')));
            content.Add(new SceneObject(name) { UiRect.Box(0, 0, 54, 54), button, face });
        }
        return new SceneObject("Strip")
        {
            UiRect.Box(0, -130, 600, 74),
            new Image { Sprite = art["tile"], Color = Color.Hex("#55608A") },
            new Mask(),
            new ScrollView { Content = content.Rect, Vertical = false },
            content,
        };
    }
}
