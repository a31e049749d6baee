namespace Zorvane;

/// <summary>Moves a model back as it rises on the screen, so that it is drawn behind the models of lower rows.</summary>
public sealed class RowDepth : Component
{
    const float DepthPerHeight = 0.02f;

    protected override void OnLate()
    {
        // An actor that is growing from nothing has no world position to set.
        if (Object.WorldScale.Z > 0)
            Object.Position = Object.Position with { Z = Object.Position.Y * DepthPerHeight };
    }
}
