namespace Desktop;

/// <summary>
/// Counts mouse clicks on a thread of its own. The graphics library reports only the buttons that are down when it
/// polls, so it misses a quick click during a slow frame. Used only on Linux.
/// </summary>
sealed class ClickWatcher
{
    readonly int[] _presses = new int[4];
    readonly int[] _releases = new int[4];

    ClickWatcher(nint display, int extension) =>
        new Thread(() =>
        {
            while (true)
            {
                var (eventType, button) = X11.NextButton(display, extension);
                if (button < _presses.Length)
                    Interlocked.Increment(ref (eventType == X11.RawButtonPress ? _presses : _releases)[button]);
            }
        })
        {
            IsBackground = true,
            Name = "Clicks",
        }.Start();

    /// <summary>Starts a watcher. Returns null if there is no X11 connection or it has no raw input events.</summary>
    /// <param name="display">The X11 connection, which the watcher then owns.</param>
    public static ClickWatcher? Start(nint display) =>
        display != 0 && X11.ListenToButtons(display) is not 0 and var extension
            ? new ClickWatcher(display, extension)
            : null;

    /// <summary>Returns the number of completed clicks so far, anywhere on the screen.</summary>
    /// <param name="button">0 for the left button, 1 for the right.</param>
    public int ClickCount(int button)
    {
        var number = button == 0 ? 1 : 3;
        return Math.Min(Volatile.Read(ref _presses[number]), Volatile.Read(ref _releases[number]));
    }
}
