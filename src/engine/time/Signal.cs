using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// An event with any number of handlers, called in the order in which they came. A handler is never in it twice, may
/// come and go while the signal is raised, and is skipped once its owner is destroyed: the object whose method it is. A
/// lambda that captures a local variable has none. A literal can name handlers in place, but copies of what it builds
/// begin without them.
/// <code>new Button { Clicked = { Play } }</code>
/// </summary>
public abstract class SignalBase<THandler> : IEnumerable
    where THandler : Delegate
{
    // Replaced, never changed, so that a raise can go on over the handlers it began with.
    protected THandler[] Handlers { get; private set; } = [];

    public int Count => Handlers.Length;

    public void Add(THandler handler)
    {
        // Those of destroyed owners go here, or a service that outlives them would keep them all.
        if (Array.IndexOf(Handlers, handler) < 0)
            Handlers = [.. Array.FindAll(Handlers, IsAlive), handler];
    }

    public void Remove(THandler handler)
    {
        if (Array.IndexOf(Handlers, handler) >= 0)
            Handlers = Array.FindAll(Handlers, other => !other.Equals(handler));
    }

    public void Clear() => Handlers = [];

    IEnumerator IEnumerable.GetEnumerator() => Handlers.GetEnumerator();

    protected bool IsDue(THandler[] raised, THandler handler) =>
        IsAlive(handler) && (ReferenceEquals(raised, Handlers) || Array.IndexOf(Handlers, handler) >= 0);

    static bool IsAlive(THandler handler) => handler.Target is not Thing { IsDestroyed: true };

    [MethodImpl(MethodImplOptions.NoInlining)]
    protected static void Report(THandler handler, Exception failure) =>
        World.Current.Log.Error($"{handler.Method.DeclaringType?.Name}.{handler.Method.Name}", failure);
}

public class Signal : SignalBase<Action>
{
    public void Raise()
    {
        var raised = Handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                handler();
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }
}

public class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value)
    {
        var raised = Handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                handler(value);
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }
}

public class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second)
    {
        var raised = Handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                handler(first, second);
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }
}

public class Signal<T1, T2, T3> : SignalBase<Action<T1, T2, T3>>
{
    public void Raise(T1 first, T2 second, T3 third)
    {
        var raised = Handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                handler(first, second, third);
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }
}

public class Signal<T1, T2, T3, T4> : SignalBase<Action<T1, T2, T3, T4>>
{
    public void Raise(T1 first, T2 second, T3 third, T4 fourth)
    {
        var raised = Handlers;
        foreach (var handler in raised)
        {
            if (!IsDue(raised, handler))
                continue;
            try
            {
                handler(first, second, third, fourth);
            }
            catch (Exception failure)
            {
                Report(handler, failure);
            }
        }
    }
}
