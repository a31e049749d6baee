using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Plays a level in one difficulty through the real engine, without a view. Checks that the solution reaches the exit,
/// that the palette offers its tiles, and that the run fails if any of them is left out.
/// </summary>
sealed partial class LevelTrial
{
    /// <summary>Seconds of game time after which a wait gives up.</summary>
    const double TimeoutSeconds = 120;

    readonly World _world;
    readonly Difficulty _difficulty;
    readonly Action<LevelProblem> _onProblem;
    readonly Action<string>? _report;
    readonly GameEngine _engine;
    readonly GridManager _grid;
    readonly InstructionBar _bar;
    readonly InstructionSelectorBar _palette;

    /// <summary>The result of the current run; null while it is in progress.</summary>
    Run? _run;

    /// <summary>Index of the furthest slot that the current run has reached.</summary>
    int _reached;

    bool _isSectionLoaded;

    /// <summary>True once the last run has been rewound.</summary>
    bool _isRewound;

    /// <summary>True once the ghost has reached the exit.</summary>
    bool _isGhostDone;

    enum End
    {
        Exit,
        MissingInstruction,
        IncorrectInstruction,
        AwayFromExit,
    }

    /// <param name="X">The hero's column when the run ended.</param>
    /// <param name="Slot">Index of the furthest slot that the run reached.</param>
    /// <param name="FailedItem">The column of an item that failed the run, such as the rack of a missed present.</param>
    readonly record struct Run(End End, int X, int Slot, int? FailedItem, Collectables Collected);

    readonly record struct Collectables(int Stars, int Emblems, int Keys)
    {
        public static Collectables operator -(Collectables a, Collectables b) =>
            new(a.Stars - b.Stars, a.Emblems - b.Emblems, a.Keys - b.Keys);

        public override string ToString()
        {
            (int Count, string Name)[] all = [(Stars, "star"), (Emblems, "emblem"), (Keys, "key")];
            var some = all.Where(static kind => kind.Count > 0)
                .Select(static kind => $"{kind.Count} {kind.Name}" + (kind.Count > 1 ? "s" : ""));
            return string.Join(", ", some.DefaultIfEmpty("nothing"));
        }
    }

    LevelTrial(World world, Difficulty difficulty, Action<LevelProblem> onProblem, Action<string>? report)
    {
        (_world, _difficulty, _onProblem, _report) = (world, difficulty, onProblem, report);
        _engine = world.Require<GameEngine>();
        _grid = world.Require<GridManager>();
        _bar = world.Require<InstructionBar>();
        _palette = world.Require<InstructionSelectorBar>();
        _engine.SavesResults = false;
        _engine.Setup(_bar, _palette);
        _engine.GameCelebrate.Add(() => EndRun(End.Exit));
        _engine.MissingInstruction.Add(() => EndRun(End.MissingInstruction));
        _engine.IncorrectInstruction.Add(() => EndRun(End.IncorrectInstruction));
        _engine.LevelRewinding.Add(() => EndRun(End.AwayFromExit));
        _engine.LevelStopped.Add(() => _isRewound = true);
        _engine.EventGhostModeComplete.Add(() => _isGhostDone = true);
        _engine.EventStageLoaded.Add(() => _isSectionLoaded = true);
        for (var x = 0; x < _bar.Collumns; x++)
        {
            var slot = x;
            Slot(x).InstructionSelected.Add(_ => _reached = Math.Max(_reached, slot));
        }
    }

    /// <summary>See <see cref="DesignRules.Odds"/>.</summary>
    int Odds { get; init; }

    BaseActor Hero => _engine.Actors[0];

    /// <summary>What the hero and its clones have collected.</summary>
    Collectables Collected =>
        new(
            _engine.Actors.Sum(static actor => actor.StarsCollected),
            _engine.Actors.Sum(static actor => actor.EmblemsCollected),
            _engine.Actors.Sum(static actor => actor.EasterEggsCollected)
        );

    /// <summary>Records how the run ended. Only the first call in a run counts.</summary>
    void EndRun(End end) => _run ??= new Run(end, Hero.X, _reached, FindFailedItem(), Collected);

    int? FindFailedItem() =>
        Array
            .Find(
                _grid.GetAllItemsOfType<PlayStateItem>(),
                static item => item.HasFailed() || item.HasFailedDuringLoop()
            )
            ?.Object.RequireInParents<GridCell>()
            .X;

