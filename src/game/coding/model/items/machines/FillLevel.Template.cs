using System.Numerics;

namespace Zorvane.Core.Items;

partial class FillLevel
{
    /// <summary>Lamp positions for one to four lamps, in cells: like the pips of a die, and clear of a hero below.</summary>
    static readonly Vector2[][] _lampPositions =
    [
        [new(0, 0)],
        [new(-0.18f, 0), new(0.18f, 0)],
        [new(-0.18f, -0.14f), new(0.18f, -0.14f), new(0, 0.17f)],
        [new(-0.175f, -0.16f), new(0.175f, -0.16f), new(-0.175f, 0.19f), new(0.175f, 0.19f)],
    ];

    /// <summary>
    /// Adds lamps to the front of a tank, and appends their lights to <paramref name="lights"/>.
    /// </summary>
    public static void AddLamps(SceneObject tank, List<SceneObject> lights, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3(_lampPositions[count - 1][i], 0);
            var lamp = LevelArt.SpriteObject("lamp", "LampOff", at, LevelArt.ItemOrder + 1);
            var light = LevelArt.SpriteObject("light", "LampOn", at, LevelArt.ItemOrder + 2);
            tank.Add(lamp);
            lights.Add(light);
            tank.Add(light);
        }
    }
}
