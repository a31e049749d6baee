/*
 * Turns a parsed page into scene objects. Build makes the sheet and hands the body to AddContent,
 * which gets text runs and elements from BlocksOf and makes each with AddText or AddBox; AddBox
 * calls AddContent again for nested elements. Parts are sized first and placed afterwards, because
 * a box's height follows from its content. The counters of boxes and letters are shared by the
 * whole tree and are not reset between builds. Presses are passed to the clicked callback with
 * their element.
 */
using System.Numerics;
using AngleSharp.Dom;

namespace Zorvane;

/// <summary>
/// Builds the objects that draw a page. Elements are boxes, stacked or, with "display: flex", side by side. Positions run
/// down from the upper left corner of the parent's box.
/// </summary>
sealed class PageLayout(WebPage page, SceneObject window, Action<IElement> clicked)
{
    const int MaxBoxes = 400;
    const int MaxLetters = 20_000;
    const float ButtonHeight = 48;
    const float ButtonWidth = 190;

    /// <summary>
    /// Elements with these tags only add their text to the surrounding run. A clickable one gets a
    /// box of its own instead, so that it can take the press.
    /// </summary>
    static readonly string[] _inlineTags = ["b", "i", "em", "strong", "span", "small", "br"];

    int _boxes;
    int _letters;

    /// <summary>The properties that an element passes on to its content.</summary>
    sealed record Inherited(Color Color, float Size, bool IsBold, bool IsCentred)
    {
        /// <summary>
        /// Only the words "bold" and "center" switch their flag on; another value switches it off,
        /// and a missing one inherits. A font size of 100 is held to 64.
        /// </summary>
        public Inherited With(ElementStyle style) =>
            new(
                style.Colour("color") ?? Color,
                Math.Clamp(style.Length("font-size") ?? Size, 6, 64),
                style["font-weight"] is { } weight ? weight == "bold" : IsBold,
                style["text-align"] is { } align ? align == "center" : IsCentred
            );
    }

    /// <summary>Fills the window. A short page is centred in it, a long one scrolls.</summary>
    public void Build(Vector2 size)
    {
        var body = page.Document.Body ?? page.Document.DocumentElement;
        var style = page.Styles.Of(body);
        var content = new SceneObject("Content") { UiRect.Box(0, 0, size.X, 0) };
        var sheet = new SceneObject("Sheet")
        {
            UiRect.Fill(),
            new Image { Color = style.Colour("background-color") ?? Color.Hex("#FFF6E3") },
            new ScrollView { Content = content.Rect, Horizontal = false },
        };
        if (style["appearance"] == "meadow")
        {
            sheet.Add(TitleScenery.Template());
            sheet.Add(TitleScenery.Leaves());
        }
        sheet.Add(content);
        window.Add(sheet);
        var text = new Inherited(Widgets.Ink, 16, IsBold: false, IsCentred: false).With(style);
        var height = AddContent(body, style, text, content, size.X);
        content.Rect!.Size = new Vector2(size.X, height);
        // A page 400 high in a window of 600 gets 0 and stays centred. At 1000 the result is -200,
        // which puts its top edge at the window's top.
        content.Rect.AnchoredPosition = new Vector2(0, Math.Min(0, size.Y - height) / 2);
    }

