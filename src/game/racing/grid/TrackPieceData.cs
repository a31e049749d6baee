namespace Zorvane.Racing;

/// <summary>The kind of a piece, which is also its tab in the designer's carousel.</summary>
public enum TrackType
{
    Road = 0,
    Scenery = 1,
}

/// <summary>
/// A sprite layer of a piece. A cell picks one of the sprites at random, the same index on every layer.
/// </summary>
public sealed class TrackTileSpriteVariant
{
    public List<string> Sprites = [];
}

/// <summary>
/// A piece of road or scenery: a data asset of a piece set's bundle. Sides are numbered 0 left, 1 up, 2 right, 3 down.
/// </summary>
public sealed class TrackPieceData
{
    public const int Sides = 4;

    /// <summary>The asset's name, by which track documents refer to it.</summary>
    public string Name = "";

    public bool IgnoreFromSandbox;
    public TrackType TrackType;

    /// <summary>The pack that gives the piece as a reward; null if it is free.</summary>
    public string? UnlockTileWithPack;

    /// <summary>The number of that pack's levels that must be completed with all objectives.</summary>
    public int UnlockAtFullyCompletedLevel;

    /// <summary>The number by which analytics name a reward.</summary>
    public int TrackingID;
    public int CarouselOrder;
    public bool UseInCarousel = true;

    /// <summary>The bundle with this asset, its sprites and its 3D template.</summary>
    public string AssetBundle = "";
    public string AtlasName = "";

    /// <summary>The carousel's icon, which also identifies a reward; null if the piece is never offered.</summary>
    public string? CarouselIconSprite;
    public float CarouselIconWidthMultiplier = 1;
    public string? BaseTileSprite;

    /// <summary>The layers above <see cref="BaseTileSprite"/>, bottom to top.</summary>
    public List<TrackTileSpriteVariant>? LayeredSprites;
    public bool IsStartTile;
    public bool IsEndTile;
    public int GridTilesWidth = 1;
    public int GridTilesHeight = 1;

    /// <summary>1 for each open side. The four entries of the cell in column c and row r begin at 4c + r.</summary>
    public int[]? Direction;

    /// <summary>The road's height level at each side, laid out like <see cref="Direction"/>.</summary>
    public float[]? Height;

    /// <summary>If true, the path check turns the piece to continue the road.</summary>
    public bool AutoDetectOrientation;

    /// <summary>The names of the variants for a road that arrives heading right, down, left and up.</summary>
    public List<string>? ValidOrientations;

    /// <summary>The name of the 3D template, whose origin is the centre of the anchor cell.</summary>
    public string? TemplateName;

    /// <summary>If true, the race turns the template by a random number of quarter turns.</summary>
    public bool AllowFullRotations;
    public List<string>? BorderTemplateNames;

    /// <summary>True for the copies in a placed piece's cells, except the anchor's.</summary>
    public bool IsClone;

    public bool IsOpen(int side) => Direction?.ElementAtOrDefault(side) == 1;

    public float HeightAt(int side) => Height?.ElementAtOrDefault(side) ?? 0;

    public TrackPieceData Clone()
    {
        var copy = (TrackPieceData)MemberwiseClone();
        copy.Direction = Direction?.ToArray();
        copy.Height = Height?.ToArray();
        copy.LayeredSprites = LayeredSprites?.ConvertAll(static layer => new TrackTileSpriteVariant
        {
            Sprites = [.. layer.Sprites],
        });
        copy.ValidOrientations = ValidOrientations?.ToList();
        copy.BorderTemplateNames = BorderTemplateNames?.ToList();
        return copy;
    }

    /// <summary>Returns true if the two are the same piece to the child: same icon, bundle and model.</summary>
    public bool Compare(TrackPieceData? other) =>
        other is not null
        && CarouselIconSprite == other.CarouselIconSprite
        && AssetBundle == other.AssetBundle
        && TemplateName == other.TemplateName;

    /// <summary>Returns true if the two are the same piece, even if a self-turning one faces another way.</summary>
    public bool IsSameKindAs(TrackPieceData other) =>
        Name == other.Name || ValidOrientations?.Contains(other.Name) == true;

    /// <summary>
    /// Returns the cells that the piece covers when it is dropped on an anchor cell, column by column.
    /// </summary>
    public IEnumerable<(int X, int Y)> Footprint(int anchorX, int anchorY)
    {
        for (var column = 0; column < GridTilesWidth; column++)
        for (var row = 0; row < GridTilesHeight; row++)
            yield return (anchorX - AnchorShift(GridTilesWidth) + column, anchorY - AnchorShift(GridTilesHeight) + row);
    }

    /// <summary>Returns the one-cell copy for the cell at an offset from the anchor.</summary>
    public TrackPieceData CellAt(int dx, int dy)
    {
        var first = Sides * (dx + AnchorShift(GridTilesWidth)) + dy + AnchorShift(GridTilesHeight);
        var cell = Clone();
        (cell.GridTilesWidth, cell.GridTilesHeight, cell.IsClone) = (1, 1, (dx, dy) != (0, 0));
        cell.Direction = [.. Enumerable.Range(first, Sides).Select(side => IsOpen(side) ? 1 : 0)];
        cell.Height = [.. Enumerable.Range(first, Sides).Select(HeightAt)];
        return cell;
    }

    static int AnchorShift(int size) => size > 2 ? size / 2 : 0;
}
