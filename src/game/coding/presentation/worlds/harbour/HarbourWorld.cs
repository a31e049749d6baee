/*
 * Registers the harbour's templates and paints its backdrops. Register gives each template a name
 * and a factory, so nothing is built until a level asks for it. Backdrop stacks water, town and
 * roofs, adds pavement for the quay, and then appends what SeaLife and Surroundings yield. Bay and
 * quay thus share one scene, and the time of day changes only the water and some of the
 * surroundings.
 */
using System.Numerics;
using Zorvane.Core;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>
/// A harbour seen from above: the bay, for boats, and the quay, for heroes on foot. Everything lies in the grid's plane.
/// </summary>
sealed class HarbourWorld() : LevelWorld(Name)
{
    public const string Name = "harbour";

    /// <summary>The town is stored at 70% of its displayed size, finer than the rest of the backdrop.</summary>
    const float TownScale = 1 / 0.7f;

    // Sorting orders of the backdrop.
    const int WaterOrder = -99;
    /// <summary>
    /// Below the town and the pavement, so fish and wavelets that stray under them are hidden.
    /// </summary>
    const int SeaLifeOrder = -98;
    const int TownOrder = -97;
    /// <summary>
    /// Above the town but below the roofs, so the roofs still show where the quay is paved.
    /// </summary>
    const int PavementOrder = -96;
    const int RoofOrder = -95;

    static readonly Vector2[] _wavelets =
    [
        new(-218, 102),
        new(-56, 101),
        new(106, 103),
        new(214, 47),
        new(-2, 48),
        new(-164, -7),
        new(52, -6),
        new(162, -58),
        new(-110, -59),
        new(300, -92),
        new(352, 128),
        new(402, -40),
        new(300, 140),
    ];

    /// <summary>The places of the fish within a shoal.</summary>
    static readonly Vector2[] _shoal = [new(0, 0), new(-17, 8), new(-21, -7), new(-38, 1)];

    /// <summary>
    /// The member names become part of the template names, such as BayMorning, so renaming one
    /// breaks levels that refer to it.
    /// </summary>
    enum TimeOfDay
    {
        Morning,
        Day,
        Evening,
    }

    protected override void Register(AddTemplate add)
    {
        // Each pass has its own variable, so each factory keeps its own time although it runs
        // later. Three times and two grounds make six backdrops.
        foreach (var time in Enum.GetValues<TimeOfDay>())
        {
            add($"Bay{time}", () => Backdrop(time, isPaved: false));
            add($"Quay{time}", () => Backdrop(time, isPaved: true));
        }
        // Each hero gets two actors: a boat for the bay and a walker for the quay.
        foreach (var hero in Enum.GetValues<Hero>())
        {
            add($"{hero}Boat", () => Boats.Template(hero));
            add($"{hero}OnQuay", () => VehicleActors.Walker(hero, new TopDownCharacterDisplay(), feet: -0.38f));
        }
        add("Rock", HarbourItems.Rock);
        add("Buoy", HarbourItems.Buoy);
        add("Barrel", () => HarbourItems.Barrel(isAfloat: true));
        add("Bollard", () => HarbourItems.Ironwork("Bollard"));
        add("Anchor", () => HarbourItems.Ironwork("Anchor"));
        add("QuayBarrel", () => HarbourItems.Barrel(isAfloat: false));
        add("QuayBarrels", HarbourItems.Barrels);
        add("EndFlag", HarbourItems.Exit);
        add("TwinMark", () => Decoration("TwinMark"));
    }

    SceneObject Backdrop(TimeOfDay time, bool isPaved)
    {
        var backdrop = new SceneObject
        {
            new GameBackground(),
            Layer(time == TimeOfDay.Evening ? "WaterEvening" : "Water", 0, WaterOrder),
            new SceneObject("Town", scale: TownScale)
            {
                new SpriteRenderer { Sprite = LevelArt.Sprite("Town", Bundle, "town"), SortingOrder = TownOrder },
            },
            Layer("Roofs", 0, RoofOrder),
            Perch(299, -36),
        };
        // Added after the roofs but still drawn beneath them, because the sorting order decides
        // and not the order of adding.
        if (isPaved)
            backdrop.Add(Layer("Pavement", 0, PavementOrder));
        foreach (var part in SeaLife().Concat(Surroundings(time)))
            backdrop.Add(part);
        return backdrop;
    }

    IEnumerable<SceneObject> SeaLife()
    {
        foreach (var at in _wavelets)
            yield return Swaying(
                "Wavelet",
                at,
                SeaLifeOrder,
                new()
                {
                    Period = 4,
                    Drift = new(6, 0),
                    Swell = 0.15f,
                }
            );
        // Each centre gets a whole shoal: the second fish of the first one is at (-90, 70) + (-17,
        // 8) = (-107, 78). All share one period and drift, so they swim alike.
        foreach (var centre in (Vector2[])[new(-90, 70), new(130, -24)])
        foreach (var offset in _shoal)
            yield return Swaying(
                "Fish",
                centre + offset,
                SeaLifeOrder,
                new()
                {
                    Period = 34,
                    Drift = new(110, 12),
                    FacesDrift = true,
                }
            );
    }

    /// <summary>
    /// Dinghies and the sitting gull appear at each time of day. The evening adds a beacon and
    /// stops there, so gulls fly only in the morning and by day.
    /// </summary>
    IEnumerable<SceneObject> Surroundings(TimeOfDay time)
    {
        yield return Swaying("Dinghy", new(384, 80), DecorationOrder, new() { Period = 3.4f, Rock = 4 }, 1.1f);
        yield return Swaying("Dinghy", new(426, 30), DecorationOrder, new() { Period = 3, Rock = 4 }, 0.9f);
        yield return Swaying("Gull", new(-285, 70), DecorationOrder, new() { Rock = 4 }, 0.5f);
        if (time == TimeOfDay.Evening)
        {
            yield return Swaying("Beacon", new(310, 92), DecorationOrder, new() { Swell = 0.3f }, 2);
            yield break;
        }
        // The gulls keep to the rim, where they can't be mistaken for a part of the puzzle.
        yield return Gull(new(time == TimeOfDay.Morning ? -40 : 60, 184), drift: new(230, 4), period: 30);
        yield return Gull(new(330, -84), drift: new(26, 5), period: 9);

        SceneObject Gull(Vector2 at, Vector2 drift, float period) =>
            Swaying(
                "FlyingGull",
                at,
                DecorationOrder,
                new()
                {
                    Period = period,
                    Drift = drift,
                    FacesDrift = true,
                },
                0.8f
            );
    }
}
