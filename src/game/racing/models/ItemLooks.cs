using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Creates the looks of what lies on the road. A thing to collect has its origin 0.5 above the road, and the children
/// "Holder" (the thing itself), "CollectPFX" and "Sparkle" (its glow and shadow).
/// </summary>
public static class ItemLooks
{
    const float OriginHeight = 0.5f;

    public static SceneObject Star() => Collectable("Star", 0.18f, 1, Facing(ItemModels.Star, 0.18f));

    public static SceneObject MegaStar() => Collectable("MegaStar", 0.45f, 1.7f, Facing(ItemModels.MegaStar, 0.45f));

    /// <summary>Creates a world's objective, with the looks "Holder/Collectable_0" to "Holder/Collectable_2".</summary>
    public static SceneObject Objective(RaceTheme theme)
    {
        const float height = 0.45f;
        Action<Pen>[] models =
        [
            pen => ItemModels.Objective(pen, Paint.Coral),
            pen => ItemModels.Objective(pen, Paint.Sky),
            pen => ItemModels.Objective(pen, Paint.Grape),
        ];
        var looks = models.Select(
            (model, i) =>
                Toy.Part($"Collectable_{i}", model, ToyRole.Item, new Vector3(0, height, 0), theme)
                    .With(new IdleMotion { Bob = new Vector3(0, 0.1f, 0), Period = 1.6f })
        );
        var objective = Collectable("Objective", height, 1.9f, [.. looks]);
        objective.Require("Sparkle").Add(Beacon());
        return objective;
    }

    /// <summary>Creates one of a world's two pieces of loose scenery, about 0.8 across, with its origin at its foot.</summary>
    public static SceneObject Loose(RaceTheme theme, int variant)
    {
        Action<Pen> model = variant % 2 == 0 ? pen => ItemModels.Loose(pen, false) : pen => ItemModels.Loose(pen, true);
        return Toy.Part("Look", model, ToyRole.Item, theme: theme).With(Toy.Shadow(0.55f, 0.55f));
    }

    static SceneObject Facing(Action<Pen> model, float height) =>
        new("Facing", new Vector3(0, height, 0))
        {
            new FacesCamera(),
            Toy.Part("Star", model, ToyRole.Item)
                .With(
                    new IdleMotion
                    {
                        Sway = new Vector3(0, 32, 7),
                        Bob = new Vector3(0, 0.06f, 0),
                        Period = 1.7f,
                    }
                ),
        };

    static SceneObject Collectable(string name, float height, float size, params SceneObject[] looks) =>
        new(name)
        {
            new SceneObject("Holder").With(looks),
            EffectLooks.Collected(size),
            new SceneObject("Sparkle")
            {
                Toy.Glow(Paint.Cream, 1.1f + 0.6f * size, new Vector3(0, height, 0)),
                Toy.Shadow(0.3f * size, 0.3f * size, new Vector3(0, -OriginHeight, 0)),
            },
        };

    /// <summary>Small stars that rise from an objective, so that it is noticed from afar.</summary>
    static SceneObject Beacon()
    {
        const int count = 4;
        var beacon = new SceneObject("Beacon") { new FacesCamera() };
        for (var i = 0; i < count; i++)
            beacon.Add(
                Toy.Part(
                        "Twinkle",
                        pen => pen.Pillow(Paint.Sun.Lit, Outlines.Star, 0.3, 0.04),
                        ToyRole.Item,
                        new((i % 2 * 2 - 1) * (0.5f + i * 0.1f), 0, 0.2f)
                    )
                    .With(
                        new IdleMotion
                        {
                            Drift = new(0, 2.2f, 0),
                            Spin = new(0, 0, 90),
                            Period = 2,
                            Phase = (float)i / count,
                        }
                    )
            );
        return beacon;
    }
}
