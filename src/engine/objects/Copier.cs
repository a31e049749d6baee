using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Copies a tree with the authored fields of its components. References inside the tree come to point at the copy;
/// events and run-time state start fresh.
/// </summary>
static class Copier
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _authored = new();

    public static SceneObject Copy(SceneObject original)
    {
        var copies = new Dictionary<Thing, Thing>();
        var copy = CopyTree(original, copies);
        foreach (var (from, to) in copies)
        {
            if (from is not Component component)
                continue;
            foreach (var field in Authored(from.GetType()))
                field.SetValue(to, Redirect(field.GetValue(from), copies));
            ((Component)to).Enabled = component.Enabled;
        }
        foreach (var (from, to) in copies)
            if (from is Component component)
                ((Component)to).OnCopied(component);
        return copy;
    }

    static SceneObject CopyTree(SceneObject original, Dictionary<Thing, Thing> copies)
    {
        var copy = new SceneObject(original.Name, active: original.Active, tag: original.Tag, layer: original.Layer);
        copy.TakePlace(original);
        copies[original] = copy;
        foreach (var component in original.Components)
        {
            if (component.IsDoomed)
                continue;
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            copies[component] = twin;
            copy.Add(twin);
        }
        foreach (var child in original.Children)
            if (!child.IsDoomed)
                copy.Add(CopyTree(child, copies));
        return copy;
    }

    static object? Redirect(object? value, Dictionary<Thing, Thing> copies)
    {
        switch (value)
        {
            case Thing thing:
                return copies.GetValueOrDefault(thing, thing);
            case Array { Rank: 1 } array:
                var items = (Array)array.Clone();
                if (!array.GetType().GetElementType()!.IsValueType)
                    for (var i = 0; i < items.Length; i++)
                        items.SetValue(Redirect(items.GetValue(i), copies), i);
                return items;
            case IList list
                when value.GetType() is { IsGenericType: true } type
                    && type.GetGenericTypeDefinition() == typeof(List<>):
                var entries = (IList)Activator.CreateInstance(type, list.Count)!;
                foreach (var item in list)
                    entries.Add(Redirect(item, copies));
                return entries;
            case IDictionary map
                when value.GetType() is { IsGenericType: true } type
                    && type.GetGenericTypeDefinition() == typeof(Dictionary<,>):
                var pairs = (IDictionary)Activator.CreateInstance(type, map.Count)!;
                foreach (DictionaryEntry pair in map)
                    pairs.Add(Redirect(pair.Key, copies)!, Redirect(pair.Value, copies));
                return pairs;
            default:
                return value;
        }
    }

    static FieldInfo[] Authored(Type type) =>
        _authored.GetOrAdd(
            type,
            static type =>
            {
                var fields = new List<FieldInfo>();
                for (var at = type; at != typeof(Component); at = at.BaseType!)
                    fields.AddRange(
                        at.GetFields(
                                BindingFlags.Instance
                                    | BindingFlags.Public
                                    | BindingFlags.NonPublic
                                    | BindingFlags.DeclaredOnly
                            )
                            .Where(field => IsAuthored(field, at))
                    );
                return [.. fields];
            }
        );

    static bool IsAuthored(FieldInfo field, Type type)
    {
        if (field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (typeof(Delegate).IsAssignableFrom(field.FieldType) || IsSignal(field.FieldType))
            return false;
        if (field.IsPublic)
            return !field.IsInitOnly && !field.IsDefined(typeof(NotAuthoredAttribute));
        // The field behind a property that anyone can read and set.
        return field.Name.StartsWith('<')
            && type.GetProperty(
                field.Name[1..field.Name.IndexOf('>')],
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly
            )
                is { GetMethod.IsPublic: true, SetMethod.IsPublic: true } property
            && !property.IsDefined(typeof(NotAuthoredAttribute));
    }

    static bool IsSignal(Type? type) =>
        type is not null
        && ((type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SignalBase<>)) || IsSignal(type.BaseType));
}
