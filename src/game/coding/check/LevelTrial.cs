using Zorvane.Core.Actors;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Plays a level in one difficulty as a child does, through the engine, but without a screen. The solution has to lead to
/// the exit, the palette has to offer it, and no tile of it may be missing.
/// </summary>
sealed partial class LevelTrial
{
    /// <summary>Seconds of game time after which nothing more will happen.</summary>
    const double Patience = 120;

    readonly World _world;
    readonly Difficulty _difficulty;
    readonly Action<LevelProblem> _complain;
    readonly Action<string>? _tell;
    readonly GameEngine _engine;
    readonly GridManager _grid;
    readonly InstructionBar _bar;
    readonly InstructionSelectorBar _palette;

    /// <summary>How the run has ended; none while it lasts.</summary>
    Run? _run;

    /// <summary>The last slot that the run has come to.</summary>
    int _reached;

    bool _isSectionLoaded;

    /// <summary>Everything is back where it was before the run.</summary>
    bool _isBack;

    /// <summary>The ghost has reached the exit.</summary>
    bool _isGuided;

    enum End
    {
        Exit,
        MissingInstruction,
        IncorrectInstruction,
        AwayFromExit,
    }

    /// <param name="X">The column in which it ended.</param>
    /// <param name="Slot">The last one that it came to.</param>
    readonly record struct Run(End End, int X, int Slot, Treasures Collected);

    readonly record struct Treasures(int Stars, int Emblems, int Keys)
    {
        public static Treasures operator -(Treasures a, Treasures b) =>
            new(a.Stars - b.Stars, a.Emblems - b.Emblems, a.Keys - b.Keys);

        public override string ToString()
        {
            (int Count, string Name)[] all = [(Stars, "star"), (Emblems, "emblem"), (Keys, "key")];
            var some = all.Where(static kind => kind.Count > 0)
                .Select(static kind => $"{kind.Count} {kind.Name}" + (kind.Count > 1 ? "s" : ""));
            return string.Join(", ", some.DefaultIfEmpty("nothing"));
        }
    }

    LevelTrial(World world, Difficulty difficulty, Action<LevelProblem> complain, Action<string>? tell)
    {
        (_world, _difficulty, _complain, _tell) = (world, difficulty, complain, tell);
        _engine = world.Find<GameEngine>()!;
        _grid = world.Find<GridManager>()!;
        _bar = world.Find<InstructionBar>()!;
        _palette = world.Find<InstructionSelectorBar>()!;
        _engine.Setup(_bar, _palette);
        _engine.GameCelebrate.Add(() => EndRun(End.Exit));
        _engine.MissingInstruction.Add(() => EndRun(End.MissingInstruction));
        _engine.IncorrectInstruction.Add(() => EndRun(End.IncorrectInstruction));
        _engine.LevelRewinding.Add(() => EndRun(End.AwayFromExit));
        _engine.LevelStopped.Add(() => _isBack = true);
        _engine.EventGhostModeComplete.Add(() => _isGuided = true);
        _engine.EventStageLoaded.Add(() => _isSectionLoaded = true);
        for (var x = 0; x < _bar.Collumns; x++)
        {
            var slot = x;
            Slot(x).InstructionSelected.Add(_ => _reached = Math.Max(_reached, slot));
        }
    }

    BaseActor Hero => _engine.Actors[0];

    Treasures Collected => new(Hero.StarsCollected, Hero.EmblemsCollected, Hero.EasterEggsCollected);

    /// <summary>The first reason counts.</summary>
    void EndRun(End end) => _run ??= new Run(end, Hero.X, _reached, Collected);

    public static void Play(
        World world,
        PackData pack,
        string level,
        Difficulty difficulty,
        Action<LevelProblem> complain,
        Action<string>? tell
    )
    {
        var progress = GameService.Data.ZVData;
        (progress.SelectedPack, progress.SelectedLevel) = (pack.PackName, level);
        progress.IsEasterEggLevel = pack.EasterEggLevels.Contains(level);
        progress.SetDifficulty(difficulty, track: false, manual: false);
        var scene = CodingScene.Build().ToList();
        foreach (var part in scene)
            world.Add(part);
        new LevelTrial(world, difficulty, complain, tell).PlaySections();
        foreach (var part in scene)
            part.Destroy();
        world.Step();
    }

