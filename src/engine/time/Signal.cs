using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// An event whose handlers are called in order of subscription. Adding a handler twice has no effect, and handlers may
/// be added or removed while the signal is raised. A handler that is a method of a destroyed object is skipped; a
/// lambda that captures a local variable has no such owner and must be removed by hand. Handlers are never copied, so
/// subscribe in a literal only if the tree isn't used as a template.
/// </summary>
/// <example><code>new Button { Clicked = { Play } }</code></example>
public abstract class SignalBase<THandler> : IEnumerable
    where THandler : Delegate
{
    // Copy-on-write, so that a raise in progress keeps iterating over the handlers that it began with.
    THandler[] _handlers = [];

    public int Count => _handlers.Length;

    /// <summary>True if raising would call a handler. Unlike <see cref="Count"/>, ignores destroyed objects.</summary>
    public bool HasListeners => Array.Exists(_handlers, IsAlive);

    public void Add(THandler handler)
    {
        // Handlers of destroyed objects are dropped here; otherwise a long-lived signal would keep them all in memory.
        if (Array.IndexOf(_handlers, handler) < 0)
            _handlers = [.. Array.FindAll(_handlers, IsAlive), handler];
    }

    public void Remove(THandler handler)
    {
        if (Array.IndexOf(_handlers, handler) >= 0)
            _handlers = Array.FindAll(_handlers, other => !other.Equals(handler));
    }

    public void Clear() => _handlers = [];

    IEnumerator IEnumerable.GetEnumerator() => _handlers.GetEnumerator();

    /// <summary>
    /// Calls all handlers without allocating. An exception is logged and doesn't stop the remaining handlers.
    /// </summary>
    protected void RaiseAll<TArguments>(TArguments arguments, Action<THandler, TArguments> call)
    {
        var raised = _handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                call(handler, arguments);
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }

    bool IsDue(THandler[] raised, THandler handler) =>
        IsAlive(handler) && (ReferenceEquals(raised, _handlers) || Array.IndexOf(_handlers, handler) >= 0);

    static bool IsAlive(THandler handler) => handler.Target is not EngineObject { IsDestroyed: true };

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Report(THandler handler, Exception failure) =>
        World.Current.Log.Error($"{handler.Method.DeclaringType?.Name}.{handler.Method.Name}", failure);
}

public class Signal : SignalBase<Action>
{
    public void Raise() => RaiseAll(0, static (handler, _) => handler());
}

public class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value) => RaiseAll(value, static (handler, value) => handler(value));
}

public class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second) =>
        RaiseAll((first, second), static (handler, all) => handler(all.first, all.second));
}

public class Signal<T1, T2, T3> : SignalBase<Action<T1, T2, T3>>
{
    public void Raise(T1 first, T2 second, T3 third) =>
        RaiseAll((first, second, third), static (handler, all) => handler(all.first, all.second, all.third));
}

public class Signal<T1, T2, T3, T4> : SignalBase<Action<T1, T2, T3, T4>>
{
    public void Raise(T1 first, T2 second, T3 third, T4 fourth) =>
        RaiseAll(
            (first, second, third, fourth),
            static (handler, all) => handler(all.first, all.second, all.third, all.fourth)
        );
}
