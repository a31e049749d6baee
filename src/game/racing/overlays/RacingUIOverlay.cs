using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The race's HUD: score, lap time, objectives, power-up and the pause button. Only the button takes input.</summary>
public sealed partial class RacingUIOverlay : AbstractView
{
    /// <summary>The seconds by which the number lags behind the score, while the stars set off.</summary>
    const float ScoreDelay = 0.2f;
    const float BurstSeconds = 0.7f;

    const int MaxPops = 10;
    const float EmblemScale = 60;

    static readonly Vector2 _powerupHiddenOffset = new(0, 200);

    [Authored]
    Text _starLabel = null!;

    [Authored]
    SceneObject _starIcon = null!;

    [Authored]
    Text _timeLabel = null!;

    [Authored]
    SceneObject _holders = null!;

    [Authored]
    SceneObject[] _collectables = [];

    [Authored]
    SceneObject _collectedEmblem = null!;

    [Authored]
    HomingParticleSystem _starParticles = null!;

    [Authored]
    RawImage _powerupIcon = null!;

    [Authored]
    RawImage _iconGlow = null!;

    [Authored]
    UiRect _powerupRect = null!;

    RacingGameEngine? _engine;
    int _currentScore;
    int _secondsShown;
    Vector2 _powerupPos;

    static bool HasObjectives => !GameService.Data.ZVData.Racing.IsSandbox;

    public override void Setup(ViewManagerBase manager)
    {
        _powerupIcon.Color = _iconGlow.Color = Color.Clear;
        _powerupPos = _powerupRect.AnchoredPosition;
        _powerupRect.AnchoredPosition += _powerupHiddenOffset;
        (_holders.Active, _collectedEmblem.Active) = (HasObjectives, false);
        SetCollectableCount(0);
        WriteScore();
        SetTime("00:00");
        base.Setup(manager);
    }

    public void SetEngine(RacingGameEngine engine)
    {
        _engine = engine;
        engine.OnStarsCollected.Add(SetScore);
        engine.OnMegaStarsCollected.Add(SetMegaStarsScore);
        engine.OnObjectivesCollected.Add(SetCollectableCount);
        engine.OnBonusStarsCollected.Add(SetBonusStars);
        engine.OnPowerupLoaded.Add(SetupPowerup);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("PauseButton", Pause);
    }

    public void Pause()
    {
        if (
            Services.State.IsPaused()
            || Services.View.GetOverlay<StateCompleteTransitionOverlay>() is { Transitioning: true }
        )
            return;
        Services.State.PauseGame(true);
        var data = new SObject();
        data.AddInt(GameUIOverlay.FreshOpen, 1);
        SendDataToView<PauseOverlay>(data);
        RequestOverlay<PauseOverlay>();
    }

    public override void UpdateLoop()
    {
        if (_engine is null || (int)_engine.ExactLapTime == _secondsShown)
            return;
        _secondsShown = (int)_engine.ExactLapTime;
        SetTime(_engine.LapTime);
    }

    public void SetTime(string time) => _timeLabel.Value = time;

    public void SetScore(int score)
    {
        if (TakeScore(score) <= 0)
            return;
        PlayStarSFX();
        _starParticles.PlayAmount(_starIcon, amount: 1, time: 0.5f);
        Bump(_starIcon, delay: 0.45f);
    }

    public void SetMegaStarsScore(int score) => Shower(_starParticles.Object.Position, TakeScore(score));

    /// <summary>Shows the time bonus, whose stars come out of the timer.</summary>
    public void SetBonusStars(int score)
    {
        HidePowerup();
        _timeLabel.ColorTo(new Color(0, 1, 0), new Motion(0.2f, Ease.InOutQuad) { Loops = 10, PingPong = true });
        Shower(_timeLabel.Object.Position, TakeScore(score));
    }

    /// <summary>Stores a new score, and returns its increase.</summary>
    int TakeScore(int score)
    {
        var increase = score - _currentScore;
        _currentScore = score;
        CallLater(WriteScore, ScoreDelay);
        return increase;
    }