    /// <summary>Adds an element's children to its box, and returns the height that they need.</summary>
    float AddContent(IElement element, ElementStyle style, Inherited text, SceneObject box, float width)
    {
        var (padding, gap) = (style.Length("padding") ?? 0, style.Length("gap") ?? 0);
        var inner = Math.Max(1, width - 2 * padding);
        var blocks = BlocksOf(element).ToList();
        var isRow = style["display"] == "flex";
        // Blocks without a width, text runs among them, share what a row has left. At width 320
        // with padding 10 and gap 10, one block of 100 and two without a width leave 300 - 20 -
        // 100 = 180, so 90 each. The minimums below prevent a division by zero and a share under
        // 1. In a column each block gets the full inner width.
        var flexible = blocks.Count(static block => block.Style?.Length("width") is null);
        var spare = inner - gap * (blocks.Count - 1) - blocks.Sum(static block => block.Style?.Length("width") ?? 0);
        var share = isRow ? Math.Max(1, spare / Math.Max(1, flexible)) : inner;

        List<UiRect> parts = [];
        // Nested calls raise the same counter while this loop runs, so 400 blocks are made in all,
        // and after that each level leaves out the rest of its own.
        foreach (var block in blocks.TakeWhile(_ => _boxes++ < MaxBoxes))
        {
            // A fixed element hangs on the window, so it does not scroll with the content, and it
            // is left out of the parts, so it adds nothing to the height.
            if (block.Style is null)
                parts.Add(AddText(block.Text, text, box, share));
            else if (block.Style["position"] == "fixed")
                Place(
                    AddBox(block.Element!, block.Style, text, window, share),
                    block.Style.Length("left") ?? 0,
                    block.Style.Length("top") ?? 0
                );
            else
                parts.Add(AddBox(block.Element!, block.Style, text, box, share));
        }
        return 2 * padding + (isRow ? PlaceInRow() : PlaceInColumn());

        float Indent(float used) => padding + (text.IsCentred ? (inner - used) / 2 : 0);

        float PlaceInRow()
        {
            // Without parts the default gives height 0, where Max alone would throw.
            var height = parts.Select(static part => part.Size.Y).DefaultIfEmpty().Max();
            var x = Indent(parts.Sum(part => part.Size.X + gap) - gap);
            foreach (var part in parts)
            {
                Place(part, x, padding + (style["align-items"] == "center" ? (height - part.Size.Y) / 2 : 0));
                x += part.Size.X + gap;
            }
            return height;
        }

        float PlaceInColumn()
        {
            var y = 0f;
            foreach (var part in parts)
            {
                Place(part, Indent(part.Size.X), padding + y);
                y += part.Size.Y + gap;
            }
            // The last part has added a gap too, which is taken off. In an empty column that would
            // give a negative height, so 0 is the least.
            return Math.Max(0, y - gap);
        }
    }

    /// <summary>Returns an element's visible child boxes, and the runs of text between them.</summary>
    IEnumerable<(IElement? Element, ElementStyle? Style, string Text)> BlocksOf(IElement parent)
    {
        var run = "";
        foreach (var node in parent.ChildNodes)
        {
            if (node is IText)
                run += node.TextContent.Replace('\n', ' ');
            // Text nodes, comments and hidden elements stop here without ending the run, so the
            // texts on both sides of a hidden element join up.
            if (node is not IElement element || page.Styles.Of(element) is not { } style || style["display"] == "none")
                continue;
            if (_inlineTags.Contains(element.LocalName) && !page.Script.IsClickable(element))
            {
                run += element.LocalName == "br" ? "\n" : element.TextContent.Replace('\n', ' ');
                continue;
            }
            // The run goes out before the element to keep the page's order. One of blanks only
            // collapses to nothing and makes no block.
            if (Collapse(run) is not "" and var before)
                yield return (null, null, before);
            run = "";
            yield return (element, style, "");
        }
        if (Collapse(run) is not "" and var last)
            yield return (null, null, last);
    }

