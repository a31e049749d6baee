namespace Zorvane.Core.Items;

/// <summary>A tank that zappers above it fill. When a loop ends it must be exactly full, if anything is in it.</summary>
public sealed partial class Fillable : PlayStateItem
{
    /// <summary>Fills needed.</summary>
    public int FillLimit;

    /// <summary>Each shows while more fills are in than stand before it in the list.</summary>
    public List<SceneObject> ObjectsToEnable = [];

    /// <summary>Shows how full it is.</summary>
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

    /// <summary>A zap has hit it.</summary>
    public void Fill() => _fill.Add();

    public override void Reset() => _fill.Reset();

    public override bool HasFailed() => _fill.IsWrong;
}
