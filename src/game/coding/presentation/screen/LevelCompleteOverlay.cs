using System.Numerics;

namespace Zorvane;

/// <summary>
/// The result of a level: shows confetti and the hero, and awards this run's stars and emblem one by one. The player
/// can then continue, replay or change the difficulty.
/// </summary>
public sealed partial class LevelCompleteOverlay : ResultOverlay
{
    /// <summary>Data key of the action that opens the difficulty popup.</summary>
    public const string ChangeDifficulty = nameof(ChangeDifficulty);

    const string ChangeDifficultyButton = nameof(ChangeDifficultyButton);

    static readonly Vector2 _bonusPictureSize = new(266, 180);

    public Ease StarAwardEase = Ease.OutBack;
    public Ease EmblemAwardEase = Ease.OutBack;

    IReadOnlyList<SceneObject> _stars = [];
    Image _emblemHolder = null!;
    Image _emblem = null!;
    SceneObject _leftCharacter = null!;
    SceneObject _rightCharacter = null!;
    Confetti _awardConfetti = null!;
    int _starsAwarded;
    bool _emblemAwarded;
    Action? _changeDifficultyAction;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _stars = _panel.Require("Awards/Stars").Children;
        _emblemHolder = _panel.Require<Image>("Awards/Emblem");
        _emblem = _panel.Require<Image>("Awards/Emblem/Emblem");
        _awardConfetti = _panel.Require<Confetti>("Confetti");
        _leftCharacter = Object.Require("Canvas/LeftCharacter");
        _rightCharacter = Object.Require("Canvas/RightCharacter");
        foreach (var award in _stars.Append(_emblem.Object))
            award.LocalScale = default;
        _leftCharacter.Active = _rightCharacter.Active = false;
        if (!GameService.Data.ZVData.IsEasterEggLevel)
            return;
        // Bonus levels have no stars or emblem.
        _panel.Require("Awards").Active = false;
        _panel.Require<UiRect>("Buttons").AnchoredPosition = Vector2.Zero;
        var panelRect = _panel.Require<UiRect>();
        (panelRect.Size, panelRect.AnchoredPosition) = (panelRect.Size with { Y = 170 }, new Vector2(0, -82));
        // Their place is taken by the level's own picture.
        var picture = _rightCharacter.Require<UiRect>();
        (picture.Size, picture.AnchoredPosition) = (_bonusPictureSize, new Vector2(0, -4));
    }

    public override void OnShowStart(SObject? data)
    {
        data ??= new SObject();
        _changeDifficultyAction = data.GetAction(ChangeDifficulty);
        var hero = data.GetString("Character");
        _emblemHolder.Sprite = Widgets.GetSprite($"{hero.ToLowerInvariant()}_emblem_holder");
        _emblem.Sprite = Widgets.GetSprite($"{hero.ToLowerInvariant()}_emblem");
        if (data.HasKey(HasProduct))
            MakeRoomForProduct();
        ShowCharacters(hero, data.GetString("Enemy"), data.GetString("AssetBundle"));
        var progress = GameService.Data.ZVData;
        // A bonus level shows no awards, so the guide mustn't speak of any.
        if (!progress.IsEasterEggLevel)
        {
            _starsAwarded = Math.Min(progress.GetCurrentStarsCollected(), _stars.Count);
            _emblemAwarded = progress.GetCurrentEmblemsCollected() > 0;
        }
        base.OnShowStart(data);
    }

    /// <summary>Moves the panel and the hero to the left, and the rival into the corner.</summary>
    void MakeRoomForProduct()
    {
        _panel.Require<UiRect>().AnchoredPosition += new Vector2(-62, 0);
        _leftCharacter.Require<UiRect>().AnchoredPosition += new Vector2(-38, 0);
        var right = _rightCharacter.Require<UiRect>();
        if (GameService.Data.ZVData.IsEasterEggLevel)
            right.AnchoredPosition += new Vector2(-62, 0);
        else
            (right.Size, right.AnchoredPosition) = (right.Size * 0.6f, new Vector2(284, -185));
    }

    /// <summary>Shows the hero in one of two random poses, and the villain if the pack has a texture for one.</summary>
    void ShowCharacters(string hero, string enemy, string bundle)
    {
        var resources = GameService.Resources;
        var map = resources.Load<LevelCompleteCharacterMap>(bundle, nameof(LevelCompleteCharacterMap)) ?? new();
        var letter = World.Random.Next(2) == 1 ? "a" : "b";
        SlideUp(
            _leftCharacter,
            map.GetCharacter(hero) is { Length: > 0 } own
                ? resources.Load<Texture>(bundle, own)
                : resources.Load<Texture>("gameovercharacter", $"level_complete_{hero.ToLowerInvariant()}_{letter}"),
            delay: 0.2f
        );
        if (map.GetCharacter(enemy) is { Length: > 0 } villain)
            SlideUp(
                _rightCharacter,
                resources.Load<Texture>(bundle, $"{villain}_{letter}") ?? resources.Load<Texture>(bundle, villain),
                delay: 0.5f
            );
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        SetButtonsActive(false);
        _awardConfetti.Play();
        PlayEntrance(Sounds.zv_sting2, PanelScale, () => AnimateAwards(time: 1, delay: 0.2f));
        if (GameEngineView.IsAutoPlay)
            CallLater(HandleContinuePressed, 1.5 + 0.5 * World.Random.NextDouble());
    }

    void SetButtonsActive(bool active)
    {
        foreach (var button in _panel.GetAllInChildren<AbstractButton>())
            button.ToggleButtonInactive(active);
    }

    /// <summary>Scales in the stars and the emblem that were collected, one after the other.</summary>
    /// <param name="time">Seconds that a full set of awards takes.</param>
    /// <param name="delay">Seconds before the first award.</param>
    void AnimateAwards(float time, float delay)
    {
        var each = time / (_stars.Count + 1);
        for (var i = 0; i < _starsAwarded; i++)
            Award(_stars[i], i, new Motion(each, StarAwardEase) { Delay = delay + i * each });
        if (_emblemAwarded)
            Award(
                _emblem.Object,
                _stars.Count,
                new Motion(each, EmblemAwardEase)
                {
                    Delay = delay + _starsAwarded * each,
                    Done = HandleAnimationComplete,
                }
            );
        else
            HandleAnimationComplete();
    }

    void HandleAnimationComplete()
    {
        SetButtonsActive(true);
        AddButtonPressedHandler(ReplayButton, HandleReplayPressed);
        AddButtonPressedHandler(ContinueButton, HandleContinuePressed);
        AddButtonPressedHandler(ChangeDifficultyButton, HandleChangeDifficultyPressed);
        _canPlayIdle = true;
        QueueVerdict(
            _starsAwarded switch
            {
                3 => VOData.LevelCompleteThreeStar,
                2 => VOData.LevelCompleteTwoStar,
                1 => VOData.LevelCompleteOneStar,
                _ => [],
            }
        );
        if (_emblemAwarded)
            VoiceOver.Queue(VOData.LevelCompleteEmblem);
        Run(WaitBeforeVO(VOData.LevelCompleteContinue, VOData.LevelCompleteReplay));
    }

    public override void PlayIdle() =>
        VoiceOver.Queue(VOData.LevelCompleteContinue, () => ShowZVTappingOnButton(ContinueButton));

    void HandleContinuePressed() => ChooseAfterTrigger("CodingLevelContinue", _continueAction);

    void HandleReplayPressed() => ChooseAfterTrigger("CodingLevelRestart", _replayAction);

    void HandleChangeDifficultyPressed() => Choose(_changeDifficultyAction);

    void ChooseAfterTrigger(string trigger, Action? action)
    {
        if (!_hasChosen)
            CodingTriggers.Send(
                trigger,
                success =>
                {
                    if (success)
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
