using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

/// <summary>Pales the model of an actor that turns out to be a clone, so that the hero can be told from it.</summary>
public sealed class CloneLook : Component
{
    public SceneObject Model = null!;

    protected override void OnCreated() => Object.Require<VehicleActor>().OnVehicleSpawnedFromClone.Add(Pale);

    void Pale(Vector3 target, int steps, Action? next)
    {
        var material = new Material { Shader = LevelArt.Shader("clone") };
        foreach (var drawable in Model.GetAllInChildren<Drawable>(includeInactive: true))
            drawable.Material = material;
    }
}
