using Zorvane.Core.Actors;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>What instructions are called by the people who write levels. In capitals the child has to find them.</summary>
public static class LevelWords
{
    static readonly Dictionary<string, string> _all = InstructionManifest
        .AllInstructions.Except([InstructionManifest.DefaultInstruction, InstructionManifest.LoopEndInstruction])
        .ToDictionary(WordFor);

    /// <summary>Short ones for what is used often; all others go by their own names.</summary>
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

    /// <summary>The instruction's name, and how often it is played: "x3" ends a loop of three.</summary>
    public static (string Instruction, int Count)? Read(string word)
    {
        word = word.ToLowerInvariant();
        if (word.StartsWith('x') && int.TryParse(word[1..], out var count))
            return (InstructionManifest.LoopEndInstruction, count);
        return _all.TryGetValue(word, out var instruction) ? (instruction, 1) : null;
    }

    public static string Write(string instruction, int count) =>
        instruction == InstructionManifest.LoopEndInstruction ? $"x{count}" : WordFor(instruction);

    /// <summary>Those that a hero on foot understands.</summary>
    public static string List =>
        string.Join(", ", _all.Where(static word => IsForHeroes(word.Value)).Select(static word => word.Key))
        + ", x2, x3 ...";

    static bool IsForHeroes(string instruction) =>
        InstructionManifest.Attach(instruction, new SceneObject())!.CheckIfImplementedByActor(typeof(CharacterActor));
}
