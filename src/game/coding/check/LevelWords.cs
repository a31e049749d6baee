using System.Globalization;
using Zorvane.Core.Actors;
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
            _ => instruction.Replace("Instruction", "").ToLowerInvariant(),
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

    /// <summary>The words for all instructions that a walking hero can perform, as a list for error messages.</summary>
    public static string HeroWordList =>
        string.Join(", ", _all.Where(static word => IsForHeroes(word.Value)).Select(static word => word.Key))
        + ", x2, x3 ...";

    static bool IsForHeroes(string instruction) =>
        InstructionManifest.Attach(instruction, new SceneObject())!.CheckIfImplementedByActor(typeof(CharacterActor));
}
