using System.Numerics;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The small things that stand beside the road within its own cells.</summary>
static class Roadside
{
    const float LampOffset = 4.3f;

    public static SceneObject Straight(RaceTheme theme)
    {
        var verge = Toy.Part("Roadside", StraightVerge, ToyRole.Scenery, theme: theme);
        return theme == RaceTheme.Snow ? verge.With(SnowProps.LampGlow(new Vector3(-LampOffset, 0, 0), 90)) : verge;
    }

    public static SceneObject Bend(RaceTheme theme) => Toy.Part("Roadside", BendVerge, ToyRole.Scenery, theme: theme);

    /// <summary>Creates the world's animals, who hop on drums on both sides of the road at a distance along it.</summary>
    public static SceneObject Spectators(RaceTheme theme, float z)
    {
        var crowd = new SceneObject("Spectators");
        foreach (var side in new[] { -1, 1 })
        foreach (var offset in new[] { -0.6f, 0.6f })
        {
            var animal = Toy.Part("Animal", Animal, ToyRole.Item, new Vector3(0, 1.05f, 0), theme)
                .With(
                    new IdleMotion
                    {
                        Sway = new(0, 10, 9),
                        Bob = new(0, 0.14f, 0),
                        Period = 0.6f + offset * 0.1f,
                    }
                );
            var stand = Toy.Part("Stand", Stand, ToyRole.Scenery, new(side * 4.2f, 0, z + offset));
            crowd.Add(stand.Rotated(0, side * -115, 0).With(animal));
        }
        return crowd;
    }

    static void Stand(Pen pen) =>
        pen.At(0, ThemeStyle.LandLevel, 0)
            .Lathe(Sun.Matt, Cream.Matt, 12, (0, 0), (0.5, 0), (0.5, 0.1), (0.42, 0.9), (0.42, 1), (0, 1));

    static void Animal(Pen pen)
    {
        pen = pen.Ink(0.5);
        if (pen.Theme == RaceTheme.Harbour)
            HarbourProps.StandingGull(pen.Scale(1.1));
        else if (pen.Theme == RaceTheme.Snow)
            SnowProps.Penguin(pen.Scale(0.65));
        else
            MeadowProps.Duck(pen.Scale(0.85));
    }

    /// <summary>Short stakes right behind the walls. They whip past, and so show the speed.</summary>
    static void Stakes(RoadCurve curve)
    {
        const int Pairs = 4;
        for (var i = 0; i < Pairs; i++)
            foreach (var side in new[] { -1, 1 })
                curve((i + 0.5) / Pairs)
                    .At(side * 3.85, 0, 0)
                    .Lathe((i % 2 == 0 ? Cream : Pink).Matt, (0.1, 0), (0.14, 1.5), (0, 1.6));
    }

    static void StraightVerge(Pen pen)
    {
        Stakes(RoadParts.Straight(pen));
        var land = pen.At(0, ThemeStyle.LandLevel, 0);
        switch (pen.Theme)
        {
            case RaceTheme.Harbour:
                foreach (var verge in pen.Around(2))
                    HarbourProps.Pile(verge.At(4.75, 0, -2.5));
                HarbourProps.Barrel(pen.At(4.15, 0, 0.4).Scale(0.75));
                HarbourProps.LifeBelt(pen.At(-4.55, 0.75, 2.5).Rotate(0, 0, 80));
                break;
            case RaceTheme.Snow:
                // The lantern hangs beside the wall: over it, a car's camera would run into it.
                SnowProps.LampPost(land.At(-LampOffset, 0, 0).Rotate(0, 90, 0));
                SnowProps.Drift(land.At(4.6, 0, -2.4).Scale(0.7));
                SnowProps.Drift(land.At(-4.7, 0, 3).Scale(0.55));
                SnowProps.FirTree(land.At(4.7, 0, 2.6).Scale(0.3));
                break;
            default:
                MeadowProps.Shrub(land.At(-4.7, 0, 2.2).Scale(0.65));
                MeadowProps.Fern(land.At(4.5, 0, -2.4).Scale(0.55));
                foreach (var verge in land.Around(2))
                {
                    MeadowProps.Tuft(verge.At(4.4, 0, 0.2));
                    MeadowProps.Tuft(verge.At(4.8, 0, 4.2).Scale(1.2));
                    MeadowProps.Daisy(verge.At(4.3, 0, -4.2), White);
                }
                MeadowProps.Daisy(land.At(4.5, 0, 2.2), Pink);
                break;
        }
    }

    static void BendVerge(Pen pen)
    {
        Stakes(RoadParts.RightTurn(pen));
        var outside = pen.At(-3.4, ThemeStyle.Of(pen.Theme).FloorLevel, 3.4);
        switch (pen.Theme)
        {
            case RaceTheme.Harbour:
                foreach (var u in new[] { 0.25, 0.75 })
                    HarbourProps.Pile(RoadParts.RightTurn(pen)(u).At(-4.75, 0, 0));
                HarbourProps.Rock(outside.At(-0.3, 0, 0.3).Scale(0.7));
                HarbourProps.Barrel(pen.At(4.2, 0, -4.2).Scale(0.8));
                break;
            case RaceTheme.Snow:
                SnowProps.FirTree(outside.Scale(0.65));
                SnowProps.Drift(pen.At(4.5, ThemeStyle.LandLevel, -4.5).Scale(0.55));
                break;
            default:
                MeadowProps.Shrub(outside.Scale(1.2));
                MeadowProps.Daisy(pen.At(4.4, ThemeStyle.LandLevel, -4.4).Scale(1.3), White);
                break;
        }
    }
}
