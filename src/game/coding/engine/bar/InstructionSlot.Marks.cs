namespace Zorvane.UI;

// Highlights and pulses that draw the player's attention to the slot.
public sealed partial class InstructionSlot
{
    /// <summary>Raised when the slot becomes highlighted. The argument is true if the change is animated.</summary>
    public Signal<bool> InstructionSelected { get; } = new();

    /// <summary>Raised when the slot's highlight ends. The argument is true if the change is animated.</summary>
    public Signal<bool> InstructionUnSelected { get; } = new();

    /// <summary>True while the slot is being played or rewound, or is marked as the cause of a failed run.</summary>
    public bool IsHighlighted { get; private set; }

    /// <summary>True while the slot glows to show that the player should fill it next.</summary>
    public bool IsHighlightBarShown
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            FadeHighlightBar();
        }
    }

    /// <summary>True while the slot's grid column is highlighted.</summary>
    public bool IsGridHighlightShown
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            FadeGridHighlight();
        }
    }

    /// <summary>True while the slot would receive the dragged tile if it were released.</summary>
    public bool IsTargeted
    {
        get;
        internal set
        {
            field = value;
            ShowFrame(animated: true);
            RestartScaleTween();
        }
    }

    public SlotPulse Pulse
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            ShowFrame(animated: true);
            RestartScaleTween();
        }
    }

    /// <summary>True if a failed run was blamed on this slot. Cleared when the slot's instruction is set.</summary>
    public bool FailedOnInstruction { get; private set; }

    public void HighlightSlot(bool animated)
    {
        if (IsHighlighted)
            return;
        IsHighlighted = true;
        ShowFrame(animated);
        _tileView.SetRingEnlarged(true);
        if (animated)
            Bounce();
        InstructionSelected.Raise(animated);
    }

    public void UnHighlightSlot(bool animated)
    {
        if (!IsHighlighted)
            return;
        IsHighlighted = false;
        ShowFrame(animated);
        _tileView.SetRingEnlarged(false);
        InstructionUnSelected.Raise(animated);
    }

    public void ShowHighlightBar() => IsHighlightBarShown = true;

    public void HideHighlightBar() => IsHighlightBarShown = false;

    public void ShowGridHighlightBar() => IsGridHighlightShown = true;

    public void HideGridHighlightBar() => IsGridHighlightShown = false;

    /// <summary>
    /// Marks the slot as the cause of a failed run. An open slot that needs correcting starts to pulse.
    /// </summary>
    public void AnimateSlotFailed()
    {
        FailedOnInstruction = true;
        HighlightSlot(animated: true);
        var isWrong = SlotActive && DoesPlacedInstructionMatchHelpInstruction();
        ShowFailure(isWrong);
        if (isWrong && Pulse == SlotPulse.None)
            Pulse = SlotPulse.Error;
    }

    public void StartHintPulse() => Pulse = SlotPulse.Hint;

    /// <summary>Swells and shrinks the slot four times, without the hint's frame.</summary>
    public void StartSingleHintPulse()
    {
        _scaleTween?.Stop();
        _scaleTween = StartPulseTween(rest: 0, scale: 1.1f, seconds: 0.3f, loops: 4);
    }

    public void StopHintPulse() => Stop(SlotPulse.Hint);

    public void StopErrorPulse()
    {
        Stop(SlotPulse.Error);
        RemovePlaster();
    }

    void Stop(SlotPulse pulse)
    {
        if (Pulse == pulse)
            Pulse = SlotPulse.None;
    }
}

/// <summary>The meaning of a slot's pulsing animation.</summary>
public enum SlotPulse
{
    None,

    /// <summary>A tile can be placed in the slot.</summary>
    Hint,

    /// <summary>The slot's tile is wrong or missing.</summary>
    Error,
}
