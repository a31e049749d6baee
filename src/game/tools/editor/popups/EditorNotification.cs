/*
 * Slides a banner into view, leaves it there for a time that depends on the result, and slides it
 * out again. Success and Error look it up in the current world, so the scene must contain one.
 * That one banner is reused: a new message replaces the texts and restarts both the slide and the
 * countdown.
 */
using System.Numerics;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>The banner that drops in from the top of the window to report a result.</summary>
public sealed class EditorNotification : Component
{
    /// <summary>
    /// Offset from the window's top edge, to which the banner is anchored. Positive is above the
    /// edge and out of sight, negative is below it.
    /// </summary>
    const float HiddenY = 50;
    const float ShownY = -52;
    const double SuccessSeconds = 2.5;
    const double FailureSeconds = 6;

    [Authored]
    Text _notificationTitleText = null!;

    [Authored]
    Text _notificationDescriptionText = null!;

    [Authored]
    SceneObject _successImage = null!;

    [Authored]
    SceneObject _failImage = null!;

    /// <summary>Shows a success on the scene's banner.</summary>
    public static void Success(string title, string description) =>
        World.Current.Require<EditorNotification>().ShowNotification(title, description, success: true);

    /// <summary>Shows a failure on the scene's banner.</summary>
    public static void Error(string description, string title = "ERROR") =>
        World.Current.Require<EditorNotification>().ShowNotification(title, description, success: false);

    /// <summary>Shows the banner for a few seconds. If it is showing already, its texts are replaced.</summary>
    public void ShowNotification(string title, string description, bool success)
    {
        (_notificationTitleText.Value, _notificationDescriptionText.Value) = (title, description);
        (_successImage.Active, _failImage.Active) = (success, !success);
        Slide(ShownY, Ease.OutBack);
        // Drops the hiding call of an earlier message. Without this, an error shown 2 seconds
        // after a success would slide away half a second later instead of after its own 6 seconds.
        CancelCalls();
        // The time runs from now and includes the 0.3 second slide, so a success stands still for
        // about 2.2 seconds.
        CallLater(() => Slide(HiddenY, Ease.InQuad), success ? SuccessSeconds : FailureSeconds);
    }

    void Slide(float y, Ease ease)
    {
        // Ends a slide that is still running, so that two motions don't pull the banner to
        // different heights.
        World.Tweens.Stop(Object.Rect!);
        Object.Rect!.MoveTo(new Vector2(0, y), new Motion(0.3f, ease));
    }

    internal static SceneObject Template()
    {
        var banner = new EditorNotification();
        // Starts at HiddenY, so nothing shows until the first message.
        return Picture("Notification", UiRect.At(new Vector2(0.5f, 1), 0, HiddenY, 620, 84), "box", Cream)
            .With(banner)
            .With(
                Sign("Success", "check", Leaf).Bind(out banner._successImage),
                Sign("Fail", "cross", Coral).Bind(out banner._failImage),
                Heading("", At(84, 8, 520, 26), Widgets.Ink, size: 18).Bind(out banner._notificationTitleText),
                Label("", At(84, 32, 520, 44), name: "Description").Bind(out banner._notificationDescriptionText)
            );

        static SceneObject Sign(string name, string icon, Color color) =>
            Picture(name, At(14, 14, 56, 56), "box", color).With(Picture("Icon", UiRect.Fill(10), icon));
    }
}
