using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Plays a level in one difficulty as a child does, through the engine, but without a screen. The solution has to lead to
/// the exit and to all that can be collected, the palette has to offer it, and no tile of it may be missing.
/// </summary>
sealed class LevelTrial
{
    /// <summary>Seconds of game time after which nothing more will happen.</summary>
    const double Patience = 120;

    enum Outcome
    {
        None,
        Success,
        MissingInstruction,
        IncorrectInstruction,
        NotAtExit,
    }

    readonly World _world;
    readonly Difficulty _difficulty;
    readonly Action<LevelProblem> _complain;
    readonly GameEngine _engine;
    readonly GridManager _grid;
    readonly InstructionBar _bar;
    readonly InstructionSelectorBar _palette;

    /// <summary>How the last run ended.</summary>
    Outcome _outcome;

    /// <summary>The ghost waits for the next tile.</summary>
    bool _isAsked;

    /// <summary>The ghost has reached the exit.</summary>
    bool _isGuided;
    bool _isSectionLoaded;

    LevelTrial(World world, Difficulty difficulty, Action<LevelProblem> complain)
    {
        (_world, _difficulty, _complain) = (world, difficulty, complain);
        _engine = world.Find<GameEngine>()!;
        _grid = world.Find<GridManager>()!;
        _bar = world.Find<InstructionBar>()!;
        _palette = world.Find<InstructionSelectorBar>()!;
        _engine.Setup(_bar, _palette);
        _engine.GameCelebrate.Add(() => _outcome = Outcome.Success);
        _engine.MissingInstruction.Add(() => _outcome = Outcome.MissingInstruction);
        _engine.IncorrectInstruction.Add(() => _outcome = Outcome.IncorrectInstruction);
        _engine.LevelRewinding.Add(() => _outcome = _outcome == Outcome.None ? Outcome.NotAtExit : _outcome);
        _engine.EventRunToInstructionComplete.Add(() => _isAsked = true);
        _engine.EventGhostModeComplete.Add(() => _isGuided = true);
        _engine.EventStageLoaded.Add(() => _isSectionLoaded = true);
    }

    public static void Play(
        World world,
        PackData pack,
        string level,
        Difficulty difficulty,
        Action<LevelProblem> complain
    )
    {
        var progress = GameService.Data.ZVData;
        (progress.SelectedPack, progress.SelectedLevel) = (pack.PackName, level);
        progress.IsEasterEggLevel = pack.EasterEggLevels.Contains(level);
        progress.SetDifficulty(difficulty, track: false, manual: false);
        var scene = CodingScene.Build().ToList();
        foreach (var part in scene)
            world.Add(part);
        new LevelTrial(world, difficulty, complain).Play();
        foreach (var part in scene)
            part.Destroy();
        world.Step();
    }

    void Complain(string text) => _complain(new LevelProblem(text, _difficulty, _engine.CurrentSection));

    /// <summary>False when it has never become so.</summary>
    bool Until(Func<bool> isSo)
    {
        var end = _world.Time.Now + Patience;
        while (!isSo() && _world.Time.Now < end)
            _world.Step();
        return isSo();
    }

    void Play()
    {
        _engine.Load(() => _isSectionLoaded = true);
        while (true)
        {
            if (!Until(() => _isSectionLoaded))
            {
                Complain("it doesn't open");
                return;
            }
            CheckSection();
            if (_grid.IsLastStage())
                return;
            _isSectionLoaded = false;
            _engine.StartNextSection();
        }
    }

    void CheckSection()
    {
        CheckPalette();
        if (_engine.IsShowingTheWay)
            FollowGhost();
        else
            _bar.AutoFillSlotsWithHelp();
        if (Run() != Outcome.Success)
            Complain($"the solution doesn't reach the exit: {_outcome}, at column {_engine.Actors[0].X + 1}");
        for (var x = 0; x < _bar.Collumns; x++)
            if (Slot(x).SlotActive)
                CheckWithout(x);
    }

    /// <summary>Gives it each tile that it asks for.</summary>
    void FollowGhost()
    {
        (_isGuided, _engine.HoldBeforePlayingLevel) = (false, false);
        var isLed = Until(() =>
        {
            if (_isAsked)
                Fill(Enumerable.Range(0, _bar.Collumns).First(_bar.IsSlotEmpty));
            _isAsked = false;
            return _isGuided;
        });
        if (!isLed)
            Complain("the ghost doesn't reach the exit");
    }

    void Fill(int x) =>
        Slot(x).SetInstruction(_bar.GetHelpInstructionForSlot(x), _bar.GetHelpInstructionCountForSlot(x), noisy: true);

    InstructionSlot Slot(int x) => _bar.GetSlot(x).Get<InstructionSlot>()!;

    Outcome Run()
    {
        _outcome = Outcome.None;
        _engine.PlayLevel();
        Until(() => _outcome != Outcome.None);
        return _outcome;
    }

    void CheckPalette()
    {
        var tiles = _palette.Object.GetAllBelow<InstructionBarItem>();
        foreach (var slot in _grid.GetInstructions().Where(static slot => slot.Enabled))
        {
            var count = slot.Instruction == InstructionManifest.LoopEndInstruction ? slot.Count : 0;
            if (!tiles.Exists(tile => tile.GetInstruction() == slot.Instruction && tile.RepetitionNumber == count))
                Complain($"the palette has no {slot.Instruction} {slot.Count}");
        }
    }

    void CheckWithout(int x)
    {
        Slot(x).ClearInstructions();
        if (Run() != Outcome.MissingInstruction)
            Complain($"nobody misses the tile in column {x + 1}: {_outcome}");
        Fill(x);
    }
}
