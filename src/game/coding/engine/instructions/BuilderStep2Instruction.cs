namespace Zorvane.Instructions;

public sealed class BuilderStep2Instruction() : BuildingInstruction(weight: 11);
