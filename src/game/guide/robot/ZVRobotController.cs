using System.Numerics;
using Zorvane.UI;

namespace Zorvane;

/// <summary>
/// Zivvet, the robot guide, who flies over the UI and shows what to do. A screen clears his queue, queues a Show, what
/// he is to do and a Hide, and runs the queue. He takes no input, and is out of sight while the game is paused.
/// </summary>
public sealed partial class ZVRobotController : VelmoBehaviour
{
    public TargetController LeftArmTargetController = null!;
    public TargetController RightArmTargetController = null!;

    /// <summary>The body, active while he is shown. One unit of its space is one UI unit.</summary>
    public SceneObject ZVRobot = null!;
    public Camera ZVRenderCamera = null!;
    public DraggableInstruction ZVRobotDraggableInstruction = null!;

    readonly Queue<ZVRobotActionItem> _zvActionQueue = [];

    /// <summary>The action in progress. It ends by running the queue, unless another action replaces it.</summary>
    Routine? _action;
    bool _queueContainsCelebrate;

    /// <summary>The popup that he has come to, if any.</summary>
    Component? _coverAtShow;

    /// <summary>True while he is hidden or on his way out.</summary>
    bool _hiding = true;

    /// <summary>Raised when the queue has run out and he has vanished.</summary>
    public Signal QueueComplete { get; } = new();

    /// <summary>True from <see cref="RunQueue"/> until the queue is cleared or he starts to leave.</summary>
    public bool QueueRunning { get; private set; }

    /// <summary>Returns the current scene's guide. The first call in a scene creates him.</summary>
    public static ZVRobotController InScene() =>
        World.Current.Find<ZVRobotController>() ?? World.Current.Add(Template()).Require<ZVRobotController>();

    /// <summary>Returns the screen point of an object that the UI camera shows.</summary>
    public static Vector3 ScreenPointOf(SceneObject control) =>
        (World.Current.FindTagged("UICamera") ?? throw new InvalidOperationException($"{control} has no UI camera."))
            .Require<Camera>()
            .WorldToScreen(control.Position);

    /// <summary>Replaces the queue with one that makes him appear, tap a button and leave. Ignores null.</summary>
    public void TapOn(AbstractButton? button)
    {
        if (button is not null)
            TapOn(button.Object);
    }

    /// <summary>Replaces the queue with one that makes him appear, tap a UI object and leave.</summary>
    public void TapOn(SceneObject control)
    {
        ClearQueue();
        QueueAction(ZVRobotAction.Show, ScreenPointOf(control));
        QueueAction(ZVRobotAction.Point, control);
        QueueAction(ZVRobotAction.Hide);
        RunQueue();
    }

    /// <summary>Drops the queued actions. The action in progress goes on.</summary>
    public void ClearQueue()
    {
        (QueueRunning, _queueContainsCelebrate) = (false, false);
        _zvActionQueue.Clear();
    }

    /// <summary>Queues an action with up to two screen points: where it starts and, for a drag, where it ends.</summary>
    public void QueueAction(ZVRobotAction action, params Vector3[] points) => QueueAction(action, null, 0, points);

    /// <summary>Queues an action with the control that is to pulse when he taps it.</summary>
    public void QueueAction(ZVRobotAction action, SceneObject? button) => Enqueue(new(action, ButtonToPointAt: button));

    /// <summary>Queues an action with the tile that he is to carry between two screen points.</summary>
    public void QueueAction(ZVRobotAction action, string? instruction, int repetitions, params Vector3[] points) =>
        Enqueue(
            new(action, points.ElementAtOrDefault(0), points.ElementAtOrDefault(1), null, instruction, repetitions)
        );

    /// <summary>Queues a drag in which he carries a picture, such as a track piece, between two screen points.</summary>
    public void QueueDrag(Sprite? picture, Vector3 from, Vector3 to) =>
        Enqueue(new(ZVRobotAction.MoveAndDrag, from, to, Picture: picture));

    void Enqueue(ZVRobotActionItem item)
    {
        if (item.InstructionName is { } instruction)
            World.Log.Info($"ZV Robot queing help instruction {instruction} with reps: {item.InstructionRepetitions}");
        _queueContainsCelebrate |= item.Action == ZVRobotAction.Celebrate;
        _zvActionQueue.Enqueue(item);
    }

    /// <summary>Starts the next action, in place of the one in progress. The rest follow by themselves.</summary>
    public void RunQueue()
    {
        QueueRunning = true;
        SetArmsPaused(false);
        if (!_zvActionQueue.TryDequeue(out var item))
        {
            Vanish();
            return;
        }
        _pointing = false;
        var from = ConvertScreenPointToWorld(item.FromPoint);
        switch (item.Action)
        {
            case ZVRobotAction.Show:
                Begin(Show(from));
                break;
            case ZVRobotAction.Hide:
                Hide();
                break;
            case ZVRobotAction.MoveToPoint:
                Begin(MoveToAndPointAt(from, MoveSeconds));
                break;
            case ZVRobotAction.Point:
                Begin(PointAtTarget(item.ButtonToPointAt));
                break;
            case ZVRobotAction.MoveAndDrag:
                Begin(MoveToPointAndDragToPoint(from, ConvertScreenPointToWorld(item.ToPoint), item));
                break;
            case ZVRobotAction.Celebrate:
                Begin(Celebrate());
                break;
        }
    }

    /// <summary>Sends him away if a popup has opened over what he is showing.</summary>
    void LeaveIfCovered()
    {
        if (Services.View?.ScreenCover is { } cover && cover != _coverAtShow)
            Hide();
    }

    /// <summary>Sends him away, whatever is queued. If he is hidden already, no event follows.</summary>
    public void Hide()
    {
        ClearQueue();
        if (ZVRobot.Active && !_hiding)
            Begin(Leave());
    }

    void Begin(IEnumerator<Wait> action)
    {
        Interrupt();
        _action = Run(ThenRunQueue(action));
    }

    IEnumerator<Wait> ThenRunQueue(IEnumerator<Wait> action)
    {
        while (action.MoveNext())
            yield return action.Current;
        _action = null;
        RunQueue();
    }

    /// <summary>Ends the action in progress and lowers the arms. A flight goes on until another replaces it.</summary>
    void Interrupt()
    {
        _action?.Stop();
        (_pointing, _followOffset) = (false, default);
        LeftArmTargetController.StopPointing(animate: true);
        RightArmTargetController.StopPointing(animate: true);
        _carriedPicture.Object.Active = false;
        if (ZVRobotDraggableInstruction.IsInHand)
            ZVRobotDraggableInstruction.Hide();
    }

    void Vanish()
    {
        Interrupt();
        ClearQueue();
        _moveTween?.Stop();
        ZVRobotDraggableInstruction.Hide();
        (_hiding, ZVRobot.Active) = (true, false);
        QueueComplete.Raise();
    }

    protected override void OnLate() => ZVRenderCamera.Enabled = ZVRobot.Active && !Services.State.IsPaused();

    Vector3 ConvertScreenPointToWorld(Vector3 point) =>
        ZVRenderCamera.ScreenToWorld(point with { Z = -ZVRenderCamera.Object.Position.Z });
}
