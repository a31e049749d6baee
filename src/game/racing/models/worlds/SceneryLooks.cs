using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A piece of scenery, modelled about the middle of its cells with the ground or water at y = 0.</summary>
/// <param name="MovingParts">Creates what moves or glows, in the model's space.</param>
sealed record SceneryPiece(string Name, Action<Pen> Model, Func<IEnumerable<SceneObject>>? MovingParts = null)
{
    /// <summary>True if it belongs on water: outside the harbour it gets a pond.</summary>
    public bool Floats { get; init; }

    /// <summary>True if it needs no islet in the harbour.</summary>
    public bool HasOwnLand { get; init; }

    /// <summary>The number of cells along each side, which extend to +x and -z from the anchor cell.</summary>
    public int Cells { get; init; } = 1;
}

/// <summary>Puts each piece of scenery on the ground that it needs in a world.</summary>
static class SceneryLooks
{
    public static IEnumerable<(string Name, Func<RaceTheme, SceneObject> Create)> All()
    {
        foreach (var piece in MeadowScenery.Pieces.Concat(HarbourScenery.Pieces).Concat(SnowScenery.Pieces))
            yield return (piece.Name, theme => Create(piece, theme));
        yield return ("Decoration-Default", theme => new("Look") { new EmptyCellFiller { Theme = theme } });
        foreach (var i in new[] { 0, 1, 2 })
            yield return ($"Border-{i + 1}", theme => Create(FillersOf(theme).Borders[i], theme));
    }

    /// <summary>Returns what fills a world's empty cells, and its borders, whose +z sides face the track.</summary>
    static (SceneryPiece[] Fillers, SceneryPiece[] Borders) FillersOf(RaceTheme theme) =>
        theme switch
        {
            RaceTheme.Harbour => (HarbourScenery.Fillers, HarbourScenery.Borders),
            RaceTheme.Snow => (SnowScenery.Fillers, SnowScenery.Borders),
            _ => (MeadowScenery.Fillers, MeadowScenery.Borders),
        };

    /// <summary>Creates one of a world's fillers for empty cells, counting round and round them.</summary>
    public static SceneObject Filler(RaceTheme theme, int index)
    {
        var fillers = FillersOf(theme).Fillers;
        return Create(fillers[index % fillers.Length], theme);
    }

    static SceneObject Create(SceneryPiece piece, RaceTheme theme)
    {
        var isAtSea = theme == RaceTheme.Harbour;
        var offset = (piece.Cells - 1) * RoadShape.CellSize / 2;
        var at = new Vector3(offset, isAtSea && piece.Floats ? ThemeStyle.SeaLevel : ThemeStyle.LandLevel, -offset);
        var model = Toy.Part(piece.Name, piece.Model, ToyRole.Scenery, at, theme)
            .With([.. piece.MovingParts?.Invoke() ?? []]);
        if (piece.Floats && !isAtSea)
            model.Add(Toy.Part("Pond", pen => Props.Pool(pen, 4.1, 4.1), ToyRole.Scenery, theme: theme));
        else if (isAtSea && !piece.Floats && !piece.HasOwnLand)
        {
            Action<Pen> islet = piece.Cells == 1 ? Props.Islet : pen => Props.Islet(pen.Scale(2.1, 1, 2.1));
            model.Add(Toy.Part("Islet", islet, ToyRole.Scenery, theme: theme));
        }
        return new SceneObject("Look") { model };
    }
}
