namespace Zorvane.Core.Items;

partial class Magnetic
{
    internal static SceneObject Template()
    {
        var waves = LevelArt.SpriteObject(
            "waves",
            "MagnetWaves",
            order: LevelArt.ItemOrder - 1,
            material: new Material { Shader = LevelArt.Shader("clip") }
        );
        var rail = new LineRenderer
        {
            Width = 14,
            Color = Color.Hex("#2B1E4A").WithAlpha(0.3f),
            SortingOrder = LevelArt.ItemOrder - 2,
        };
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang3 } },
            new Magnetic
            {
                MagneticEffectTarget = waves,
                Rail = rail,
                BaseSFX = { Sounds.SndMagnet1 },
            },
            new Actors.TimeRewinder(),
            LevelArt.SpriteObject("block", "MagnetBlock", order: LevelArt.ItemOrder),
            waves,
            new SceneObject("rail") { rail },
        };
    }
}
