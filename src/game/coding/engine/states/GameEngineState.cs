using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// What the engine is at. Exactly one of its states is current; what that one has begun ends when the engine leaves it.
/// </summary>
public abstract class GameEngineState : Component
{
    /// <summary>Seconds of game time between two ticks.</summary>
    protected const float TimeStep = 0.5f;

    /// <summary>The next frame in which the game isn't paused, as the actors stand still in the others.</summary>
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

    /// <summary>A clone has joined the actors, as their last.</summary>
    public virtual void NewActorAdded() { }

    // What more than one state does.

    /// <param name="visuallyActive">The palette goes on looking as if one could take from it.</param>
    protected void DisableInteraction(bool visuallyActive)
    {
        _instructionSelectorBar.DisableInteraction(visuallyActive);
        _instructionBar.DisableInteraction();
    }

    /// <summary>Puts an actor at its start and gives it the solution, in which it looks for the ends of loops.</summary>
    protected void Prepare(BaseActor actor)
    {
        actor.TimeStep = TimeStep;
        actor.Reset();
        actor.InstructionList = _instructionBar.GetAllHelpInstructions();
    }

    /// <summary>Switches on all items of the section, each as it was before any run.</summary>
    protected PlayStateItem[] WakeItems()
    {
        var items = _gridManager.GetAllItemsOfType<PlayStateItem>();
        foreach (var item in items)
        {
            item.SetGridManager(_gridManager, Hero);
            item.SetActive();
        }
        return items;
    }

    /// <summary>Has all loops count from their start again.</summary>
    protected void ResetInstructions()
    {
        foreach (var slot in _instructionBar.GetAllInstructions())
            slot.InstructionInterface?.Reset();
    }

    protected void ExecuteOnActors(IInstruction instruction)
    {
        // A clone joins the list right here, and only the hero makes any.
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

    /// <summary>Asked in each frame of a run: true once in a time step.</summary>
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

    /// <summary>Whoever has lost its ground in the middle of a move falls.</summary>
    protected void UpdateGravity()
    {
        foreach (var actor in Actors)
            if (actor.CanFall)
                actor.UpdateGravity();
    }

    protected static void PlayFailSound()
    {
        Services.Sound.BGChannel.StopAll();
        Services.Sound.BGChannel.Play(Sounds.zv_fail2);
    }
}
