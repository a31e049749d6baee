using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The banner on the title screen. It rotates through the sign-posting service's banner queue, opens the shop on the
/// shown item, and hides itself while it has nothing to show.
/// </summary>
public sealed class ShopSignPostBanner : Component
{
    /// <summary>How far above its place the banner waits until it slides in, in UI units.</summary>
    const float Raise = 100;
    const float StraplineFade = 0.2f;

    static readonly Motion _slideIn = new(0.3f, Ease.InOutQuad) { Delay = 0.5f };

    [Authored]
    RawImage _bannerImage = null!;

    [Authored]
    CanvasGroup _strapline = null!;

    Vector2 _position;
    int _bannerIndex;

    /// <summary>The item whose picture is on show. The index moves on before the picture changes.</summary>
    ShopBannerData? _shown;

    public Texture? Texture => _bannerImage.Texture;

    static ShopSignPostingManager Manager => Services.SignPostingManager;
    static List<ShopBannerData> Queue => Manager.BannerData;
    UiRect Rect => Object.Require<UiRect>();
    LattixUGUIButton Button => Object.Require<LattixUGUIButton>();

    /// <summary>
    /// The banner stands below the buttons of the top left corner. Hidden, it stays raised over them, so that
    /// <see cref="PointInBanner"/> takes no taps from the open meadow.
    /// </summary>
    internal static SceneObject Template()
    {
        var banner = new ShopSignPostBanner();
        var picture = new SceneObject("LoadableImage")
        {
            UiRect.Fill(),
            new RawImage { BlocksPointers = false, Color = Color.Clear },
            new Swaying { Rock = 3, Seconds = 3.4f },
        };
        var holder = new SceneObject("Mask") { UiRect.Box(0, 6, 90, 90), picture.Bind(out banner._bannerImage) };
        var strapline = ShopParts.Tag("Strapline", ShopParts.GetSprite("shop-tag"), UiRect.Box(0, -40, 0, 22), 10, 10);
        return new SceneObject(nameof(ShopSignPostBanner))
        {
            UiRect.At(Vector2.UnitY, 62, -138, 100, 104),
            new CanvasGroup { Alpha = 0 },
            new TouchArea(),
            new Button(),
            new LattixUGUIButton(),
            new ButtonAnimator { Look = holder },
            new SharedUISettingsSetter(),
            banner,
            holder,
            strapline.With(new CanvasGroup { Alpha = 0 }).Bind(out banner._strapline),
        };
    }

    /// <summary>Returns true if the banner's rectangle covers a screen point, also while it is hidden.</summary>
    public bool PointInBanner(Vector3 screenPoint) =>
        World.FindTagged("UICamera")?.Get<Camera>() is { } camera && Rect.Contains(screenPoint.AsVector2(), camera);

    protected override void OnStarted()
    {
        _position = Rect.AnchoredPosition;
        Rect.AnchoredPosition += new Vector2(0, Raise);
        Manager.OnBannerDataUpdated.Add(HandleBannerUpdated);
        Button.AddButtonPressedHandlerNoButton(HandleBannerClicked);
        World.Log.Info("SIGNPOSTING BANNER START");
        HandleBannerUpdated();
        if (Object.Active)
            Run(Cycle());
    }

    void HandleBannerUpdated()
    {
        var wasActive = Object.Active;
        Object.Active = Manager.BannerEnabled && Queue.Exists(static item => File.Exists(item.imagePath));
        if (!Object.Active || wasActive)
            return;
        Button.ToggleEnabledInput(true);
        Run(Cycle());
    }

    /// <summary>Slides in and shows one item after another. Hiding the banner ends this routine.</summary>
    IEnumerator<Wait> Cycle()
    {
        Rect.MoveTo(_position, _slideIn);
        Object.Require<CanvasGroup>().FadeTo(1, _slideIn);
        Services.Tracking.TrackEvent(EVENT_BANNER_VIEWED, []);
        // The queue may be replaced during any wait, also by a shorter one.
        var unavailable = 0;
        do
        {
            if (_strapline.Alpha > 0 || Queue.ElementAtOrDefault(_bannerIndex)?.strapLineText is not "")
                yield return _strapline.FadeTo(0, StraplineFade);
            if (Queue.ElementAtOrDefault(_bannerIndex) is { } item && TryShow(item))
            {
                yield return Wait.Frame;
                yield return Wait.Seconds(Math.Max(0, Manager.DelayBetweenBannerChanges));
            }
            else
                unavailable++;

            if (++_bannerIndex < Queue.Count)
                continue;
            _bannerIndex = 0;
            if (unavailable >= Queue.Count)
            {
                Object.Active = false;
                yield break;
            }
            unavailable = 0;
        } while (Queue.Count > 1 || _shown != Queue[0]);
    }

    /// <summary>Shows an item, unless its packs are owned or its picture is gone.</summary>
    bool TryShow(ShopBannerData item)
    {
        if (
            Manager.HasOwnedAllPacksInList(item.hideIfPurchasedPacks)
            || ShopParts.ReadPicture(item.imagePath) is not { } picture
        )
            return false;
        Texture?.Release();
        _bannerImage.ShowCropped(picture);
        if (item != _shown)
        {
            _bannerImage.Object.LocalScale = new Vector3(0.7f);
            _bannerImage.Object.ScaleTo(1, new Motion(0.35f, Ease.OutBack));
        }
        _shown = item;
        _strapline.Object.Require<Text>("Text").Value = item.strapLineText;
        _strapline.Object.Active = item.strapLineText != "";
        if (_strapline.Object.Active)
            _strapline.FadeTo(1, StraplineFade);
        return true;
    }

    void HandleBannerClicked()
    {
        if (_shown is null || !Queue.Contains(_shown))
            return;
        Services.Tracking.TrackEvent(EVENT_BANNER_CLICKED_THROUGH, PARAM_SHOP_SIGNPOSTING_ID, _shown.storeId);
        ShopView.OpenOn(_shown.storeId, fromTitle: true);
    }

    protected override void OnDestroyed() => Texture?.Release();
}
