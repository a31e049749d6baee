using System.Numerics;

namespace Zorvane;

/// <summary>The tile of a shop item. It can be chosen once its icon has loaded.</summary>
public sealed class ShopPackMenuItem : HQScreenScrollMenuItem
{
    /// <summary>UI units for each pixel of an icon.</summary>
    const float IconScale = 60f / 211;

    [Authored]
    CanvasGroup _holder = null!;

    [Authored]
    RawImage _icon = null!;

    [Authored]
    ShopLoadingIcon _loadingIcon = null!;

    [Authored]
    SceneObject _ownedNotice = null!;

    Routine? _downloadRoutine;
    bool _loading;

    public bool owned
    {
        set => _ownedNotice.Active = value;
    }

    internal static SceneObject Template()
    {
        var item = new ShopPackMenuItem { ItemWidth = 140 };
        var icon = new SceneObject("Icon")
        {
            new UiRect(),
            new RawImage { BlocksPointers = false, Color = Color.White.WithAlpha(0) },
        };
        // Enlarged a little, to fill the sunflower.
        icon.LocalScale = new Vector3(1.05f);
        var holder = MenuParts.Group(
            "Holder",
            0,
            0,
            MenuArt.Picture("Disc", "item-disc"),
            icon.Bind(out item._icon),
            ShopLoadingIcon.Template().Bind(out item._loadingIcon),
            ItemParts.Plaque("PackTitle", hasCrest: false),
            MenuArt.Picture("Owned", ShopParts.GetSprite("shop-owned"), 62, 60).Bind(out item._ownedNotice)
        );
        return new SceneObject("Item") { new UiRect(), item, holder.With(new CanvasGroup()).Bind(out item._holder) };
    }

    /// <summary>Fades the whole tile, because the icon is no sprite.</summary>
    public override void UpdateSprites() => _holder.Alpha = 1 - _tint;

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var entry = (ShopIAPMenuItemData)data;
        owned = entry.owned;
        _holder.Object.Require<Text>("PackTitle/Text").Value = entry.iapData.storeTitle;
        if (entry.IconTexture.OrNull() is not { } icon)
            StartLoadAnim();
        else if (_loading)
        {
            Show(icon);
            StopLoadAnim(1);
        }
        else
        {
            Show(icon);
            (_icon.Color, _loadingIcon.hidden) = (Color.White, true);
            Toggle(true);
        }

        _downloadRoutine?.Stop();
        _downloadRoutine = Run(
            ShopParts.LoadPicture(
                entry.iapData.storeFolder,
                "icon.png",
                loaded =>
                {
                    // A tile shows its icon at a third of its size or less, which flickers without mipmaps.
                    Show(
                        entry.IconTexture = new(loaded.Width, loaded.Height, loaded.Pixels, "Icon") { Mipmaps = true }
                    );
                    StopLoadAnim(0.5f);
                }
            )
        );
    }

    void Show(Texture icon)
    {
        if (_icon.Texture != icon)
            _icon.Texture?.Release();
        _icon.Texture = icon;
        _icon.Object.Require<UiRect>().Size = new Vector2(icon.Width, icon.Height) * IconScale;
    }

    public void StartLoadAnim()
    {
        _loading = true;
        _loadingIcon.StartLoadAnim();
    }

    /// <summary>Makes the tile selectable, and fades the spinner out and then the icon in.</summary>
    public void StopLoadAnim(float time)
    {
        _loading = false;
        _loadingIcon.StopLoadAnim(time / 2);
        Toggle(true);
        _icon.FadeTo(1, new Motion(time / 2) { Delay = time / 2 });
    }

    protected override void OnDestroyed()
    {
        _icon.Texture?.Release();
        base.OnDestroyed();
    }
}
