namespace Zorvane.Racing;

/// <summary>
/// The obstacles that a racing pack adds to the children's own tracks. An asset of the pack's bundle.
/// </summary>
public sealed class ObstaclesForPackData
{
    public List<ObstacleDataVO>? Obstacles;
}

public record struct ObstacleDataVO
{
    /// <summary>The name of the obstacle's template.</summary>
    public string ObstacleName;

    public bool CanHideMegaStarBehind;
}
