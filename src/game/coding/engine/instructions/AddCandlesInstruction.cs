namespace Zorvane.Instructions;

public sealed class AddCandlesInstruction() : BuildingInstruction(weight: 7);
