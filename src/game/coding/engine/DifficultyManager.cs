namespace Zorvane;

/// <summary>Watches how hard the levels are for a child.</summary>
public sealed class DifficultyManager : AbstractService
{
    public override void Setup() { }
}
