/*
 * Runs one sample advert from a copied template to its destruction, and tells the caller of each
 * step through a callback. Play stores the options and starts PlayToEnd, which reports Shown,
 * keeps the game paused and counts real seconds. Meanwhile the button and back key handlers open
 * and close the warning and the age gate, either of which holds the count. Each way out goes
 * through Close, which undoes the advert's own pause and reports Closed last.
 */
using System.Globalization;
using System.Numerics;

namespace Zorvane;

/// <summary>
/// The labelled sample that plays in place of an advert. It covers the window, and the game stands still behind it, as
/// it would on a phone. Its link leads nowhere.
/// </summary>
public sealed partial class SampleAdvert : Component
{
    public const float Seconds = 5;
    const float EarlyCloseSeconds = 1;

    [Authored]
    Text _countdown = null!;

    [Authored]
    Text _message = null!;

    [Authored]
    SceneObject _canvas = null!;

    [Authored]
    SceneObject _tiles = null!;

    [Authored]
    SceneObject _closeButton = null!;

    [Authored]
    SceneObject _warning = null!;

    AdOptions _options = new();
    Action<AdEvent> _report = static _ => { };
    MonetisationAgeGate? _gate;
    string _productName = "";

    /// <summary>The time scale to go back to, or null if the game had been paused by someone else.</summary>
    float? _resumeScale;

    bool IsInterrupted => _warning.Active || _gate is not null;

    internal static void Play(AdOptions options, string productName, bool closesEarly, Action<AdEvent> report)
    {
        var advert = World.Current.Templates.Find("resources", nameof(SampleAdvert))!.Copy().Require<SampleAdvert>();
        (advert._options, advert._productName, advert._report) = (options, productName, report);
        // Run comes after the fields are set, because PlayToEnd reads the options and reports
        // Shown before its first wait.
        advert.Object.KeepAcrossScenes();
        advert.Run(advert.PlayToEnd(closesEarly));
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick(HandleCloseButton);
        Object.Require<BackKeyCatcher>().Pressed.Add(HandleBackKey);
        _canvas.Require("Panel/LinkButton").OnClick(HandleLinkButton);
        _warning.Require("Panel/StayButton").OnClick(() => SetWarningShown(false));
        _warning.Require("Panel/LeaveButton").OnClick(Close);
        // Runs on real time, since the game is paused meanwhile. Delays of 0, 0.15, 0.3 and 0.45
        // seconds turn the hops into a wave.
        var hop = new Motion(0.4f, Ease.InOutQuad)
        {
            RealTime = true,
            Loops = Motion.Forever,
            PingPong = true,
            Relative = true,
        };
        foreach (var (index, tile) in _tiles.Children.Index())
            tile.Require<UiRect>().MoveTo(new Vector2(0, 14), hop with { Delay = index * 0.15f });
    }

    IEnumerator<Wait> PlayToEnd(bool closesEarly)
    {
        _closeButton.Active = _options.CloseButton != AdCloseButton.None;
        Services.Sound.BGChannel.PauseAudio();
        _report(AdEvent.Shown);
        var (played, shown) = (0f, -1);
        while (played < (closesEarly ? EarlyCloseSeconds : Seconds))
        {
            KeepGamePaused();
            // Rounds up, so 1.2 seconds played leaves 3.8 and shows 4. Starting shown at -1 makes
            // the first pass write the label, which is then rewritten only when the number
            // changes.
            if ((int)MathF.Ceiling(Seconds - played) is var left && left != shown)
                _countdown.Value = (shown = left).ToString(CultureInfo.InvariantCulture);
            yield return Wait.Frame;
            played += IsInterrupted ? 0 : World.Time.RealFrameTime;
        }
        // An advert that closes early goes from Shown to Closed without Ended, which lets a
        // listener tell it from a full play.
        if (!closesEarly)
            _report(AdEvent.Ended);
        _countdown.Value = "0";
        // From here the close button and the back key close at once, even if the options asked for
        // a warning or for no button. Without CloseAtEnd the advert stays until the player leaves.
        _options = _options with { CloseButton = AdCloseButton.Plain };
        _closeButton.Active = true;
        if (closesEarly || _options.CloseAtEnd)
            Close();
    }

    /// <summary>Runs every frame, because a popup that finishes closing behind the advert resumes the game.</summary>
    void KeepGamePaused()
    {
        if (Services.State.IsPaused())
            return;
        // Read before pausing, so that Close can restore the scale the game ran at. While someone
        // else's pause lasts this is not reached, and if it lasts throughout, Close leaves it in
        // place.
        _resumeScale = World.Time.Scale;
        Services.State.PauseGame(true);
    }

    void HandleBackKey()
    {
        // Undoes the innermost layer first: the gate, then the warning, then the advert. The key
        // can't close the advert while its close button is hidden.
        if (_gate is not null)
            CloseGate();
        else if (_warning.Active)
            SetWarningShown(false);
        else if (_closeButton.Active)
            HandleCloseButton();
    }

    void HandleCloseButton()
    {
        if (_options.CloseButton == AdCloseButton.WithWarning)
            SetWarningShown(true);
        else
            Close();
    }

    void SetWarningShown(bool isShown)
    {
        _warning.Active = isShown;
        _report(isShown ? AdEvent.Paused : AdEvent.Playing);
    }

    void HandleLinkButton()
    {
        if (!_options.ParentalGate)
        {
            FollowLink();
            return;
        }
        _gate = World.Templates.Find("resources", "MM/AgeGate")!.Copy(_canvas).Require<MonetisationAgeGate>();
        _gate.Object.SetLayer(Layer, includeChildren: true);
        _gate.SetCallbacks(
            CloseGate,
            () =>
            {
                // Closing the gate first gives the listener Playing before Clicked, and ends the
                // interruption before the message changes.
                CloseGate();
                FollowLink();
            }
        );
        _gate.Show();
        _report(AdEvent.Paused);
    }

    void CloseGate()
    {
        _gate?.Close();
        // The gate never closes itself, so this handler does it for a refusal and a pass alike. A
        // null field lets the countdown go on.
        _gate = null;
        _report(AdEvent.Playing);
    }

    void FollowLink()
    {
        _message.Value = Services
            .CMS.GetText(Strings.sample_advert_link)
            .Replace("{0}", _productName, StringComparison.Ordinal);
        _report(AdEvent.Clicked);
    }

    void Close()
    {
        Object.Active = false;
        Object.Destroy();
        Services.Sound.BGChannel.ResumeAudio();
        if (_resumeScale is { } scale)
        {
            Services.State.PauseGame(false);
            World.Time.Scale = scale;
        }
        // Reported after the audio and the time scale are restored, so that a listener continuing
        // the game doesn't have its changes overwritten here.
        _report(AdEvent.Closed);
    }
}
