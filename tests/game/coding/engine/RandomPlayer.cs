using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// Simulates a player who uses everything the coding screen offers (play, back, pause, tiles, result buttons) at random
/// times, and who can also finish the level with its solution.
/// </summary>
public sealed class RandomPlayer
{
    /// <summary>Seconds of game time after which <see cref="Finish"/> gives up.</summary>
    const double TimeoutSeconds = 200;

    readonly GameWorld _game;
    readonly Random _random;
    readonly List<SceneObject> _scene = [.. CodingScene.Build()];
    readonly GameEngine _engine;
    readonly InstructionBar _bar;
    readonly InstructionSelectorBar _palette;

    /// <summary>Stars collected in each section when it was last completed.</summary>
    readonly Dictionary<int, int> _stars = [];

    InstructionBarItem? _dragged;
    InstructionSlot? _lifted;
    bool _canPlay = true;
    bool _isSectionComplete;
    bool _isLevelComplete;

    public RandomPlayer(GameWorld game, Random random)
    {
        (_game, _random) = (game, random);
        _scene.ForEach(part => game.World.Add(part));
        _engine = game.World.Find<GameEngine>()!;
        _bar = game.World.Find<InstructionBar>()!;
        _palette = game.World.Find<InstructionSelectorBar>()!;
        _engine.Setup(_bar, _palette);
        _engine.EventDisablePlayButton.Add(() => _canPlay = GameService.Data.ZVData.IsEasterEggLevel);
        _engine.EventGhostModeComplete.Add(() => _canPlay = true);
        _engine.EventStageLoaded.Add(() => _engine.HoldBeforePlayingLevel = false);
        _engine.LevelStopped.Add(() => _engine.HoldBeforePlayingLevel = false);
        _engine.GameCelebrate.Add(() =>
            _stars[_engine.CurrentSection] = _engine.Actors.Sum(static actor => actor.StarsCollected)
        );
        _engine.EventStageComplete.Add(() => _isSectionComplete = true);
        _engine.GameComplete.Add(() => _isSectionComplete = _isLevelComplete = true);
        _engine.Load(() => { });
    }

    /// <summary>The engine's star total, and the stars that the hero and its clones really collected.</summary>
    public (int Counted, int Collected) Stars => (_engine.StarsCollected, _stars.Values.Sum());

    public void PressAnything(double seconds)
    {
        var end = _game.World.Time.RealNow + seconds;
        while (_game.World.Time.RealNow < end)
        {
            Press();
            _game.Frames(_random.Next(3) == 0 ? _random.Next(120) : _random.Next(8));
        }
        Services.State.PauseGame(false);
        Release();
    }

    void Press()
    {
        switch (_random.Next(16))
        {
            // Even when the view would have disabled the button.
            case 0:
                _engine.PlayLevel();
                break;
            case 1 when !_engine.CanExitLevel() && _engine.CanRewind():
                _engine.ManualStopAndRewind();
                break;
            case 2 or 3:
                Services.State.PauseGame(!Services.State.IsPaused());
                break;
            case 4 when _isSectionComplete && (_isLevelComplete || _random.Next(2) == 0):
                _isSectionComplete = _isLevelComplete = false;
                _engine.RewindWhenLevelComplete();
                break;
            case 4 when _isSectionComplete:
                StartNextSection();
                break;
            case 5 or 6:
                Release();
                break;
            case 7 or 8 when _dragged is null && _lifted is null && Tiles.Count > 0:
                Take(Any(Tiles));
                break;
            case 9 or 10 when _dragged is null:
                _lifted ??= Any(Slots) is var slot && slot.PickUp() ? slot : null;
                _lifted?.DragTo(RandomPosition());
                break;
            case > 10 when _dragged is null && _lifted is null:
                Correct(Any(Slots));
                break;
        }
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];

    /// <summary>The palette's items; empty while the level is loading.</summary>
    List<InstructionBarItem> Tiles => _palette.Object.GetAllInChildren<InstructionBarItem>();

    List<InstructionSlot> Slots => _bar.Object.GetAllInChildren<InstructionSlot>();

    Vector3 RandomPosition() =>
        Any(Slots).Object.Position + new Vector3(_random.Next(-30, 30), _random.Next(-30, 30), 0);

    void StartNextSection()
    {
        _isSectionComplete = false;
        _engine.StartNextSection();
    }

    void Take(InstructionBarItem item)
    {
        if (!item.InteractionEnabled)
            return;
        _palette.OnSlotDraggingStarted(item);
        _dragged = item;
    }

    void Release()
    {
        if (_dragged is { } item)
            Drop(item, RandomPosition());
        _lifted?.UpdateSlots();
        (_dragged, _lifted) = (null, null);
    }

    /// <summary>Drops a tile, or sometimes selects it by a tap and places it with a second tap.</summary>
    void Drop(InstructionBarItem item, Vector3 position)
    {
        _palette.DraggableInstruction.Object.Position = position;
        if (_random.Next(3) > 0)
        {
            _palette.OnSlotDropped(item);
            return;
        }
        _palette.OnSlotClicked(item);
        _game.Frames(_random.Next(60));
        _palette.OnSlotClickedOn(position, item);
    }

    /// <summary>Removes a wrong tile or places the right one, if the slot is available.</summary>
    void Correct(InstructionSlot slot)
    {
        if (!slot.IsAvailable || slot.HoldsSolution)
            return;
        if (slot.PickUp())
        {
            slot.DragTo(slot.Object.Position + new Vector3(0, 100, 0));
            slot.UpdateSlots();
        }
        else if (Tiles.Find(item => Fits(item, slot)) is { } item)
        {
            _palette.OnSlotDraggingStarted(item);
            Drop(item, slot.Object.Position);
        }
    }

    static bool Fits(InstructionBarItem item, InstructionSlot slot) =>
        item.InteractionEnabled
        && item.GetInstruction() == slot.GetHelpInstructionForSlot()
        && Math.Max(1, item.RepetitionNumber) == slot.GetHelpInstructionCountForSlot();

    /// <summary>Plays the solution until the level is complete. Returns false on timeout.</summary>
    public bool Finish()
    {
        var end = _game.World.Time.Now + TimeoutSeconds;
        while (!_isLevelComplete && _game.World.Time.Now < end)
        {
            if (_isSectionComplete)
                StartNextSection();
            if (_engine.CanExitLevel())
                Slots.ForEach(Correct);
            if (_canPlay && Slots.TrueForAll(static slot => slot.HoldsSolution))
                _engine.PlayLevel();
            _game.Frames(20);
        }
        return _isLevelComplete;
    }

    /// <summary>Destroys the level's objects, whatever state the engine is in.</summary>
    public void Leave()
    {
        _scene.ForEach(static part => part.Destroy());
        _game.Frames(1);
    }
}
