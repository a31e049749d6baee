namespace Zorvane.Racing;

/// <summary>Checks that every shipped track can be completed on the designer's grid in every difficulty, and raced.</summary>
public sealed class TrackCheck : PackCheck
{
    // The most that an idle car may earn on one track, and on average: stars as a share of a good driver's, and objectives.
    const float MaxIdleShare = 0.5f;
    const float MaxIdleObjectives = 1.2f;
    const float MaxMeanIdleShare = 0.4f;
    const float MaxMeanIdleObjectives = 0.7f;

    IdleReward? _idleReward;

    TrackCheck(string? only)
        : base(isRacing: true, only) { }

    /// <summary>Returns one line for each fault.</summary>
    /// <param name="shipped">The folder of the shipped files.</param>
    /// <param name="only">A single track to check, such as "RacingTutorialPack/Level1"; null for all.</param>
    public static List<string> Run(string shipped, string? only = null)
    {
        var checks = new List<TrackCheck>();
        var faults = RunAll(
            shipped,
            only,
            level =>
            {
                checks.Add(new TrackCheck(level));
                return checks[^1];
            }
        ).Faults;
        List<IdleReward> rewards = [.. checks.Select(static check => check._idleReward).OfType<IdleReward>()];
        if (
            only is null
            && rewards.Count > 0
            && IdleReward.Mean(rewards).Fault(MaxMeanIdleShare, MaxMeanIdleObjectives) is { } fault
        )
            faults.Add($"on average, {fault}");
        return faults;
    }

    /// <summary>Every full track must unlock a piece.</summary>
    protected override void CheckPack(PackData pack, List<string> levels) =>
        GameService.Data.ZVData.Racing.GetAllTrackTiles(pieces =>
        {
            var rewards = pieces
                .Where(piece => piece.UnlockTileWithPack == pack.PackName)
                .Select(static piece => piece.UnlockAtFullyCompletedLevel)
                .Order();
            if (!rewards.SequenceEqual(Enumerable.Range(1, pack.Pack.Count)))
                Faults.Add($"{pack.PackName}: its world's rewards must count from 1 to {pack.Pack.Count}, once each");
        });

    protected override void CheckLevel(PackData pack, string level)
    {
        GameService.Data.ZVData.Racing.SelectTrack(pack.PackName, level);
        var faults = FaultsOf(GameService.FileManager.LoadRacingLevel(pack.PackName, level)).ToList();
        Faults.AddRange(faults.Select(fault => $"{pack.PackName}/{level}: {fault}"));
    }

    IEnumerable<string> FaultsOf(string? text)
    {
        if (SerializedRacingGrid.Parse(text) is not { } track)
        {
            yield return "there is no such track, or it can't be read";
            yield break;
        }
        if (track.RacingObjectivesData.ObjectiveData?.Count != ZVRacingData.ObjectivesPerLevel)
            yield return $"it needs {ZVRacingData.ObjectivesPerLevel} objectives";
        foreach (var name in UnknownChoices(track))
            yield return $"no catalogue has \"{name}\"";

        var scene = World.Add(
            new SceneObject("Designer") { GameScenes.Cameras(), TrackDesignerGridManager.Template() }
        );
        var grid = scene.GetInChildren<TrackDesignerGridManager>()!;
        grid.Setup(scene.Add<TrackDesignerEngine>());
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            GameService.Data.ZVData.SetDifficulty(difficulty, track: false, manual: false);
            grid.Load(text, useAllTiles: false, grid.LockExistingTiles);
            if (Complete(grid, track) is { } fault)
                yield return $"{difficulty}, {fault}";
        }
        scene.Destroy(immediately: true);

        // At the frame rate of most players, and on Hard, where the car reaches least far.
        var platform = RenderingPlatform.Current;
        RenderingPlatform.Current = RenderingPlatform.High;
        foreach (var fault in RaceCheck.Run(track))
            yield return fault;
        // The first lesson may reward a child who only watches. On Easy, the car reaches farthest.
        if (track.TutorialStepToUse != nameof(RacingTutorialStep1))
        {
            GameService.Data.ZVData.SetDifficulty(Difficulty.Easy, track: false, manual: false);
            _idleReward = RewardCheck.Run(track);
            if (_idleReward is not { } reward)
                yield return "the race doesn't load";
            else if (reward.Fault(MaxIdleShare, MaxIdleObjectives) is { } fault)
                yield return fault;
        }
        RenderingPlatform.Current = platform;
    }

    static IEnumerable<string> UnknownChoices(SerializedRacingGrid track)
    {
        var files = GameService.FileManager;
        return (track.UsableVehicles ?? [])
            .Except(files.GetAllVehicleManifests().Select(static entry => entry.VehicleName))
            .Concat(
                (track.UseableDrivers ?? []).Except(
                    files.GetAllDriverManifests().Select(static entry => entry.DriverName)
                )
            )
            .Concat(
                (track.UseablePowerups ?? []).Except(
                    files.GetAllPowerupManifests().Select(static entry => entry.PowerupName)
                )
            );
    }

    /// <summary>Places the usable pieces, and returns what is wrong with the road before or after that.</summary>
    static string? Complete(TrackDesignerGridManager grid, SerializedRacingGrid track)
    {
        if (!grid.StartTilePlaced())
            return "it has no start piece";
        if (BreakIn(grid) is null)
            return "the road is complete before the child has placed a piece";
        LevelPieces.PlaceSurplus(grid);
        if (GapWithoutPiece(grid) is { } gap)
            return $"no piece on offer fills the gap at {gap.x},{gap.y}";
        if (BreakIn(grid) is { } cell)
            return $"with all pieces in place, the road breaks off at {cell.x},{cell.y}";
        return grid.GeneratedPath.Select(static item => item.GridPoint).SequenceEqual(track.GeneratedPath ?? [])
            ? null
            : "the stored path differs from the road";
    }

    /// <summary>
    /// Pulls off whatever can be pulled off, fills the gaps as the child does, and returns the first for which she finds
    /// no piece.
    /// </summary>
    static SerializedUsableRacingTile? GapWithoutPiece(TrackDesignerGridManager grid)
    {
        grid.PlaceUsableTiles(true);
        foreach (var (x, y) in GridGeometry.Cells)
            if (grid.HasTileBeenPlaced(x, y) && !grid.IsTileLocked(x, y))
                grid.ClearTile(x, y);
        foreach (var gap in grid.UsableTiles)
        {
            var piece = GameService.Resources.Load<TrackPieceData>(gap.AssetBundle ?? "", gap.TileDataName ?? "");
            var isOffered = LevelPieces.OnOffer(grid).Exists(offer => offer.Count != 0 && offer.Kind.Matches(piece));
            if (isOffered && piece is { UseInCarousel: true })
                grid.DroppedTileOnGrid(gap.x, gap.y, piece, out _, out _);
            if (!grid.HasTileBeenPlaced(gap.x, gap.y, gap))
                return gap;
        }
        return null;
    }

    static RacingTrackPoint? BreakIn(TrackDesignerGridManager grid)
    {
        RacingTrackPoint? cell = null;
        grid.ValidateTrack((_, failedOn, _) => cell = failedOn.GridPoint, static _ => { });
        return cell;
    }
}
