namespace Engine.Tests;

public static class Allocations
{
    /// <summary>
    /// Returns the bytes that an action allocates per run. A garbage collection caused by other tests inflates the
    /// count, so the minimum of several runs is taken.
    /// </summary>
    public static long Measure(Action work)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 5 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
