using System.Numerics;

namespace Zorvane;

/// <summary>The shadow of its parent: it stays on the ground below it, and fades the farther away that is.</summary>
public sealed class SpriteShadow : Component
{
    /// <summary>In the parent's units.</summary>
    public float FadeOutDistance = 1;

    readonly List<Hit> _below = [];
    SpriteRenderer _sprite = null!;
    float _alpha;

    protected override void OnCreated()
    {
        _sprite = Object.Get<SpriteRenderer>()!;
        _alpha = _sprite.Color.A;
    }

    protected override void OnLate()
    {
        var parent = Object.Parent!;
        var reach = FadeOutDistance * parent.WorldScale.Y;
        var ground = FindGround(parent.Position, reach);
        var height = parent.Position.Y - ground ?? reach;
        Object.Position = parent.Position with { Y = parent.Position.Y - height };
        _sprite.Color = _sprite.Color.WithAlpha(_alpha * Math.Clamp(1 - height / reach, 0, 1));
    }

    /// <summary>The height of the first solid thing below a place.</summary>
    float? FindGround(Vector3 place, float reach)
    {
        // From a little above, as a ray doesn't meet what it begins on.
        World.Physics.Ray(place with { Y = place.Y + 1 }, -Vector3.UnitY, _below, reach);
        foreach (var hit in _below)
            if (!hit.Collider.IsTrigger)
                return hit.Point.Y;
        return null;
    }
}
