using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>
/// One cell of the puzzle: its place, its record in the level's document, and what stands in it. An item that covers
/// several cells hangs on one of them; the others know which.
/// </summary>
public sealed partial class GridCell : Component
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _variables = new();

    SceneObject? _child;
    SceneObject? _subObject;

    /// <summary>Of what stands here: what one can stand on.</summary>
    Collider? _ground;

    public float Width;
    public float Height;
    public int X;
    public int Y;

    /// <summary>None after <see cref="Clear"/>.</summary>
    public GridCellData? Data;

    /// <summary>Of the cell that holds a large item: the others that it covers.</summary>
    public List<GridCell> LinkedCells = [];

    /// <summary>Of a covered cell the one that holds the item, which is its own parent.</summary>
    public GridCell? ParentCell;

    public BaseMoveablePlayStateItem? MoveableItem;

    /// <summary>What stands here, or covers this cell from another one.</summary>
    public SceneObject? Child
    {
        get => _child.OrNull();
        set => _child = value;
    }

    /// <summary>Neither an object nor an exit is here, nor does the level want one here.</summary>
    internal bool IsFree => Child is null && Data is null or { Type: ItemType.None, SubType: ItemType.None };

    /// <summary>Puts a copy of a template here, in place of what stood here, with the values that the level gives it.</summary>
    public void PlaceObject(SceneObject? template)
    {
        if (template is not null)
        {
            Child?.Destroy();
            // Built apart, so that its values are in it before it comes alive.
            _child = Place(template, SetValues);
            SetVariables();
        }
        MoveableItem = Object.GetBelow<BaseMoveablePlayStateItem>(inactiveToo: true);
        _ground = Object.GetAllBelow<Collider>(inactiveToo: true).Find(static collider => !collider.IsTrigger);
    }

    /// <summary>The exit flag, on top of whatever stands here.</summary>
    public void PlaceSubObject(SceneObject? template)
    {
        if (template is null)
            return;
        _subObject.OrNull()?.Destroy();
        _subObject = Place(template, static _ => { });
    }

    SceneObject Place(SceneObject template, Action<SceneObject> prepare)
    {
        var holder = new SceneObject(active: false);
        var placed = template.Copy(holder);
        placed.LocalPosition = Vector3.Zero;
        placed.LocalRotation = Quaternion.Identity;
        placed.LocalScale = new Vector3(Width, Height, Width);
        prepare(placed);
        placed.SetParent(Object, keepPlace: false);
        return placed;
    }

    void SetValues(SceneObject placed)
    {
        if (Data?.Variables is not { } values)
            return;
        foreach (var component in placed.GetAllBelow<Component>(inactiveToo: true))
        foreach (var field in VariablesOf(component))
        foreach (var value in values)
            if (value.Key == field.Name)
                Set(component, field, value.Value);
    }

    void Set(Component component, FieldInfo field, object value)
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

    /// <summary>Writes the values of what stands here into the cell's record.</summary>
    public void SetVariables()
    {
        if (Child is not { } child || Data is null)
            return;
        Data.Variables ??= [];
        foreach (var component in child.GetAllBelow<Component>(inactiveToo: true))
        foreach (var field in VariablesOf(component))
        {
            var value = field.GetValue(component) ?? "";
            if (Data.GetVariable(field.Name) is { } known)
                known.Value = value;
            else
                Data.Variables.Add(new GridCellVariable(field.Name, value));
        }
    }

    /// <summary>What levels can set on it.</summary>
    internal static FieldInfo[] VariablesOf(Component component) =>
        _variables.GetOrAdd(
            component.GetType(),
            static type =>
                [
                    .. type.GetFields(BindingFlags.Public | BindingFlags.Instance)
                        .Where(static field => field.IsDefined(typeof(LevelEditorVariable))),
                ]
        );

    /// <summary>Has another cell, or this one itself, know of the large item that stands here.</summary>
    internal void Cover(GridCell covered)
    {
        covered.Data = Data;
        covered.Child = Child;
        covered.ParentCell = ParentCell = this;
        if (covered != this && !LinkedCells.Contains(covered))
            LinkedCells.Add(covered);
    }

    /// <summary>One can stand on what is here: it isn't broken, nor has it moved away.</summary>
    internal bool IsSolid(GridManager grid)
    {
        var holder = ParentCell ?? this;
        return holder._ground.OrNull() is { IsActive: true, IsTrigger: false }
            && (
                holder.MoveableItem.OrNull() is not { } moving
                || grid.GetCellForPosition(moving.Object.Position) == holder
            );
    }

    /// <summary>Takes away what stands here, from the record too, but leaves the exit flag.</summary>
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

    /// <summary>Takes away all that is here, from the record too.</summary>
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
