namespace Zorvane.Instructions;

public sealed class BuilderStep1Instruction() : BuildingInstruction(weight: 10, piece: "BuilderStep1");
