using System.Numerics;

namespace Zorvane;

/// <summary>
/// Celebrates the key to a pack's hidden level: it drops in, spins, and flies into its frame on the level screen. The
/// popup takes no input and closes itself.
/// </summary>
public sealed partial class EasterEggUnlockedPopup : AbstractView
{
    const float DropHeight = 500;

    /// <summary>Seconds from the key's arrival until the popup is gone, in which the confetti falls.</summary>
    const float HideSeconds = 2;

    CanvasGroup _overlayGroup = null!;
    SceneObject _key = null!;
    Confetti _confetti = null!;
    Vector3 _keyStartPosition;

    /// <summary>Called when the key has arrived.</summary>
    [NotAuthored]
    public Action? UnlockAnimationComplete { get; set; }

    /// <summary>Called when the popup has finished hiding.</summary>
    [NotAuthored]
    public Action? AnimationComplete { get; set; }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _overlayGroup = Object.Require<CanvasGroup>("UICanvas/Overlay");
        _overlayGroup.Alpha = 0;
        _confetti = Object.Require<Confetti>("UICanvas/SafeArea/Confetti");
        _key = Object.Require("UICanvas/SafeArea/key");
        _keyStartPosition = _key.LocalPosition;
        _key.LocalPosition += Vector3.UnitY * DropHeight;
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _overlayGroup.FadeTo(1, 0.3f);
        _key.MoveLocalYTo(
            _keyStartPosition.Y,
            new Motion(2, Ease.OutElastic) { Delay = 0.3f, Started = () => Play(Sounds.zv_sting2) }
        );
        _key.TurnBy(
            new Vector3(0, 720, 0),
            new Motion(2, Ease.InOutQuad) { Delay = 2.3f, Started = () => Play(Sounds.swoosh_2) },
            aboutWorldAxes: true
        );
        CallLater(FlyToFrame, 4.3);
        _overlayGroup.FadeTo(0, new Motion(0.4f) { Delay = 5.3f });
    }

    void FlyToFrame()
    {
        Play(Sounds.swoosh);
        var area = _key.Parent!.Require<UiRect>().Rect;
        var frame = new Vector2(area.Max.X, area.Min.Y) + LevelSelectView.KeyFramePosition;
        var flight = new Motion(0.4f, Ease.InOutQuad);
        _key.TurnTo(new Vector3(0, 0, -UprightAngle), flight);
        _key.ScaleTo(LevelSelectView.KeyScale / KeyScale, flight);
        _key.MoveLocalTo(new Vector3(frame, 0), flight with { Done = KeyArrived });
    }

    void KeyArrived()
    {
        Play(Sounds.CelebrateWithKick);
        _confetti.Play();
        _key.Active = false;
        UnlockAnimationComplete?.Invoke();
        RequestOverlayClose<EasterEggUnlockedPopup>();
    }

    static void Play(string sound) => Services.Sound.SFXChannel.Play(sound);

    public override void OnHideStart() => CallLater(OnHideComplete, HideSeconds);

    public override void OnHideComplete()
    {
        AnimationComplete?.Invoke();
        AnimationComplete = null;
        base.OnHideComplete();
    }
}
