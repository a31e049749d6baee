/*
 * Offers three picture buttons, whose names, action keys and captions come from one table that the
 * template, the handlers and the idle prompts all index. OnShowStart keeps the opener's actions,
 * and OnShowComplete connects the buttons to them. While the player hesitates, the prompts go
 * round the choices with a voice line and a tapping robot. A choice doesn't close the popup by
 * itself: the opener's action decides, and calls EndChoice if it accepts. Closing runs the
 * opener's close action, unless EndChoice has already dropped it.
 */
namespace Zorvane.Racing;

/// <summary>Asks what to do again after a race: the track, the choice of vehicle, or the race itself.</summary>
public sealed class RacingReplayPopup : BaseZVPopup
{
    // Data keys of the actions.
    public const string TrackCallback = nameof(TrackCallback);
    public const string VehicleCallback = nameof(VehicleCallback);
    public const string RacingCallback = nameof(RacingCallback);
    public const string CloseCallback = nameof(CloseCallback);

    /// <summary>
    /// The value that OnShowComplete gives to _idleTime for the idle prompts.
    /// </summary>
    const float IdleSeconds = 8;

    /// <summary>The choices, in the order of their voice lines.</summary>
    static readonly (string Button, string Callback, string Caption)[] _choices =
    [
        ("TrackButton", TrackCallback, Strings.racing_replay_tracks),
        ("VehicleButton", VehicleCallback, Strings.racing_replay_vehicle),
        ("RacingButton", RacingCallback, Strings.racing_replay_race),
    ];

    public RacingGameVOData VOData = new();

    ZVRobotController _zvRobot = null!;
    /// <summary>
    /// EndChoice replaces this object instead of emptying it, so the opener's own data stays
    /// unchanged.
    /// </summary>
    SObject _actions = new();

    /// <summary>The choice that the next idle prompt explains.</summary>
    int _index;

    internal static SceneObject Template()
    {
        var track = MenuArt.Picture("Picture", "track-builder-tile", scale: 0.6f);
        var panel = PopupTemplate.Panel(
            "Panel",
            490,
            240,
            MenuParts.Sprigs(),
            MenuParts.PanelHeader(Strings.racing_replay_title, 280),
            RaceArt
                .Picture("Badge", "badge", x: -140, y: 116)
                .With(PopupTemplate.Image("Icon", UiRect.Box(0, 0, 44, 44), "icon-replay-white")),
            Choice(0, track),
            Choice(1, RaceArt.Picture("Picture", "replay-vehicle")),
            Choice(2, RaceArt.Picture("Picture", "replay-race")),
            MenuParts.CloseButton()
        );
        // The backdrop is a button so that a tap beside the panel can close the popup;
        // OnShowComplete registers it as "Overlay".
        return PopupTemplate.Create(new RacingReplayPopup(), panel, backdropIsButton: true);

        // The index places the button at x -140, 0 or 140, and shifts the phase by 0.3 each time
        // so that the pictures don't sway in step.
        static SceneObject Choice(int index, SceneObject picture)
        {
            var caption = PopupTemplate.Title("Caption", UiRect.Box(0, -74, 132, 24), _choices[index].Caption);
            var text = caption.Require<Text>();
            (text.Size, text.MinSize) = (15, 10);
            return MenuParts.PictureButton(
                _choices[index].Button,
                UiRect.Box((index - 1) * 140, 13, 130, 130),
                new LattixUGUIButton(),
                picture.With(new Swaying { Rock = 3, Phase = index * 0.3f }),
                caption
            );
        }
    }

    public override void Setup(ViewManagerBase manager)
    {
        _zvRobot = ZVRobotController.InScene();
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        // Null data keeps the current actions, which are empty in a new popup.
        _actions = data ?? _actions;
        VoiceOver.Queue(VOData.OutroReplayWhichIdle);
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        // The key is captured rather than the action, so each press looks up what _actions holds
        // at that moment.
        foreach (var (button, callback, _) in _choices)
            AddButtonPressedHandler(button, () => Invoke(callback));
        AddButtonPressedHandler("Overlay", RequestOverlayClose<RacingReplayPopup>);
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<RacingReplayPopup>);
        (_canPlayIdle, _idleTime, _index) = (true, IdleSeconds, World.Random.Next(_choices.Length));
        // Auto-play picks the race itself, after 1.5 to 2 seconds.
        if (GameService.Data.ZVData.IsAutoPlay)
            CallLater(() => Invoke(RacingCallback), 1.5 + 0.5 * World.Random.NextDouble());
    }

    /// <summary>
    /// Does nothing if the opener gave no action for the key, or after EndChoice has dropped them
    /// all, which also covers a late auto-play call.
    /// </summary>
    void Invoke(string callback) => _actions.GetAction(callback)?.Invoke();

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        // There may be fewer voice lines than choices; the robot then taps without a word.
        if (VOData.OutroReplaySpecific.ElementAtOrDefault(_index) is { } line)
            VoiceOver.Queue(line);
        _zvRobot.TapOn(GetButtonForName(_choices[_index].Button));
        // Wraps round after the last choice: a random start at 1 gives 1, 2, 0, 1.
        _index = (_index + 1) % _choices.Length;
    }

    /// <summary>Ends the prompts and forgets all actions. The opener calls it when it has accepted a choice.</summary>
    public void EndChoice()
    {
        (_actions, _canPlayIdle) = (new SObject(), false);
        VoiceOver.StopAll();
        _zvRobot.Hide();
    }

    /// <summary>Every way of closing, also the back key, leads back to the result.</summary>
    public override void OnHideStart()
    {
        // Has to be fetched before EndChoice, which drops the actions. If the opener has already
        // ended the choice, this finds nothing, and closing doesn't lead back to the result.
        var close = _actions.GetAction(CloseCallback);
        EndChoice();
        close?.Invoke();
        base.OnHideStart();
    }
}
