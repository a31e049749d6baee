namespace Zorvane.UI;

// How the engine points the slot out to the child.
public sealed partial class InstructionSlot
{
    /// <summary>The slot was highlighted; the flag says whether the change is to be seen.</summary>
    public Signal<bool> InstructionSelected { get; } = new();

    /// <inheritdoc cref="InstructionSelected"/>
    public Signal<bool> InstructionUnSelected { get; } = new();

    /// <summary>It is being played, or was when the run failed.</summary>
    public bool IsHighlighted { get; private set; }

    /// <summary>The child is to fill it next.</summary>
    public bool IsHighlightBarShown
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            ShowHighlightBarLooks();
        }
    }

    /// <summary>The grid's column that belongs to it is lit.</summary>
    public bool IsGridHighlightShown
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            ShowGridHighlightLooks();
        }
    }

    /// <summary>The tile in the child's hand would fall into it.</summary>
    public bool IsTargeted
    {
        get;
        internal set
        {
            field = value;
            ShowFrame(animated: true);
            ShowSwelling();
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
            ShowSwelling();
        }
    }

    /// <summary>A run failed here. Lasts until the slot changes.</summary>
    public bool FailedOnInstruction { get; private set; }

    public void HighlightSlot(bool animated)
    {
        if (IsHighlighted)
            return;
        IsHighlighted = true;
        ShowFrame(animated);
        _tileLooks.SwellRing(true);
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
        _tileLooks.SwellRing(false);
        InstructionUnSelected.Raise(animated);
    }

    public void ShowHighlightBar() => IsHighlightBarShown = true;

    public void HideHighlightBar() => IsHighlightBarShown = false;

    public void ShowGridHighlightBar() => IsGridHighlightShown = true;

    public void HideGridHighlightBar() => IsGridHighlightShown = false;

    /// <summary>Marks it as the one that failed. If its tile is wrong, it calls for another one.</summary>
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

/// <summary>What a slot says by growing and shrinking.</summary>
public enum SlotPulse
{
    None,

    /// <summary>Here a tile can go.</summary>
    Hint,

    /// <summary>This tile is wrong.</summary>
    Error,
}
