namespace Desktop;

/// <summary>
/// Hears of taps that begin and end while a slow machine draws one picture. The graphics library only knows what is held
/// when it looks; a child's quick tap would go unseen just when the game is busy. Only Linux needs and has this.
/// </summary>
sealed class TapWatcher
{
    readonly int[] _presses = new int[4];
    readonly int[] _releases = new int[4];

    TapWatcher(nint display, int extension) =>
        new Thread(() =>
        {
            while (true)
            {
                var (what, button) = X11.NextButton(display, extension);
                if (button < _presses.Length)
                    Interlocked.Increment(ref (what == X11.RawButtonPress ? _presses : _releases)[button]);
            }
        })
        {
            IsBackground = true,
            Name = "Taps",
        }.Start();

    /// <param name="display">A connection to Linux's window system, which it keeps.</param>
    public static TapWatcher? Start(nint display) =>
        display != 0 && X11.ListenToButtons(display) is not 0 and var extension
            ? new TapWatcher(display, extension)
            : null;

    /// <summary>Whole taps so far, wherever on the screen. A held button doesn't count yet.</summary>
    /// <param name="button">0 for the left one, 1 for the right one.</param>
    public int Taps(int button)
    {
        var number = button == 0 ? 1 : 3;
        return Math.Min(Volatile.Read(ref _presses[number]), Volatile.Read(ref _releases[number]));
    }
}
