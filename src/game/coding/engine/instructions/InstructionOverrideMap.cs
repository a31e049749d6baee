namespace Zorvane.Instructions;

/// <summary>Lists the instruction icons that are replaced for particular heroes.</summary>
public sealed class InstructionOverrideMap
{
    public List<InstructionOverride> Instructions = [];

    /// <summary>Returns the name of the icon that shows an instruction for a hero.</summary>
    /// <param name="instruction">The instruction's name, which is also the name of its default icon.</param>
    /// <param name="character">The name of the hero's template.</param>
    public string Override(string instruction, string character) =>
        Instructions
            .Find(row => row.InstructionToOverride == instruction && row.CharacterTemplateName.Contains(character))
            ?.OverrideInstruction
        ?? instruction;
}

/// <summary>A replacement icon for one instruction, and the heroes that use it.</summary>
public sealed class InstructionOverride
{
    public List<string> CharacterTemplateName = [];
    public string InstructionToOverride = "";
    public string OverrideInstruction = "";
}
