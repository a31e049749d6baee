using System.Numerics;

namespace Zorvane.LevelEditor;

// Buttons, toggles, fields, sliders and lists.
static partial class EditorKit
{
    /// <summary>The height of the lip under a button's face, onto which it sinks.</summary>
    const float Lip = 3;

    const float OptionHeight = 28;

    public static SceneObject TextButton(string name, UiRect rect, string text, Color? color = null) =>
        PushButton(name, rect, color ?? Cream, new LattixUGUIButton(), Centred(text));

    public static SceneObject IconButton(string name, UiRect rect, string icon, Color? color = null)
    {
        var size = 0.62f * MathF.Min(rect.SizeDelta.X, rect.SizeDelta.Y);
        var picture = Picture("Icon", UiRect.Box(0, 0, size, size), icon);
        return PushButton(
            name,
            rect,
            color ?? Cream,
            new LattixUGUIButton { Icon = picture.Require<Image>() },
            picture
        );
    }

    /// <summary>Builds a button around any content. Its first text becomes its label.</summary>
    public static SceneObject PushButton(
        string name,
        UiRect rect,
        Color color,
        LattixUGUIButton button,
        params SceneObject[] content
    )
    {
        var place = Inset(0, 0, 0, Lip);
        (place.Pivot, place.AnchoredPosition) = (new Vector2(0.5f, 0), new Vector2(0, Lip));
        var face = Picture("Face", place, "box", color).With(content);
        if (face.GetInChildren<Text>() is { } label)
            button.Label = label;
        var look = new SceneObject("Look")
        {
            UiRect.Fill(),
            Picture("Lip", Inset(0, Lip, 0, 0), "box", color * new Color(0.8f, 0.72f, 0.72f)),
            face,
        };
        return new SceneObject(name)
        {
            rect,
            new TouchArea(),
            new Button(),
            button,
            new ButtonAnimator
            {
                Look = look,
                Face = face,
                PressDepth = Lip,
            },
            look,
        };
    }

    /// <summary>Builds a button without a frame, for a row of a list.</summary>
    public static SceneObject RowButton(string name, UiRect rect) =>
        new(name) { rect, new TouchArea(), new Button(), new LattixUGUIButton() };

    static SceneObject Centred(string text, float size = TextSize - 1) =>
        Label(text, Inset(6, 0, 6, 2), size: size, align: HorizontalAlign.Center);

    /// <summary>Builds a check box at the left of its rectangle, with a label beside it.</summary>
    public static SceneObject CheckBox(string name, UiRect rect, string text = "", bool isOn = false)
    {
        var size = MathF.Min(26, rect.SizeDelta.Y);
        var mark = Picture("Checkmark", UiRect.Fill(), "box", Leaf).With(Picture("Tick", UiRect.Fill(4), "check"));
        return new SceneObject(name)
        {
            rect,
            new TouchArea(),
            new Toggle { Value = isOn, Checkmark = mark },
            Picture("Box", UiRect.At(new Vector2(0, 0.5f), size / 2, 0, size, size), "box", Paper).With(mark),
            Label(text, Inset(size + 6, 0, 0, 2), size: TextSize - 1),
        };
    }

    /// <summary>Builds a toggle that looks like a button and is yellow while on, for a <see cref="ToggleGroup"/>.</summary>
    public static SceneObject Choice(string name, UiRect rect, string text, bool isOn = false)
    {
        var mark = Picture("Checkmark", UiRect.Fill(), "box", Sun);
        return Box(name, rect, Mist).With(new Toggle { Value = isOn, Checkmark = mark }).With(mark, Centred(text, 15));
    }

    public static SceneObject Field(string name, UiRect rect, TextFilter filter = TextFilter.None)
    {
        var text = Label("", Inset(3, 0, 3, 2));
        text.Require<Text>().MinSize = 0;
        return Box(name, rect, Paper)
            .With(new TextField { Text = text.Require<Text>(), Filter = filter })
            .With(new SceneObject("Clip") { Inset(6, 2, 6, 2), new Mask(), text });
    }

    public static SceneObject SliderBar(string name, UiRect rect, float min, float max, Color? color = null)
    {
        var fill = Picture("Fill", UiRect.Fill(), "plain", color ?? Sun);
        var handle = Picture("Handle", UiRect.Box(0, 0, 22, 28), "box", Cream);
        return new SceneObject(name)
        {
            rect,
            new TouchArea(),
            new Slider
            {
                Max = max,
                Min = min,
                WholeNumbers = true,
                Fill = fill.Rect,
                Handle = handle.Rect,
            },
            Picture("Track", UiRect.Box(0, 0, rect.SizeDelta.X - 22, 10), "plain", Hollow).With(fill, handle),
        };
    }

    /// <summary>Builds a drop-down, whose list opens below it and scrolls.</summary>
    public static SceneObject DropDownBox(string name, UiRect rect, int visibleRows = 6)
    {
        var size = rect.SizeDelta;
        var row = new SceneObject("Option")
        {
            At(0, 0, size.X - 12, OptionHeight),
            new TouchArea(),
            new Button(),
            Label("", Inset(4, 0, 0, 2), size: TextSize - 1),
        };
        var list = Scroller("List", At(0, size.Y, size.X, visibleRows * OptionHeight + 26), out var content).Hidden();
        content.With(new VerticalLayout()).With(new ContentFitter { Height = true }).With(row);

        var caption = Label("", Inset(10, 0, 28, 2), size: TextSize - 1);
        return Box(name, rect, Paper)
            .With(new DropDown { Caption = caption.Require<Text>(), ListTemplate = list })
            .With(caption, Picture("Arrow", UiRect.At(new Vector2(1, 0.5f), -17, 0, 18, 18), "down"), list);
    }

    /// <summary>Builds a scrolling list of copies of a model. The list is on the returned object.</summary>
    public static SceneObject ScrollList(string name, UiRect rect, SceneObject model, int columns = 1)
    {
        var scroller = Scroller(name, rect, out var content);
        content.Add(model.Hidden());
        return scroller.With(new EntryList { Model = model, Columns = columns });
    }

    static SceneObject Scroller(string name, UiRect rect, out SceneObject content)
    {
        content = new SceneObject("Content")
        {
            new UiRect
            {
                AnchorMin = Vector2.UnitY,
                AnchorMax = Vector2.One,
                Pivot = new Vector2(0.5f, 1),
            },
        };
        return Box(name, rect, Paper)
            .With(new ScrollView { Content = content.Rect, Horizontal = false })
            .With(new SceneObject("Viewport") { UiRect.Fill(6), new Mask(), content });
    }
}
