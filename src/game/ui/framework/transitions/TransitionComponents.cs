using System.Numerics;

namespace Lattix;

public enum TransitionDirection
{
    Left,
    Right,
    Up,
    Down,
}

public enum DoorsTransitionDirection
{
    Horizontal,
    Vertical,
}

public enum TransitionStartPoint
{
    ScreenEdge,
    ScreenCenter,
}

/// <summary>One of the two animations of an <see cref="AbstractTransition"/>, in game time.</summary>
public abstract class TransitionComponentBase : Component
{
    public float Duration = 1;

    /// <summary>Seconds before the animation starts.</summary>
    public float Delay;

    public Curve Ease = new(new CurveKey(0, 0), new CurveKey(1, 1));

    public void SetBaseValues() => Show(0);

    public void Transition(Action completed)
    {
        SetBaseValues();
        var motion = new Motion(Duration)
        {
            Curve = Ease,
            Delay = Delay,
            Done = completed,
        };
        World.Tweens.Start(this, static _ => 0f, static (component, t) => component.Show(t), 1f, motion);
    }

    public void Stop() => World.Tweens.Stop(this);

    /// <summary>Shows the animation at a point from 0 to 1.</summary>
    protected abstract void Show(float t);

    /// <summary>Moves a panel that fills the screen, by screen widths and heights.</summary>
    protected static void Place(UiRect panel, Vector2 screens) => panel.AnchoredPosition = screens * panel.Size;

    /// <summary>Returns how far out the panels are at a point of the animation: 0 at the centre, 1 at the edge.</summary>
    protected static float Out(TransitionStartPoint from, TransitionStartPoint to, float t) =>
        float.Lerp(from == TransitionStartPoint.ScreenEdge ? 1 : 0, to == TransitionStartPoint.ScreenEdge ? 1 : 0, t);
}

/// <summary>Slides a panel between the centre and one edge of the screen.</summary>
public sealed class BasicWipeComponent : TransitionComponentBase
{
    public UiRect Panel = null!;
    public TransitionDirection Direction;
    public TransitionStartPoint From;
    public TransitionStartPoint To;

    protected override void Show(float t)
    {
        var edge = Direction switch
        {
            TransitionDirection.Left => -Vector2.UnitX,
            TransitionDirection.Right => Vector2.UnitX,
            TransitionDirection.Up => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        Place(Panel, edge * Out(From, To, t));
    }
}

/// <summary>Slides two panels between opposite edges of the screen and its middle line.</summary>
public sealed class DoorsComponent : TransitionComponentBase
{
    /// <summary>The left door, or the upper one.</summary>
    public UiRect LeftDoor = null!;
    public UiRect RightDoor = null!;
    public DoorsTransitionDirection Direction;
    public TransitionStartPoint From;
    public TransitionStartPoint To;

    protected override void Show(float t)
    {
        var edge = Direction == DoorsTransitionDirection.Horizontal ? -Vector2.UnitX : Vector2.UnitY;
        var offset = edge * float.Lerp(0.5f, 1, Out(From, To, t));
        Place(LeftDoor, offset);
        Place(RightDoor, -offset);
    }
}

public sealed class FadeComponent : TransitionComponentBase
{
    public CanvasGroup Group = null!;
    public float From = 1;
    public float To = 1;

    protected override void Show(float t) => Group.Alpha = float.Lerp(From, To, t);
}
