using System.Numerics;

namespace Zorvane;

/// <summary>
/// The tile of a pack, of the track builder or of the shop. While its pack is being delivered, a dark copy of the icon
/// covers the part that is still missing. It can be chosen once the pack is there and its icon is shown.
/// </summary>
public sealed partial class PackSelectMenuItem : HQScreenScrollMenuItem
{
    public enum PackItemState
    {
        Ready = 0,
        Downloading = 1,
    }

    const float LockedAlpha = 0.33f;

    /// <summary>The width in pixels above which an icon counts as made for the high resolution.</summary>
    const int MaxLowResolutionWidth = 300;

    /// <summary>Seconds after which an unanswered delivery check is given up.</summary>
    const float CheckTimeout = 5;

    SceneObject _holder = null!;
    CanvasGroup _holderGroup = null!;
    RawImage _icon = null!;
    SceneObject _downloadingItems = null!;
    Image _downloadingIcon = null!;
    CanvasGroup _loadingSpinner = null!;
    Padlock _locked = null!;
    SceneObject _newLevelsIcon = null!;
    SceneObject _sandboxIcon = null!;
    PackSelectDataItem _item = null!;
    string _packNameToDownload = "";
    bool _loading;
    bool _alreadySetup;

    /// <summary>Seconds left for the outstanding delivery check; not positive if there is none.</summary>
    float _checkingTime;

    public PackItemState CurrentState { get; private set; }

    static DownloadManager Downloads => GameService.DownloadManager;

    float IconAlpha => _item.Locked ? LockedAlpha : 1;

    public override void Setup()
    {
        _holder = Object.Require("Holder");
        _holderGroup = _holder.Require<CanvasGroup>();
        _icon = _holder.Require<RawImage>("Icon");
        _downloadingItems = _holder.Require("Downloading");
        _downloadingIcon = _holder.Require<Image>("Downloading/Icon");
        _loadingSpinner = _holder.Require<CanvasGroup>("Downloading/Loading");
        _locked = _holder.Require<Padlock>("Locked");
        _newLevelsIcon = _holder.Require("NewLevels");
        _sandboxIcon = _holder.Require("SandBox");
        base.Setup();
        Sprites.Exclude(_downloadingIcon);
        _downloadingIcon.Color = new Color(0, 0, 0);
        _icon.Color = Color.Clear;
        _downloadingItems.Active = _locked.Object.Active = _newLevelsIcon.Active = _sandboxIcon.Active = false;
        _holder.Require("ShopIcon").Active = false;
    }

    public override void UpdateSprites()
    {
        base.UpdateSprites();
        // The icon's own opacity shows its state, so the group fades it.
        _holderGroup.Alpha = _locked.Alpha = 1 - _tint;
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        if (_alreadySetup)
            return;
        _item = (PackSelectDataItem)data;
        _holder.Require<Text>("PackTitle/Text").Value = _item.LocalisedName;
        _packNameToDownload = _item.IsTrackBuilder ? _item.RequiresPackBeforeAvailable : _item.ItemName;
        var isDownloading =
            !_item.IsShop
            && (
                Downloads.IsDownloadingPack(_packNameToDownload)
                || Downloads.IsDownloadingPack(_item.RequiresPackBeforeAvailable)
            );
        CurrentState = isDownloading ? PackItemState.Downloading : PackItemState.Ready;

        if (_item.IsShop)
            ShowShop();
        else if (_item.IsTrackBuilder)
            ShowTrackBuilder();
        else
            TakeIcon();

        if (isDownloading)
            ShowDownloading();
        else if (!_item.IsShop && !_item.IsTrackBuilder)
            ShowPack();
    }

    void ShowShop()
    {
        _holder.Require("ShopIcon").Active = true;
        _icon.Object.Active = false;
        Toggle(true);
    }

    void ShowTrackBuilder()
    {
        foreach (var child in _holder.Children)
            child.Active = child == _sandboxIcon;
        _sandboxIcon.Require<Text>("Text").Value = _item.LocalisedName;
        FadeTrackBuilder(isPale: _item.Locked || CurrentState == PackItemState.Downloading);
        if (CurrentState == PackItemState.Ready)
            ApplyLock();
    }

    /// <summary>Shows the track builder's icon in full, or pale on the disc as the icon of a locked pack.</summary>
    void FadeTrackBuilder(bool isPale)
    {
        _holder.Require("Disc").Active = isPale;
        var sprite = _sandboxIcon.Require<Image>("Icon");
        sprite.Color = Color.White.WithAlpha(isPale ? LockedAlpha : 1);
        CacheSpriteColor(sprite);
        UpdateSprites();
    }

