using System.Numerics;

namespace Zorvane;

/// <summary>
/// Base class of the overlays for a solved section, level or race. They play a short jingle and offer to continue or
/// replay. The screen passes the actions for those choices in the overlay's data.
/// </summary>
public abstract class ResultOverlay : AbstractView
{
    // Data keys of the actions.
    public const string Replay = nameof(Replay);
    public const string Continue = nameof(Continue);

    /// <summary>Data key, tested by presence: the hero has built something on the right, which has to stay in sight.</summary>
    public const string HasProduct = nameof(HasProduct);

    protected const string ContinueButton = nameof(ContinueButton);
    protected const string ReplayButton = nameof(ReplayButton);

    const double PromptDelay = 3;

    /// <summary>Seconds into a jingle after which the guide may speak, because its climax is over.</summary>
    const double JingleClimax = 1.5;

    /// <summary>The pitch of each award's sound in semitones, rising along the game's musical scale.</summary>
    static readonly int[] _awardSemitones = [0, 2, 4, 7];

    public VOData VOData = new();

    protected SceneObject _panel = null!;
    protected Action? _replayAction;
    protected Action? _continueAction;
    protected bool _hasChosen;
    CanvasGroup _canvasGroup = null!;
    ZVRobotController _zvRobot = null!;
    string _sting = "";
    double _stingStart;

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _zvRobot = ZVRobotController.InScene();
        _canvasGroup = Object.Require<CanvasGroup>("Canvas/Overlay");
        _canvasGroup.Alpha = 0;
        _panel = Object.Require("Canvas/SafeArea/Panel");
        _panel.LocalScale = default;
    }

    public override void OnShowStart(SObject? data)
    {
        (_replayAction, _continueAction) = (data?.GetAction(Replay), data?.GetAction(Continue));
        base.OnShowStart(data);
    }

    /// <summary>
    /// Plays the jingle, fades the backdrop in and scales the panel in. The jingle waits for the end of a voice line.
    /// </summary>
    /// <param name="sting">The name of the jingle. The main music starts when it ends.</param>
    /// <param name="scale">The panel's final scale.</param>
    /// <param name="onShown">Called when the panel has reached that scale.</param>
    /// <param name="isRepeat">True if the overlay has been shown before, and must not restart the music.</param>
    protected void PlayEntrance(string sting, float scale, Action? onShown = null, bool isRepeat = false)
    {
        var music = Services.Sound.BGChannel;
        _sting = sting;
        if (!isRepeat)
        {
            var delay = VoiceOver.SecondsLeft;
            _stingStart = World.Time.Now + delay;
            Services.Sound.PlayJingle(sting, delay);
        }
        else if (!music.IsPlaying(sting))
            HandleAudioComplete(sting);
        music.OnAudioComplete.Add(HandleAudioComplete);
        _canvasGroup.FadeTo(1, new Motion(0.3f, Ease.InOutQuad));
        _panel.ScaleTo(scale, new Motion(0.3f, Ease.OutBack) { Done = onShown });
    }

    void HandleAudioComplete(string clipName)
    {
        if (clipName == _sting)
            Services.Sound.PlayMusic(Sounds.mainMusicLoop, fadeSeconds: 1);
    }

    /// <summary>
    /// Slides a character in from the bottom of the window and makes it rock. Does nothing without a texture.
    /// </summary>
    protected void SlideUp(SceneObject figure, Texture? texture, float delay)
    {
        if (texture is null)
            return;
        figure.Active = true;
        figure.Require<Image>("Picture").Sprite = Sprite.FromTexture(texture);
        var rect = figure.Require<UiRect>();
        var target = rect.AnchoredPosition;
        rect.AnchoredPosition = target with { Y = -Object.Require<UiRect>("Canvas").Size.Y / 2 - rect.Size.Y };
        rect.MoveTo(target, new Motion(0.5f, Ease.InOutQuad) { Delay = delay });

        var rocking = new Motion(0.7f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true };
        figure.LocalAngleZ = -3;
        figure.TurnTo(new Vector3(0, 0, 3), rocking);
        figure.ScaleTo(new Vector3(1.03f, 0.96f, 1), rocking with { Seconds = 0.35f });
    }

    /// <summary>Scales an award in, with sparks and a sound that rises with its index.</summary>
    protected void Award(SceneObject award, int index, Motion motion)
    {
        award.ScaleTo(1, motion with { Started = PlayEffects });

        void PlayEffects()
        {
            Services.Sound.SFXChannel.Play(Sounds.SndCollect1, pitch: MathF.Pow(2, _awardSemitones[index] / 12f));
            var sparks = Sparks();
            sparks.LocalPosition = _panel.PointFromWorld(award.Position);
            _panel.Add(sparks);
        }
    }

    /// <summary>Queues a voice line about the result, to be heard after the jingle's climax.</summary>
    protected void QueueVerdict(List<string> lines)
    {
        var heard = Math.Max(0, World.Time.Now - _stingStart);
        VoiceOver.Queue(lines, delay: (float)Math.Max(0, JingleClimax - heard));
    }

    /// <summary>
    /// Waits a few seconds, then explains the continue and replay buttons with voice lines and the robot guide.
    /// </summary>
    protected IEnumerator<Wait> WaitBeforeVO(List<string> continueLines, List<string> replayLines)
    {
        yield return Wait.Seconds(PromptDelay);
        // An offer may have opened on top.
        yield return Wait.Until(() => Services.View.ScreenCover == this);
        VoiceOver.Queue(continueLines, () => ShowZVTappingOnButton(ContinueButton));
        VoiceOver.Queue(replayLines, () => ShowZVTappingOnButton(ReplayButton), delay: 2);
    }

    protected void ShowZVTappingOnButton(string buttonName) => _zvRobot.TapOn(GetButtonForName(buttonName));

    public override void UpdateLoop() => UpdateIdle();

    /// <summary>Stops the idle prompts, the voice lines and the robot guide, once the player has chosen.</summary>
    protected void StopPrompts()
    {
        _canPlayIdle = false;
        StopRoutines();
        VoiceOver.StopAll();
        _zvRobot.Hide();
    }

    /// <summary>Runs the chosen action, unless a choice has already been made.</summary>
    protected void Choose(Action? action)
    {
        if (_hasChosen)
            return;
        _hasChosen = true;
        StopPrompts();
        action?.Invoke();
    }

    public override void OnHideStart()
    {
        StopPrompts();
        base.OnHideStart();
    }

    /// <summary>Builds the image of a character beside the panel, with its feet near the panel's bottom edge.</summary>
    /// <param name="behind">Parts that move with the image and are drawn behind it.</param>
    protected static SceneObject CharacterImage(string name, float x, params SceneObject[] behind)
    {
        var rect = UiRect.Box(x, -150, 189, 180);
        rect.Pivot = new Vector2(0.5f, 0);
        var figure = new SceneObject(name) { rect };
        foreach (var part in behind)
            figure.Add(part);
        figure.Add(
            new SceneObject("Picture")
            {
                UiRect.Fill(),
                new Image { KeepAspect = true, BlocksPointers = false },
            }
        );
        return figure;
    }

    /// <summary>Builds the burst of small stars that plays when an award appears.</summary>
    static SceneObject Sparks() =>
        new("Sparks")
        {
            new ParticleEmitter
            {
                Effect = ParticlePresets.StarBurst with { Speed = new FloatRange(160, 340) },
                Sprites = Widgets.GetSprite("star") is { } star ? [star] : [],
            },
        };
}
