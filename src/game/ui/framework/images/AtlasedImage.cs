namespace Tarnwick.UI;

/// <summary>
/// An image that names its sprite, atlas and bundle. The atlas stays loaded only while it has users, and the image
/// draws nothing until the atlas has loaded.
/// </summary>
public class AtlasedImage : Image, IAtlasUser
{
    Atlas? _atlas;

    /// <summary>True to resize the rectangle to the sprite whenever the sprite changes.</summary>
    public bool NativeSize { get; set; } = true;

    public string AtlasName { get; set; } = "";

    public string AssetBundleName { get; set; } = "";

    public string SpriteName { get; set; } = "";

    /// <summary>
    /// True to not load the atlas until <see cref="RegisterAtlas"/> or <see cref="SetSprite(string, string, string)"/>
    /// is called.
    /// </summary>
    public bool DelayRegisteringAtlas { get; set; }

    protected override void OnCreated()
    {
        if (!DelayRegisteringAtlas)
            RegisterAtlas();
    }

    protected override void OnDestroyed() => UnRegisterAtlas();

    /// <summary>Requests the atlas, and shows the sprite once the atlas has loaded.</summary>
    /// <param name="forcedVariant">"1x" or "2x" to override the rendering platform's resolution.</param>
    public void RegisterAtlas(string forcedVariant = "") =>
        Services.SpriteAtlas?.RegisterAtlasToBundle(this, AtlasName, AssetBundleName, forcedVariant);

    void UnRegisterAtlas()
    {
        _atlas = null;
        Services.SpriteAtlas?.UnRegisterAtlasToBundle(this, AtlasName, AssetBundleName);
    }

    public void AtlasRegistered(Atlas atlas)
    {
        _atlas = atlas;
        SetSprite(SpriteName);
    }

    /// <summary>Shows another sprite of the current atlas.</summary>
    public void SetSprite(string spriteName)
    {
        SpriteName = spriteName;
        if (!_atlas.Exists())
            World.Log.Info("NO ATLAS for " + spriteName);
        else if (SpriteAtlasService.Find(_atlas, spriteName) is { } sprite)
            Show(sprite);
    }

    public void SetSprite(string spriteName, string atlasName, string assetBundle)
    {
        if ((atlasName, assetBundle) == (AtlasName, AssetBundleName) && _atlas.Exists())
        {
            SetSprite(spriteName);
            return;
        }
        UnRegisterAtlas();
        (SpriteName, AtlasName, AssetBundleName) = (spriteName, atlasName, assetBundle);
        RegisterAtlas();
    }

    /// <summary>Shows another sprite of the current atlas, optionally in its carousel version.</summary>
    /// <param name="spriteName">The sprite's name, without a prefix.</param>
    /// <param name="trySetCarousel">True to prefer the sprite with the prefix "c_", if the atlas has one.</param>
    public void SetSprite(string spriteName, bool trySetCarousel)
    {
        if (trySetCarousel && _atlas.Exists())
        {
            if (_atlas.Find("c_" + spriteName) is { } sprite)
            {
                SpriteName = spriteName;
                Show(sprite);
                return;
            }
            World.Log.Warning($"No carousel image for -{spriteName}- from atlas, reverting to base sprite");
        }
        SetSprite(spriteName);
    }

    /// <summary>Shows nothing, and forgets the atlas until it is registered again.</summary>
    public void ClearAllSprites() => (Sprite, _atlas) = (null, null);

    void Show(Sprite sprite)
    {
        Sprite = sprite;
        if (NativeSize)
            SetNativeSize();
    }

    protected override void Draw(DrawContext context)
    {
        if (Sprite is not null)
            base.Draw(context);
    }
}
