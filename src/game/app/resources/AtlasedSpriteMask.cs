namespace Zorvane;

/// <summary>
/// Sets the shape of its object's <see cref="Mask"/> from an atlas, which it holds only while enabled.
/// </summary>
public sealed class AtlasedSpriteMask : VelmoBehaviour, IAtlasUser
{
    Atlas? _atlas;

    public string AtlasName { get; set; } = "";

    public string AssetBundleName { get; set; } = "";

    public string SpriteName { get; set; } = "";

    protected override void OnEnabled() =>
        Services.SpriteAtlas?.RegisterAtlasToBundle(this, AtlasName, AssetBundleName);

    protected override void OnDisabled()
    {
        _atlas = null;
        Services.SpriteAtlas?.UnRegisterAtlasToBundle(this, AtlasName, AssetBundleName);
    }

    public void AtlasRegistered(Atlas atlas)
    {
        _atlas = atlas;
        SetSprite(SpriteName);
    }

    public void SetSprite(string spriteName)
    {
        SpriteName = spriteName;
        if (Object.Get<Mask>() is { } mask && _atlas.Exists())
            mask.Shape = SpriteAtlasService.Find(_atlas, spriteName) ?? mask.Shape;
    }
}
