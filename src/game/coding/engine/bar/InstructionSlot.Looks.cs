using System.Numerics;

namespace Zorvane.UI;

// The slot's visuals, updated from its state.
public sealed partial class InstructionSlot
{
    const float HiddenFrameScale = 0.75f;

    /// <summary>Scale of the frame on the slot being played: large enough to show around its tile.</summary>
    const float PlayedFrameScale = 1.14f;
    const float TargetedScale = 1.16f;

    /// <summary>Tint of a closed slot's icon, paler than the tiles that the player has placed.</summary>
    static readonly Color _closedTint = new(1, 1, 1, 0.62f);
    static readonly Color _failedTint = new(1, 0.36f, 0.42f);
    static readonly Motion _fade = new(0.2f, Ease.InOutQuad);

    /// <summary>Tint of the golden frame while the slot pulses as a hint.</summary>
    public Color PulseColor = Color.White;

    /// <summary>The same, for a slot whose solution is a loop's start or end.</summary>
    public Color LoopPulseColor = Color.White;

    [Authored]
    SpriteRenderer _highlightGridSprite = null!;

    [Authored]
    SpriteRenderer _highlightBarSprite = null!;

    [Authored]
    SpriteRenderer _defaultIconBG = null!;

    [Authored]
    SpriteRenderer _defaultIcon = null!;

    [Authored]
    SpriteRenderer _selectedIconBG = null!;

    [Authored]
    SpriteRenderer _plaster = null!;

    [Authored]
    SpriteRenderer _connectingBar = null!;

    [Authored]
    SceneObject _socket = null!;

    [Authored]
    InstructionTile _tileView = null!;

    InstructionBGManager _bgManager = null!;
    Tween? _scaleTween;

    /// <summary>The scale that the frame has or is tweened to; <see cref="HiddenFrameScale"/> while it is hidden.</summary>
    float _frameScale = HiddenFrameScale;

    /// <summary>Shows or hides the link to the next slot.</summary>
    internal void ShowConnectingBar(bool shown) => _connectingBar.Object.Active = shown;

    /// <summary>Lets the link reach the next slot across a gap between the two.</summary>
    internal void StretchConnectingBar(float gap)
    {
        _connectingBar.Size = _connectingBar.Sprite?.Size + gap * Vector2.UnitX;
        _connectingBar.Object.LocalPosition = new Vector3((InstructionBar.SlotSize + gap) / 2, 0, 0);
    }

    /// <summary>Shows the slot's current tile in its initial state, before any run.</summary>
    void ShowContent()
    {
        _tileView.Object.Active = HasPlacedInstruction();
        _tileView.ShowsBackground = SlotActive;
        if (HasPlacedInstruction())
            _tileView.Show(_bgManager, GetInstructionName(), Repetitions);
        SetIconBGs();
        ShowTint();
    }

    /// <summary>Updates the socket's shape: that of the placed tile, or of the solution's tile while empty.</summary>
    void SetIconBGs()
    {
        var shown = HasPlacedInstruction() || _slotHelpInstruction == "" ? GetInstructionName() : _slotHelpInstruction;
        var isPlain = !SlotActive && !InstructionBar.IsLoop(shown);
        ShowShape(isPlain ? InstructionBGManager.DEFAULT_SPRITE_SHAPE : _bgManager.GetInstructionBG(shown));
        _defaultIcon.Enabled = SlotActive;
    }

    void ShowShape(string shape)
    {
        _defaultIconBG.Sprite = InstructionArt.Sprite(SlotActive ? $"timeline_{shape}_empty" : $"timeline_{shape}");
        _selectedIconBG.Sprite = InstructionArt.Sprite($"timeline_{shape}_selected");
    }

    void ShowTint() => _tileView.Group.Tint = SlotActive || IsHighlighted ? Color.White : _closedTint;

    /// <summary>Shows the golden frame while the slot is highlighted, a drop target or pulsing as a hint.</summary>
    void ShowFrame(bool animated)
    {
        ShowTint();
        var scale =
            IsHighlighted ? PlayedFrameScale
            : IsTargeted || Pulse == SlotPulse.Hint ? 1
            : HiddenFrameScale;
        if (scale == _frameScale)
            return;
        var frame = _selectedIconBG.Object;
        World.Tweens.Stop(frame);
        if (_frameScale == HiddenFrameScale)
            frame.LocalScale = new Vector3(HiddenFrameScale);
        _frameScale = scale;
        // This also ends the red tint of a failure, so that a hint in the same slot is golden.
        World.Tweens.Stop(_selectedIconBG);
        _selectedIconBG.Color =
            Pulse != SlotPulse.Hint ? Color.White
            : InstructionBar.IsLoop(_slotHelpInstruction) ? LoopPulseColor
            : PulseColor;
        var motion = new Motion(animated ? 0.1f : 0) { RealTime = true };
        frame.ScaleTo(scale, motion);
        if (scale == HiddenFrameScale)
            _selectedIconBG.FadeTo(0, motion);
    }

