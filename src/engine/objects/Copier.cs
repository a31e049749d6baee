/*
 * Copies a tree of objects in passes, since a field may refer to an object anywhere in the tree.
 * CopyTree first builds the objects and components and enters each pair in _copies. Copy then
 * fills the components' fields through CopyValue, which uses _copies to turn references inside the
 * tree towards the copy. Only after that do the OnCopied hooks run, followed by the optional
 * CopyCheck. A Copier serves a single call of Copy, while the functions found for each type are
 * shared by all of them.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Copies a tree by the rules that <see cref="SceneObject.Copy"/> describes.</summary>
sealed class Copier
{
    // The method that copies each kind of generic collection.
    static readonly Dictionary<Type, string> _collectionMethods = new()
    {
        [typeof(List<>)] = nameof(CopyList),
        [typeof(Dictionary<,>)] = nameof(CopyDictionary),
        [typeof(HashSet<>)] = nameof(CopySet),
        [typeof(Queue<>)] = nameof(CopyQueue),
        [typeof(Stack<>)] = nameof(CopyStack),
    };

    /// <summary>
    /// Shared between copiers, so the functions take the copier as an argument. A null entry is an
    /// answer too: values of that type are assigned as they are.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Func<Copier, object, object>?> _valueCopiers = new();

    // From each object and component of the original tree to its copy.
    readonly Dictionary<EngineObject, EngineObject> _copies = [];

    // From each record to its copy, since records may refer to each other in a cycle.
    Dictionary<object, object>? _records;

    public static SceneObject Copy(SceneObject original)
    {
        var copier = new Copier();
        var copy = copier.CopyTree(original);
        foreach (var (from, to) in copier._copies)
        {
            if (from is not Component component)
                continue;
            // Fields outside this list keep what the component's constructor gave them. The
            // enabled flag is private and not marked, so it is carried over by its property.
            foreach (var field in FieldLayout.Of(from.GetType()).Authored)
                field.SetValue(to, copier.CopyValue(field.GetValue(from)));
            ((Component)to).Enabled = component.Enabled;
        }
        // A loop of its own, so that a hook finds the fields of every other copied component
        // filled.
        foreach (var (from, to) in copier._copies)
            if (from is Component component)
                ((Component)to).OnCopied(component);
        // Runs after the hooks, so what OnCopied has put right isn't reported. Without any world
        // there is no check.
        if ((original.World ?? World.CurrentOrNull) is { ChecksCopies: true } world)
            new CopyCheck(copier._copies, world.Log).Run();
        return copy;
    }

    /// <summary>Returns true for the collection types of which a copy gets an instance of its own.</summary>
    public static bool CopiesCollection(Type type) =>
        type.IsArray || (type.IsGenericType && _collectionMethods.ContainsKey(type.GetGenericTypeDefinition()));

    /// <summary>
    /// Components and children marked for destruction are left out. They get no entry in _copies,
    /// so a reference to one of them still leads to the original.
    /// </summary>
    SceneObject CopyTree(SceneObject original)
    {
        var copy = new SceneObject(original.Name, active: original.Active, tag: original.Tag, layer: original.Layer);
        copy.CopyTransformFrom(original);
        _copies[original] = copy;
        foreach (var component in original.ComponentList)
        {
            if (component.IsMarkedForDestruction)
                continue;
            // Needs a public constructor without parameters, and runs it.
            var componentCopy = (Component)Activator.CreateInstance(component.GetType())!;
            _copies[component] = componentCopy;
            copy.Add(componentCopy);
        }
        foreach (var child in original.ChildList)
            if (!child.IsMarkedForDestruction)
                copy.Add(CopyTree(child));
        return copy;
    }

    /// <summary>
    /// A reference to an object inside the tree becomes one to its copy, while one to an object
    /// outside stays as it is. Other values are treated by their run-time type, not by the type of
    /// the field.
    /// </summary>
    object? CopyValue(object? value) =>
        value switch
        {
            null => null,
            EngineObject reference => _copies.GetValueOrDefault(reference, reference),
            _ => _valueCopiers.GetOrAdd(value.GetType(), ValueCopierFor) is { } copy ? copy(this, value) : value,
        };

    /// <summary>
    /// Items without references, such as numbers, are returned directly, which spares boxing and a
    /// lookup for each one.
    /// </summary>
    T CopyItem<T>(T item) => RuntimeHelpers.IsReferenceOrContainsReferences<T>() ? (T)CopyValue(item)! : item;

    /// <summary>Returns the function that copies values of a type, or null if they are assigned as they are.</summary>
    static Func<Copier, object, object>? ValueCopierFor(Type type)
    {
        if (type.IsArray)
            return static (copier, array) => copier.CopyArray((Array)array);
        // Closes the generic method over the item types, so a List<int> gets CopyList<int>. The
        // delegate is bound to no copier; its first argument becomes the instance.
        if (CopiesCollection(type))
            return typeof(Copier)
                .GetMethod(
                    _collectionMethods[type.GetGenericTypeDefinition()],
                    BindingFlags.Instance | BindingFlags.NonPublic
                )!
                .MakeGenericMethod(type.GenericTypeArguments)
                .CreateDelegate<Func<Copier, object, object>>();
        return FieldLayout.Of(type).IsCopiedByField ? static (copier, value) => copier.CopyFields(value) : null;
    }

    /// <summary>
    /// Two references to one record lead to one copy. Structs aren't remembered, since each box is
    /// a value of its own.
    /// </summary>
    object CopyFields(object value)
    {
        var type = value.GetType();
        if (_records?.GetValueOrDefault(value) is { } known)
            return known;
        // No constructor runs; the fields are all set below.
        var copy = RuntimeHelpers.GetUninitializedObject(type);
        // Has to be entered before the fields are copied: a record that leads back to itself then
        // finds this copy instead of recursing without end.
        if (!type.IsValueType)
            (_records ??= new(ReferenceEqualityComparer.Instance))[value] = copy;
        foreach (var field in FieldLayout.Of(type).All)
            field.SetValue(copy, CopyValue(field.GetValue(value)));
        return copy;
    }

    Array CopyArray(Array array)
    {
        // The clone has the right shape and already holds the items, which is enough if they are
        // plain.
        var copy = (Array)array.Clone();
        if (FieldLayout.Of(array.GetType().GetElementType()!).IsPlain)
            return copy;
        // Counts up like an odometer. In an array of 2 by 3, the step after (0, 2) raises the last
        // index to 3, sets it back to 0 and raises the first, which gives (1, 0).
        var index = new int[array.Rank];
        foreach (var item in array)
        {
            copy.SetValue(CopyValue(item), index);
            // Arrays enumerate with the last dimension running fastest.
            for (var dimension = array.Rank - 1; dimension >= 0; dimension--)
            {
                if (++index[dimension] < array.GetLength(dimension))
                    break;
                index[dimension] = 0;
            }
        }
        return copy;
    }

    List<T> CopyList<T>(object list) => ((List<T>)list).ConvertAll(CopyItem);

    /// <summary>
    /// Keeps the comparer, so the copy judges equality as the original does.
    /// </summary>
    HashSet<T> CopySet<T>(object set) => new(((HashSet<T>)set).Select(CopyItem), ((HashSet<T>)set).Comparer);

    Queue<T> CopyQueue<T>(object queue) => new(((Queue<T>)queue).Select(CopyItem));

    /// <summary>
    /// A stack enumerates from its top, but its constructor pushes in the order given. After
    /// pushing 1, 2, 3 it yields 3, 2, 1; reversed, 3 is on top again.
    /// </summary>
    Stack<T> CopyStack<T>(object stack) => new(((Stack<T>)stack).Select(CopyItem).Reverse());

    Dictionary<TKey, TValue> CopyDictionary<TKey, TValue>(object dictionary)
        where TKey : notnull
    {
        var original = (Dictionary<TKey, TValue>)dictionary;
        var copy = new Dictionary<TKey, TValue>(original.Count, original.Comparer);
        // Entries are added anew, because a key that is replaced by its copy can have another hash
        // code.
        foreach (var (key, value) in original)
            copy.Add(CopyItem(key), CopyItem(value));
        return copy;
    }
}
