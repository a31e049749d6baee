using System.Collections.Concurrent;

namespace Zorvane;

/// <summary>
/// Runs work beside the game and calls back on the game's own thread when it is over. The work says so itself, by
/// <see cref="Stop"/> with the id that it was given.
/// </summary>
public static class ThreadManager
{
    /// <summary>The runs of one world that aren't over, by id.</summary>
    sealed class Runs
    {
        public readonly ConcurrentDictionary<int, Thread> Threads = [];
        public int Count;
    }

    static Runs Own => World.Current.Of<Runs>();

    /// <summary>A routine for the caller to run; when the caller goes, nobody is called back.</summary>
    public static IEnumerator<Wait> Start(ParameterizedThreadStart work, Action callback, float delay)
    {
        var id = Own.Count++;
        Own.Threads[id] = new Thread(Work) { IsBackground = true };
        yield return Wait.Seconds(delay);
        if (Own.Threads.TryGetValue(id, out var thread))
            thread.Start();
        bool isRunning;
        do
        {
            isRunning = IsRunning(id);
            yield return Wait.FrameEnd;
        } while (isRunning);
        callback();

        void Work()
        {
            try
            {
                work(id);
            }
            catch (Exception failure)
            {
                // An exception that leaves a thread ends the whole program.
                World.Current.Log.Error(work.Method.Name, failure);
            }
        }
    }

    public static bool IsRunning(int id) => Own.Threads.ContainsKey(id);

    /// <summary>The work is over. Called before it has begun, it keeps it from beginning.</summary>
    public static void Stop(int id) => Own.Threads.TryRemove(id, out _);
}
