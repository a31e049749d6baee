using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// Plays a level through what a screen has: play, back, pause, the tiles and the choices after a section. It presses
/// anything at any time, but knows the solution as well.
/// </summary>
public sealed class ChildAtPlay
{
    /// <summary>Seconds that a child who knows the solution needs for a level at most.</summary>
    const double Patience = 200;

    readonly GameWorld _game;
    readonly Random _random;
    readonly List<SceneObject> _scene = [.. CodingScene.Build()];
    readonly GameEngine _engine;
    readonly InstructionBar _bar;
    readonly InstructionSelectorBar _palette;

    /// <summary>In each section, when it was last completed.</summary>
    readonly Dictionary<int, int> _stars = [];

    InstructionBarItem? _inHand;
    InstructionSlot? _lifted;
    bool _canPlay = true;
    bool _isSectionComplete;
    bool _isLevelComplete;

    public ChildAtPlay(GameWorld game, Random random)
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
        _engine.GameCelebrate.Add(() => _stars[_engine.CurrentSection] = _engine.Actors[0].StarsCollected);
        _engine.EventStageComplete.Add(() => _isSectionComplete = true);
        _engine.GameComplete.Add(() => _isSectionComplete = _isLevelComplete = true);
        _engine.Load(() => { });
    }

    /// <summary>Those that the level has counted, and those that were collected.</summary>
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
        LetGo();
    }

    void Press()
    {
        switch (_random.Next(16))
        {
            // Even where the screen has switched the button off.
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
                GoOn();
                break;
            case 5 or 6:
                LetGo();
                break;
            case 7 or 8 when _inHand is null && _lifted is null && Tiles.Count > 0:
                Take(Any(Tiles));
                break;
            case 9 or 10 when _inHand is null:
                _lifted ??= Any(Slots) is var slot && slot.PickUp() ? slot : null;
                _lifted?.DragTo(AnyPlace());
                break;
            case > 10 when _inHand is null && _lifted is null:
                Correct(Any(Slots));
                break;
        }
    }

    T Any<T>(IReadOnlyList<T> things) => things[_random.Next(things.Count)];

    /// <summary>None while the level is still on its way.</summary>
    List<InstructionBarItem> Tiles => _palette.Object.GetAllBelow<InstructionBarItem>();

    List<InstructionSlot> Slots => _bar.Object.GetAllBelow<InstructionSlot>();

    Vector3 AnyPlace() => Any(Slots).Object.Position + new Vector3(_random.Next(-30, 30), _random.Next(-30, 30), 0);

    void GoOn()
    {
        _isSectionComplete = false;
        _engine.StartNextSection();
    }

    void Take(InstructionBarItem item)
    {
        if (!item.InteractionEnabled)
            return;
        _palette.OnSlotDraggingStarted(item);
        _inHand = item;
    }

    void LetGo()
    {
        if (_inHand is { } item)
            Drop(item, AnyPlace());
        _lifted?.UpdateSlots();
        (_inHand, _lifted) = (null, null);
    }

    /// <summary>Now and then a small movement counts as a tap, which places the tile with the next one.</summary>
    void Drop(InstructionBarItem item, Vector3 place)
    {
        _palette.DraggableInstruction.Object.Position = place;
        if (_random.Next(3) > 0)
        {
            _palette.OnSlotDropped(item);
            return;
        }
        _palette.OnSlotClicked(item);
        _game.Frames(_random.Next(60));
        _palette.OnSlotClickedOn(place, item);
    }

    /// <summary>Takes a wrong tile out, or puts the right one in, as far as the level lets it.</summary>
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

    /// <summary>Now it wants to see the end. False when it never comes.</summary>
    public bool Finish()
    {
        var end = _game.World.Time.Now + Patience;
        while (!_isLevelComplete && _game.World.Time.Now < end)
        {
            if (_isSectionComplete)
                GoOn();
            if (_engine.CanExitLevel())
                Slots.ForEach(Correct);
            if (_canPlay && Slots.TrueForAll(static slot => slot.HoldsSolution))
                _engine.PlayLevel();
            _game.Frames(20);
        }
        return _isLevelComplete;
    }

    /// <summary>In the middle of whatever is going on.</summary>
    public void Leave()
    {
        _scene.ForEach(static part => part.Destroy());
        _game.Frames(1);
    }
}
