using System.Numerics;

namespace Zorvane.Core.Items;

partial class FillLevel
{
    const float LampDistance = 0.23f;
    const float LampHeight = -0.38f;

    /// <summary>Scale of the lamps, enlarged so that they are easy to count.</summary>
    const float LampSize = 1.4f;

    /// <summary>
    /// Adds a row of lamps along the bottom of a tank, and appends their lights to <paramref name="lights"/>.
    /// </summary>
    public static void AddLamps(SceneObject tank, List<SceneObject> lights, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3((i - (count - 1) / 2f) * LampDistance, LampHeight, 0);
            var lamp = LevelArt.SpriteObject("lamp", "LampOff", at, LevelArt.ItemOrder + 1);
            var light = LevelArt.SpriteObject("light", "LampOn", at, LevelArt.ItemOrder + 2);
            lamp.LocalScale *= LampSize;
            light.LocalScale *= LampSize;
            tank.Add(lamp);
            lights.Add(light);
            tank.Add(light);
        }
    }
}
