using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>The same words in every language, and texts that wrap, align and shrink to fit.</summary>
static class TextScene
{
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

    static readonly Color _ink = Color.Hex("#2B1E4A");

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var list = new SceneObject("Greetings")
        {
            UiRect.Box(-168, -26, 320, 300),
            new Image { Sprite = art["panel"] },
        };
        for (var i = 0; i < _greetings.Length; i++)
        {
            var y = 120 - i * 20;
            list.Add(
                Line(_greetings[i].Language, "", 13, new Vector2(-72, y), HorizontalAlign.Left, Color.Hex("#5737B8"))
            );
            list.Add(Line(_greetings[i].Words, "Title", 14, new Vector2(68, y), HorizontalAlign.Left, _ink));
        }
        const string story =
            "Rennic runs to the right. He jumps over a crate, picks up a star and waits for the platform. Can you help him?";
        yield return ShowcaseScenes.Stage(
            "#2E8B57",
            list,
            Box(art, new Vector2(168, 56), 150, story, HorizontalAlign.Left, 15, 0),
            Box(art, new Vector2(88, -74), 80, "Fits", HorizontalAlign.Center, 60, 8),
            Box(
                art,
                new Vector2(248, -74),
                80,
                "A longer text shrinks until all of it fits",
                HorizontalAlign.Center,
                60,
                8
            ),
            new SceneObject("Big")
            {
                UiRect.Box(168, -148, 320, 50),
                new Text
                {
                    Value = "Well done!",
                    Font = "Title",
                    Size = 44,
                    Color = Color.Hex("#FFC93C"),
                    Outline = 0.12f,
                    OutlineColor = _ink,
                },
            }
        );
    }

    static SceneObject Line(string words, string font, float size, Vector2 at, HorizontalAlign align, Color color) =>
        new(words)
        {
            UiRect.Box(at.X, at.Y, 140, 20),
            new Text
            {
                Value = words,
                Font = font,
                Size = size,
                Horizontal = align,
                Color = color,
                Wrap = false,
            },
        };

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
                    SmallestSize = smallest,
                    Horizontal = align,
                    Color = _ink,
                },
            },
        };
}