    /// <summary>
    /// Restarts the socket's scale animation to match <see cref="IsTargeted"/> and <see cref="Pulse"/>.
    /// </summary>
    void RestartScaleTween()
    {
        _scaleTween?.Stop();
        if (IsTargeted)
            _scaleTween = _socket.ScaleTo(TargetedScale, new Motion(0.15f, Ease.OutBack));
        else if (Pulse == SlotPulse.Hint)
            _scaleTween = StartPulseTween(rest: 0, scale: 1.1f, seconds: 0.3f);
        else if (Pulse == SlotPulse.Error)
            _scaleTween = StartPulseTween(rest: 4, scale: 1.2f, seconds: 0.2f);
        else
            _scaleTween = _socket.ScaleTo(1, new Motion(0.1f) { RealTime = true });
    }

    Tween StartPulseTween(float rest, float scale, float seconds, int loops = Motion.Forever)
    {
        var period = rest + 2 * seconds;
        // A single repeating tween covers both rest and pulse, so that a waiting slot allocates nothing.
        return World.Tweens.Start(
            _socket,
            static _ => 0f,
            (socket, time) =>
            {
                var swell = Ease.InOutSine.Evaluate(MathF.Max(0, 1 - MathF.Abs(time - rest - seconds) / seconds));
                socket.LocalScale = new Vector3(float.Lerp(1, scale, swell));
            },
            period,
            new Motion(period, Ease.Linear) { Loops = loops }
        );
    }

    /// <summary>Bounces the slot's tile, when it has just been placed or is about to be played.</summary>
    public void Bounce()
    {
        if (_tileState != TileState.InSlot || !HasPlacedInstruction())
            return;
        _tileView.Object.LocalScale = new Vector3(1.2f);
        _tileView.Object.ScaleTo(1, new Motion(0.35f, Ease.OutBack));
    }

    /// <summary>
    /// Shakes the slot and tints its frame red. A wrong tile also gets a sticking-plaster mark, and a wrong loop count
    /// turns red. Both stay after the rewind.
    /// </summary>
    void ShowFailure(bool isWrong)
    {
        Wobble.Shake(_socket, times: 5);
        World.Tweens.Stop(_selectedIconBG);
        _selectedIconBG.ColorTo(_failedTint, _fade with { Loops = 3, PingPong = true });
        if (!isWrong)
            return;
        if (HoldsWrongCount)
            _tileView.ShowWrongCount(Repetitions);
        _plaster.Color = Color.White;
        _plaster.Object.LocalScale = Vector3.Zero;
        _plaster.Object.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    void RemovePlaster()
    {
        _plaster.Color = Color.Clear;
        _tileView.HideWrongCount();
    }

    void FadeHighlightBar() => _highlightBarSprite.FadeTo(IsHighlightBarShown ? 1 : 0, _fade);

    void FadeGridHighlight()
    {
        _highlightGridSprite.Object.LocalPosition = new Vector3(0, _bgManager.GetPositionOfGridHighlight(), 0);
        _highlightGridSprite.FadeTo(IsGridHighlightShown ? 0.5f : 0, _fade);
    }

    // Loops.

    void ShowLoopExecuted(int passesLeft)
    {
        if (passesLeft > 0)
        {
            Services.Sound.SFXChannel.Play(Sounds.SndButton4);
            _tileView.CountDown(passesLeft);
            return;
        }
        Services.Sound.SFXChannel.PlayOnce(Sounds.SndButton3);
        if (IsLoopOver)
            ExitedLoop();
        else
            _tileView.AnimateLoopFinished(_bgManager);
    }

    /// <summary>Shows this slot's loop start or end as finished: it turns into a square Forward tile.</summary>
    public void ExitedLoop()
    {
        _tileView.AnimateLoopFinished(_bgManager);
        _tileView.BecomeSquare();
        ShowShape(InstructionBGManager.DEFAULT_SPRITE_SHAPE);
    }

    /// <summary>Restores this slot's loop start or end to its look before the loop ran.</summary>
    public void LoopReset()
    {
        if (_tileState == TileState.InSlot && GetInstructionName() is var name && InstructionBar.IsLoop(name))
            ShowContent();
    }
}
