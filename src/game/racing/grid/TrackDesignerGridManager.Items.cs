using System.Numerics;

namespace Zorvane.Racing;

// What the race will put on the road. A list is null until items have been generated or loaded.
public sealed partial class TrackDesignerGridManager
{
    /// <summary>
    /// Seconds after which generation goes on without the obstacles of a bundle that is still downloading.
    /// </summary>
    const double CatalogueTimeout = 3;

    readonly TrackDesignerObjectiveDisplay?[] _objectiveDisplays = new TrackDesignerObjectiveDisplay?[
        ZVRacingData.ObjectivesPerLevel
    ];
    TrackSeeds _seeds = new(SerializedRacingGrid.DefaultSeed, 0, 0);

    /// <summary>Raised when item generation has finished, usually before the call that started it returns.</summary>
    public Signal OnLayoutCreated { get; } = new();

    public List<RacingItemPositionData>? CollectableStars { get; private set; }
    public List<RacingItemPositionData>? MegaStars { get; private set; }
    public List<RacingItemPositionData>? Objectives { get; private set; }
    public List<RacingObstacleData>? Obstacles { get; private set; }
    public List<RacingOpponentData>? Opponents { get; private set; }

    /// <summary>The three objectives' positions; zero for those that are missing.</summary>
    public Vector3[] ObjectivePositions =>
        [.. _objectiveDisplays.Select((_, i) => Objectives?.ElementAtOrDefault(i).position.Vector() ?? Vector3.Zero)];

    /// <summary>Replaces the items on the checked path. The same layout and seeds give the same items.</summary>
    public void GenerateTrackObjects()
    {
        Run(GenerateStarPath());
        EditedTrackObjects();
    }

    public void GenerateTrackObjectsWithNewSeed()
    {
        _seeds = TrackSeeds.From(TrackSeeds.NewSeed(World.Random));
        GenerateTrackObjects();
    }

    IEnumerator<Wait> GenerateStarPath()
    {
        World.Log.Info("Generate Path 1");
        if (!IsSandbox && _editor is not null)
            Opponents =
            [
                .. _editor.OpponentDataRenderers.Select(static marker => new RacingOpponentData(
                    marker.Position,
                    marker.Direction,
                    marker.OpponentTemplate,
                    marker.OpponentAssetBundle
                )),
            ];
        var items = new ItemGenerator(GeneratedPath, _seeds, IsSandbox, World.Log.Info);
        (CollectableStars, MegaStars, Obstacles, Objectives) = (
            items.Stars,
            items.MegaStars,
            items.Obstacles,
            items.Objectives
        );

        (ObstacleDataVO[] Entries, string[] Bundles)? catalogue = null;
        Selection.Racing.GetAllAvailableObstacles((entries, bundles) => catalogue = (entries, bundles));
        for (var giveUp = World.Time.Now + CatalogueTimeout; catalogue is null && World.Time.Now < giveUp; )
            yield return Wait.Frame;
        items.PlaceAll(catalogue?.Entries ?? [], catalogue?.Bundles ?? []);
        if (!IsSandbox)
            SetPositionsOfObjectives();
        OnLayoutCreated.Raise();
    }

    /// <summary>Marks the track as modified after a change to its items.</summary>
    public void EditedTrackObjects() => TrackHasBeenModified = true;

    /// <summary>Shows each objective's icon in the middle of its cell.</summary>
    public void SetPositionsOfObjectives()
    {
        ClearObjectiveDisplays();
        foreach (var (i, objective) in (Objectives ?? []).Take(_objectiveDisplays.Length).Index())
        {
            var place = GetNearestTilePosition(objective.position.Vector());
            ConvertWorldPositionToGridPosition(place, out var x, out var y);
            var next = PathCheck.IndexOf(GeneratedPath, (x, y)) + 1;
            var height =
                next > 0 && next < GeneratedPath.Count ? Math.Max(place.Z, GeneratedPath[next].ExitHeight) : place.Z;
            var display = _objectiveDisplays[i] ??= Object
                .Require("Objective")
                .Copy(Object, $"Objective_{i}")
                .Require<TrackDesignerObjectiveDisplay>();
            display.Load(
                "objectiveIcon",
                Selection.Racing.GetObjectivesAtlasName(),
                Selection.Racing.GetCurrentPackBundle(),
                height
            );
            display.Cell = (x, y);
            display.Object.Position = new Vector3(place.X, place.Y + place.Z * GridGeometry.RisePerLevel, 1);
        }
    }

    /// <summary>Lets the objectives in a cell hop, as the test car drives through it.</summary>
    public void HopObjectives(int x, int y)
    {
        foreach (var display in _objectiveDisplays)
        {
            if (display is not null && display.Cell == (x, y))
                display.Hop();
        }
    }

    void ClearObjectiveDisplays()
    {
        foreach (var display in _objectiveDisplays)
            display?.Clear();
    }

    /// <summary>Adds an opponent at the beginning of the road, if there is a road.</summary>
    public void AddAICar()
    {
        if (SplinePath is [var start, ..])
            (Opponents ??= []).Add(new(start, Spline.DirectionAt(0), "AICar", ZVRacingData.SharedBundle));
        EditedTrackObjects();
    }

    /// <summary>Adds an obstacle at the beginning of the road, if there is a road.</summary>
    public void AddObstacle()
    {
        if (SplinePath is [var start, ..])
            (Obstacles ??= []).Add(new(start, Spline.DirectionAt(0), "OilSlick", ZVRacingData.SharedBundle));
        EditedTrackObjects();
    }

    public void RemoveAICar() => RemoveLast(Opponents);

    public void RemoveObstacle() => RemoveLast(Obstacles);

    void RemoveLast<T>(List<T>? items)
    {
        if (items is [.., _])
            items.RemoveAt(items.Count - 1);
        EditedTrackObjects();
    }
}
