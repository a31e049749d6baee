using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>Celebrates a newly unlocked track piece, drops it into the track builder's sign, and closes by itself.</summary>
public sealed class SandboxRewardOverlay : AbstractView
{
    // Data keys.
    public const string RewardedTileAssetBundle = nameof(RewardedTileAssetBundle);
    public const string RewardedTileAtlas = nameof(RewardedTileAtlas);
    public const string RewardedTileName = nameof(RewardedTileName);
    public const string RewardTileTrackingParam = nameof(RewardTileTrackingParam);
    public const string ContinueButtonCallback = nameof(ContinueButtonCallback);

    /// <summary>Data key of the action that runs if the overlay is closed before the piece has landed.</summary>
    public const string SandBoxButtonCallback = nameof(SandBoxButtonCallback);

    public RacingGameVOData VOData = new();

    [Authored]
    AtlasedImage _rewardedSprite = null!;

    [Authored]
    Image _starburst = null!;

    [Authored]
    Image _glow = null!;

    [Authored]
    Image _overlay = null!;

    [Authored]
    SceneObject _sandBoxButton = null!;

    [Authored]
    Confetti _confetti = null!;

    Action? _continueButtonCallback;
    Action? _sandboxButtonCallback;
    bool _continuePressed;

    internal static SceneObject Template()
    {
        const float RewardY = 48;
        var view = new SandboxRewardOverlay();
        var canvas = Widgets
            .Canvas("UICanvas", ViewLayers.Popup)
            .With(
                new SceneObject("Overlay")
                {
                    UiRect.Fill(),
                    new Image { Color = Widgets.Ink },
                }.Bind(out view._overlay),
                RaceArt.Picture("Starburst", "starburst", y: RewardY, scale: 3.4f).Bind(out view._starburst),
                RaceArt.Picture("Glow", "glow", y: RewardY, scale: 4).Bind(out view._glow),
                MenuArt
                    .Picture("SandBoxButton", "track-builder-tile", y: -122, scale: 0.55f)
                    .Bind(out view._sandBoxButton),
                new SceneObject("RewardedTile")
                {
                    UiRect.Box(0, RewardY, 180, 180),
                    new AtlasedImage { NativeSize = false, DelayRegisteringAtlas = true },
                }.Bind(out view._rewardedSprite),
                Confetti.Template(below: 200, aside: 260).Bind(out view._confetti)
            );
        return new SceneObject { view, canvas };
    }

    static Motion Smooth(float seconds, float delay = 0) => new(seconds, Ease.InOutQuad) { Delay = delay };

    Image[] Backdrop => [_overlay, _glow, _starburst];

    public override void Setup(ViewManagerBase manager)
    {
        foreach (var image in Backdrop)
            image.Color = image.Color.WithAlpha(0);
        _rewardedSprite.Object.LocalScale = _sandBoxButton.LocalScale = default;
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        if (data is not null)
        {
            _rewardedSprite.SetSprite(
                "rwd_" + data.GetString(RewardedTileName),
                data.GetString(RewardedTileAtlas),
                data.GetString(RewardedTileAssetBundle)
            );
            _continueButtonCallback = data.GetAction(ContinueButtonCallback);
            _sandboxButtonCallback = data.GetAction(SandBoxButtonCallback);
            Services.Tracking.TrackEvent(
                EVENT_RACING_TRACK_PIECE_UNLOCKED,
                [new(PARAM_TRACK_PIECE, data.GetInt(RewardTileTrackingParam))]
            );
        }
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        Services.Sound.UIChannel.Play(Sounds.SndCollect4);
        VoiceOver.Queue(VOData.OutroReward);
        _confetti.Play();
        _overlay.FadeTo(0.5f, Smooth(0.2f));
        _glow.FadeTo(0.5f, Smooth(0.3f));
        _starburst.FadeTo(0.5f, Smooth(0.3f));
        _starburst.Object.TurnBy(new Vector3(0, 0, 360), new Motion(10, Ease.Linear) { Loops = Motion.Forever });

        var reward = _rewardedSprite.Object;
        reward.TurnTo(new Vector3(0, 0, -10), Smooth(3) with { Loops = Motion.Forever, PingPong = true });
        reward.ScaleTo(1, new Motion(0.4f, Ease.OutBack));
        _sandBoxButton.ScaleTo(1, Smooth(0.3f, delay: 1));
        reward.ScaleTo(0, Smooth(0.4f, delay: 2.5f));
        reward.MoveLocalYTo(_sandBoxButton.LocalPosition.Y, Smooth(0.4f, delay: 2.5f) with { Done = HandleLanded });
        _sandBoxButton.ScaleTo(1.1f, Smooth(0.2f, delay: 2.7f));
    }

    void HandleLanded()
    {
        _continuePressed = true;
        Services.Sound.SFXChannel.Play(Sounds.Pop);
        RequestOverlayClose<SandboxRewardOverlay>();
    }

    public override void OnHideStart()
    {
        foreach (var image in Backdrop)
            image.FadeTo(0, Smooth(0.2f));
        _sandBoxButton.ScaleTo(0, Smooth(0.2f) with { Done = IfStillOpen(Leave) });
    }

    /// <summary>A scene change skips this, and with it both actions.</summary>
    void Leave()
    {
        (_continuePressed ? _continueButtonCallback : _sandboxButtonCallback)?.Invoke();
        OnHideComplete();
    }
}
