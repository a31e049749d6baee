using System.Numerics;
using static Zorvane.TitleScenery;

namespace Zorvane;

/// <summary>Builds the title's four figures. The origin of each is on the ground, in the middle of its shadow.</summary>
static class TitleFigures
{
    public static SceneObject Rennic() =>
        MenuParts.Group(
            "Rennic",
            0,
            0,
            Picture("title-shadow", 2, 1, scale: 1.15f),
            Hero("rennic", 2.1f, ["cheer", "cheer", "cheer", "wave", "idle"])
        );

    /// <summary>Tavish drives his washtub with the paddle wheel, as in the races.</summary>
    public static SceneObject Tavish()
    {
        var body = MenuParts.Group(
            "Body",
            0,
            0,
            Picture("tub-paddles", -60, 32).With(new Turning { DegreesPerSecond = -200 }),
            MenuParts.Group("Seat", -10, 37, Hero("tavish", 1.85f, ["idle", "wave"])),
            Picture("tub")
        );
        body.With(new Floating { Height = 1, Seconds = 0.45f }).With(new Swaying { Rock = 0.8f, Seconds = 0.9f });
        return MenuParts.Group(
            "Tavish",
            0,
            0,
            Picture("title-shadow", -2, 1, scale: 1.7f),
            Bubble(-72, 70, scale: 0.9f, phase: 0),
            Bubble(-84, 88, scale: 0.6f, phase: 0.35f),
            Bubble(-70, 104, scale: 0.45f, phase: 0.7f),
            body,
            Picture("tub-wheel", -29, 19, scale: 1.08f).With(new Turning { DegreesPerSecond = -240 }),
            Picture("tub-wheel", 33, 17, scale: 0.95f).With(new Turning { DegreesPerSecond = -270 })
        );
    }

    public static SceneObject Sorvel()
    {
        var sorvel = Hero("sorvel", 2.05f, ["hover"]);
        sorvel.Require<Character>().FacesLeft = true;
        var hover = MenuParts.Group("Hover", 0, 40, sorvel).With(new Floating { Height = 6, Seconds = 2.6f });
        return MenuParts.Group("Sorvel", 0, 0, hover.With(new Swaying { Rock = 3, Seconds = 3.9f }));
    }

    public static SceneObject Zivvet()
    {
        var zivvet = MenuParts.PointingZivvet("left", scale: 1.2f);
        return MenuParts.Group(
            "ZV",
            0,
            0,
            Picture("title-shadow", scale: 0.8f),
            MenuParts.Group("Hover", 0, 76, zivvet)
        );
    }

    static SceneObject Bubble(float x, float y, float scale, float phase) =>
        Picture("tub-bubble", x, y, scale)
            .With(new Floating { Height = 5, Phase = phase })
            .With(new Swaying { Swell = new Vector2(0.15f), Phase = phase });

    /// <summary>Builds a hero who plays these clips in turn, for ever.</summary>
    static SceneObject Hero(string name, float scale, string[] clips)
    {
        var states = clips.Select(
            (clip, i) =>
                new AnimationState($"{i}", new AnimationTransition($"{(i + 1) % clips.Length}", AtEnd: true))
                {
                    Clip = clip,
                }
        );
        var character = HeroArt.CreateCharacter(name);
        character.Atlas = HeroArt.GiantAtlas(name);
        return new SceneObject(name, scale: scale)
        {
            character,
            HeroArt.CreateAnimator(new AnimationGraph([.. states])),
        };
    }
}
