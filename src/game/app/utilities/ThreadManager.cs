using System.Collections.Concurrent;

namespace Zorvane;

/// <summary>
/// Runs work on a background thread and calls back on the main thread when it has finished. The work must report that
/// itself, by calling <see cref="Stop"/> with the id that it receives as its argument.
/// </summary>
public static class ThreadManager
{
    /// <summary>One world's unfinished jobs, by id.</summary>
    sealed class JobList
    {
        public readonly ConcurrentDictionary<int, Thread> Threads = [];
        public int NextID;
        public bool LogsSteps;
    }

    static JobList Jobs => World.Current.Singleton<JobList>();

    /// <summary>True to log every step of a job.</summary>
    public static bool debugMode
    {
        get => Jobs.LogsSteps;
        set => Jobs.LogsSteps = value;
    }

    static void Log(string step)
    {
        if (debugMode)
            World.Current.Log.Info(step);
    }

    /// <summary>
    /// Returns a routine that starts the work after a delay in seconds and calls back when it has finished. The caller
    /// runs the routine; if the caller is destroyed first, there is no callback.
    /// </summary>
    public static IEnumerator<Wait> Start(ParameterizedThreadStart work, Action callback, float delay)
    {
        Log("ThreadManager.Start");
        var id = Jobs.NextID++;
        Jobs.Threads[id] = new Thread(Work) { IsBackground = true };
        yield return Wait.Seconds(delay);
        Log($"ThreadManager: Starting Thread '{work.Method.Name}'");
        if (Jobs.Threads.TryGetValue(id, out var thread))
        {
            thread.Start();
            if (!World.Current.RunsInRealTime)
                thread.Join();
        }
        bool isRunning;
        do
        {
            isRunning = IsRunning(id);
            yield return Wait.FrameEnd;
        } while (isRunning);
        Log($"ThreadManager: Ending Thread '{work.Method.Name}' with callback '{callback.Method.Name}'");
        callback();

        void Work()
        {
            try
            {
                work(id);
            }
            catch (Exception failure)
            {
                // An unhandled exception on a thread would end the process.
                World.Current.Log.Error(work.Method.Name, failure);
            }
        }
    }

    public static bool IsRunning(int id) => Jobs.Threads.ContainsKey(id);

    /// <summary>Marks a job as finished. A job that hasn't started yet is cancelled, but still calls back.</summary>
    public static void Stop(int id)
    {
        if (Jobs.Threads.TryRemove(id, out _))
            Log("ThreadManager.Stop");
    }
}
