using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>
/// Compares a finished copy with its original and logs an error for each field that was lost or is still tied to the
/// original. The comparison is slow, so a component is checked only the first time that it is copied.
/// </summary>
/// <param name="copies">From each object and component of the original tree to its copy.</param>
/// <param name="log">Receives the errors.</param>
sealed class CopyCheck(Dictionary<EngineObject, EngineObject> copies, Log log)
{
    readonly HashSet<object> _visited = new(ReferenceEqualityComparer.Instance);

    public void Run()
    {
        foreach (var (from, to) in copies)
            if (from is Component { IsCopyChecked: false } original)
                Check(original, (Component)to);
    }

    void Check(Component original, Component copy)
    {
        original.IsCopyChecked = true;
        var layout = FieldLayout.Of(original.GetType());
        foreach (var field in layout.Authored)
        {
            _visited.Clear();
            var value = field.GetValue(copy);
            if (RefersToOriginal(value))
                Report(
                    original,
                    field,
                    "still refers to the original tree. Hold the reference in a field, list, struct or record."
                );
            else if (SharedCollection(field.GetValue(original), value) is { } shared)
                Report(
                    original,
                    field,
                    $"shares a {shared.GetType().Name} with the original. Use an array, List, Dictionary or HashSet."
                );
        }

        // Once its hooks have run, a component has subscribers and run-time state, which a copy rightly starts without.
        if (original.IsCreated)
            return;
        foreach (var field in layout.Skipped)
        {
            _visited.Clear();
            if (AreEquivalent(field.GetValue(original), field.GetValue(copy)))
                continue;
            Report(
                original,
                field,
                FieldLayout.HoldsHandlers(field.FieldType)
                    ? "loses its handlers. Subscribe in a hook, or on the copy."
                    : "loses its value. Mark the field [Authored], or [NotAuthored] if it is run-time state."
            );
        }
    }

    void Report(Component original, FieldInfo field, string problem) =>
        log.Error(
            $"Copy of \"{original.Object.Path}\": {original.GetType().Name}.{FieldLayout.SourceName(field)} {problem}"
        );

    /// <summary>Returns true if an object or component of the original tree can be reached from the value.</summary>
    bool RefersToOriginal(object? value) =>
        value switch
        {
            EngineObject reference => copies.ContainsKey(reference),
            null => false,
            _ => !IsLeaf(value) && _visited.Add(value) && PartsOf(value).Any(RefersToOriginal),
        };

    /// <summary>Returns a mutable collection that the original and the copy both hold, or null.</summary>
    static object? SharedCollection(object? original, object? copy)
    {
        if (original is null or EngineObject || copy is null || IsLeaf(original))
            return null;
        if (ReferenceEquals(original, copy))
            return IsMutableCollection(original) ? original : null;
        // Only what the copier has rebuilt is searched. Records can form cycles, so they are left out.
        if (!original.GetType().IsValueType && !Copier.CopiesCollection(original.GetType()))
            return null;
        return PartsOf(original).Zip(PartsOf(copy), SharedCollection).FirstOrDefault(shared => shared is not null);
    }

    static bool IsMutableCollection(object value) =>
        value switch
        {
            IList list => !list.IsReadOnly,
            IDictionary dictionary => !dictionary.IsReadOnly,
            // Sets and concurrent collections have no common interface that says so.
            IEnumerable => value.GetType().GetMethod("Clear", Type.EmptyTypes)?.ReturnType == typeof(void),
            _ => false,
        };

    /// <summary>Compares by content. An object of the original tree is equivalent to its copy.</summary>
    bool AreEquivalent(object? original, object? copy)
    {
        if (ReferenceEquals(original, copy))
            return true;
        if (original is null || original.GetType() != copy?.GetType())
            return false;
        if (original is SceneObject or Component)
            return copies.GetValueOrDefault((EngineObject)original) == copy;
        if (IsLeaf(original))
            return original.Equals(copy);
        if (!_visited.Add(original))
            return true;
        var (originalParts, copyParts) = (PartsOf(original).ToList(), PartsOf(copy).ToList());
        return originalParts.Count == copyParts.Count && originalParts.Zip(copyParts, AreEquivalent).All(same => same);
    }

    /// <summary>Returns true for values that aren't looked into. From a world, every object could be reached.</summary>
    static bool IsLeaf(object value) => value is World or MemberInfo || FieldLayout.Of(value.GetType()).IsPlain;

    /// <summary>
    /// Returns the methods and targets of a delegate, the items of a collection, or else the values of all fields.
    /// </summary>
    static IEnumerable<object?> PartsOf(object value) =>
        value switch
        {
            Delegate handlers => handlers.GetInvocationList().SelectMany(one => new[] { one.Method, one.Target }),
            ICollection items when !value.GetType().IsValueType => items.Cast<object?>(),
            IEnumerable items when Copier.CopiesCollection(value.GetType()) => items.Cast<object?>(),
            _ => FieldLayout.Of(value.GetType()).All.Select(field => field.GetValue(value)),
        };
}