    void Complain(string text) => _complain(new LevelProblem(text, _difficulty, _engine.CurrentSection));

    /// <summary>Lets time pass. False when it has never become so.</summary>
    bool Until(Func<bool> isSo)
    {
        var end = _world.Time.Now + Patience;
        while (!isSo() && _world.Time.Now < end)
            _world.Step();
        return isSo();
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
        Complain("it doesn't open");
    }

    void PlaySection()
    {
        foreach (var fault in SectionRules.Check(_grid))
            Complain(fault);
        PlaceTiles();
        var open = Enumerable.Range(0, _bar.Collumns).Where(x => Slot(x).SlotActive).ToList();
        var solution = PlayProgram();
        if (solution.End != End.Exit)
            Complain($"the solution doesn't reach the exit: {solution.End} in column {solution.X + 1}");
        else if (open.Exists(x => x >= solution.X))
            Complain($"the hero is at an exit in column {solution.X + 1}, but there are open slots behind it");
        else
            open.ForEach(CheckWithout);
        var all = new Treasures(_engine.Stars.Count, _engine.Emblems.Count, _grid.PlaceEasterEgg().Count);
        // On Easy nothing but the solution fits, and in a bonus level whatever one does is right.
        if (_difficulty != Difficulty.Easy && !GameService.Data.ZVData.IsEasterEggLevel)
            CheckPrograms(open, all);
        else if (solution.End == End.Exit && solution.Collected != all)
            Complain($"the solution takes {solution.Collected}, but there is more: {all}");
    }

    /// <summary>Taps tile after tile into its slot, as soon as it is asked for.</summary>
    void PlaceTiles()
    {
        (_isGuided, _engine.HoldBeforePlayingLevel) = (false, false);
        for (var x = 0; x < _bar.Collumns; x++)
        {
            if (!_bar.IsSlotEmpty(x))
                continue;
            if (!Until(() => Slot(x).InteractionEnabled) || !Tap(x))
            {
                Complain($"the palette has nothing that fits into column {x + 1}");
                Fill(x);
            }
            // The ghost goes on, and asks for the next one when it gets there.
            _world.Step();
        }
        if (_engine.IsShowingTheWay && !Until(() => _isGuided))
            Complain("the ghost doesn't reach the exit");
    }

    bool Tap(int x)
    {
        var (name, count) = (_bar.GetHelpInstructionForSlot(x), _bar.GetHelpInstructionCountForSlot(x));
        var tile = _palette
            .Object.GetAllBelow<InstructionBarItem>()
            .Find(tile => tile.GetInstruction() == name && Math.Max(1, tile.RepetitionNumber) == count);
        if (tile is null)
            return false;
        _bar.SetSelectedInstruction(name);
        _bar.HandleSlotClicked(_bar.GetSlot(x).Position, tile);
        return !_bar.IsSlotEmpty(x);
    }

    InstructionSlot Slot(int x) => _bar.GetSlot(x).Get<InstructionSlot>()!;

    void Fill(int x) =>
        Slot(x).SetInstruction(_bar.GetHelpInstructionForSlot(x), _bar.GetHelpInstructionCountForSlot(x), noisy: true);

    /// <summary>Plays what lies in the slots, and has everything come back.</summary>
    Run PlayProgram()
    {
        (_run, _isBack, _reached) = (null, false, 0);
        // Only stars are counted anew in each run.
        var before = Collected with
        {
            Stars = 0,
        };
        _engine.PlayAtOnce();
        if (!Until(() => _run is not null))
            Complain("a run has no end");
        var run = _run ?? default;
        _engine.ManualStopAndRewind();
        Until(() => _isBack);
        return run with { Collected = run.Collected - before };
    }

    void CheckWithout(int x)
    {
        Slot(x).ClearInstructions();
        if (PlayProgram().End is not End.MissingInstruction and var end)
            Complain($"nobody misses the tile in column {x + 1}: {end}");
        Fill(x);
    }
}
