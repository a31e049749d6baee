namespace Tarnwick.UI;

/// <summary>
/// An image that finds its picture by names, in an atlas that is loaded when somebody shows it. It shows nothing until the
/// atlas is there.
/// </summary>
public class AtlasedImage : Image, IAtlasUser
{
    Atlas? _atlas;

    /// <summary>Takes the size of each picture that it shows.</summary>
    public bool NativeSize { get; set; } = true;

    public string AtlasName { get; set; } = "";

    public string AssetBundleName { get; set; } = "";

    public string SpriteName { get; set; } = "";

    /// <summary>Waits for whoever calls <see cref="RegisterAtlas"/> or <see cref="SetSprite(string, string, string)"/>.</summary>
    public bool DelayRegisteringAtlas { get; set; }

    protected override void OnCreated()
    {
        if (!DelayRegisteringAtlas)
            RegisterAtlas();
    }

    protected override void OnDestroyed() => UnRegisterAtlas();

    /// <param name="forcedVariant">"1x" or "2x" whatever this run's size is.</param>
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

    /// <summary>Another picture of the same atlas.</summary>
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

    /// <param name="trySetCarousel">Prefers the form for carousels, whose name begins with "c_".</param>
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

    void Show(Sprite sprite)
    {
        Sprite = sprite;
        if (NativeSize)
            SetNativeSize();
    }

    protected override void Draw(Painter painter)
    {
        if (Sprite is not null)
            base.Draw(painter);
    }
}
