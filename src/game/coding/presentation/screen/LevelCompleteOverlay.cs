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

    /// <summary>The pitch of each award's sound in semitones, rising along the game's musical scale.</summary>
    static readonly int[] _awardSemitones = [0, 2, 4, 7];

    public Ease StarAwardEase = Ease.OutBack;
    public Ease EmblemAwardEase = Ease.OutBack;

    IReadOnlyList<SceneObject> _stars = [];
    Image _emblemHolder = null!;
    Image _emblem = null!;
    Image _leftCharacter = null!;
    Image _rightCharacter = null!;
    Confetti _awardConfetti = null!;
    int _starsAwarded;
    bool _emblemAwarded;
    Action? _changeDifficultyAction;
    bool _hasChosen;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _stars = _panel.Require("Awards/Stars").Children;
        _emblemHolder = _panel.Require<Image>("Awards/Emblem");
        _emblem = _panel.Require<Image>("Awards/Emblem/Emblem");
        _awardConfetti = _panel.Require<Confetti>("Confetti");
        _leftCharacter = Object.Require<Image>("Canvas/LeftCharacter");
        _rightCharacter = Object.Require<Image>("Canvas/RightCharacter");
        foreach (var award in _stars.Append(_emblem.Object))
            award.LocalScale = default;
        _leftCharacter.Object.Active = _rightCharacter.Object.Active = false;
        if (!GameService.Data.ZVData.IsEasterEggLevel)
            return;
        // Bonus levels have no stars or emblem.
        _panel.Require("Awards").Active = false;
        _panel.Require<UiRect>("Buttons").AnchoredPosition = Vector2.Zero;
        var panelRect = _panel.Require<UiRect>();
        panelRect.Size = panelRect.Size with { Y = 170 };
    }

    public override void OnShowStart(SObject? data)
    {
        data ??= new SObject();
        _changeDifficultyAction = data.GetAction(ChangeDifficulty);
        var hero = data.GetString("Character");
        _emblemHolder.Sprite = Widgets.GetSprite($"{hero.ToLowerInvariant()}_emblem_holder");
        _emblem.Sprite = Widgets.GetSprite($"{hero.ToLowerInvariant()}_emblem");
        ShowCharacters(hero, data.GetString("Enemy"), data.GetString("AssetBundle"));
        _starsAwarded = Math.Min(GameService.Data.ZVData.GetCurrentStarsCollected(), _stars.Count);
        _emblemAwarded = GameService.Data.ZVData.GetCurrentEmblemsCollected() > 0;
        base.OnShowStart(data);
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

    /// <summary>
    /// Slides a character in from the bottom of the window and makes it rock. Does nothing without a texture.
    /// </summary>
    void SlideUp(Image image, Texture? texture, float delay)
    {
        if (texture is null)
            return;
        var figure = image.Object;
        figure.Active = true;
        image.Sprite = Sprite.FromTexture(texture);
        var rect = figure.Require<UiRect>();
        var target = rect.AnchoredPosition;
        rect.AnchoredPosition = target with { Y = -Object.Require<UiRect>("Canvas").Size.Y / 2 - rect.Size.Y };
        rect.MoveTo(target, new Motion(0.5f, Ease.InOutQuad) { Delay = delay });

        var rocking = new Motion(0.7f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true };
        figure.LocalAngleZ = -3;
        figure.TurnTo(new Vector3(0, 0, 3), rocking);
        figure.ScaleTo(new Vector3(1.03f, 0.96f, 1), rocking with { Seconds = 0.35f });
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

    void Award(SceneObject award, int index, Motion motion)
    {
        award.ScaleTo(1, motion with { Started = award.ActiveInTree ? PlayEffects : null });

        void PlayEffects()
        {
            Services.Sound.SFXChannel.Play(Sounds.SndCollect1, pitch: MathF.Pow(2, _awardSemitones[index] / 12f));
            var sparks = Sparks();
            sparks.LocalPosition = _panel.PointFromWorld(award.Position);
            _panel.Add(sparks);
        }
    }

    void HandleAnimationComplete()
    {
        SetButtonsActive(true);
        AddButtonPressedHandler(ReplayButton, HandleReplayPressed);
        AddButtonPressedHandler(ContinueButton, HandleContinuePressed);
        AddButtonPressedHandler(ChangeDifficultyButton, HandleChangeDifficultyPressed);
        _canPlayIdle = true;
        VoiceOver.Queue(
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

    /// <summary>Runs the chosen action, unless a choice has already been made.</summary>
    void Choose(Action? action)
    {
        if (_hasChosen)
            return;
        _hasChosen = true;
        StopPrompts();
        action?.Invoke();
    }

    /// <summary>Closing without a choice, as the back key does, counts as continue.</summary>
    public override void OnHideStart()
    {
        Choose(_continueAction);
        base.OnHideStart();
    }
}
