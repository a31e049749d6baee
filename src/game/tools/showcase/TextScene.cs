/*
 * Builds one stage with a list of greeting rows on the left and sample text boxes on the right.
 * Each row holds a reference to the large label, so a tap writes that row's words into it and
 * replays its pop. The boxes on the right differ only in place, words, alignment and size limits,
 * which shows how the same text component behaves under each setting. Build is an iterator, so no
 * object exists until its result is enumerated.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Shows text rendering: a greeting in every language, and texts that wrap, align and shrink to fit.</summary>
static class TextScene
{
    /// <summary>
    /// The index of a pair sets its row's height in the list and the step that PlayScaleStep
    /// receives, so reordering the pairs changes both.
    /// </summary>
    static readonly (string Language, string Words)[] _greetings =
    [
        ("English", "Let's play!"),
        ("Français", "On joue !"),
        ("Deutsch", "Los, spielen wir!"),
        ("Español", "¡A jugar!"),
        ("Italiano", "Giochiamo!"),
        ("Português", "Vamos brincar!"),
        ("Nederlands", "We gaan spelen!"),
        ("Polski", "Bawmy się!"),
        ("Türkçe", "Haydi oynayalım!"),
        ("Русский", "Давай играть!"),
        ("简体中文", "一起来玩吧!"),
        ("繁體中文", "一起來玩吧!"),
        ("한국어", "같이 놀자!"),
    ];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        // Made before the rows because each row's tap handler captures it. Wrap is off and MinSize
        // is below Size, so a long greeting has to shrink from 44 towards 20 instead of breaking
        // into lines.
        var big = new SceneObject("Big")
        {
            UiRect.Box(168, -138, 320, 60),
            new Text
            {
                Value = "Well done!",
                Font = "Title",
                Size = 44,
                MinSize = 20,
                Wrap = false,
                Color = Color.Hex("#FFC93C"),
                Outline = 0.12f,
                OutlineColor = Widgets.Ink,
            },
        };
        var list = new SceneObject("Greetings")
        {
            UiRect.Box(-168, -26, 320, 300),
            new Image { Sprite = art["panel"] },
        };
        for (var i = 0; i < _greetings.Length; i++)
            list.Add(Greeting(art, i, big));
        // Shown with a smallest size of 0, which gives it the wide box; the two texts after it
        // pass 8 and get narrow ones.
        const string story =
            "Rennic runs to the right. He jumps over a crate, picks up a star and waits for the platform. Can you help him?";
        yield return ShowcaseScenes.Stage(
            "#2E8B57",
            list,
            Box(art, new Vector2(168, 64), 140, story, HorizontalAlign.Left, 15, 0),
            Box(art, new Vector2(88, -48), 84, "Fits", HorizontalAlign.Center, 60, 8),
            Box(
                art,
                new Vector2(248, -48),
                84,
                "A longer text shrinks until all of it fits",
                HorizontalAlign.Center,
                60,
                8
            ),
            big
        );
    }

    /// <summary>Builds one row of the list. Tapping it shows its greeting in the large label.</summary>
    static SceneObject Greeting(ShowcaseArt art, int i, SceneObject big)
    {
        var (language, words) = _greetings[i];
        var face = new SceneObject("Face")
        {
            UiRect.Fill(),
            Line(language, "", 13, -72, Color.Hex("#5737B8")),
            Line(words, "Title", 14, 68, Widgets.Ink),
        };
        // Resetting the scale to 0.6 first gives each tap a visible pop, even when the same row is
        // tapped twice and the words stay the same.
        void ShowLarge()
        {
            art.PlayScaleStep(i);
            big.Require<Text>().Value = words;
            big.LocalScale = new Vector3(0.6f);
            big.ScaleTo(1, new Motion(0.4f, Ease.OutBack));
        }
        // Rows are 20 high and 20 apart: row 0 sits at 120 and row 12 at -120, which just fits the
        // panel's height of 300. More than two further rows would run over its lower edge. The
        // same face object is both the button's Face and a child of the row.
        return new SceneObject(language)
        {
            UiRect.Box(0, 120 - i * 20, 280, 20),
            new TouchArea(),
            new Button { Face = face, Clicked = { ShowLarge } },
            face,
        };
    }

    /// <summary>
    /// The words also become the object's name. At a width of 140, the columns at -72 and 68 meet
    /// at -2 without overlapping.
    /// </summary>
    static SceneObject Line(string words, string font, float size, float x, Color color) =>
        new(words)
        {
            UiRect.Box(x, 0, 140, 20),
            new Text
            {
                Value = words,
                Font = font,
                Size = size,
                Horizontal = HorizontalAlign.Left,
                Color = color,
                Wrap = false,
            },
        };

    /// <summary>
    /// A smallest size above 0 also selects the narrow width: 150 instead of 310. Two narrow boxes
    /// at 88 and 248 leave a gap of 10 and together span the wide box at 168, from 13 to 323. The
    /// panel is 20 lower than the height asked for, so 84 gives 64.
    /// </summary>
    static SceneObject Box(
        ShowcaseArt art,
        Vector2 at,
        float height,
        string words,
        HorizontalAlign align,
        float size,
        float smallest
    ) =>
        new("Box")
        {
            UiRect.Box(at.X, at.Y, smallest > 0 ? 150 : 310, height - 20),
            new Image { Sprite = art["panel"] },
            new SceneObject("Words")
            {
                UiRect.Fill(16),
                new Text
                {
                    Value = words,
                    Size = size,
                    MinSize = smallest,
                    Horizontal = align,
                    Color = Widgets.Ink,
                },
            },
        };
}