    void WriteScore() => _starLabel.Value = _currentScore.ToString(GameCulture.Culture);

    void Shower(Vector3 from, int stars)
    {
        if (stars <= 0)
            return;
        _starParticles.PlayBurstFromPoint(from, _starIcon, stars, BurstSeconds);
        Bump(_starIcon, BurstSeconds);
        Run(PlayPops(stars));
    }

    /// <summary>
    /// Starts each pop when it is due. Delayed sounds would all hold a source, and cut off the fanfare. More pops than
    /// <see cref="MaxPops"/> would blur into a loud buzz.
    /// </summary>
    IEnumerator<Wait> PlayPops(int count)
    {
        count = Math.Min(count, MaxPops);
        var start = World.Time.Now;
        for (var i = 0; i < count; i++)
        {
            while (World.Time.Now + Clock.Tolerance < start + BurstSeconds / count * i)
                yield return Wait.Frame;
            PlayStarSFX();
        }
    }

    void PlayStarSFX() =>
        Services.Sound.SFXChannel.Play(
            Sounds.Pop,
            volume: 0.6f,
            pitch: new FloatRange(0.99f, 1.01f).Pick(World.Random)
        );

    /// <summary>Makes a picture swell for a moment, as something arrives in it.</summary>
    static void Bump(SceneObject picture, float delay = 0) =>
        picture.ScaleTo(1, new Motion(0.25f) { Delay = delay, Started = () => picture.LocalScale = new Vector3(1.3f) });

    /// <summary>Fills the slots of the earlier objectives, and lets the newest fly into its own.</summary>
    public void SetCollectableCount(int count)
    {
        if (!HasObjectives || count > _collectables.Length)
            return;
        foreach (var (i, each) in _collectables.Index())
            each.Active = i < count - 1;
        if (count == 0)
            return;
        var slot = _collectables[count - 1];
        World.Tweens.Stop(_collectedEmblem);
        (_collectedEmblem.Active, _collectedEmblem.LocalPosition, _collectedEmblem.LocalScale) = (
            true,
            default,
            default
        );
        _collectedEmblem.ScaleTo(EmblemScale, new Motion(0.2f, Ease.InOutQuad));
        _collectedEmblem.MoveTo(slot.Position, new Motion(0.5f, Ease.InOutQuad) { Done = Arrive });

        void Arrive()
        {
            (slot.Active, _collectedEmblem.Active) = (true, false);
            Bump(slot);
        }
    }

    public void SetupPowerup(PowerupData? powerup)
    {
        if (powerup is null)
            return;
        _engine?.OnPowerupActivated.Add(ShowPowerup);
        Load(_powerupIcon, powerup.IconUIName);
        Load(_iconGlow, powerup.IconGlowName);

        void Load(RawImage image, string name) =>
            GameService.Resources.LoadAsync<Texture>(
                powerup.PowerupAssetBundle,
                name,
                "",
                texture => (image.Texture, image.Enabled) = (texture, texture is not null)
            );
    }

    /// <summary>Drops the power-up's icon in from behind the score for two seconds.</summary>
    public void ShowPowerup()
    {
        if (_powerupIcon.Texture is null)
            return;
        StopPowerupMotion();
        (_powerupIcon.Color, _iconGlow.Color) = (Color.White, Color.White.WithAlpha(0.33f));
        _powerupRect.MoveTo(_powerupPos, new Motion(0.5f, Ease.OutBack));
        _iconGlow.FadeTo(
            1,
            new Motion(1 / 3f)
            {
                Delay = 0.5f,
                Loops = 6,
                PingPong = true,
            }
        );
        CallLater(HidePowerup, 2);
    }

    public void HidePowerup()
    {
        StopPowerupMotion();
        _powerupRect.MoveTo(_powerupPos + _powerupHiddenOffset, new Motion(0.5f, Ease.InBack));
    }

    void StopPowerupMotion()
    {
        CancelCalls(HidePowerup);
        World.Tweens.Stop(_powerupRect);
        World.Tweens.Stop(_iconGlow, complete: true);
    }
}