    public static void Play(
        World world,
        PackData pack,
        string level,
        Difficulty difficulty,
        Action<LevelProblem> onProblem,
        Action<string>? report
    )
    {
        var progress = GameService.Data.ZVData;
        progress.SelectLevel(pack.PackName, level);
        progress.SetDifficulty(difficulty, track: false, manual: false);
        var scene = CodingScene.Build().ToList();
        foreach (var part in scene)
            world.Add(part);
        new LevelTrial(world, difficulty, onProblem, report)
        {
            Odds = DesignRules.Odds(pack, level, difficulty),
        }.PlaySections();
        foreach (var part in scene)
            part.Destroy();
        world.Step();
    }

    void AddProblem(string text) => _onProblem(new LevelProblem(text, _difficulty, _engine.CurrentSection));

    /// <summary>Steps the world until a condition holds. Returns false on timeout.</summary>
    bool Until(Func<bool> condition)
    {
        var end = _world.Time.Now + TimeoutSeconds;
        while (!condition() && _world.Time.Now < end)
            _world.Step();
        return condition();
    }

    void PlaySections()
    {
        _engine.Load(() => _isSectionLoaded = true);
        while (Until(() => _isSectionLoaded))
        {
            PlaySection();
            if (_grid.IsLastStage())
                return;
            _isSectionLoaded = false;
            _engine.StartNextSection();
        }
        AddProblem("the section doesn't load");
    }

    void PlaySection()
    {
        foreach (var fault in SectionRules.Check(_grid))
            AddProblem(fault);
        PlaceTiles();
        var open = Enumerable.Range(0, _bar.Collumns).Where(x => Slot(x).SlotActive).ToList();
        var solution = PlaySolution();
        if (solution.End != End.Exit)
            AddProblem($"the solution doesn't reach the exit: {solution.End} in column {solution.X + 1}");
        else if (open.Exists(x => x >= LevelRules.SlotAtColumn(_grid.GetInstructions(), solution.X)))
            AddProblem($"the hero reaches an exit in column {solution.X + 1}, but there are open slots after it");
        else
            open.ForEach(CheckWithout);
        if (solution.End == End.Exit && !GameService.Data.ZVData.IsEasterEggLevel)
            open.FindAll(IsObstacleTile).ForEach(CheckWithArrow);
        var all = new Collectables(_engine.Stars.Count, _engine.Emblems.Count, _grid.PlaceEasterEgg().Count);
        // On Easy only the solution can be placed, and in a bonus level every program counts as right.
        if (_difficulty != Difficulty.Easy && !GameService.Data.ZVData.IsEasterEggLevel)
            CheckPrograms(open, all, solution);
        else if (solution.End == End.Exit && solution.Collected != all)
            AddProblem($"the solution collects {solution.Collected}, but the section has {all}");
    }

    /// <summary>
    /// Plays the solution. In a maze, every change of rows needs a ladder. A treasure that only a giant reaches needs a
    /// ribbon with the right number of bows.
    /// </summary>
    Run PlaySolution()
    {
        if (World.Current.Find<MazeFittings>() is null || Hero is not VehicleActor climber)
            return PlayProgram(CheckRibbons());
        climber.OnVehicleMove.Add(CheckLadder);
        var run = PlayProgram();
        climber.OnVehicleMove.Remove(CheckLadder);
        return run;

        void CheckLadder(Vector3 target, int cells, Action? callback)
        {
            var (low, high) = (Math.Min(climber.PrevY, climber.Y), Math.Max(climber.PrevY, climber.Y));
            for (var y = low; y <= high && low < high; y++)
                if (!MazeFittings.HasLadder(_grid, climber.PrevX, y))
                    AddProblem($"the hero changes rows in column {climber.PrevX + 1}, but no ladder is drawn there");
        }
    }

    /// <summary>Returns a check to make in each frame of the solution's run.</summary>
    Action CheckRibbons()
    {
        var treasures = new List<Treasure>([.. _engine.Stars, .. _engine.Emblems]);
        var rowsAtStart = RowsAboveFeet(Hero);
        return () =>
        {
            foreach (var treasure in treasures.FindAll(static treasure => treasure.IsCollected))
            {
                treasures.Remove(treasure);
                var cell = treasure.Object.RequireInParents<GridCell>();
                var needed = Math.Max(0, Math.Min(cell.Y - Hero.Y, RowsAboveFeet(Hero)) - rowsAtStart);
                if (treasure.Object.GetInChildren<GrowRibbon>()?.Grows is { } bows && bows != needed)
                    AddProblem(
                        $"for the {treasure.GetType().Name} in column {cell.X + 1}, row {_grid.Rows - cell.Y} from the "
                            + $"top the hero must grow {needed} times, but its Grows is {bows}"
                    );
            }
        };

        static int RowsAboveFeet(BaseActor actor) => Math.Max(0, (int)actor.CurrentScaleModifier - 1);
    }

