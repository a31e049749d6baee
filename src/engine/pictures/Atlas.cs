namespace Engine;

/// <summary>Sprites that share their textures, found by name.</summary>
public sealed class Atlas : Thing
{
    readonly Dictionary<string, Sprite> _sprites;

    public Atlas(string name, IEnumerable<Sprite> sprites)
    {
        Name = name;
        _sprites = sprites.ToDictionary(sprite => sprite.Name);
    }

    public IReadOnlyCollection<Sprite> Sprites => _sprites.Values;

    /// <summary>Shown for every name that isn't there, when the atlas itself is damaged.</summary>
    internal Sprite? StandIn { get; init; }

    public Sprite? Find(string name) => _sprites.GetValueOrDefault(name) ?? StandIn;

    /// <summary>Frees the textures. Whoever still shows one of the sprites shows nothing.</summary>
    public void Release()
    {
        IsDestroyed = true;
        foreach (var sprite in Sprites)
            sprite.Texture.Release();
    }
}
