using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Base class of the behaviours that show the helping hand during a race.</summary>
public abstract class SteeringHelp : VelmoBehaviour
{
    /// <summary>The hand's height, as a fraction of the screen's.</summary>
    const float HandHeight = 0.25f;

    /// <summary>Takes the hand away for the rest of the race.</summary>
    public void StopTutorial()
    {
        HideHand();
        Enabled = false;
    }

    /// <summary>The hand is drawn above popups, where it would seem to point at a button.</summary>
    public override void GamePaused() => Services.View.RequestOverlayForceClose<SimpleHelpOverlay>();

    /// <summary>Shows a gesture three times, between two fractions of the screen's width.</summary>
    protected void ShowHand(SimpleHelpAction action, float from, float to, List<string>? lines = null)
    {
        var data = new SObject();
        data.AddObject(
            SimpleHelpOverlay.Help,
            new HelpActionData(action, ScreenPoint(from), ScreenPoint(to), time: 0.5f, repeats: 2) { VO = lines }
        );
        Services.View.RequestOverlay<SimpleHelpOverlay>(data);
    }

    protected static void HideHand() => Services.View.RequestOverlayClose<SimpleHelpOverlay>();

    Vector3 ScreenPoint(float x) => new(World.Display.Size * new Vector2(x, HandHeight), 1);
}
