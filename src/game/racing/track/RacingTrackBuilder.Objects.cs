using System.Numerics;

namespace Zorvane.Racing;

// The items on the track, and the opponents.
public sealed partial class RacingTrackBuilder
{
    /// <summary>The global shader vector that holds an opponent's position.</summary>
    public const string FadePosition = "_FadePosition";

    /// <summary>World units per unit of the document's item positions.</summary>
    const float Conversion = 22;

    /// <summary>The designer places items this far above the centres of their cells.</summary>
    const float DesignerLift = 0.05625f;

    const float ItemHeight = 0.5f;
    const float ObstacleHeight = 0.05f;
    const float CrowdingRadius = 0.5f;

    readonly List<AIDriver> _AIVehicles = [];
    readonly List<SceneObject> _objectives = [];
    readonly List<SceneObject> _stars = [];
    readonly List<SceneObject> _obstacles = [];

    /// <summary>Raised with the help index when the track's driving lesson shows a hint.</summary>
    public Signal<int> OnTutorialTriggered { get; } = new();

    /// <summary>Raised by <see cref="RaceComplete"/>.</summary>
    public Signal OnRaceComplete { get; } = new();

    public IReadOnlyList<AIDriver> Opponents => _AIVehicles;

    /// <summary>The objectives that were placed, in the document's order.</summary>
    public IReadOnlyList<SceneObject> Objectives => _objectives;

    /// <summary>The stars that were placed, without the mega stars.</summary>
    public IReadOnlyList<SceneObject> Stars => _stars;

    /// <summary>The obstacles that were placed. Each is named after its type, and its x axis runs along the road.</summary>
    public IReadOnlyList<SceneObject> Obstacles => _obstacles;

    /// <summary>The template of the power-up's pads; null if it has none.</summary>
    public SceneObject? PadTemplate { get; private set; }

    /// <summary>Returns the point half a unit above the road at which a document's position lies.</summary>
    public Vector3 ConvertTrackPositionToWorld(Vector3 position)
    {
        var offset = position - _grid.MainTileOffset;
        var ground = new Vector3(offset.X, 0, offset.Y - DesignerLift) * Conversion;
        var above = ground with { Y = ItemHeight + RoadShape.DeckHeight * position.Z };
        return (RoadBelow(above, 5)?.Point ?? ground) + Vector3.UnitY * ItemHeight;
    }

    public void BeginLoadTrackObjects() => Run(LoadTrackObjects());

    IEnumerator<Wait> LoadTrackObjects()
    {
        yield return Wait.Seconds(0.1);
        if (CurrentPowerup is { TrackTemplate: { Length: > 0 } pad } powerup)
            yield return WithTemplate(powerup.TrackAssetBundle, pad, template => PadTemplate = template);

        const string shared = ZVRacingData.SharedBundle;
        yield return WithTemplate(
            shared,
            TrackTemplates.Star,
            star => _stars.AddRange(PlaceStars(star, "Star", _grid.StarData.StarData))
        );
        yield return WithTemplate(
            shared,
            TrackTemplates.MegaStar,
            star => PlaceStars(star, "MegaStar", _grid.MegaStarData.StarData)
        );

        foreach (var entry in _grid.RacingObstaclesData.ObstaclesData ?? [])
        {
            var bundle = ZVRacingData.ObstacleBundle(entry.obstacleAssetBundle ?? "");
            var obstacle = new AssetRequest<SceneObject>(bundle, entry.obstacleType ?? "");
            while (!obstacle.IsDone)
                yield return Wait.Frame;
            if (obstacle.Asset is not null)
                PlaceObstacle(obstacle.Asset, entry);
        }
        if (Racing.CurrentMode != RacingEngineMode.Sandbox)
            yield return WithTemplate(Racing.GetCurrentPackBundle(), TrackTemplates.Objective, PlaceObjectives);

        PlacePads();
        _trackLoadedCallback?.Invoke();
    }

    /// <summary>Returns a routine that loads a template and, unless it is missing, passes it on.</summary>
    Routine WithTemplate(string bundle, string name, Action<SceneObject> use)
    {
        IEnumerator<Wait> Load()
        {
            var template = new AssetRequest<SceneObject>(bundle, name);
            while (!template.IsDone)
                yield return Wait.Frame;
            if (template.Asset is not null)
                use(template.Asset);
        }

        return Run(Load());
    }

    /// <summary>Returns the number of walls and items that an item at this position would touch.</summary>
    int CountNeighbours(Vector3 position) => World.Physics.CountOverlaps(position, CrowdingRadius, RaceLayers.Crowding);

