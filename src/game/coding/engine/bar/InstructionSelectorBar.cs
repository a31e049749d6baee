namespace Zorvane.UI;

/// <summary>The palette: one item for each instruction that the child can take.</summary>
public sealed partial class InstructionSelectorBar : Component
{
    /// <summary>Set by the engine.</summary>
    public InstructionBar InstructionBar = null!;

    public InstructionSelectorEvent OnInstructionAdded { get; } = new();
    public InstructionSelectorEvent OnInstructionSelected { get; } = new();
    public Signal AmountOfItemsChanged { get; } = new();

    public void Setup() { }

    public void ClearInstructions() { }

    public void AddInstruction(string instruction) { }

    /// <summary>For ends of loops, of which there is one for each count.</summary>
    public void AddInstructionWithMetaData(string instruction, int repetitionCount) { }

    public List<string> GetAllAvailableInstructions() => [];

    public void ClearSelectedInstruction() { }

    /// <param name="visuallyActive">They also look as if they could be taken.</param>
    public void EnableInteraction(bool visuallyActive) { }

    /// <param name="visuallyActive">They go on looking as if they could be taken.</param>
    public void DisableInteraction(bool visuallyActive) { }
}

/// <summary>Carries the name of an instruction.</summary>
public sealed class InstructionSelectorEvent : Signal<string>;
