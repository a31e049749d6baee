namespace Zorvane.Instructions;

/// <summary>Which heroes have icons of their own for some instructions.</summary>
public sealed class InstructionOverrideMap
{
    public List<InstructionOverride> Instructions = [];

    /// <summary>The name of the icon that shows an instruction.</summary>
    /// <param name="instruction">Its own name, which is also that of its usual icon.</param>
    /// <param name="character">The hero's template.</param>
    public string Override(string instruction, string character) =>
        Instructions
            .Find(row => row.InstructionToOverride == instruction && row.CharacterTemplateName.Contains(character))
            ?.OverrideInstruction
        ?? instruction;
}

/// <summary>One icon, and the heroes that have it.</summary>
public sealed class InstructionOverride
{
    public List<string> CharacterTemplateName = [];
    public string InstructionToOverride = "";
    public string OverrideInstruction = "";
}
