using System.Numerics;

namespace Zorvane.Racing;

// The records of a track document. Field names and their order are the file format.

/// <summary>A cell. Only a piece's anchor cell names it; its other cells are marked as used.</summary>
public record struct SerializedRacingTile
{
    public string? AssetBundle;
    public string? TileDataName;
    public bool IsUsedByAnotherTile;

    /// <param name="cell">The copy of a piece that the cell holds, or null if it is empty.</param>
    public SerializedRacingTile(TrackPieceData? cell)
    {
        IsUsedByAnotherTile = cell is { IsClone: true };
        (AssetBundle, TileDataName) = cell is { IsClone: false } ? (cell.AssetBundle, cell.Name) : ("", "");
    }

    public readonly bool IsNull() => string.IsNullOrEmpty(AssetBundle) && string.IsNullOrEmpty(TileDataName);
}

/// <summary>A piece together with a cell, which is (-1, -1) for a decoy.</summary>
public record struct SerializedUsableRacingTile
{
    public string? AssetBundle;
    public string? TileDataName;
    public int x;
    public int y;

    public SerializedUsableRacingTile(TrackPieceData piece, int x, int y) =>
        (AssetBundle, TileDataName, this.x, this.y) = (piece.AssetBundle, piece.Name, x, y);

    public readonly bool IsNull() => string.IsNullOrEmpty(AssetBundle) && string.IsNullOrEmpty(TileDataName);

    public readonly bool IsAt(int column, int row) => x == column && y == row;

    public readonly bool Matches(TrackPieceData? piece) =>
        piece is not null && AssetBundle == piece.AssetBundle && TileDataName == piece.Name;
}

/// <summary>A cell of the path, with the road's height level on leaving it as z.</summary>
public record struct RacingTrackPoint
{
    public int x;
    public int y;
    public float z;

    public RacingTrackPoint(int x, int y, float z) => (this.x, this.y, this.z) = (x, y, z);
}

/// <summary>A position or direction in the designer's space. A position's z is the road's height level.</summary>
public record struct RacingTrackCollectablePoint
{
    public float x;
    public float y;
    public float z;

    public RacingTrackCollectablePoint(float x, float y, float z) => (this.x, this.y, this.z) = (x, y, z);

    public readonly Vector3 Vector() => new(x, y, z);

    public readonly Vector3 Vector2() => new(x, y, 0);

    /// <summary>Stores a vector, rounded to two decimals.</summary>
    public void SetVector(Vector3 p) => (x, y, z) = (Round(p.X), Round(p.Y), Round(p.Z));

    static float Round(float value) => (float)Math.Round((double)value, 2, MidpointRounding.ToEven);
}

/// <summary>A star, mega star or objective.</summary>
public record struct RacingItemPositionData
{
    public RacingTrackCollectablePoint position;
    public RacingTrackCollectablePoint direction;

    public RacingItemPositionData(Vector3 position, Vector3 direction)
    {
        this.position.SetVector(position);
        this.direction.SetVector(direction);
    }
}

public record struct RacingObstacleData
{
    public RacingTrackCollectablePoint position;
    public RacingTrackCollectablePoint direction;

    /// <summary>The name of the obstacle's template.</summary>
    public string? obstacleType;
    public string? obstacleAssetBundle;

    public RacingObstacleData(Vector3 position, Vector3 direction, string obstacleType, string assetBundle)
    {
        this.position.SetVector(position);
        this.direction.SetVector(direction);
        (this.obstacleType, obstacleAssetBundle) = (obstacleType, assetBundle);
    }
}

public record struct RacingOpponentData
{
    public string? OpponentVehiclePrefab;
    public string? OpponentVehicleAssetBundle;
    public RacingTrackCollectablePoint Position;
    public RacingTrackCollectablePoint Direction;

    public RacingOpponentData(Vector3 position, Vector3 direction, string prefab, string assetBundle)
    {
        Position.SetVector(position);
        Direction.SetVector(direction);
        (OpponentVehiclePrefab, OpponentVehicleAssetBundle) = (prefab, assetBundle);
    }
}

public struct RacingOpponentsData
{
    public List<RacingOpponentData>? OpponentData;
}

public struct RacingCollectableStarsData
{
    public List<RacingItemPositionData>? StarData;
}

public struct RacingMegaStarsData
{
    public List<RacingItemPositionData>? StarData;
}

public struct RacingObjectivesData
{
    public List<RacingItemPositionData>? ObjectiveData;
}

public struct RacingObstaclesData
{
    public List<RacingObstacleData>? ObstaclesData;
}
