using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// The lamps of the <see cref="Zapper"/> on the same object: one for each zap that it should give. Each zap lights the
/// next. They only show the count; the hero's display judges it.
/// </summary>
public sealed class ZapLamps : PlayStateItem
{
    public List<SceneObject> Lights = [];

    FillLevel _count = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _count = Object.GetOrAdd<FillLevel>();
        _count.Setup(Lights.Count, Lights, material: null);
        Object.Require<Zapper>().OnZap.Add(_count.Add);
        Reset();
    }

    public override void Reset() => _count.Reset();
}
