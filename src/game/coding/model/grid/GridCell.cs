using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>
/// One cell of the grid: its coordinates, its record in the level document, and the object placed in it. An item that
/// covers several cells is a child of one of them, which the others reference as their <see cref="ParentCell"/>.
/// </summary>
public sealed partial class GridCell : Component
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _variableFields = new();

    SceneObject? _child;
    SceneObject? _subObject;

    /// <summary>The first non-trigger collider in this cell, which an actor can stand on.</summary>
    Collider? _ground;

    public float Width;
    public float Height;
    public int X;
    public int Y;

    /// <summary>The cell's record in the level document; null after <see cref="Clear"/>.</summary>
    public GridCellData? Data;

    /// <summary>The other cells that this cell's multi-cell item covers.</summary>
    public List<GridCell> LinkedCells = [];

    /// <summary>The cell that owns the item covering this cell. For the owning cell, this is the cell itself.</summary>
    public GridCell? ParentCell;

    public BaseMoveablePlayStateItem? MoveableItem;

    /// <summary>The object placed in this cell, or the multi-cell item that covers it; null if there is none.</summary>
    public SceneObject? Child
    {
        get => _child.OrNull();
        set => _child = value;
    }

    /// <summary>True if the cell has no object and its record names neither content nor an exit.</summary>
    internal bool IsFree => Child is null && Data is null or { Type: ItemType.None, SubType: ItemType.None };

    /// <summary>
    /// Replaces the cell's object with a copy of the template, and applies the level's per-cell values to the copy.
    /// </summary>
    public void PlaceObject(SceneObject? template)
    {
        if (template is not null)
        {
            Child?.Destroy();
            // The copy is built outside the world, so that its values are set before its OnCreated hooks run.
            _child = PlaceCopy(template, ApplyVariables);
            SetVariables();
        }
        MoveableItem = Object.GetInChildren<BaseMoveablePlayStateItem>(includeInactive: true);
        _ground = Object.GetAllInChildren<Collider>(includeInactive: true).Find(static collider => !collider.IsTrigger);
    }

    /// <summary>Places a copy of the template (the exit flag) in addition to the cell's main object.</summary>
    public void PlaceSubObject(SceneObject? template)
    {
        if (template is null)
            return;
        _subObject.OrNull()?.Destroy();
        _subObject = PlaceCopy(template, static _ => { });
    }

    SceneObject PlaceCopy(SceneObject template, Action<SceneObject> prepare)
    {
        var holder = new SceneObject(active: false);
        var placed = template.Copy(holder);
        placed.LocalPosition = Vector3.Zero;
        placed.LocalRotation = Quaternion.Identity;
        placed.LocalScale = new Vector3(Width, Height, Width);
        prepare(placed);
        placed.SetParent(Object, keepWorldTransform: false);
        return placed;
    }

    void ApplyVariables(SceneObject placed)
    {
        if (Data?.Variables is not { } values)
            return;
        foreach (var component in placed.GetAllInChildren<Component>(includeInactive: true))
        foreach (var field in VariableFieldsOf(component))
        foreach (var value in values)
            if (value.Key == field.Name)
                SetField(component, field, value.Value);
    }

    void SetField(Component component, FieldInfo field, object value)
    {
        try
        {
            var converted = Convert.ChangeType(value, field.FieldType, CultureInfo.InvariantCulture);
            if (converted is float.NaN or float.PositiveInfinity or float.NegativeInfinity)
                throw new OverflowException();
            field.SetValue(component, converted);
        }
        catch (Exception failure) when (failure is InvalidCastException or FormatException or OverflowException)
        {
            World.Log.Warning($"{field.Name} of \"{Data?.AssetName}\" in {Object.Name} can't be \"{value}\"");
        }
    }

    /// <summary>
    /// Writes the <see cref="LevelEditorVariable"/> fields of the cell's object into the cell's record.
    /// </summary>
    public void SetVariables()
    {
        if (Child is not { } child || Data is null)
            return;
        Data.Variables ??= [];
        foreach (var component in child.GetAllInChildren<Component>(includeInactive: true))
        foreach (var field in VariableFieldsOf(component))
        {
            var value = field.GetValue(component) ?? "";
            if (Data.GetVariable(field.Name) is { } existing)
                existing.Value = value;
            else
                Data.Variables.Add(new GridCellVariable(field.Name, value));
        }
    }

    /// <summary>Returns the component's public fields that are marked <see cref="LevelEditorVariable"/>.</summary>
    internal static FieldInfo[] VariableFieldsOf(Component component) =>
        _variableFields.GetOrAdd(
            component.GetType(),
            static type =>
                [
                    .. type.GetFields(BindingFlags.Public | BindingFlags.Instance)
                        .Where(static field => field.IsDefined(typeof(LevelEditorVariable))),
                ]
        );

    /// <summary>Marks a cell, which may be this one, as covered by this cell's item.</summary>
    internal void Cover(GridCell covered)
    {
        covered.Data = Data;
        covered.Child = Child;
        covered.ParentCell = ParentCell = this;
        if (covered != this && !LinkedCells.Contains(covered))
            LinkedCells.Add(covered);
    }

    /// <summary>
    /// Returns true if an actor can stand on this cell's item: it is neither broken nor has it moved away.
    /// </summary>
    internal bool IsSolid(GridManager grid)
    {
        var holder = ParentCell ?? this;
        return holder._ground.OrNull() is { IsActive: true, IsTrigger: false }
            && (
                holder.MoveableItem.OrNull() is not { } moving
                || grid.GetCellForPosition(moving.Object.Position) == holder
            );
    }

    /// <summary>Removes the cell's main object, also from the record. The exit flag stays.</summary>
    internal void ClearChild()
    {
        Child?.Destroy();
        _child = null;
        _ground = null;
        MoveableItem = null;
        if (Data is null)
            return;
        Data.Type = ItemType.None;
        Data.AssetBundleName = Data.AssetName = "";
    }

    /// <summary>
    /// Removes the main object and the exit flag, also from the record, and then detaches the record.
    /// </summary>
    public void Clear()
    {
        ClearChild();
        _subObject.OrNull()?.Destroy();
        _subObject = null;
        if (Data is not null)
            Data.SubType = ItemType.None;
        Data = null;
    }
}