    /// <summary>Places the solution's tiles by tapping, each as soon as its slot is enabled.</summary>
    void PlaceTiles()
    {
        (_isGhostDone, _engine.HoldBeforePlayingLevel) = (false, false);
        for (var x = 0; x < _bar.Collumns; x++)
        {
            if (!_bar.IsSlotEmpty(x))
                continue;
            if (!Until(() => Slot(x).InteractionEnabled) || !Tap(x))
            {
                AddProblem($"no palette tile can be placed in column {x + 1}");
                Fill(x);
            }
            // Let the ghost move on, so that the slots stay disabled until it reaches the next empty one.
            _world.Step();
        }
        if (_engine.IsGhostGuiding && !Until(() => _isGhostDone))
            AddProblem("the ghost doesn't reach the exit");
    }

    bool Tap(int x)
    {
        var (name, count) = (_bar.GetHelpInstructionForSlot(x), _bar.GetHelpInstructionCountForSlot(x));
        var tile = _palette
            .Object.GetAllInChildren<InstructionBarItem>()
            .Find(tile => tile.GetInstruction() == name && Math.Max(1, tile.RepetitionNumber) == count);
        if (tile is null)
            return false;
        _bar.SetSelectedInstruction(name);
        _bar.HandleSlotClicked(_bar.GetSlot(x).Position, tile);
        return !_bar.IsSlotEmpty(x);
    }

    InstructionSlot Slot(int x) => _bar.GetSlot(x).Require<InstructionSlot>();

    void Fill(int x) =>
        Slot(x).SetInstruction(_bar.GetHelpInstructionForSlot(x), _bar.GetHelpInstructionCountForSlot(x), noisy: true);

    /// <summary>Runs the current program, rewinds it and returns the result.</summary>
    /// <param name="onFrame">Called after each frame of the run.</param>
    Run PlayProgram(Action? onFrame = null)
    {
        (_run, _isRewound, _reached) = (null, false, 0);
        // Only the star count is reset between runs, so subtract the earlier emblems and keys.
        var before = Collected with
        {
            Stars = 0,
        };
        _engine.ForcePlay();
        var ends = Until(() =>
        {
            onFrame?.Invoke();
            return _run is not null;
        });
        if (!ends)
            AddProblem("a run never ends");
        var run = _run ?? default;
        _engine.ManualStopAndRewind();
        Until(() => _isRewound);
        return run with { Collected = run.Collected - before };
    }

    void CheckWithout(int x)
    {
        Slot(x).ClearInstructions();
        if (PlayProgram().End is not End.MissingInstruction and var end)
            AddProblem($"leaving column {x + 1} empty should fail with MissingInstruction, but gives {end}");
        Fill(x);
    }

    /// <summary>Returns true for a tile that only serves to get past an obstacle or to work a machine.</summary>
    bool IsObstacleTile(int x) =>
        _bar.GetHelpInstructionForSlot(x)
            is InstructionManifest.AttackInstruction
                or InstructionManifest.ZappingInstruction
                or InstructionManifest.WaitInstruction;

    /// <summary>
    /// Checks that a run fails if the hero walks on instead, and that he does so where the bar then marks the mistake.
    /// </summary>
    void CheckWithArrow(int x)
    {
        var word = LevelWords.Format(_bar.GetHelpInstructionForSlot(x), 1);
        Slot(x).SetInstruction(InstructionManifest.ForwardInstruction, 1, noisy: true);
        var run = PlayProgram();
        if (run.End == End.Exit)
            AddProblem(
                $"the {word} in column {x + 1} isn't needed: the hero also reaches the exit with an arrow there"
            );
        else if (_difficulty != Difficulty.Easy && (run.FailedItem ?? run.Slot) > x + 1)
            AddProblem(
                $"without the {word} in column {x + 1} the hero fails only in column {(run.FailedItem ?? run.Slot) + 1}, "
                    + "too far from the tile that is marked"
            );
        Fill(x);
    }
}
