namespace Zorvane.LevelEditor;

/// <summary>Keeps exactly one of the toggles below its object on.</summary>
public sealed class ToggleGroup : Component
{
    List<Toggle> Toggles => Object.GetAllInChildren<Toggle>(includeInactive: true);

    /// <summary>Raised with a toggle's index when the user presses it, also if it was on already.</summary>
    public Signal<int> Chosen { get; } = new();

    /// <summary>The index of the toggle that is on. Setting it doesn't raise <see cref="Chosen"/>.</summary>
    [NotAuthored]
    public int Index
    {
        get => Toggles.FindIndex(static toggle => toggle.Value);
        set
        {
            foreach (var (index, toggle) in Toggles.Index())
                toggle.SetSilently(index == value);
        }
    }

    protected override void OnCreated()
    {
        foreach (var (index, toggle) in Toggles.Index())
            toggle.Changed.Add(_ => Chosen.Raise(Index = index));
    }
}
