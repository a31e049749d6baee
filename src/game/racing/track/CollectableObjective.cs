namespace Zorvane.Racing;

/// <summary>One of a level's three objectives.</summary>
public sealed class CollectableObjective : CollectableRacingItem
{
    /// <summary>The colour in which the objective flashes when it is picked up.</summary>
    public Color CollectionColor;

    /// <summary>Shows only the look for this place in the level's list, if the template has one.</summary>
    public void SetIndex(int index)
    {
        if (Object.Find($"Holder/Collectable_{index}") is not { } shown)
            return;
        foreach (var look in shown.Parent!.Children)
            if (look != shown)
                look.Active = false;
    }

    public override void CollectionStarted()
    {
        Target.GetInChildren<Drawable>()?.OwnMaterial.ValueTo("_Color", CollectionColor, 0.125f);
        base.CollectionStarted();
    }

    public override void CollectionComplete()
    {
        Sparkle?.Active = false;
        base.CollectionComplete();
    }
}
