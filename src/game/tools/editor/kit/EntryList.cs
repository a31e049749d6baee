using System.Numerics;

namespace Zorvane.LevelEditor;

/// <summary>Fills the parent of a hidden model with copies of it, row by row, and keeps that parent's height.</summary>
public sealed class EntryList : Component
{
    const float Spacing = 4;

    public SceneObject Model = null!;
    public int Columns = 1;

    readonly List<SceneObject> _entries = [];

    public IReadOnlyList<SceneObject> Entries => _entries;

    /// <summary>Appends a copy of the model, whose buttons are ready for handlers.</summary>
    public SceneObject Add(string name)
    {
        var entry = Model.Copy(Model.Parent, name);
        entry.Active = true;
        foreach (var button in entry.GetAllInChildren<AbstractButton>())
        {
            button.Setup(Object.RequireInParents<AbstractView>());
            button.ToggleEnabledInput(true);
        }
        _entries.Add(entry);
        Arrange();
        return entry;
    }

    public void Remove(SceneObject entry)
    {
        _entries.Remove(entry);
        entry.Destroy();
        Arrange();
    }

    public void Clear()
    {
        _entries.ForEach(static entry => entry.Destroy());
        _entries.Clear();
        Arrange();
        Model.Parent!.Rect!.AnchoredPosition = Vector2.Zero;
    }

    void Arrange()
    {
        var step = Model.Rect!.Size + new Vector2(Spacing);
        foreach (var (index, entry) in _entries.Index())
            entry.Rect!.AnchoredPosition =
                Model.Rect.AnchoredPosition + step * new Vector2(index % Columns, -(index / Columns));
        var rows = (_entries.Count + Columns - 1) / Columns;
        Model.Parent!.Rect!.SizeDelta = new Vector2(0, rows * step.Y);
    }
}
