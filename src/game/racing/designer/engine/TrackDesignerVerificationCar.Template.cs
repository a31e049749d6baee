using System.Numerics;

namespace Zorvane.Racing;

partial class TrackDesignerVerificationCar
{
    internal static SceneObject Template()
    {
        var car = new TrackDesignerVerificationCar
        {
            StartSFX = AssetBundleSFXData.Common(Sounds.TestCarHorn),
            EngineSFX = AssetBundleSFXData.Common(Sounds.GenericEngine),
            SuccessSFX = AssetBundleSFXData.Common(Sounds.zv_sting1),
            _exhaust = LevelEffects.Particles(
                new ParticleEffect
                {
                    Loop = true,
                    Rate = 16,
                    Speed = 0,
                    Shape = EmitterShape.Circle(0.08f),
                    Lifetime = 0.45f,
                    Size = new FloatRange(0.2f, 0.32f),
                    SizeOverLifetime = [0.5f, 1, 0.8f, 0],
                },
                "Puff",
                order: 1
            ),
        };
        car._exhaust.PlayOnEnable = false;
        var sprite = DesignerArt.Sprite("Sprite", "car", car.SortingOrderOffset).Bind(out car._spriteRenderer);
        // It trembles like a car whose engine is running.
        sprite.Add(new Swaying { Swell = new Vector2(0.02f, -0.025f), Seconds = 0.4f });
        var flash = DesignerArt.Sprite("Flash", "car_flash", order: 0).Bind(out car._flash);
        car._flash.Color = Color.White.WithAlpha(0);
        var finish = HeroEffects.Celebration().Bind(out car._finishEffect);
        finish.Require<SpriteAnimationVFX>().DeparentOnPlay = true;
        return new SceneObject("Car")
        {
            car,
            sprite,
            flash,
            // Effects are sized in cells.
            new SceneObject("Effects", scale: GridGeometry.TILE_WIDTH)
            {
                new SceneObject("Exhaust", at: new(-0.4f, 0, 0.2f)) { car._exhaust },
                HeroEffects.Impact().Bind(out car._crashEffect),
                finish,
            },
        };
    }
}
