namespace Zorvane;

/// <summary>Bobs its rectangle up and down around wherever it was put, also by a layout.</summary>
public sealed class Floating : Component
{
    float _offset;
    float _writtenY = float.NaN;

    /// <summary>The farthest distance from the resting place, in UI units.</summary>
    public float Height { get; set; } = 2;

    /// <summary>The length of one cycle.</summary>
    public float Seconds { get; set; } = 3;

    /// <summary>The position within the cycle, in cycles. Give neighbours different ones.</summary>
    public float Phase { get; set; }

    protected override void OnFrame()
    {
        var rect = Object.Require<UiRect>();
        var y = rect.AnchoredPosition.Y;
        var rest = y == _writtenY ? y - _offset : y;
        Phase = (Phase + World.Time.FrameTime / Seconds) % 1;
        _offset = Height * MathF.Sin(Phase * MathF.Tau);
        _writtenY = rest + _offset;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = _writtenY };
    }
}
