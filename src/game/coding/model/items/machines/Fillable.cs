namespace Zorvane.Core.Items;

/// <summary>
/// A tank that is filled by a zapper above it. Once zapped, it must be exactly full when a loop ends.
/// </summary>
public sealed partial class Fillable : PlayStateItem
{
    /// <summary>Number of fills that make the item full.</summary>
    public int FillLimit;

    /// <summary>Fill indicators: after n fills, the first n objects are active.</summary>
    public List<SceneObject> ObjectsToEnable = [];

    /// <summary>The material that shows the fill level.</summary>
    public Material? MaterialToAnimate;

    FillLevel _fill = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        MaterialToAnimate = FillLevel.OwnMaterial(Object, MaterialToAnimate);
        _fill = Object.GetOrAdd<FillLevel>();
        _fill.Setup(FillLimit, ObjectsToEnable, MaterialToAnimate);
        Reset();
    }

    /// <summary>Adds one fill. Called when a zap hits the tank.</summary>
    public void Fill() => _fill.Add();

    public override void Reset() => _fill.Reset();

    public override bool HasFailed() => _fill.IsWrong;
}
