using System.Reflection;

namespace Zorvane.Instructions;

/// <summary>The names of all instructions. Each equals the name of a class in this namespace.</summary>
public static class InstructionManifest
{
    public const string AddCandlesInstruction = nameof(AddCandlesInstruction);
    public const string AttackInstruction = nameof(AttackInstruction);
    public const string BuilderStep1Instruction = nameof(BuilderStep1Instruction);
    public const string BuilderStep2Instruction = nameof(BuilderStep2Instruction);
    public const string BuilderStep3Instruction = nameof(BuilderStep3Instruction);
    public const string BuilderStep4Instruction = nameof(BuilderStep4Instruction);
    public const string CloneInstruction = nameof(CloneInstruction);
    public const string DecorateCakeInstruction = nameof(DecorateCakeInstruction);
    public const string DefaultInstruction = nameof(DefaultInstruction);
    public const string DownInstruction = nameof(DownInstruction);
    public const string DropCakeInstruction = nameof(DropCakeInstruction);
    public const string ForwardInstruction = nameof(ForwardInstruction);
    public const string GrowInstruction = nameof(GrowInstruction);
    public const string IceCakeInstruction = nameof(IceCakeInstruction);
    public const string JumpInstruction = nameof(JumpInstruction);
    public const string LoopEndInstruction = nameof(LoopEndInstruction);
    public const string LoopStartInstruction = nameof(LoopStartInstruction);
    public const string MovePlatformDownInstruction = nameof(MovePlatformDownInstruction);
    public const string MovePlatformUpInstruction = nameof(MovePlatformUpInstruction);
    public const string ShrinkInstruction = nameof(ShrinkInstruction);
    public const string SuperJumpInstruction = nameof(SuperJumpInstruction);
    public const string UpInstruction = nameof(UpInstruction);
    public const string WaitInstruction = nameof(WaitInstruction);
    public const string ZappingInstruction = nameof(ZappingInstruction);

    public static readonly IReadOnlyList<string> AllInstructions =
    [
        AddCandlesInstruction,
        AttackInstruction,
        BuilderStep1Instruction,
        BuilderStep2Instruction,
        BuilderStep3Instruction,
        BuilderStep4Instruction,
        CloneInstruction,
        DecorateCakeInstruction,
        DefaultInstruction,
        DownInstruction,
        DropCakeInstruction,
        ForwardInstruction,
        GrowInstruction,
        IceCakeInstruction,
        JumpInstruction,
        LoopEndInstruction,
        LoopStartInstruction,
        MovePlatformDownInstruction,
        MovePlatformUpInstruction,
        ShrinkInstruction,
        SuperJumpInstruction,
        UpInstruction,
        WaitInstruction,
        ZappingInstruction,
    ];

    static readonly Dictionary<string, Type> _kinds = AllInstructions
        .Select(static name => Assembly.GetExecutingAssembly().GetType($"{typeof(IInstruction).Namespace}.{name}"))
        .OfType<Type>()
        .ToDictionary(static type => type.Name);

    /// <summary>Creates the named instruction as a component of an object. Returns null for an unknown name.</summary>
    public static IInstruction? Attach(string name, SceneObject to)
    {
        if (!_kinds.TryGetValue(name, out var kind))
            return null;
        var instance = (Component)Activator.CreateInstance(kind)!;
        to.Add(instance);
        return (IInstruction)instance;
    }
}
