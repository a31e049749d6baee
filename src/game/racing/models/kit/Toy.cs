using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Creates the objects that show models.</summary>
public static class Toy
{
    /// <summary>Creates an object that shows a model.</summary>
    /// <param name="model">The key of the mesh cache: a static method, or a lambda that captures nothing.</param>
    public static SceneObject Part(
        string name,
        Action<Pen> model,
        ToyRole role,
        Vector3 at = default,
        RaceTheme theme = default
    )
    {
        var (tolerance, screenTolerance) = role switch
        {
            ToyRole.Vehicle => (0.0025f, 1 / 800f),
            ToyRole.Item => (0.005f, 1 / 650f),
            ToyRole.Road => (0.005f, 1 / 450f),
            ToyRole.Scenery => (0.015f, 1 / 420f),
            _ => (0.1f, 1 / 600f),
        };
        var library = ToyLibrary.Current;
        return new SceneObject(name, at)
        {
            new LodMeshRenderer
            {
                Mesh = library.Mesh(model, theme, tolerance),
                ScreenTolerance = screenTolerance,
                // Far-away scenery would lose whole trees, but a road keeps its shape.
                CoarseningDistance = role == ToyRole.Road ? 15 : float.PositiveInfinity,
                Material = role == ToyRole.Sky ? library.SkyMaterial : library.Material,
                SortingOrder = (int)role,
            },
        };
    }

    /// <summary>Creates a soft round glow that faces the camera.</summary>
    public static SceneObject Glow(Paint paint, float size, Vector3 at = default, float alpha = 0.7f) =>
        new("Glow", at)
        {
            new Halo
            {
                Sprite = ToyLibrary.Current.Sprite("Halo"),
                Size = size,
                Color = paint.Base.WithAlpha(alpha),
                SortingOrder = (int)ToyRole.Effect,
            },
        };

    /// <summary>Creates an elliptical shadow, by its half extents, on the road below its object.</summary>
    public static SceneObject Shadow(float x, float z, Vector3 at = default) =>
        new("Shadow", at)
        {
            new RoadShadow
            {
                Radii = new Vector2(x, z),
                Sprite = ToyLibrary.Current.Sprite("Dot"),
                Material = ToyLibrary.Current.ShadowMaterial,
                SortingOrder = (int)ToyRole.Shadow,
            },
        };

    /// <summary>Creates an emitter of a sprite of the bundle "toys".</summary>
    public static SceneObject Particles(
        string name,
        string sprite,
        ParticleEffect effect,
        Vector3 at = default,
        bool plays = true
    ) =>
        new(name, at)
        {
            new ParticleEmitter
            {
                Effect = effect,
                Sprites = [ToyLibrary.Current.Sprite(sprite)],
                PlayOnEnable = plays,
                SortingOrder = (int)ToyRole.Effect,
            },
        };

    /// <summary>Adds a component and returns the object.</summary>
    public static SceneObject With(this SceneObject part, Component component)
    {
        part.Add(component);
        return part;
    }

    /// <summary>Adds children and returns the object.</summary>
    public static SceneObject With(this SceneObject part, params SceneObject[] children)
    {
        foreach (var child in children)
            part.Add(child);
        return part;
    }

    /// <summary>Sets the local angles and returns the object.</summary>
    public static SceneObject Rotated(this SceneObject part, float x, float y, float z)
    {
        part.LocalAngles = new Vector3(x, y, z);
        return part;
    }

    /// <summary>Sets an even local scale and returns the object. Uneven scales distort the lighting.</summary>
    public static SceneObject Scaled(this SceneObject part, float scale)
    {
        part.LocalScale = new Vector3(scale);
        return part;
    }
}

/// <summary>
/// What a part is, which decides its detail and is its sorting order. Opaque roles that hide the most come first, so
/// that few pixels are shaded twice; blended ones come last.
/// </summary>
public enum ToyRole
{
    Vehicle,
    Item,
    Road,
    Scenery,
    Landscape,
    Sky,
    Shadow,
    Effect,
}
