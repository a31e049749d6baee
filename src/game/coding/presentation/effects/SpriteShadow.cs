using System.Numerics;

namespace Zorvane;

/// <summary>A shadow sprite that stays on the ground under its parent and fades as the parent rises.</summary>
public sealed class SpriteShadow : Component
{
    /// <summary>Height at which the shadow has faded out completely, in the parent's local units.</summary>
    public float FadeOutDistance = 1;

    readonly List<Hit> _hits = [];
    SpriteRenderer _sprite = null!;
    float _alpha;
    float _thickness;

    protected override void OnCreated()
    {
        _sprite = Object.Require<SpriteRenderer>();
        _alpha = _sprite.Color.A;
        _thickness = Object.LocalScale.Y;
    }

    protected override void OnLate()
    {
        var parent = Object.Parent!;
        var reach = FadeOutDistance * parent.WorldScale.Y;
        var ground = FindGround(parent.Position, reach);
        var height = parent.Position.Y - ground ?? reach;
        Object.Position = parent.Position with { Y = parent.Position.Y - height };
        // The ground is seen from the side, so a giant's shadow is wider but no thicker.
        Object.LocalScale = Object.LocalScale with
        {
            Y = _thickness / MathF.Max(1, parent.WorldScale.Y),
        };
        _sprite.Color = _sprite.Color.WithAlpha(_alpha * Math.Clamp(1 - height / reach, 0, 1));
    }

    /// <summary>
    /// Returns the y of the first non-trigger collider under a position, or null if none is in reach.
    /// </summary>
    float? FindGround(Vector3 position, float reach)
    {
        // Start a little higher, because a ray doesn't hit the collider that it starts on.
        World.Physics.Raycast(position with { Y = position.Y + 1 }, -Vector3.UnitY, _hits, reach);
        foreach (var hit in _hits)
            if (!hit.Collider.IsTrigger)
                return hit.Point.Y;
        return null;
    }
}
