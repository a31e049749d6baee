namespace Zorvane.Racing;

/// <summary>The parts of a vehicle's model that its behaviour moves or colours.</summary>
public sealed class VehicleLook : Component
{
    [NotAuthored]
    Material? _material;

    public SceneObject? WheelFrontLeft { get; set; }
    public SceneObject? WheelFrontRight { get; set; }
    public SceneObject? WheelBackLeft { get; set; }
    public SceneObject? WheelBackRight { get; set; }

    /// <summary>The parent for a driver from <see cref="DriverLooks"/>.</summary>
    public SceneObject Seat { get; set; } = null!;

    /// <summary>True for an opponent, which fades away instead of blocking the camera.</summary>
    public bool Fades { get; set; }

    /// <summary>The material of this vehicle and its driver alone, for setting "_FXColor" and "_EdgeColor".</summary>
    public Material Material =>
        _material ??= (Fades ? ToyLibrary.Current.FadingMaterial : ToyLibrary.Current.Material).Copy();

    /// <summary>Makes the toys in a tree take the vehicle's effect colours.</summary>
    public void ShareMaterialWith(SceneObject tree)
    {
        foreach (var part in tree.GetAllInChildren<LodMeshRenderer>(includeInactive: true))
            part.Material = Material;
    }

    protected override void OnCreated() => ShareMaterialWith(Object);
}
