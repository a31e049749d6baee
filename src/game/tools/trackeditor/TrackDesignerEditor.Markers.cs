/*
 * Mirrors the grid manager's item lists as dots under one holder object. RebuildMarkers throws the
 * holder away and makes all dots again, so code that changes those lists has to call it for the
 * dots to follow. Mega stars, obstacles and opponents also carry a marker component with their
 * data, and the public lists find these by searching the holder.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.LevelEditor;

// Shows the track's items as coloured dots. Item generation reads the opponents back from their markers.
public sealed partial class TrackDesignerEditor
{
    const int MarkerOrder = 30;

    SceneObject? _obstacleDataHolder;

    public IReadOnlyList<ObstacleDataRenderer> ObstacleDataRenderers => Markers<ObstacleDataRenderer>();

    public IReadOnlyList<OpponentDataRenderer> OpponentDataRenderers => Markers<OpponentDataRenderer>();

    public IReadOnlyList<MegastarDataRenderer> MegastarDataRenderers => Markers<MegastarDataRenderer>();

    /// <summary>
    /// Gives an empty list before the first rebuild, so callers needn't check for a missing holder.
    /// </summary>
    List<T> Markers<T>()
        where T : TrackItemMarker => _obstacleDataHolder?.GetAllInChildren<T>() ?? [];

    void RebuildMarkers()
    {
        // Removed at once, so a search right after a rebuild can't meet markers from the previous
        // one.
        _obstacleDataHolder?.Destroy(immediately: true);
        var holder = _obstacleDataHolder = new SceneObject("ObstacleDataHolder");
        // Stars and objectives get only a dot, without a marker component, so none of the renderer
        // lists contains them.
        foreach (var (i, position) in PositionsOf(TrackDesignerEditMode.Stars).Index())
            holder.Add(Dot($"Star {i}", position, EditorKit.Sun, size: 0.06f));
        foreach (var (i, position) in PositionsOf(TrackDesignerEditMode.Collectables).Index())
            holder.Add(Dot($"Objective {i}", position, EditorKit.Leaf));
        // A missing list counts as empty. A height above 0 is what marks a mega star as placed in
        // mid-air.
        foreach (var (i, star) in (_gridManager.MegaStars ?? []).Index())
            Mark(
                $"MegaStar {i}",
                new MegastarDataRenderer { PlaceMidAir = star.position.z > 0 },
                star.position,
                star.direction,
                EditorKit.Sun
            );
        foreach (var (i, obstacle) in (_gridManager.Obstacles ?? []).Index())
        {
            var marker = new ObstacleDataRenderer
            {
                ObstacleTemplate = obstacle.obstacleType ?? "",
                ObstacleAssetBundle = obstacle.obstacleAssetBundle ?? "",
            };
            Mark($"Obstacle {i}", marker, obstacle.position, obstacle.direction, EditorKit.Coral);
        }
        foreach (var (i, opponent) in (_gridManager.Opponents ?? []).Index())
        {
            var marker = new OpponentDataRenderer
            {
                OpponentTemplate = opponent.OpponentVehiclePrefab ?? "",
                OpponentAssetBundle = opponent.OpponentVehicleAssetBundle ?? "",
            };
            Mark($"Opponent {i}", marker, opponent.Position, opponent.Direction, EditorKit.Hollow);
        }
        Object.Add(holder);
        // Brings the check box in line with the loaded track without calling HandleEnablePowerups,
        // which would write the value back to the grid.
        _allowPowerupsToggle.SetSilently(_gridManager.AllowsPowerups);

        // The marker keeps the item's real position, including its height in Z. Only the dot is
        // drawn at a projected place, so read positions from the marker, not from its scene
        // object.
        void Mark(
            string name,
            TrackItemMarker marker,
            RacingTrackCollectablePoint position,
            RacingTrackCollectablePoint direction,
            Color color
        )
        {
            (marker.Position, marker.Direction) = (position.Vector(), direction.Vector());
            holder.Add(Dot(name, marker.Position, color).With(marker));
        }
    }

    /// <summary>
    /// Height is shown as a shift upwards on the flat view: an item at (2, 3, 1) is drawn at x 2
    /// and y 3 plus one RisePerLevel. Z itself becomes 0.
    /// </summary>
    static SceneObject Dot(string name, Vector3 position, Color color, float size = 0.13f) =>
        new(name, at: new Vector3(position.X, position.Y + position.Z * GridGeometry.RisePerLevel, 0))
        {
            new SpriteRenderer
            {
                Sprite = Widgets.GetSprite("round-cream"),
                Size = new Vector2(size),
                Color = color,
                SortingOrder = MarkerOrder,
            },
        };
}
