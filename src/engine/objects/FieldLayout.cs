using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Cached reflection data about a type's fields, for <see cref="Copier"/> and <see cref="CopyCheck"/>.
/// </summary>
sealed class FieldLayout
{
    const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, FieldLayout> _layouts = new();

    FieldLayout(Type type)
    {
        All = [.. FieldsOf(type)];
        IsPlain = IsPlainType(type);
        if (type.IsAssignableTo(typeof(Component)))
        {
            var relevant = All.Where(field => !IsRunTimeState(field)).ToLookup(IsAuthored);
            (Authored, Skipped) = ([.. relevant[true]], [.. relevant[false]]);
        }
        else if (type.IsValueType)
            IsCopiedByField = !IsPlain;
        else
            IsCopiedByField = type.GetMethod("<Clone>$") is not null && CanHoldSceneReference(type, []);
    }

    /// <summary>
    /// All instance fields, except those that <see cref="Component"/> or <see cref="EngineObject"/> declares.
    /// </summary>
    public FieldInfo[] All { get; }

    /// <summary>The fields of a component that are copied.</summary>
    public FieldInfo[] Authored { get; } = [];

    /// <summary>The fields of a component that are neither copied nor marked <c>[NotAuthored]</c>.</summary>
    public FieldInfo[] Skipped { get; } = [];

    /// <summary>
    /// True for strings and for value types that refer to nothing but strings, so that assignment copies them.
    /// </summary>
    public bool IsPlain { get; }

    /// <summary>True for structs with references and for records that can refer to objects or components.</summary>
    public bool IsCopiedByField { get; }

    public static FieldLayout Of(Type type) => _layouts.GetOrAdd(type, static type => new FieldLayout(type));

    /// <summary>Returns the name in the source code: for a backing field, that of its property.</summary>
    public static string SourceName(FieldInfo field) =>
        field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>', StringComparison.Ordinal)] : field.Name;

    /// <summary>Returns true for the types of handlers: delegates (and so events) and signals.</summary>
    public static bool HoldsHandlers(Type? type) =>
        type is not null
        && (
            type == typeof(Delegate)
            || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SignalBase<>))
            || HoldsHandlers(type.BaseType)
        );

    static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var at = type; at is not null && at != typeof(Component) && at != typeof(EngineObject); at = at.BaseType)
            foreach (var field in at.GetFields(Declared))
                yield return field;
    }

    static bool IsPlainType(Type type) =>
        type.IsPrimitive
        || type.IsPointer
        || type == typeof(string)
        || (type.IsValueType && type.GetFields(Declared).All(field => IsPlainType(field.FieldType)));

    static bool CanHoldSceneReference(Type type, HashSet<Type> seen)
    {
        if (type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)))
            return true;
        if (IsPlainType(type) || type.IsAssignableTo(typeof(EngineObject)) || !seen.Add(type))
            return false;
        if (type.IsArray)
            return CanHoldSceneReference(type.GetElementType()!, seen);
        if (type.IsAssignableTo(typeof(IEnumerable)))
            return type.GenericTypeArguments.Any(argument => CanHoldSceneReference(argument, seen));
        return type.IsInterface || FieldsOf(type).Any(field => CanHoldSceneReference(field.FieldType, seen));
    }

    static PropertyInfo? PropertyOf(FieldInfo field) =>
        field.Name.StartsWith('<') ? field.DeclaringType!.GetProperty(SourceName(field), Declared) : null;

    // The engine's internal fields are bookkeeping of its systems; the game's templates can't set them.
    static bool IsRunTimeState(FieldInfo field) =>
        field.IsDefined(typeof(NotAuthoredAttribute))
        || (field.IsAssembly && field.Module == typeof(Component).Module && !field.IsDefined(typeof(AuthoredAttribute)))
        || PropertyOf(field)?.IsDefined(typeof(NotAuthoredAttribute)) == true;

    static bool IsAuthored(FieldInfo field)
    {
        if (field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (HoldsHandlers(field.FieldType))
            return false;
        var property = PropertyOf(field);
        if (!field.IsPublic && property is not { GetMethod.IsPublic: true })
            return false;
        // A literal can fill a read-only collection too: new Menu { Items = { a, b } }.
        return property is { SetMethod.IsPublic: true }
            || (field.IsInitOnly ? Copier.CopiesCollection(field.FieldType) : field.IsPublic);
    }
}
