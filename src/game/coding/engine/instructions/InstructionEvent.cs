namespace Zorvane.Instructions;

/// <summary>An event whose arguments are the instruction that changed and whether to animate the change.</summary>
public sealed class InstructionEvent : Signal<IInstruction, bool>;
