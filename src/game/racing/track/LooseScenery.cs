using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A little heap of things on the road for the car to scatter, which suit the world of its track.</summary>
public sealed class LooseScenery : Component
{
    const float Radius = 0.4f;

    static readonly Vector3[] _places = [new(-0.4f, Radius, 0), new(0.4f, Radius, 0.5f), new(0.4f, Radius, -0.5f)];

    protected override void OnCreated()
    {
        var theme = Object.GetInParents<RacingTrackBuilder>()?.Theme ?? RaceTheme.Meadow;
        foreach (var (i, place) in _places.Index())
        {
            var look = ItemLooks.Loose(theme, i % 2);
            look.LocalPosition = -Vector3.UnitY * Radius;
            var thing = new SceneObject("Loose", place)
            {
                new SphereCollider { Radius = Radius },
                new PhysicsObject(),
                look,
            };
            Object.Add(thing.OnLayer(RaceLayers.Things));
        }
    }
}
