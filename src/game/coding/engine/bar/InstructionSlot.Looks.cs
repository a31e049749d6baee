using System.Numerics;

namespace Zorvane.UI;

// How its state is shown.
public sealed partial class InstructionSlot
{
    const float HiddenFrameScale = 0.75f;

    /// <summary>Large enough to be seen around a tile.</summary>
    const float PlayedFrameScale = 1.14f;
    const float TargetedScale = 1.16f;

    /// <summary>A sign that lies there already is paler than those that the child has placed.</summary>
    static readonly Color _closedTint = new(1, 1, 1, 0.5f);
    static readonly Color _failedTint = new(1, 0.36f, 0.42f);
    static readonly Motion _fade = new(0.2f, Ease.InOutQuad);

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

    InstructionBGManager _bgManager = null!;
    SceneObject _socket = null!;
    InstructionTile _tileLooks = null!;
    Tween? _swelling;
    bool _isFrameShown;

    void SetupLooks(InstructionBGManager bGManager)
    {
        _bgManager = bGManager;
        _socket = Object.Find("Socket")!;
        _tileLooks = _socket.Find("Instruction")!.Get<InstructionTile>()!;
    }

    /// <summary>What lies in it, as it looks before a run.</summary>
    void ShowContent()
    {
        _tileLooks.Object.Active = HasPlacedInstruction();
        _tileLooks.HasBody = SlotActive;
        if (HasPlacedInstruction())
            _tileLooks.Show(_bgManager, GetInstructionName(), Repetitions);
        SetIconBGs();
        ShowTint();
    }

    /// <summary>While it is empty, it has the shape of the tile that it wants.</summary>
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

    void ShowTint() => _tileLooks.Group.Tint = SlotActive || IsHighlighted ? Color.White : _closedTint;

    /// <summary>It is golden while it is played, and while a tile can go here.</summary>
    void ShowFrame(bool animated)
    {
        ShowTint();
        var shown = IsHighlighted || IsTargeted || Pulse == SlotPulse.Hint;
        if (shown == _isFrameShown)
            return;
        _isFrameShown = shown;
        var frame = _selectedIconBG.Object;
        World.Tweens.Stop(frame);
        World.Tweens.Stop(_selectedIconBG);
        _selectedIconBG.Color = Color.White;
        frame.LocalScale = new Vector3(shown ? HiddenFrameScale : 1);
        var motion = new Motion(animated ? 0.1f : 0) { RealTime = true };
        var shownScale = IsHighlighted ? PlayedFrameScale : 1;
        frame.ScaleTo(shown ? shownScale : HiddenFrameScale, motion);
        if (!shown)
            _selectedIconBG.FadeTo(0, motion);
    }

    /// <summary>Starts anew what it says by its size.</summary>
    void ShowSwelling()
    {
        _swelling?.Stop();
        if (IsTargeted)
            _swelling = _socket.ScaleTo(TargetedScale, new Motion(0.15f, Ease.OutBack));
        else if (Pulse == SlotPulse.Hint)
            _swelling = Pulsing(rest: 0, scale: 1.1f, seconds: 0.3f);
        else if (Pulse == SlotPulse.Error)
            _swelling = Pulsing(rest: 4, scale: 1.2f, seconds: 0.2f);
        else
            _swelling = _socket.ScaleTo(1, new Motion(0.1f) { RealTime = true });
    }

    Tween Pulsing(float rest, float scale, float seconds)
    {
        var period = rest + 2 * seconds;
        // One tween for all of it, so that a slot that waits for long makes no garbage.
        return World.Tweens.Start(
            _socket,
            static _ => 0f,
            (socket, time) =>
            {
                var swell = Ease.InOutSine.At(MathF.Max(0, 1 - MathF.Abs(time - rest - seconds) / seconds));
                socket.LocalScale = new Vector3(float.Lerp(1, scale, swell));
            },
            period,
            new Motion(period, Ease.Linear) { Times = Motion.Forever }
        );
    }

    /// <summary>A tile has come, or its turn has.</summary>
    public void Bounce()
    {
        if (_tile != TileState.InSlot || !HasPlacedInstruction())
            return;
        _tileLooks.Object.LocalScale = new Vector3(1.2f);
        _tileLooks.Object.ScaleTo(1, new Motion(0.35f, Ease.OutBack));
    }

    /// <summary>It wobbles and blushes. A wrong tile gets a plaster, which is still there after the way back.</summary>
    void ShowFailure(bool isWrong)
    {
        Wobble.Shake(_socket, times: 5);
        World.Tweens.Stop(_selectedIconBG);
        _selectedIconBG.ColorTo(_failedTint, _fade with { Times = 3, BackAndForth = true });
        if (!isWrong)
            return;
        _plaster.Color = Color.White;
        _plaster.Object.LocalScale = Vector3.Zero;
        _plaster.Object.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    void RemovePlaster() => _plaster.Color = Color.Clear;

    void ShowHighlightBarLooks() => _highlightBarSprite.FadeTo(IsHighlightBarShown ? 1 : 0, _fade);

    void ShowGridHighlightLooks()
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
            _tileLooks.CountDown(passesLeft);
            return;
        }
        Services.Sound.SFXChannel.PlayOnce(Sounds.SndButton3);
        if (IsLoopOver)
            ExitedLoop();
        else
            _tileLooks.RunOut(_bgManager);
    }

    /// <summary>The loop that begins or ends here is over, and leaves a step forward behind.</summary>
    public void ExitedLoop()
    {
        _tileLooks.RunOut(_bgManager);
        _tileLooks.BecomeSquare();
        ShowShape(InstructionBGManager.DEFAULT_SPRITE_SHAPE);
    }

    /// <summary>The loop that begins or ends here is still to come.</summary>
    public void LoopReset()
    {
        if (_tile == TileState.InSlot && GetInstructionName() is var name && InstructionBar.IsLoop(name))
            ShowContent();
    }
}
