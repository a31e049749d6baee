using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// What the grid needs of the developer's panel, which is a component somewhere in the designer's scene.
/// </summary>
public interface ITrackEditor
{
    SceneObject Object { get; }

    IReadOnlyList<OpponentDataRenderer> OpponentDataRenderers { get; }

    void Setup(TrackDesignerGridManager grid, TrackDesignerEngine engine);

    /// <summary>Returns true while presses move items instead of pieces.</summary>
    bool Editing();
}

/// <summary>A scene object that stands for an item of the track while a developer edits it.</summary>
public abstract class TrackItemMarker : Component
{
    /// <summary>The position in the designer's space, with the height level as z.</summary>
    public Vector3 Position;
    public Vector3 Direction;
}

public sealed class MegastarDataRenderer : TrackItemMarker
{
    public bool PlaceMidAir;

    protected override void OnFrame() => Position.Z = PlaceMidAir ? 1 : 0;
}

public sealed class ObstacleDataRenderer : TrackItemMarker
{
    public string ObstacleTemplate = "";
    public string ObstacleAssetBundle = "";
}

public sealed class OpponentDataRenderer : TrackItemMarker
{
    public string OpponentTemplate = "";
    public string OpponentAssetBundle = "";
}
