/*
 * Holds a call for later: one delegate field and the argument fields matching its signature are
 * set first, then Run invokes it with their current values.
 */
namespace Zorvane.Core.Actors;

/// <summary>One action in an actor's queue, with its arguments.</summary>
public sealed class QueuedInstruction
{
    public Action<int, int>? Method;
    public Action? BasicMethod;
    public Action<Action>? CallbackMethod;
    public Action<float>? FloatMethod;
    public Action<int>? IntMethod;
    public Action<string>? StringMethod;

    public int xDir;
    public int yDir;
    /// <summary>
    /// Run passes this on unchecked, so if it is unset, CallbackMethod receives null.
    /// </summary>
    public Action? actionParms;
    public float floatParms;
    public int intParms;
    public string stringParms = "";

    public void Run()
    {
        // Only the first delegate set in this order runs: with FloatMethod and IntMethod both set,
        // IntMethod is ignored. With none set, nothing happens.
        if (Method is not null)
            Method(xDir, yDir);
        else if (FloatMethod is not null)
            FloatMethod(floatParms);
        else if (StringMethod is not null)
            StringMethod(stringParms);
        else if (IntMethod is not null)
            IntMethod(intParms);
        else if (CallbackMethod is not null)
            CallbackMethod(actionParms!);
        else
            BasicMethod?.Invoke();
    }
}
