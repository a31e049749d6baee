namespace Zorvane.Instructions;

public sealed class BuilderStep4Instruction() : BuildingInstruction(weight: 12);
