/*
 * Builds the shop's banner and fills it for one item at a time. SetupBanner sets the tags at once
 * and starts a load, whose callback Show swaps the picture in and fades the spinner. The banner
 * owns the texture it shows: it releases the old one when another arrives, and the last one when
 * destroyed.
 */
using System.Numerics;
using Tarnwick.IAPs;

namespace Zorvane;

/// <summary>The picture of the shop's featured item, with two tags. It can't be tapped.</summary>
public sealed class ShopIAPFeaturedBanner : Component
{
    [Authored]
    ShopLoadingIcon _loadingIcon = null!;

    /// <summary>
    /// The latest load. It is stopped before another starts, so that a slow picture of an earlier
    /// item can't replace a newer one.
    /// </summary>
    Routine? _download;

    public VelmoIAP? data { get; private set; }

    RawImage Picture => Object.Require<RawImage>();

    internal static SceneObject Template(float y)
    {
        var banner = new ShopIAPFeaturedBanner();
        // Both tags start with width 0 and grow with their text. The pivots make the strap grow
        // rightwards from the left edge and the caption leftwards from the right edge.
        var strap = UiRect.At(new Vector2(0, 0), -22, 0, 0, 30);
        strap.Pivot = new Vector2(0, 0.5f);
        var caption = UiRect.At(new Vector2(1, 0), 22, 0, 0, 26);
        caption.Pivot = new Vector2(1, 0.5f);
        return new SceneObject("Banner")
        {
            UiRect.Box(0, y, 440, 96),
            new RawImage { Color = Color.Hex("#FFF6E3"), BlocksPointers = false },
            banner,
            new Swaying { Rock = 0.5f, Seconds = 5 },
            ShopParts.Frame(),
            Rope(0.1f),
            Rope(0.9f),
            MenuParts.Group("LoadingCanvas", 0, 0, ShopLoadingIcon.Template().Bind(out banner._loadingIcon)),
            ShopParts.Tag("BannerStrapTag", ShopParts.GetSprite("shop-ribbon"), strap, textSize: 14, margin: 22),
            ShopParts.Tag("Banner_CTA_Button", ShopParts.GetSprite("shop-tag"), caption, textSize: 12, margin: 14),
        };
    }

    static SceneObject Rope(float x) =>
        MenuArt.Picture("Rope", ShopParts.GetSprite("shop-rope"), 0, 2).AnchoredAt(x, 1);

    /// <summary>
    /// SetupBanner may have delivered a picture before this runs, and then the spinner must not
    /// start over it.
    /// </summary>
    protected override void OnStarted()
    {
        if (Picture.Texture is null)
            _loadingIcon.StartLoadAnim();
    }

    /// <param name="iapData">The item.</param>
    /// <param name="copy">Its texts. A tag without a text is hidden.</param>
    public void SetupBanner(VelmoIAP iapData, VelmoIAPBannerCopy? copy)
    {
        World.Log.Info("BANNER SETUP");
        data = iapData;
        SetTag("BannerStrapTag", copy?.bannerTitle ?? "");
        SetTag("Banner_CTA_Button", copy?.bannerButton ?? "");
        _download?.Stop();
        _download = Run(ShopParts.LoadPicture(iapData.storeFolder, "banner.png", Show));
    }

    void SetTag(string name, string text)
    {
        var tag = Object.Require(name);
        tag.Require<Text>("Text").Value = text;
        tag.Active = text != "";
    }

    void Show(Texture picture)
    {
        // Released first, because ShowCropped overwrites the only reference held here.
        Picture.Texture?.Release();
        Picture.ShowCropped(picture);
        _loadingIcon.StopLoadAnim(0.5f);
    }

    protected override void OnDestroyed() => Object.Get<RawImage>()?.Texture?.Release();
}
