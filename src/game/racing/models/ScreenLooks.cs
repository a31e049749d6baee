using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Creates the effect camera, and the particles that fill the view.</summary>
public static class ScreenLooks
{
    /// <summary>Particles that start behind the camera, and come to rest about one unit in front of it.</summary>
    static readonly ParticleEffect _onTheLens = new()
    {
        LocalSpace = true,
        Shape = EmitterShape.Box(1, 1),
        Speed = 0,
        Velocity = new Vector3(0, 0, 16.5f),
        Drag = 0.999f,
        Rotation = new FloatRange(-40, 40),
    };

    /// <summary>Creates the camera that draws over the chase view and its splatter. It stands far below the track.</summary>
    public static SceneObject EffectCamera() =>
        new("FXCamera", new Vector3(0, -200, 0), tag: nameof(AttachToCamera.AttachCameraType.FXCamera))
        {
            new Camera
            {
                Order = 1,
                Orthographic = false,
                Far = 20,
                ClearMode = ClearMode.Depth,
                LayerMask = RaceLayers.Mask(RaceLayers.ScreenEffects),
            },
            new ScreenFXManager(),
            new SplatterCameraImageEffect { ScreenColor = Paint.Clay.Base },
        };

    /// <summary>Lets the effect camera see a tree, and returns it.</summary>
    public static SceneObject ForEffectCamera(this SceneObject tree)
    {
        tree.Layer = RaceLayers.ScreenEffects;
        foreach (var child in tree.Children)
            child.ForEffectCamera();
        return tree;
    }

    /// <summary>Creates clouds that leave gaps, so that the road is never quite hidden.</summary>
    public static SceneObject Smoke()
    {
        var effect = _onTheLens with
        {
            Rate = 13,
            Bursts = [new Burst(0, 9)],
            Lifetime = new FloatRange(1.1f, 1.5f),
            Size = new FloatRange(0.35f, 0.6f),
            Spin = new FloatRange(-25, 25),
            Acceleration = new Vector3(0, 0.5f, 0),
            Colors = [Color.White, Paint.Lilac.Light, Paint.Stone.Light],
            SizeOverLifetime = [0, 0.8f, 1, 1.05f, 1.05f, 0.9f, 0],
        };
        return Toy.Particles("ScreenFX", "Smoke", effect, plays: false).With(new SmokeScreenVFX());
    }

    public static SceneObject Moths()
    {
        var effect = _onTheLens with
        {
            Rate = 15,
            Bursts = [new Burst(0, 8)],
            Lifetime = new FloatRange(1, 1.5f),
            Size = new FloatRange(0.16f, 0.36f),
            Spin = new FloatRange(-50, 50),
            Tumble = new FloatRange(500, 800),
            Acceleration = new Vector3(0.4f, 1.2f, 0),
            SizeOverLifetime = [0, 0.9f, 1, 1, 1, 1, 0],
        };
        return Toy.Particles("ScreenFX", "Moth", effect, plays: false)
            .With(new SmokeScreenVFX { ScreenCamera = AttachToCamera.AttachCameraType.FXCamera })
            .ForEffectCamera();
    }

    /// <summary>Creates the soap bubbles of a clean screen.</summary>
    public static SceneObject Bubbles()
    {
        var effect = _onTheLens with
        {
            Rate = 50,
            Lifetime = new FloatRange(0.7f, 1),
            Size = new FloatRange(0.06f, 0.2f),
            Acceleration = new Vector3(0, 1.6f, 0),
            SizeOverLifetime = [0, 0.7f, 1, 1, 1, 1.1f],
        };
        return Toy.Particles("Sparkles", "Bubble", effect, plays: false).With(new ScreenSpaceParticleSystem());
    }

    /// <summary>Creates sparks that fly on ahead of a boosted car.</summary>
    public static SceneObject Rush()
    {
        var effect = _onTheLens with
        {
            Rate = 45,
            Drag = 0.9f,
            Velocity = new Vector3(0, 0, 9),
            Lifetime = 0.6f,
            Size = new FloatRange(0.05f, 0.12f),
            Colors = [Paint.Sun.Base, Paint.Sun.Light, Color.White],
            SizeOverLifetime = [0, 1, 1, 0],
        };
        return Toy.Particles("Rush", "Twinkle", effect, plays: false).With(new ScreenSpaceParticleSystem());
    }
}