    List<SceneObject> PlaceStars(SceneObject template, string name, List<RacingItemPositionData>? entries)
    {
        var placed = new List<SceneObject>();
        foreach (var entry in entries ?? [])
        {
            var position = ConvertTrackPositionToWorld(entry.position.Vector());
            if (CountNeighbours(position) > 0)
                continue;
            placed.Add(template.Copy(Object, name));
            placed[^1].Position = position;
        }
        return placed;
    }

    void PlaceObstacle(SceneObject template, RacingObstacleData entry)
    {
        var position = ConvertTrackPositionToWorld(entry.position.Vector());
        if (CountNeighbours(position) > 0)
            return;
        var obstacle = template.Copy(Object);
        obstacle.Position = position - Vector3.UnitY * (ItemHeight - ObstacleHeight);
        var up = RoadBelow(position, 5)?.Normal ?? Vector3.UnitY;
        obstacle.Rotation = Space.FromToRotation(Vector3.UnitY, up) * XAxisAlong(entry.direction);
        _obstacles.Add(obstacle);
    }

    void PlaceObjectives(SceneObject template)
    {
        foreach (var (index, entry) in (_grid.RacingObjectivesData.ObjectiveData ?? []).Index())
        {
            // The search for the road starts above the highest piece, whatever the entry says.
            var position = ConvertTrackPositionToWorld(
                entry.position.Vector() with
                {
                    Z = MathF.Max(entry.position.z, 1),
                }
            );
            if (CountNeighbours(position) > 1)
                continue;
            var objective = template.Copy(Object);
            (objective.Position, objective.Rotation) = (position, XAxisAlong(entry.direction));
            objective.Require<CollectableObjective>().SetIndex(index);
            _objectives.Add(objective);
        }
    }

    static Vector3 Heading(RacingTrackCollectablePoint direction) => new(direction.x, 0, direction.y);

    static Quaternion XAxisAlong(RacingTrackCollectablePoint direction) =>
        Space.FromToRotation(Vector3.UnitX, Heading(direction));

    /// <summary>Creates the document's opponents, which start to drive at once.</summary>
    public void LoadAIVehicles()
    {
        World.Rendering.Globals.Set(FadePosition, new Vector4(0, 1000, 0, 0));
        foreach (var entry in _grid.OpponentData.OpponentData ?? [])
        {
            var bundle = entry.OpponentVehicleAssetBundle ?? "";
            WithTemplate(bundle, entry.OpponentVehiclePrefab ?? "", template => PlaceOpponent(template, entry, bundle));
        }
    }

    void PlaceOpponent(SceneObject template, RacingOpponentData entry, string bundle)
    {
        if (template.GetInChildren<AIDriver>() is null)
        {
            World.Log.Error($"\"{template.Name}\" is not an opponent.");
            return;
        }
        var car = template.Copy();
        car.Position = ConvertTrackPositionToWorld(entry.Position.Vector());
        car.Rotation = Space.LookRotation(Heading(entry.Direction));
        var driver = car.GetInChildren<AIDriver>()!;
        driver.Vehicle.Setup(this, null, bundle);
        _AIVehicles.Add(driver);
    }

    /// <summary>Starts the driving lesson that the track names, or else the idle help.</summary>
    public void SetupTutorialStep(BaseRacingGameVehicle vehicle)
    {
        var holder = World.Create("Tutorial", Object);
        switch (_grid.TutorialStepToUse)
        {
            case nameof(RacingTutorialStep1):
                holder.GetOrAdd<RacingTutorialStep1>().SetupTutorial(Objectives, vehicle);
                break;
            case nameof(RacingTutorialStep2):
                holder.GetOrAdd<RacingTutorialStep2>().SetupTutorial(TrackPath, vehicle);
                break;
            default:
                holder.GetOrAdd<RacingIdleHelp>();
                break;
        }
        holder.Get<RacingTutorialStep>()?.OnHelpStarted.Add(OnTutorialTriggered.Raise);
        OnRaceComplete.Add(holder.Require<SteeringHelp>().StopTutorial);
    }

    public void SetTrackIndexForAIVehicle(int playerIndex)
    {
        foreach (var driver in _AIVehicles)
            driver.SetPlayerIndex(playerIndex);
    }

    /// <summary>Stops the opponents where they are.</summary>
    public void RaceComplete()
    {
        foreach (var driver in _AIVehicles)
            driver.Stop();
        OnRaceComplete.Raise();
    }

    protected override void OnDestroyed()
    {
        foreach (var driver in _AIVehicles)
            driver.OrNull()?.Object.Root.Destroy();
    }
}
