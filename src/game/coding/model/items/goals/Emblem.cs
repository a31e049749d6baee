using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core.Items;

/// <summary>The sign of the level's hero.</summary>
public sealed partial class Emblem : Treasure
{
    const float Rise = 60f / 54;

    static readonly string[] _emblems = ["emblem_rennic", "emblem_tavish", "emblem_sorvel"];

    protected override void OnCreated()
    {
        base.OnCreated();
        // Who makes a level sees all three until a hero is chosen.
        if (_gridManager is not null && !GridManager.IsInEditor)
            foreach (var emblem in _emblems)
                Object.Find(emblem)!.Active = false;
    }

    /// <summary>Shows the sign of this hero.</summary>
    public void SetActiveEmblem(Character character)
    {
        if (_emblems.ElementAtOrDefault((int)character) is not { } name)
            return;
        SetChild(Object.Find(name)!);
        _child!.Active = true;
    }

    // Only the rewind brings it back.
    public override void SetActive() { }

    public override void SetInActive() { }

    /// <summary>True when this call collected it.</summary>
    public bool Collected() => Collect(Rise, () => _child!.Active = false);
}
