using System.Numerics;

namespace Zorvane.UI;

/// <summary>How tiles and slots say no.</summary>
static class Wobble
{
    const float Degrees = 8;

    /// <summary>Shakes it to one side and the other, so often; that takes 0.2 seconds each time. It ends upright.</summary>
    public static Sequence Shake(SceneObject thing, int times)
    {
        var shake = thing.World!.Tweens.Sequence(thing);
        for (var i = 0; i <= times; i++)
        {
            var angles = new Vector3(0, 0, i == times ? 0 : (1 - i % 2 * 2) * Degrees);
            var motion = new Motion(i == 0 || i == times ? 0.1f : 0.2f, Ease.InOutQuad);
            shake.Then(() => thing.TurnTo(angles, motion));
        }
        return shake;
    }
}
