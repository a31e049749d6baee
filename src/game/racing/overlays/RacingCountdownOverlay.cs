/*
 * Runs the countdown as one coroutine that starts when the overlay begins to show. After a second
 * in which the lights pop up, it spends one second on each key, showing a number and lighting the
 * lamp with the same index. Then it turns all lamps green, asks for the overlay to be closed and
 * calls CountdownComplete. OnHideStart outlasts that call, as the lights shrink away before
 * OnHideComplete ends the hiding.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Counts 3, 2, 1 over the race, with starting lights for those who don't know numbers yet. It takes 4 s.</summary>
public sealed class RacingCountdownOverlay : AbstractView
{
    /// <summary>
    /// Sets the length of the count and also the number of lamps, since Template builds one lamp
    /// per key. The lamps' x positions, -46, 0 and 46, are centred for three.
    /// </summary>
    static readonly string[] _keys =
    [
        Strings.racing_countdown_3,
        Strings.racing_countdown_2,
        Strings.racing_countdown_1,
    ];
    /// <summary>
    /// Shorter than the one second of a step, so that a number is fully shown before the next
    /// replaces it.
    /// </summary>
    static readonly Motion _appear = new(0.8f, Ease.InOutQuad);

    [Authored]
    Text _countdownText = null!;

    [Authored]
    CanvasGroup _countdownGroup = null!;

    [Authored]
    SceneObject _lights = null!;

    /// <summary>Called when the count has ended and the overlay has asked to be closed.</summary>
    [NotAuthored]
    public Action? CountdownComplete { get; set; }

    internal static SceneObject Template()
    {
        var view = new RacingCountdownOverlay();
        var number = new SceneObject("Countdown")
        {
            UiRect.Box(0, 8, 200, 140),
            new CanvasGroup(),
            new Text
            {
                Font = "Title",
                Size = 96,
                Wrap = false,
                Color = Color.White,
                Outline = 0.07f,
                OutlineColor = Widgets.Ink,
            },
        };
        var lights = RaceArt
            .Picture("Lights", "lights", y: 104)
            .With([.. _keys.Select(static (_, i) => RaceArt.Picture("Lamp", "lamp-off", x: (i - 1) * 46))]);
        var area = new SceneObject("SafeArea")
        {
            UiRect.Fill(),
            new CanvasSafeArea(),
            lights.Bind(out view._lights),
            number.Bind(out view._countdownText).Bind(out view._countdownGroup),
        };
        return new SceneObject { view, Widgets.Canvas("UICanvas", ViewLayers.TopBar).With(area) };
    }

    public override void Setup(ViewManagerBase manager)
    {
        // Hidden by scale until Countdown lets the lights grow.
        _lights.LocalScale = default;
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        StartCountdown();
    }

    public void StartCountdown() => Run(Countdown());

    IEnumerator<Wait> Countdown()
    {
        // Ends after 0.7 s, before the first number appears at 1 s.
        _lights.ScaleTo(1, new Motion(0.4f, Ease.OutBack) { Delay = 0.3f });
        yield return Wait.Seconds(1);
        for (var step = 0; step < _keys.Length; step++)
        {
            // Each number restarts at double size and fully transparent, then shrinks and fades in
            // together.
            _countdownText.Value = Services.CMS.GetText(_keys[step]);
            (_countdownText.Object.LocalScale, _countdownGroup.Alpha) = (new Vector3(2), 0);
            _countdownText.Object.ScaleTo(1, _appear);
            _countdownGroup.FadeTo(1, _appear);
            // The first two lamps turn coral and the last turns sun. The step is used as the index
            // of the child, so the lamps must stay in the order of the keys.
            Light(_lights.Children[step], step < _keys.Length - 1 ? "lamp-coral" : "lamp-sun");
            Tick(pitch: 1);
            yield return Wait.Seconds(1);
        }
        // The higher pitch sets the start signal apart from the three counting ticks.
        Tick(pitch: 1.5f);
        _countdownGroup.Alpha = 0;
        foreach (var lamp in _lights.Children)
            Light(lamp, "lamp-leaf");
        // The close is requested first, so the callback runs with the closing already under way.
        RequestOverlayClose<RacingCountdownOverlay>();
        CountdownComplete?.Invoke();
    }

    static void Tick(float pitch) => Services.Sound.UIChannel.Play(Sounds.UI_Tick, volume: 0.5f, pitch: pitch);

    /// <summary>
    /// The lamp jumps to 1.4 times its size with the new sprite and settles back to 1 within 0.3 s.
    /// </summary>
    static void Light(SceneObject lamp, string sprite)
    {
        (lamp.Require<Image>().Sprite, lamp.LocalScale) = (RaceArt.Get(sprite), new Vector3(1.4f));
        lamp.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    /// <summary>The green lights stay for a moment as the car sets off.</summary>
    public override void OnHideStart() =>
        _lights.ScaleTo(0, new Motion(0.25f, Ease.InBack) { Delay = 0.6f, Done = IfStillOpen(OnHideComplete) });
}
