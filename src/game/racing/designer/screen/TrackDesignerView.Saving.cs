namespace Zorvane.Racing;

// Decides when a slot of My Tracks is saved.
public sealed partial class TrackDesignerView
{
    /// <summary>The least time between two saves while the child is building.</summary>
    const double AutosaveSeconds = 10;

    /// <summary>How long no finger must have touched the screen for such a save.</summary>
    const double CalmSeconds = 1;

    /// <summary>The file name of the slot that is being edited; null outside the sandbox.</summary>
    string? _slot;
    double _nextAutosave;

    /// <summary>Saves on the ways out that don't ask the screen, such as the pause popup's home button.</summary>
    public override void OnHideComplete()
    {
        SaveSlotNow();
        base.OnHideComplete();
    }

    /// <summary>Saves when the window is minimised or closed.</summary>
    void HandleWindowGone(bool isGone)
    {
        if (isGone)
            SaveSlotNow();
    }

    void SaveSlotNow()
    {
        if (_slot is not null)
            _engine.SaveTrackNow(_slot);
    }

    /// <summary>Saves the changes in a calm moment, so that a crash or a power cut costs the child little.</summary>
    void SaveWhileBuilding()
    {
        if (!IsOpenToHelp || _list.HeldEntry is not null)
            _nextAutosave = Math.Max(_nextAutosave, World.Time.Now + CalmSeconds);
        else if (_slot is not null && World.Time.Now >= _nextAutosave && _grid.TrackHasBeenModified)
        {
            _nextAutosave = World.Time.Now + AutosaveSeconds;
            _engine.SaveDocumentNow(_slot);
        }
    }
}