    /// <summary>Takes over the entry's icon, if it has one. From then on the tile owns the texture.</summary>
    void TakeIcon()
    {
        if (_item.IconTexture is not { } texture)
            return;
        _item.IconTexture = null;
        _icon.Texture?.Release();
        _icon.Texture = texture;
        var isHigh = RenderingPlatform.Current == RenderingPlatform.High || texture.Width > MaxLowResolutionWidth;
        var size = new Vector2(texture.Width, texture.Height) / (isHigh ? 2 : 1);
        _icon.Object.Require<UiRect>().Size = _downloadingIcon.Object.Require<UiRect>().Size = size;
        _downloadingIcon.Sprite = Sprite.FromTexture(texture);
        _downloadingIcon.ColorTo(new Color(0.2f, 0.2f, 0.2f), 0.3f);
    }

    void ShowPack()
    {
        _downloadingItems.Active = false;
        if (_icon.Texture is null)
        {
            _loading = true;
            StartLoadAnim();
            _locked.Object.Active = _item.Locked;
            return;
        }
        _alreadySetup = true;
        _newLevelsIcon.Active = _item.HasNewLevels;
        if (_loading)
            StopLoadAnim(1);
        else
        {
            _icon.Color = Color.White.WithAlpha(IconAlpha);
            ApplyLock();
        }
    }

    void ShowDownloading()
    {
        Toggle(false);
        var hasIcon = _icon.Texture is not null;
        _downloadingItems.Active = true;
        _downloadingIcon.Object.Active = hasIcon;
        _downloadingIcon.FillAmount = GetFillAmount();
        _icon.Color = hasIcon ? Color.White : Color.Clear;
        StartLoadAnim();
    }

    void ApplyLock()
    {
        Toggle(!_item.Locked);
        _locked.Object.Active = _item.Locked;
    }

    public override void Refuse() => _locked.Shake();

    /// <summary>Returns the part of the pack that is still missing, from 1 (all of it) to 0.</summary>
    public float GetFillAmount() => 1 - Math.Clamp(Downloads.GetPackDownloadProgress(_packNameToDownload), 0, 1);

    protected override void OnFrame()
    {
        if (CurrentState != PackItemState.Downloading)
            return;
        if (_checkingTime > 0)
        {
            _checkingTime -= World.Time.FrameTime;
            return;
        }
        _downloadingIcon.FillAmount = float.Lerp(_downloadingIcon.FillAmount, GetFillAmount(), 0.1f);
        if (Downloads.IsDownloadingPack(_packNameToDownload))
            return;
        _checkingTime = CheckTimeout;
        // The tile runs the check, so that no answer arrives after the tile is gone.
        Run(Downloads.HasDownloadedPackRoutine(_packNameToDownload, PackDownloadResult));
    }

    public void PackDownloadResult(bool packDownloaded)
    {
        _checkingTime = 0;
        if (!packDownloaded)
            return;
        CurrentState = PackItemState.Ready;
        _downloadingItems.Active = false;
        _newLevelsIcon.Active = _item.HasNewLevels;
        StopLoadAnim(1);
    }

    public void StartLoadAnim()
    {
        World.Tweens.Stop(_loadingSpinner);
        World.Tweens.Stop(_loadingSpinner.Object);
        _loadingSpinner.Alpha = 1;
        _loadingSpinner.Object.TurnBy(
            new Vector3(0, 0, -359.9f),
            new Motion(1.33f, Ease.InOutCirc) { Loops = Motion.Forever }
        );
    }

    /// <summary>Fades the spinner out, after which the tile can be chosen, and then the icon in.</summary>
    public void StopLoadAnim(float time)
    {
        var half = time / 2;
        _loadingSpinner.FadeTo(0, new Motion(half) { Done = FinishLoading });
        if (_item.IsTrackBuilder)
            FadeTrackBuilder(isPale: _item.Locked);
        else if (_icon.Texture is not null)
            _icon.FadeTo(IconAlpha, new Motion(half) { Delay = half });
    }

    void FinishLoading()
    {
        World.Tweens.Stop(_loadingSpinner.Object);
        ApplyLock();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _icon?.Texture?.Release();
        _item?.IconTexture?.Release();
    }
}
