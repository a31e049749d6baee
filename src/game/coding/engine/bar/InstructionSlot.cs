using Zorvane.Core.Data;

namespace Zorvane.UI;

/// <summary>One slot of the program: the tile that lies in it, and the one that the level wants there.</summary>
public sealed partial class InstructionSlot : VelmoBehaviour
{
    /// <summary>What lies here, as a part of the program.</summary>
    public InstructionData GetInstruction() => new();

    public string GetHelpInstructionForSlot() => "";
}
