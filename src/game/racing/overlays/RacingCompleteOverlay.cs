/*
 * Fills the result screen from the caller's data, plays its entrance and passes the player's
 * choice to one of the caller's actions. Setup hides what is to be revealed, OnShowStart reads the
 * data and begins to load pictures, and OnShowComplete starts the entrance, which is given
 * HandlePanelShown to call. The buttons get their handlers there, so they do nothing while the
 * panel is still coming in. Choices go through the inherited Choose, some of them after a trigger
 * has been answered. A reopened result skips the confetti, balloons and award animation.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// The result of a race: time, score, best score and objectives, between the vehicle and the rival or driver. The
/// player can then continue, replay, go to the menu or change the difficulty.
/// </summary>
public sealed partial class RacingCompleteOverlay : ResultOverlay
{
    // Data keys.
    public const string Menu = nameof(Menu);
    public const string ChangeDifficulty = nameof(ChangeDifficulty);
    /// <summary>
    /// Read as finished text, whereas Score and Objectives are read as ints and Score is formatted
    /// here.
    /// </summary>
    public const string Time = nameof(Time);
    public const string Score = nameof(Score);
    public const string Objectives = nameof(Objectives);
    /// <summary>
    /// If this key is missing, no vehicle picture is loaded and VehicleImage isn't read. The
    /// opponent's two keys work the same way.
    /// </summary>
    public const string VehicleAssetBundle = nameof(VehicleAssetBundle);
    public const string VehicleImage = nameof(VehicleImage);
    public const string OpponentAssetBundle = nameof(OpponentAssetBundle);
    public const string OpponentImage = nameof(OpponentImage);

    /// <summary>Data key of the bool that shows the result again, without the celebration.</summary>
    public const string ReOpen = nameof(ReOpen);

    /// <summary>Data key of the bool that puts the selected driver into the vehicle's picture.</summary>
    public const string SeatDriver = nameof(SeatDriver);

    const string MenuButton = nameof(MenuButton);
    const string ChangeDifficultyButton = nameof(ChangeDifficultyButton);

    public RacingGameVOData RacingGameVO = new();
    public Ease StarAwardEase = Ease.OutBack;

    [Authored]
    SceneObject _awards = null!;

    [Authored]
    SceneObject _cup = null!;

    [Authored]
    SceneObject _stars = null!;

    [Authored]
    Text _timeText = null!;

    [Authored]
    Text _scoreText = null!;

    [Authored]
    Text _hiScoreText = null!;

    [Authored]
    Confetti _awardConfetti = null!;

    [Authored]
    ParticleEmitter _balloons = null!;

    [Authored]
    SceneObject _leftCharacter = null!;

    [Authored]
    SceneObject _seat = null!;

    [Authored]
    SceneObject _rightCharacter = null!;

    Action? _menuAction;
    Action? _changeDifficultyAction;
    int _objectivesCollected;
    bool _reOpen;
    /// <summary>
    /// True from the sending of a trigger until its answer, so that a second press can't send
    /// another.
    /// </summary>
    bool _isWaitingForTrigger;

    static ZVRacingData Racing => GameService.Data.ZVData.Racing;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        // A figure is passed on to SlideUp only if its bundle key is present and its texture has
        // loaded.
        _leftCharacter.Active = _rightCharacter.Active = false;
        (_awards.Active, _cup.Active) = (!Racing.IsSandbox, Racing.IsSandbox);
        // Scale 0 hides the stars until OnShowComplete sets them to full size or AnimateAwards
        // lets them grow.
        foreach (var star in _stars.Children)
            star.LocalScale = default;
    }

    public override void OnShowStart(SObject? data)
    {
        // Without data the screen still opens, with an empty object to read from, which the base
        // class receives too.
        data ??= new SObject();
        (_menuAction, _changeDifficultyAction, _objectivesCollected, _reOpen) = (
            data.GetAction(Menu),
            data.GetAction(ChangeDifficulty),
            data.GetInt(Objectives),
            data.GetBool(ReOpen)
        );
        _timeText.Value = data.GetString(Time);
        _scoreText.Value = data.GetInt(Score).ToString(GameCulture.Culture);
        // The new score counts even if it hasn't been stored yet: with a stored best of 900 and a
        // score of 1200, this shows 1200.
        _hiScoreText.Value = Math.Max(Racing.GetHighScore(), data.GetInt(Score)).ToString(GameCulture.Culture);
        if (data.HasKey(SeatDriver))
            Load<DriverDisplay>(
                Racing.GetCurrentDriverAssetBundle(),
                Racing.GetCurrentDriver(),
                driver => driver.Object.Copy(_seat).Require<DriverDisplay>().Celebrate()
            );
        ShowPicture(_leftCharacter, VehicleAssetBundle, VehicleImage, delay: 0.2f);
        ShowPicture(_rightCharacter, OpponentAssetBundle, OpponentImage, delay: 0.5f);
        base.OnShowStart(data);

        void ShowPicture(SceneObject figure, string bundleKey, string imageKey, float delay)
        {
            if (data.HasKey(bundleKey))
                Load<Texture>(
                    data.GetString(bundleKey),
                    data.GetString(imageKey),
                    texture => SlideUp(figure, texture, delay)
                );
        }
    }

    /// <summary>
    /// Loading is asynchronous, so the overlay may be gone when the asset arrives. In that case, or
    /// if there is no asset, the callback isn't called and the screen simply lacks that picture.
    /// </summary>
    void Load<T>(string bundle, string name, Action<T> use)
        where T : class =>
        GameService.Resources.LoadAsync<T>(
            bundle,
            name,
            "",
            asset =>
            {
                if (asset is not null && !IsDestroyed)
                    use(asset);
            }
        );

    /// <summary>
    /// The first stars, one for each objective collected: with 2 collected, the left and the middle
    /// one. A sandbox race has none, and a count above the number of stars yields just the stars
    /// there are.
    /// </summary>
    IEnumerable<SceneObject> WonAwards => _stars.Children.Take(Racing.IsSandbox ? 0 : _objectivesCollected);

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        // A reopened result shows its awards at full size at once, as HandlePanelShown won't
        // animate them.
        if (_reOpen)
        {
            foreach (var award in WonAwards)
                award.LocalScale = Vector3.One;
        }
        else
        {
            _awardConfetti.Play();
            _balloons.Play();
        }
        PlayEntrance(Sounds.zv_sting2, PanelScale, HandlePanelShown, isRepeat: _reOpen);
        // Auto-play replays the race by itself after 1.5 to 2 seconds; the random part varies the
        // moment.
        if (GameService.Data.ZVData.IsAutoPlay)
            CallLater(HandleReplayPressed, 1.5 + 0.5 * World.Random.NextDouble());
    }

    void HandlePanelShown()
    {
        if (!_reOpen)
            AnimateAwards(time: 1, delay: 0.2f);
        // The overlay may have been closed, or auto-play may have chosen, during the entrance.
        // Handlers, idle prompts and the verdict would then come too late.
        if (_hasChosen)
            return;
        _canPlayIdle = true;
        AddButtonPressedHandler(ReplayButton, HandleReplayPressed);
        AddButtonPressedHandler(ContinueButton, () => ChooseAfterTrigger("RacingLevelComplete", _continueAction));
        AddButtonPressedHandler(MenuButton, () => ChooseAfterTrigger("RacingLevelHome", _menuAction));
        AddButtonPressedHandler(ChangeDifficultyButton, () => Choose(_changeDifficultyAction));
        // Sandbox is tested first, because objectives don't count there. Otherwise one missing
        // objective is enough for the fail line.
        QueueVerdict(
            Racing.IsSandbox ? RacingGameVO.OutroStarsSuccess
            : _objectivesCollected < ZVRacingData.ObjectivesPerLevel ? RacingGameVO.OutroObjectivesFail
            : RacingGameVO.OutroObjectivesSuccess
        );
        Run(WaitBeforeVO(RacingGameVO.OutroNextLevelIdle, RacingGameVO.OutroReplayIdle));
    }

    /// <param name="time">Seconds that a full set of awards takes, with a rest at the end.</param>
    /// <param name="delay">Seconds before the first award.</param>
    void AnimateAwards(float time, float delay)
    {
        // The extra share is the rest at the end. With three stars and a time of 1, each takes
        // 0.25 s; they start at 0.2, 0.45 and 0.7 s, and the last ends at 0.95 s.
        var each = time / (_stars.Children.Count + 1);
        foreach (var (i, award) in WonAwards.Index())
            Award(award, i, new Motion(each, StarAwardEase) { Delay = delay + i * each });
    }

    public override void PlayIdle() =>
        VoiceOver.Queue(RacingGameVO.OutroNextLevelIdle, () => ShowZVTappingOnButton(ContinueButton));

    void HandleReplayPressed() => Choose(_replayAction);

    /// <summary>
    /// Used for continue and menu, which wait for the trigger's answer; replay and the change of
    /// difficulty choose at once.
    /// </summary>
    void ChooseAfterTrigger(string trigger, Action? action)
    {
        if (_hasChosen || _isWaitingForTrigger)
            return;
        _isWaitingForTrigger = true;
        RacingTriggers.Send(
            trigger,
            success =>
            {
                // Cleared on failure too, so that the player can press again. The manager is
                // checked because the view may have been closed before the answer came.
                _isWaitingForTrigger = false;
                if (success && HasManager)
                    Choose(action);
            }
        );
    }

    /// <summary>Closing without a choice, as the back key does, counts as continue.</summary>
    public override void OnHideStart()
    {
        Choose(_continueAction);
        base.OnHideStart();
    }
}
