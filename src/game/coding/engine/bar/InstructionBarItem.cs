namespace Zorvane.UI;

/// <summary>A tile of the palette. There is always another one below it.</summary>
public sealed partial class InstructionBarItem : VelmoBehaviour
{
    string _instruction = "";

    /// <summary>How often the loop runs that ends with this tile; 0 for all others.</summary>
    public int RepetitionNumber { get; private set; }

    /// <summary>The child can take it.</summary>
    [NotAuthored]
    public bool InteractionEnabled { get; set; } = true;

    /// <summary>It looks as if the child could take it.</summary>
    [NotAuthored]
    public bool IsVisuallyActive { get; set; } = true;

    public void Setup(string instruction, int repetitionNumber) =>
        (_instruction, RepetitionNumber) = (instruction, repetitionNumber);

    public string GetInstruction() => _instruction;
}
