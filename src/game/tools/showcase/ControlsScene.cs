/*
 * Builds one stage with two rows of controls on a panel and a strip of icon tiles below. A helper
 * method makes each kind of control from the sprites in the art and takes a callback for its use.
 * Build passes callbacks that end in its local ShowStatus, which plays a note and changes the one
 * status label, so the helpers know nothing of the label. Objects that a control must refer to,
 * such as a handle or a checkmark, are created first and then both assigned to the control and
 * placed in its tree.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// Shows the UI controls: button, toggle, slider, text field and scroll view. A label reports each use.
/// </summary>
static class ControlsScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        // Created before the controls because their callbacks write to it. It takes its place in
        // the tree later, beside the text field in the second row.
        var status = new SceneObject("Said")
        {
            UiRect.Box(0, 0, 250, 44),
            new Text
            {
                Value = "Press something",
                Size = 20,
                MinSize = 8,
                Color = Widgets.Ink,
            },
        };
        // The scale drops to 0.8 before the motion back to 1 starts, so the label pops on each
        // use, even if its text stays the same.
        void ShowStatus(string text, int step)
        {
            art.PlayScaleStep(step);
            status.Require<Text>().Value = text;
            status.LocalScale = new Vector3(0.8f);
            status.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
        }

        yield return ShowcaseScenes.Stage(
            "#AE93F8",
            new SceneObject("Panel")
            {
                UiRect.Box(0, 30, 600, 180),
                new Image { Sprite = art["panel"] },
                new SceneObject("Rows")
                {
                    UiRect.Fill(22),
                    new VerticalLayout
                    {
                        Spacing = 12,
                        Vertical = VerticalAlign.Middle,
                        Horizontal = HorizontalAlign.Center,
                    },
                    Row(
                        PlayButton(art, true, () => ShowStatus("Play!", 5)),
                        PlayButton(art, false, () => ShowStatus("This should never be said", 0)),
                        Switch(art, "Music", on => ShowStatus(on ? "Music on" : "Music off", on ? 4 : 2)),
                        Knob(art, value => ShowStatus($"{value:0} of 10", (int)value))
                    ),
                    Row(Field(art, name => ShowStatus(name == "" ? "Who are you?" : $"Hello {name}", 7)), status),
                },
            },
            Tiles(art, ShowStatus)
        );
    }

    /// <summary>
    /// The width of 540 just holds the second row: 266 for the field, 24 of spacing and 250 for the
    /// label. The first needs 64 + 64 + 56 + 240 and three gaps, which is 496. A wider control
    /// needs a wider row.
    /// </summary>
    static SceneObject Row(params SceneObject[] controls)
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
        foreach (var control in controls)
            row.Add(control);
        return row;
    }

    /// <summary>
    /// The image is both a component of the object and the button's target, so the pressed and
    /// disabled sprites replace the picture that is on show.
    /// </summary>
    static SceneObject PlayButton(ShowcaseArt art, bool interactable, Action pressed)
    {
        var image = new Image { Sprite = art["play"] };
        return new SceneObject("Play")
        {
            UiRect.Box(0, 0, 64, 64),
            image,
            new Button
            {
                Interactable = interactable,
                TargetImage = image,
                PressedSprite = art["play-pressed"],
                DisabledSprite = art["play-disabled"],
                Clicked = { pressed },
            },
        };
    }

    /// <summary>
    /// The mark lies over the slot and doesn't block pointers, so that a press on the star still
    /// reaches the toggle. The toggle's value is set before its handler is added, so that the
    /// assignment can't report a change.
    /// </summary>
    static SceneObject Switch(ShowcaseArt art, string name, Action<bool> changed)
    {
        var mark = new SceneObject("Mark")
        {
            UiRect.Box(0, 0, 34, 34),
            new Image { Sprite = art["star"], BlocksPointers = false },
        };
        return new SceneObject(name)
        {
            UiRect.Box(0, 0, 56, 56),
            new Image { Sprite = art["slot"] },
            new Toggle
            {
                Checkmark = mark,
                Value = true,
                Changed = { changed },
            },
            mark,
        };
    }

    /// <summary>
    /// The handler receives whole numbers up to 10, so Build can cast them to a scale step without
    /// loss.
    /// </summary>
    static SceneObject Knob(ShowcaseArt art, Action<float> changed)
    {
        var handle = new SceneObject("Handle")
        {
            UiRect.Box(0, 0, 34, 34),
            new Image { Sprite = art["dot-now"] },
        };
        // The way is inset by 17, half the handle's width of 34. A handle centred on either end of
        // it therefore stays within the slider's 240. The groove is only 16 high and ignores
        // pointers; the touch area covers the full height of 44.
        return new SceneObject("Slider")
        {
            UiRect.Box(0, 0, 240, 44),
            new TouchArea(),
            new Slider
            {
                Max = 10,
                WholeNumbers = true,
                Handle = handle.Rect,
                Changed = { changed },
            },
            new SceneObject("Groove")
            {
                UiRect.Box(0, 0, 240, 16),
                new Image { Sprite = art["slot"], BlocksPointers = false },
            },
            new SceneObject("Way") { UiRect.Fill(17), handle },
        };
    }

    /// <summary>
    /// The text and the hint are separate labels in the same masked window, and the field refers to
    /// both. The handler may get an empty string, which Build answers with a question instead of a
    /// greeting.
    /// </summary>
    static SceneObject Field(ShowcaseArt art, Action<string> ended)
    {
        Text Label(Color color, string value = "") =>
            new()
            {
                Value = value,
                Size = 18,
                Color = color,
                Horizontal = HorizontalAlign.Left,
            };
        var text = Label(Widgets.Ink);
        var hint = new SceneObject("Hint") { UiRect.Fill(), Label(Widgets.Ink.WithAlpha(0.4f), "Your name") };
        return new SceneObject("Field")
        {
            UiRect.Box(0, 0, 266, 48),
            new Image { Sprite = art["tile"] },
            new TextField
            {
                Text = text,
                Placeholder = hint,
                EditingEnded = { ended },
            },
            new SceneObject("Window")
            {
                UiRect.Fill(10),
                // Clips long text, which scrolls sideways.
                new Mask(),
                hint,
                new SceneObject("Value") { UiRect.Fill(), text },
            },
        };
    }

    /// <summary>Builds a scrollable strip of all instruction icons.</summary>
    static SceneObject Tiles(ShowcaseArt art, Action<string, int> showStatus)
    {
        // Starts with no width, since the fitter sets it from the tiles. Each tile takes 54 and a
        // gap of 6, and the padding adds 12, so ten tiles need 540 + 54 + 12 = 606, more than the
        // window's 576.
        var content = new SceneObject("Content")
        {
            UiRect.At(new Vector2(0, 0.5f), 0, 0, 0, 60),
            new HorizontalLayout
            {
                Spacing = 6,
                Padding = new Padding(6),
                Vertical = VerticalAlign.Middle,
            },
            new ContentFitter { Width = true },
        };
        // With the pivot on the left edge, where the content is also anchored, added width extends
        // to the right and the first tile stays at the window's left.
        content.Rect!.Pivot = new Vector2(0, 0.5f);
        foreach (var name in Instructions.InstructionManifest.AllInstructions)
        {
            // Counted before this tile is added, so the first tile has step 0 and the eleventh has
            // 0 again. Each handler captures its own copy.
            var step = content.Children.Count % 10;
            var face = new SceneObject("Face")
            {
                UiRect.Fill(),
                new Image { Sprite = art["tile"] },
                new SceneObject("Sign")
                {
                    UiRect.Box(0, 0, 50, 50),
                    new Image
                    {
                        Sprite = UI.InstructionArt.Sprite(name),
                        KeepAspect = true,
                        BlocksPointers = false,
                    },
                },
            };
            // Removes the word wherever it occurs in the name, and only from the text shown; the
            // object and the sprite lookup keep the full name.
            var words = name.Replace("Instruction", "");
            content.Add(
                new SceneObject(name)
                {
                    UiRect.Box(0, 0, 54, 54),
                    new Button { Face = face, Clicked = { () => showStatus(words, step) } },
                    face,
                }
            );
        }
        // The scroll view sits on the strip but moves the content inside the window, whose mask
        // cuts off the tiles beyond its 576 by 66. Only sideways scrolling is left on.
        return new SceneObject("Strip")
        {
            UiRect.Box(0, -122, 600, 92),
            new Image { Sprite = art["panel"] },
            new ScrollView { Content = content.Rect, Vertical = false },
            new SceneObject("Window") { UiRect.Box(0, 2, 576, 66), new Mask(), content },
        };
    }
}
