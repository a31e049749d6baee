namespace Zorvane.Racing;

/// <summary>The layers of a race's colliders, and which of them meet.</summary>
public static class RaceLayers
{
    /// <summary>The default layer, which holds nothing but walls.</summary>
    public const int Walls = 0;

    /// <summary>Loose scenery that has been knocked away.</summary>
    public const int Debris = Physics.IgnoredLayer;

    /// <summary>A crossroad's gates that are shut to a car whose path runs along x.</summary>
    public const int GateX = 16;

    /// <summary>A crossroad's gates that are shut to a car whose path runs along z.</summary>
    public const int GateZ = 17;

    /// <summary>The ground and the slabs of raised pieces. Ground rays see only this layer.</summary>
    public const int Road = 18;

    /// <summary>The cars' spheres.</summary>
    public const int RacingVehicle = 19;

    /// <summary>The trigger around the player's car.</summary>
    public const int CarBody = 20;

    /// <summary>The player's pick-up area.</summary>
    public const int PickUp = 21;

    /// <summary>Stars and objectives.</summary>
    public const int Collectables = 22;

    /// <summary>Obstacles, pads and resting loose scenery.</summary>
    public const int Things = 23;

    /// <summary>The triggers of the finish line and of crossroads, which are in no item's way.</summary>
    public const int Markers = 24;

    /// <summary>The volume in which a power-up looks for opponents.</summary>
    public const int Strike = 25;

    /// <summary>What the effect camera draws over the chase view. It has no colliders.</summary>
    public const int ScreenEffects = 26;

    /// <summary>The layers of everything that can be in an item's way.</summary>
    public const uint Crowding = 1u << Walls | 1u << Collectables | 1u << Things;

    public static uint Mask(int layer) => 1u << layer;

    /// <summary>Returns the layers that a layer meets. A car's sphere also meets the gates that are shut to it.</summary>
    public static uint MetBy(int layer) =>
        layer switch
        {
            Walls or Road => Mask(RacingVehicle) | Mask(Debris),
            Debris => Mask(Walls) | Mask(Road) | Mask(CarBody),
            GateX or GateZ or Strike => Mask(RacingVehicle),
            RacingVehicle => Mask(Walls) | Mask(Road) | Mask(RacingVehicle) | Mask(CarBody) | Mask(Strike),
            CarBody => Mask(Things) | Mask(Markers) | Mask(Debris) | Mask(RacingVehicle),
            PickUp => Mask(Collectables),
            Collectables => Mask(PickUp),
            Things or Markers => Mask(CarBody),
            _ => throw new ArgumentOutOfRangeException(nameof(layer), layer, "Not a layer of the race."),
        };

    /// <summary>Moves an object to a layer, and lets its collider meet what that layer meets.</summary>
    public static SceneObject OnLayer(this SceneObject target, int layer)
    {
        target.Layer = layer;
        target.Require<Collider>().ContactLayers = MetBy(layer);
        return target;
    }
}
