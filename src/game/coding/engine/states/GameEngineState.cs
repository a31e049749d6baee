using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Base class of the engine's states. One state is current at a time, and its routines are stopped when the engine
/// leaves it.
/// </summary>
public abstract class GameEngineState : Component
{
    /// <summary>Seconds of game time between two ticks.</summary>
    protected const float TimeStep = 0.5f;

    /// <summary>Waits for the next frame in which the game isn't paused; actors don't move in paused frames.</summary>
    protected static readonly Wait NextFrame = Wait.Until(static () => !Services.State.IsPaused());

    protected GameEngine _gameEngine = null!;
    protected InstructionBar _instructionBar = null!;
    protected InstructionSelectorBar _instructionSelectorBar = null!;
    protected GridManager _gridManager = null!;

    double _nextTick;

    protected List<BaseActor> Actors => _gameEngine.Actors;

    protected BaseActor Hero => Actors[0];

    public void Setup(
        GameEngine gameEngine,
        InstructionBar instructionBar,
        InstructionSelectorBar instructionSelectorBar,
        GridManager gridManager
    )
    {
        _gameEngine = gameEngine;
        _instructionBar = instructionBar;
        _instructionSelectorBar = instructionSelectorBar;
        _gridManager = gridManager;
    }

    public virtual void Enter() { }

    public virtual void Exit() { }

    /// <summary>Called after a clone has been appended to <see cref="Actors"/>.</summary>
    public virtual void NewActorAdded() { }

    // Helpers shared by the states.

    /// <summary>Disables the palette and the bar.</summary>
    /// <param name="visuallyActive">False also dims the palette's tiles.</param>
    protected void DisableInteraction(bool visuallyActive)
    {
        _instructionSelectorBar.DisableInteraction(visuallyActive);
        _instructionBar.DisableInteraction();
    }

    /// <summary>
    /// Resets an actor to its start and gives it the solution, which it uses to find where loops end.
    /// </summary>
    protected void PrepareActor(BaseActor actor)
    {
        actor.TimeStep = TimeStep;
        actor.Reset();
        actor.InstructionList = _instructionBar.GetAllHelpInstructions();
    }

    /// <summary>Resets and activates all items of the section, and returns them.</summary>
    protected PlayStateItem[] ActivateItems()
    {
        var items = _gridManager.GetAllItemsOfType<PlayStateItem>();
        foreach (var item in items)
        {
            item.SetGridManager(_gridManager, Hero);
            item.SetActive();
        }
        return items;
    }

    /// <summary>Resets every instruction in the bar, which restores the loops' counts.</summary>
    protected void ResetInstructions()
    {
        foreach (var slot in _instructionBar.GetAllInstructions())
            slot.InstructionInterface?.Reset();
    }

    protected void ExecuteOnActors(IInstruction instruction)
    {
        // Only the hero clones itself, and the clone joins the list during this loop.
        var count = instruction is CloneInstruction ? 1 : Actors.Count;
        for (var i = 0; i < count; i++)
            instruction.Execute(Actors[i]);
    }

    protected void ExecuteOnItems(IInstruction instruction, int collumn)
    {
        foreach (var item in _gridManager.GetAllItemsOfTypeInCollumn<ExecutableItem>(collumn))
            instruction.Execute(item);
    }

    protected void StartTicking() => _nextTick = World.Time.Now + TimeStep;

    /// <summary>Returns true once per <see cref="TimeStep"/>. Call it in every frame of a run.</summary>
    protected bool IsTickDue()
    {
        if (World.Time.Now < _nextTick - Clock.Tolerance)
            return false;
        _nextTick += TimeStep;
        return true;
    }

    protected void TickActors()
    {
        foreach (var actor in Actors)
            actor.Tick();
    }

    protected static void Tick(PlayStateItem[] items)
    {
        foreach (var item in items)
            item.Tick();
    }

    /// <summary>Lets actors fall that have lost the ground under them in the middle of a move.</summary>
    protected void UpdateGravity()
    {
        foreach (var actor in Actors)
            if (actor.CanFall)
                actor.UpdateGravity();
    }

    protected static void PlayFailSound() => Services.Sound.PlayJingle(Sounds.zv_fail2);
}
