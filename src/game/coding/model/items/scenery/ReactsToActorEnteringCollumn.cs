namespace Zorvane.Core.Items;

/// <summary>Scenery that changes once the hero has reached its column.</summary>
public sealed partial class ReactsToActorEnteringCollumn : PlayStateItem
{
    const string EnteredTrigger = "Entered";
    const string ResetTrigger = "Reset";

    /// <summary>The object shown until the hero reaches the column.</summary>
    public SceneObject? InActiveObject;

    /// <summary>The object shown once the hero has reached the column.</summary>
    public SceneObject? ActiveObject;

    public List<Animator> AnimationsToPlayOnTrigger = [];

    bool _entered;

    protected override void OnCreated()
    {
        base.OnCreated();
        Show(entered: false);
    }

    void Show(bool entered)
    {
        _entered = entered;
        if (InActiveObject is not null)
            InActiveObject.Active = !entered;
        if (ActiveObject is not null)
            ActiveObject.Active = entered;
    }

    public override void Tick()
    {
        base.Tick();
        if (_entered || _actor is null || _gridManager?.GetCellForPosition(_actor.Object.Position) is not { } cell)
            return;
        if (cell.X < _collumn)
            return;
        Show(entered: true);
        AnimationsToPlayOnTrigger.ForEach(static animator => animator.Trigger(EnteredTrigger));
        PlaySFX();
    }

    public override void Reset()
    {
        base.Reset();
        Show(entered: false);
        AnimationsToPlayOnTrigger.ForEach(static animator => animator.Trigger(ResetTrigger));
    }
}
