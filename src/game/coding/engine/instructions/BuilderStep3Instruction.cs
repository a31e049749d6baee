namespace Zorvane.Instructions;

public sealed class BuilderStep3Instruction() : BuildingInstruction(weight: 8);