    /// <summary>
    /// Newlines inside the text survive: BlocksOf has turned those of the source into spaces and
    /// added one for each br.
    /// </summary>
    static string Collapse(string text) =>
        string.Join(' ', text.Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries)).Trim();

    /// <summary>Cuts a text to what is left of the page's allowance.</summary>
    string Allowed(string text)
    {
        // The total grows only by the length that is kept, so the remainder never falls below 0:
        // after 19,990 letters, a text of 30 keeps 10.
        text = text[..Math.Min(text.Length, MaxLetters - _letters)];
        _letters += text.Length;
        return text;
    }

    UiRect AddText(string value, Inherited style, SceneObject parent, float width)
    {
        var rect = Corner(width, 0);
        var text = new Text
        {
            Value = Allowed(value),
            Font = style.IsBold ? "Title" : "",
            Size = style.Size,
            Color = style.Color,
            Horizontal = style.IsCentred ? HorizontalAlign.Center : HorizontalAlign.Left,
        };
        parent.Add(new SceneObject("Text") { rect, text });
        rect.Size = new Vector2(width, text.PreferredSize.Y);
        return rect;
    }

    UiRect AddBox(IElement element, ElementStyle style, Inherited inherited, SceneObject parent, float room)
    {
        var (name, look) = (element.Id ?? element.LocalName, style["appearance"]);
        var width = style.Length("width") ?? (look == "button" ? ButtonWidth : room);
        var rect = Corner(width, 0);
        var box = new SceneObject(name) { rect };
        parent.Add(box);
        if (look is "button" or "round-button")
        {
            rect.Size = new Vector2(width, look == "button" ? ButtonHeight : width);
            AddButton(element, box, isRound: look != "button");
            return rect;
        }
        if (look is "panel" or "title-plaque")
            box.Add(new Image { Sprite = Widgets.GetSprite(look), BlocksPointers = false });
        else if (style.Colour("background-color") is { } colour)
            box.Add(new Image { Color = colour, BlocksPointers = false });
        var height = page.ImageOf(element) is { } image
            ? AddImage(image, box, UiRect.Fill(), width)
            : AddContent(element, style, inherited.With(style), box, width);
        rect.Size = new Vector2(width, style.Length("height") ?? height);
        if (look == "frame")
            box.Add(MenuParts.PictureFrame(UiRect.Fill()));
        else if (look == "panel")
            box.Add(MenuParts.Sprigs());
        if (page.Script.IsClickable(element))
        {
            box.Add(new SceneObject("Link") { UiRect.Fill(), new TouchArea() });
            // The touch area goes behind the content, so buttons inside the box keep their own
            // presses, while pictures let theirs through to it.
            box.Children[^1].SiblingIndex = 0;
            box.Add<Button>().Clicked.Add(() => clicked(element));
        }
        return rect;
    }

    /// <summary>A round button shows the element's picture, a wide one its text.</summary>
    void AddButton(IElement element, SceneObject box, bool isRound)
    {
        // AddBox has to set the box's size before this call, since the button takes its measures
        // from it.
        var size = box.Rect!.Size;
        var rect = UiRect.Box(0, 0, size.X, size.Y);
        var button = isRound
            ? Widgets.Button(box.Name, rect)
            : Widgets.Button(box.Name, rect, text: Allowed(Collapse(element.TextContent)), color: "sky");
        if (isRound && element.QuerySelector("img") is { } icon && page.ImageOf(icon) is { } image)
            AddImage(image, button.Require("Look/Face"), UiRect.Box(0, 0, size.X * 0.7f, size.X * 0.7f), size.X);
        box.Add(button);
        button.OnClick(() => clicked(element));
    }

    /// <summary>Returns the image's height at the given width.</summary>
    static float AddImage(Texture image, SceneObject box, UiRect rect, float width)
    {
        box.Add(
            new SceneObject("Image")
            {
                rect,
                new RawImage { Texture = image, BlocksPointers = false },
            }
        );
        return width * image.Height / image.Width;
    }

    /// <summary>
    /// Anchor and pivot are both the upper left corner, so a position is the distance between the
    /// corners of box and parent.
    /// </summary>
    static UiRect Corner(float width, float height)
    {
        var rect = UiRect.At(new Vector2(0, 1), 0, 0, width, height);
        rect.Pivot = rect.AnchorMin;
        return rect;
    }

    /// <summary>
    /// The layout counts y downwards, the scene upwards.
    /// </summary>
    static void Place(UiRect part, float x, float y) => part.AnchoredPosition = new Vector2(x, -y);
}
