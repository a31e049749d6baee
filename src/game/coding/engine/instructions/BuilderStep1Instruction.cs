namespace Zorvane.Instructions;

public sealed class BuilderStep1Instruction() : BuildingInstruction(weight: 10);
