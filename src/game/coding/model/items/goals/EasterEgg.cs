using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>A hidden key that unlocks a bonus level.</summary>
public sealed partial class EasterEgg : Treasure
{
    /// <summary>Phase that the rocking motion advances per frame, in radians.</summary>
    const float RockStep = 0.02f;

    float _cosine = 1;
    float _sine;
    Collider? _collider;

    protected override void OnCreated()
    {
        _collider = Object.GetInChildren<Collider>(includeInactive: true);
        _burstVFX = FindEffect("EasterEgg/chest_burst");
        _sparkle = FindEffect("EasterEgg/twinkle_anim");
        SetVisibleChild(Object.Require("EasterEgg/key"));
    }

    protected override void Spin(ref Vector3 angles)
    {
        base.Spin(ref angles);
        _cosine -= RockStep * _sine;
        _sine += RockStep * _cosine;
        angles.Z = 30 * _sine - 90;
    }

    public void Collected()
    {
        // Actors count every contact with an egg, so prevent further ones.
        if (Collect(rise: 0) && _collider is not null)
            _collider.Enabled = false;
    }

    public override void Reset()
    {
        if (_collider is not null)
            _collider.Enabled = true;
        _burstVFX?.Stop();
        base.Reset();
    }
}
