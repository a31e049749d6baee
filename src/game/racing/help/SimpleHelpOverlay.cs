namespace Zorvane;

/// <summary>
/// Shows the helping hand over the current screen, and closes itself after the gesture's last repeat. Without a gesture
/// in its data it stays open and invisible.
/// </summary>
public sealed class SimpleHelpOverlay : AbstractView
{
    /// <summary>Data key of the <see cref="HelpActionData"/> to show.</summary>
    public const string Help = nameof(Help);

    [Authored]
    SimpleHelpDisplay _help = null!;

    internal static SceneObject Template()
    {
        var (canvas, hand) = (Widgets.Canvas("Canvas", ViewLayers.Help), SimpleHelpDisplay.Template());
        canvas.Add(hand);
        return new SceneObject
        {
            new SimpleHelpOverlay { _help = hand.Require<SimpleHelpDisplay>() },
            canvas,
        };
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        World.Log.Warning("SHOWING SIMPLE HELP");
        if (data?.HasKey(Help) != true || data.GetObject(Help) is not HelpActionData gesture)
            return;
        if (gesture.Action == SimpleHelpAction.None)
            RequestOverlayClose<SimpleHelpOverlay>();
        else
            _help.Play(gesture, RequestOverlayClose<SimpleHelpOverlay>);
    }

    public override void OnHideStart()
    {
        _help.Stop();
        base.OnHideStart();
    }
}
