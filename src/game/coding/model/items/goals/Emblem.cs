using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core.Items;

/// <summary>A collectable that shows the emblem of the level's hero.</summary>
public sealed partial class Emblem : Treasure
{
    const float Rise = 60f / 54;

    static readonly string[] _emblemNames = ["emblem_rennic", "emblem_tavish", "emblem_sorvel"];

    protected override void OnCreated()
    {
        base.OnCreated();
        // The editor shows all three emblems until a hero is chosen.
        if (_gridManager is not null && !GridManager.IsInEditor)
            foreach (var emblem in _emblemNames)
                Object.Require(emblem).Active = false;
    }

    /// <summary>Shows the emblem of the given hero.</summary>
    public void SetActiveEmblem(Character character)
    {
        if (_emblemNames.ElementAtOrDefault((int)character) is not { } name)
            return;
        SetVisibleChild(Object.Require(name));
        _child!.Active = true;
    }

    // Starting or ending a run must not reset the emblem; only the rewind restores it.
    public override void SetActive() { }

    public override void SetInActive() { }

    /// <summary>Collects the emblem. Returns false if it was already collected.</summary>
    public bool Collected() => Collect(Rise, () => _child!.Active = false);
}
