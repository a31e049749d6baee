namespace Lattix;

/// <summary>
/// An overlay that hides a screen change: see <see cref="ViewManagerBase.TransitionTo"/>. One component animates it in,
/// and another out.
/// </summary>
public abstract class AbstractTransition : AbstractView
{
    public TransitionComponentBase InTransition = null!;
    public TransitionComponentBase OutTransition = null!;

    /// <summary>True while the transition animates in.</summary>
    public bool TransitionStarting { get; private set; }

    /// <summary>True while the transition animates out.</summary>
    public bool TransitionEnding { get; private set; }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        Object.GetInChildren<Canvas>()?.Order = ViewLayers.Transition;
        // The overlay is visible for a frame before it starts to show.
        InTransition.SetBaseValues();
    }

    public override void OnShowStart(SObject? data)
    {
        TransitionStarting = true;
        InTransition.Transition(OnShowComplete);
    }

    public override void OnShowComplete()
    {
        TransitionStarting = false;
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        TransitionEnding = true;
        InTransition.Stop();
        OutTransition.Transition(OnHideComplete);
    }

    public override void OnHideComplete()
    {
        TransitionEnding = false;
        base.OnHideComplete();
    }

    /// <summary>Builds a transition's objects around its panels.</summary>
    private protected SceneObject Build(
        TransitionComponentBase inTransition,
        TransitionComponentBase outTransition,
        params SceneObject[] panels
    )
    {
        (InTransition, OutTransition) = (inTransition, outTransition);
        var canvas = Widgets.Canvas("Canvas");
        foreach (var panel in panels)
            canvas.Add(panel);
        return new SceneObject(GetType().Name)
        {
            this,
            canvas,
            new SceneObject("InTransition") { inTransition },
            new SceneObject("OutTransition") { outTransition },
        };
    }

    /// <summary>Builds a plain panel of the screen's size.</summary>
    private protected static SceneObject Panel(string name) =>
        new(name)
        {
            UiRect.Fill(),
            new Image { Color = Widgets.Ink },
        };
}

/// <summary>A panel that slides in from the right and out to the left.</summary>
public sealed class BasicWipeTransition : AbstractTransition
{
    public static SceneObject Template()
    {
        var panel = Panel("Panel");
        return new BasicWipeTransition().Build(
            new BasicWipeComponent
            {
                Panel = panel.Rect!,
                Direction = TransitionDirection.Right,
                To = TransitionStartPoint.ScreenCenter,
            },
            new BasicWipeComponent
            {
                Panel = panel.Rect!,
                Direction = TransitionDirection.Left,
                From = TransitionStartPoint.ScreenCenter,
            },
            panel
        );
    }
}

/// <summary>Two doors that close and open.</summary>
public sealed class DoorsTransition : AbstractTransition
{
    public static SceneObject Template()
    {
        var (left, right) = (Panel("LeftDoor"), Panel("RightDoor"));
        return new DoorsTransition().Build(
            new DoorsComponent
            {
                LeftDoor = left.Rect!,
                RightDoor = right.Rect!,
                To = TransitionStartPoint.ScreenCenter,
            },
            new DoorsComponent
            {
                LeftDoor = left.Rect!,
                RightDoor = right.Rect!,
                From = TransitionStartPoint.ScreenCenter,
            },
            left,
            right
        );
    }
}

/// <summary>A panel that fades in and out.</summary>
public sealed class FadeTransition : AbstractTransition
{
    public static SceneObject Template()
    {
        var panel = Panel("Panel");
        var group = panel.Add<CanvasGroup>();
        return new FadeTransition().Build(
            new FadeComponent { Group = group, From = 0 },
            new FadeComponent { Group = group, To = 0 },
            panel
        );
    }
}
