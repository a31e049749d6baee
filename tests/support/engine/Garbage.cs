namespace Engine.Tests;

public static class Garbage
{
    /// <summary>
    /// Bytes that work allocates each time it runs. A collection that other tests cause in between adds to the count, so
    /// the cleanest of a few runs is what the work itself needs.
    /// </summary>
    public static long Of(Action work)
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
