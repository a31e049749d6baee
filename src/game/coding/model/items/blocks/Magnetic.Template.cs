namespace Zorvane.Core.Items;

partial class Magnetic
{
    internal static SceneObject Template()
    {
        var waves = LevelArt.Picture(
            "waves",
            "MagnetWaves",
            order: LevelArt.Things - 1,
            material: new Material { Shader = LevelArt.Shader("clip") }
        );
        var rail = new LineRenderer
        {
            Width = 14,
            Color = Color.Hex("#2B1E4A").WithAlpha(0.3f),
            SortingOrder = LevelArt.Things - 2,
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
            LevelArt.Picture("block", "MagnetBlock", order: LevelArt.Things),
            waves,
            new SceneObject("rail") { rail },
        };
    }
}
