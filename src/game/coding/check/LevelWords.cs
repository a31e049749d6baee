using System.Globalization;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>
/// The words for instructions in level map files. A word in capitals marks an open slot, which the player has to fill.
/// </summary>
public static class LevelWords
{
    static readonly Dictionary<string, string> _all = InstructionManifest
        .AllInstructions.Except([InstructionManifest.DefaultInstruction, InstructionManifest.LoopEndInstruction])
        .ToDictionary(WordFor);

    /// <summary>
    /// Returns a short word for a common instruction, otherwise its lower-case name without "Instruction".
    /// </summary>
    static string WordFor(string instruction) =>
        instruction switch
        {
            InstructionManifest.ForwardInstruction => "go",
            InstructionManifest.SuperJumpInstruction => "leap",
            InstructionManifest.AttackInstruction => "hit",
            InstructionManifest.ZappingInstruction => "zap",
            InstructionManifest.MovePlatformUpInstruction => "lift",
            InstructionManifest.MovePlatformDownInstruction => "sink",
            InstructionManifest.LoopStartInstruction => "loop",
            InstructionManifest.DropCakeInstruction => "cake",
            InstructionManifest.IceCakeInstruction => "icing",
            InstructionManifest.DecorateCakeInstruction => "decor",
            InstructionManifest.AddCandlesInstruction => "candle",
            _ => instruction.Replace("Instruction", "").Replace("BuilderStep", "part").ToLowerInvariant(),
        };

    /// <summary>
    /// Returns the instruction and count that a word stands for, or null if it is unknown. "x3" is the end of a loop
    /// with three passes.
    /// </summary>
    public static (string Instruction, int Count)? Parse(string word)
    {
        word = word.ToLowerInvariant();
        if (word.StartsWith('x') && int.TryParse(word[1..], CultureInfo.InvariantCulture, out var count))
            return (InstructionManifest.LoopEndInstruction, count);
        return _all.TryGetValue(word, out var instruction) ? (instruction, 1) : null;
    }

    public static string Format(string instruction, int count) =>
        instruction == InstructionManifest.LoopEndInstruction ? $"x{count}" : WordFor(instruction);

    /// <summary>All words, as a list for error messages.</summary>
    public static string WordList => string.Join(", ", _all.Keys.Order(StringComparer.Ordinal)) + ", x2, x3 ...";
}
