using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// A lift that its column's platform instructions raise and lower. It fails if moved beyond its range.
/// </summary>
public sealed partial class ExtendablePlatform : ExecutableItem
{
    /// <summary>Effect that plays when the lift is moved beyond its range.</summary>
    public BaseVFX? FailVFX;

    // Heights in cells.
    public int StartSize;
    public int MaxSize;
    public int MinSize;

    /// <summary>The lift's moving parts.</summary>
    public List<ExtendablePlatformAnimatedSection> Sections = [];

    BoxCollider? _boxCollider;
    int _currentSize;
    bool _failed;
    bool _failedWhenExiting;

    protected override void OnCreated()
    {
        base.OnCreated();
        _boxCollider = Object.Get<BoxCollider>();
    }

    /// <summary>Moves the lift by one cell, or fails if that would leave its range.</summary>
    /// <param name="dir">1 for up, -1 for down.</param>
    public void Execute(int dir)
    {
        var size = _currentSize + (dir < 1 ? -1 : 1);
        if (size < MinSize || size > MaxSize)
            Fail(isTooLow: size < MinSize);
        else
            MoveTo(size);
        PlaySFX();
    }

    void Fail(bool isTooLow)
    {
        _failed = true;
        _failedWhenExiting |= isTooLow;
        FailVFX?.Play(0);
    }

    void MoveTo(int size)
    {
        foreach (var section in Sections)
            if (size > _currentSize)
                section.MoveUp();
            else
                section.MoveDown();
        Resize(size);
    }

    /// <summary>Resizes the collider to fill <paramref name="size"/> cells, from the lift's own cell upwards.</summary>
    void Resize(int size)
    {
        _currentSize = size;
        if (_boxCollider is null)
            return;
        _boxCollider.Center = new Vector3(0, size * 0.5f - 0.5f, 0);
        _boxCollider.Size = new Vector3(1, size, 1);
        if (CameraFollowTarget is { } target)
            target.LocalPosition = new Vector3(0, size - 0.5f, 0);
    }

    public override void Reset()
    {
        foreach (var section in Sections)
            section.Reset();
        _failed = _failedWhenExiting = false;
        Resize(StartSize);
    }

    public override bool HasFailed() => _failedWhenExiting;

    public override bool HasFailedDuringLoop() => _failed;
}
