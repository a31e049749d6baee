namespace Zorvane.Instructions;

/// <summary>An instruction has changed; the flag says whether the change is to be seen.</summary>
public sealed class InstructionEvent : Signal<IInstruction, bool>;
