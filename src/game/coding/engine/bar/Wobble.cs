using System.Numerics;

namespace Zorvane.UI;

/// <summary>The shake that shows a refused tile or a failed slot.</summary>
static class Wobble
{
    const float Degrees = 8;

    /// <summary>Tilts an object from side to side, at 0.2 seconds for each of the swings, and ends upright.</summary>
    public static Sequence Shake(SceneObject target, int times)
    {
        var shake = target.World!.Tweens.Sequence(target);
        for (var i = 0; i <= times; i++)
        {
            var angles = new Vector3(0, 0, i == times ? 0 : (1 - i % 2 * 2) * Degrees);
            var motion = new Motion(i == 0 || i == times ? 0.1f : 0.2f, Ease.InOutQuad);
            shake.Then(() => target.TurnTo(angles, motion));
        }
        return shake;
    }
}
