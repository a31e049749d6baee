using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// A trigger on one arm of a crossroad. It shuts the doors beside the player's way as the car enters, and the trigger
/// opposite opens them as it leaves. The doors are only pictures: what holds a car are the crossroad's gates.
/// </summary>
public sealed class RacingGameCrossroads : Component, IContact
{
    /// <summary>As early as possible, but out of reach of a car on a road that merely passes the crossroad.</summary>
    const float DistanceFromCenter = 6;

    static readonly string[] _sideNames = ["Left", "Up", "Right", "Down"];

    /// <summary>The road markings that are removed when the car enters.</summary>
    public List<SceneObject> EntryWays = [];

    /// <summary>The doors of the two arms across this trigger's way.</summary>
    public List<SceneObject> SideDoors = [];

    /// <summary>The object that grows out of the road when the side doors shut.</summary>
    public SceneObject WallToShow = null!;
    public SceneObject OppositeWallToShow = null!;

    /// <summary>The doors of the two arms along this trigger's way.</summary>
    public List<SceneObject> WallsToHide = [];

    bool _entered;

    /// <summary>Adds the four triggers to the look of a crossroad.</summary>
    internal static void AddTo(SceneObject look)
    {
        var doors = Array.ConvertAll(_sideNames, side => look.Require("Door" + side));
        SceneObject[] pairs = [new("DoorsX") { doors[0], doors[2] }, new("DoorsZ") { doors[1], doors[3] }];
        look.Add(pairs[0]);
        look.Add(pairs[1]);
        for (var side = 0; side < _sideNames.Length; side++)
        {
            var (along, across) = (pairs[side % 2], pairs[1 - side % 2]);
            var arm = PieceColliders.Towards(side);
            var trigger = new SceneObject("Trigger" + _sideNames[side], arm * DistanceFromCenter)
            {
                new BoxCollider { IsTrigger = true, Size = new(2 * RoadShape.HalfWidth, 12, 0.5f) },
                new RacingGameCrossroads
                {
                    EntryWays = [look.Require("Entry" + _sideNames[side])],
                    SideDoors = [.. across.Children],
                    WallToShow = across,
                    OppositeWallToShow = along,
                    WallsToHide = [.. along.Children],
                },
            };
            trigger.LocalRotation = Space.LookRotation(arm);
            look.Add(trigger.OnLayer(RaceLayers.Markers));
        }
    }

    protected override void OnCreated() => SetActive([WallToShow, .. SideDoors], false);

    public void OnContactEntered(Collider other)
    {
        if (_entered || BaseRacingGameVehicle.Of(other) is not { PlayerControllable: true })
            return;
        _entered = true;
        SetActive(EntryWays, false);
        if (SideDoors[0].Active)
        {
            SetActive([WallToShow, OppositeWallToShow, .. SideDoors], false);
            return;
        }
        SetActive([WallToShow, .. SideDoors], true);
        World.Tweens.Stop(WallToShow, complete: true);
        var scale = WallToShow.LocalScale;
        WallToShow.LocalScale = scale * new Vector3(1, 0, 1);
        WallToShow.ScaleTo(scale, new Motion(0.3f, Ease.InOutQuad));
        SetActive(WallsToHide, false);
    }

    static void SetActive(List<SceneObject> objects, bool active)
    {
        foreach (var target in objects)
            target.Active = active;
    }
}
