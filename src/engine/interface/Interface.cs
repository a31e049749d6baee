namespace Engine;

/// <summary>The canvases of a world, and the pointer events that their elements get.</summary>
public sealed class Interface
{
    readonly List<Canvas> _canvases = [];

    internal void Switch(Canvas canvas, bool on)
    {
        if (on)
            _canvases.Add(canvas);
        else
            _canvases.Remove(canvas);
    }

    /// <summary>Brings all canvases and their layout up to date now, instead of at the end of the frame.</summary>
    public void Layout()
    {
        foreach (var canvas in _canvases)
            canvas.Fit();
    }

    /// <summary>Tells elements what pointers have done since the last frame.</summary>
    internal void Process() { }
}
