using System.Collections.Concurrent;

namespace Zorvane.Racing;

/// <summary>A world's toy meshes, each made once, and the materials and sprites that toys share.</summary>
sealed class ToyLibrary
{
    const int DetailLevels = 7;

    readonly PermanentBundle _bundle = new("toys");
    readonly ConcurrentDictionary<(Action<Pen> Model, RaceTheme Theme), LodMesh> _meshes = [];
    readonly Atlas _atlas;

    public ToyLibrary()
    {
        var shader = _bundle.Load<Shader>("toy");
        _atlas = _bundle.Load<Atlas>("effects_2x");
        Material = Opaque(shader);
        // A shader that discards fragments loses the early depth test, so only opponents use this variant.
        FadingMaterial = Opaque(new Shader("toy (fading)", "#define FADES\n" + shader.Fragment, shader.Vertex));
        SkyMaterial = Opaque(shader);
        SkyMaterial.Set(Haze.ColorProperty, Color.Clear);
    }

    public static ToyLibrary Current => World.Current.Singleton<ToyLibrary>();

    public Material Material { get; }

    /// <summary>The material of opponents, which fade when "_FadePosition" comes close to the camera.</summary>
    public Material FadingMaterial { get; }

    /// <summary>The material of what stands in the sky, clear of the haze.</summary>
    public Material SkyMaterial { get; }

    /// <summary>Multiplies the ground, so that one shadow colour suits sand, planks and snow.</summary>
    public Material ShadowMaterial { get; } = new() { Blending = Blending.Multiply };

    public static Material Opaque(Shader shader) =>
        new()
        {
            Shader = shader,
            DepthTest = true,
            CullBackFaces = true,
            Blending = Blending.Replace,
        };

    public Shader Shader(string name) => _bundle.Load<Shader>(name);

    public Sprite Sprite(string name) => _atlas.Find(name) ?? throw new KeyNotFoundException(name);

    public LodMesh Mesh(Action<Pen> model, RaceTheme theme, float tolerance) =>
        _meshes.GetOrAdd(
            (model, theme),
            _ => new LodMesh(own => Pen.Build(model, own, theme), tolerance, DetailLevels)
        );
}
