namespace Engine;

/// <summary>A set of named sprites that share textures.</summary>
public sealed class Atlas : EngineObject
{
    readonly Dictionary<string, Sprite> _sprites;

    public Atlas(string name, IEnumerable<Sprite> sprites)
    {
        Name = name;
        _sprites = sprites.ToDictionary(sprite => sprite.Name);
    }

    public IReadOnlyCollection<Sprite> Sprites => _sprites.Values;

    /// <summary>Returned for every unknown name. Set only on the replacement for a damaged atlas.</summary>
    internal Sprite? Placeholder { get; init; }

    public Sprite? Find(string name) => _sprites.GetValueOrDefault(name) ?? Placeholder;

    /// <summary>Frees the textures. Renderers that still use one of the sprites draw nothing.</summary>
    public void Release()
    {
        IsDestroyed = true;
        foreach (var sprite in Sprites)
            sprite.Texture.Release();
    }
}
