namespace Zorvane;

/// <summary>
/// Sets the sprite of its object's <see cref="SpriteRenderer"/> by bundle, atlas and sprite name. A size set on the
/// renderer is kept when the sprite changes.
/// </summary>
public sealed class AtlasedSprite : VelmoBehaviour, IAtlasUser
{
    [Authored]
    string _spriteName = "";

    Atlas? _atlas;
    SpriteRenderer? _renderer;

    public string AtlasName { get; set; } = "";

    public string AssetBundleName { get; set; } = "";

    /// <summary>If true, no atlas is loaded until <see cref="SetSprite(string, string, string)"/> is called.</summary>
    public bool DelayedRegister { get; set; }

    public Signal OnSpriteChanged { get; } = new();

    /// <summary>The name of the sprite that is shown, or that will be once its atlas has loaded.</summary>
    public string SpriteName
    {
        get => _atlas.Exists() && _renderer?.Sprite is { } shown ? shown.Name : _spriteName;
        init => _spriteName = value;
    }

    protected override void OnCreated()
    {
        _renderer = Object.Get<SpriteRenderer>();
        if (!DelayedRegister)
            Services.SpriteAtlas?.RegisterAtlasToBundle(this, AtlasName, AssetBundleName);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Unregister();
    }

    void Unregister()
    {
        _atlas = null;
        Services.SpriteAtlas?.UnRegisterAtlasToBundle(this, AtlasName, AssetBundleName);
    }

    public void AtlasRegistered(Atlas atlas)
    {
        _atlas = atlas;
        SetSprite(_spriteName);
    }

    /// <summary>Shows another sprite from the same atlas.</summary>
    public void SetSprite(string spriteName)
    {
        _spriteName = spriteName;
        if (_renderer is null || !_atlas.Exists() || SpriteAtlasService.Find(_atlas, spriteName) is not { } sprite)
            return;
        _renderer.Sprite = sprite;
        OnSpriteChanged.Raise();
    }

    /// <summary>Shows nothing, and forgets the atlas until it is registered again.</summary>
    public void ClearAllSprites()
    {
        _renderer?.Sprite = null;
        _atlas = null;
    }

    public void SetSprite(string spriteName, string atlasName, string assetBundle)
    {
        if ((atlasName, assetBundle) == (AtlasName, AssetBundleName) && _atlas.Exists())
        {
            SetSprite(spriteName);
            return;
        }
        Unregister();
        (_spriteName, AtlasName, AssetBundleName) = (spriteName, atlasName, assetBundle);
        Services.SpriteAtlas?.RegisterAtlasToBundle(this, atlasName, assetBundle);
    }
}
