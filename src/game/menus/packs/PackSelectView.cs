using System.Globalization;

namespace Zorvane;

/// <summary>
/// Base class of the two pack screens. A subclass lists its packs in <see cref="GetPacks"/>; this class shows them,
/// has them delivered, and opens the chosen one.
/// </summary>
public abstract partial class PackSelectView : HQScreenMenuView
{
    /// <summary>The track builder's number in analytics events, where packs have their tracking ids.</summary>
    const int TrackBuilderTrackingID = 200;

    protected BaseScrollMenu _menu = null!;
    ItemFrame _frame = null!;
    GameUIOverlay _topBar = null!;

    /// <summary>True from a choice until it has been refused.</summary>
    bool _hasChosen;

    protected override int MenuDepth => 3;

    protected PackSelectMenuData Data { get; } = new();

    protected static ZVData Progress => GameService.Data.ZVData;

    /// <summary>Returns the pack screen of a game mode.</summary>
    public static Type ScreenFor(GameData.GameModes mode) =>
        mode == GameData.GameModes.Coding ? typeof(CodingPackSelectView) : typeof(Racing.RacingPackSelectView);

    /// <summary>Returns a pack's translated title, from the text catalogue or else from the shop's texts.</summary>
    public static string TitleOf(string pack) =>
        Services.CMS.HasKey(pack + "_title")
            ? Services.CMS.GetText(pack + "_title")
            : GameService.FileManager.GetLocalisedText(pack);

    /// <summary>Builds the template of a pack screen around its view.</summary>
    public static SceneObject Template(PackSelectView view)
    {
        var menu = new PackSelectMenu
        {
            CodingItemTemplate = PackSelectMenuItem.Template(isRacing: false),
            RacingItemTemplate = PackSelectMenuItem.Template(isRacing: true),
        };
        var carousel = BaseScrollMenu.Template("PackMenu", menu, ItemParts.FrameY, ItemFrame.Template());
        return new SceneObject { view, MenuArt.ScreenCanvas(carousel, CrossPromotionalButton.Template()) };
    }

    public override void Setup(ViewManagerBase manager)
    {
        MenuMusic.Play();
        base.Setup(manager);
        _menu = Object.Require<BaseScrollMenu>("UICanvas/SafeArea/PackMenu");
        _menu.OnContinuePressed(HandleItemSelected);
        _menu.OnLockedItemPressed(HandleLockedItemSelected);
        _menu.Enabled = false;
        _frame = _menu.Object.Require<ItemFrame>("ItemFrame");
        _frame.Hide();
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredPackSelectMenu(HandleBackButton);
        _topBar.DisableBackButton();
        GameService.DownloadManager.OnPackDownloadError.Add(PackDownloadError);
        World.FocusChanged.Add(HandleFocusChanged);
        Progress.DisablingShop.Add(HandleDisabledShop);
        SetupCrossPromotion();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _menu.Enabled = true;
        _menu.SetupItems(Data);
        GetPacks();
        _frame.TweenFrame(true, 1);
        _canPlayIdle = true;
        CallLater(StartAutoPlay, 1);
        _topBar.EnableBackButton();
        GameService.DownloadManager.StartDownloadingPacks();
    }

    /// <summary>Fills <see cref="Data"/>, and then calls <see cref="ShowEntries"/>.</summary>
    protected abstract void GetPacks();

    /// <summary>Appends a pack's entry.</summary>
    protected void AddPack(string pack, bool locked) =>
        Data.DataItems.Add(
            new PackSelectDataItem
            {
                ItemName = pack,
                LocalisedName = TitleOf(pack),
                Locked = locked,
                HasNewLevels = Progress.DoesPackHaveNewLevels(pack),
            }
        );

    /// <summary>Appends the shop's entry if there is a shop, creates the tiles, and fades them in with their icons.</summary>
    /// <param name="position">Called when the tiles exist, to move the carousel to its first item.</param>
    protected void ShowEntries(Action position)
    {
        if (OffersShop)
            AddShopButton();
        _menu.SetupItems(() =>
        {
            _menu.AnimateItems(true, 0.5f, 0);
            foreach (var pack in PackEntries())
                GameService.FileManager.GetTextureWhenLoaded("Packs/", pack.ItemName, "icon.png", HandleImageLoaded);
            _menu.UpdateItems();
            position();
            _isBuilt = true;
            HandleDisabledShop();
        });
    }

    List<PackSelectDataItem> PackEntries() =>
        [.. Data.DataItems.OfType<PackSelectDataItem>().Where(static entry => !entry.IsShop && !entry.IsTrackBuilder)];

    /// <summary>Scrolls to the pack that a deep link named, once. Returns false if there is none, or it has no tile.</summary>
    protected bool ScrollToLinkedPack()
    {
        if (Progress.PackToSelectFromDeeplink is not { Length: > 0 } pack)
            return false;
        Progress.PackToSelectFromDeeplink = Progress.StoreItemToSelectFromDeeplink = "";
        return _menu.ScrollToItem(pack);
    }

    void HandleImageLoaded(Texture texture, string packName)
    {
        var index = Data.DataItems.FindIndex(entry => entry.ItemName == packName);
        if (index < 0)
            return;
        ((PackSelectDataItem)Data.DataItems[index]).IconTexture = texture;
        _menu.UpdateItem(index);
    }

    // Choosing.

    void HandleItemSelected(BaseScrollMenuDataItem item)
    {
        if (_hasChosen)
            return;
        var entry = (PackSelectDataItem)item;
        if (entry.IsShop && TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay)
        {
            MonetisationTriggers.Send("OpenShop", "");
            return;
        }
        SetChosen(true);
        if (entry.IsShop)
            MoveTo(TWScene.Shop);
        else if (entry.IsTrackBuilder)
        {
            TrackPackSelected(TrackBuilderTrackingID.ToString(CultureInfo.InvariantCulture));
            Progress.SelectPack(ZVData.MY_TRACKS_PACK_NAME);
            MoveTo(TWScene.SandboxMenu);
        }
        else
            MonetisationTriggers.Send(
                "PackSelected",
                entry.ItemName,
                success => ContinueAfterAd(entry.ItemName, success)
            );
    }

    void SetChosen(bool hasChosen) => (_hasChosen, _canPlayIdle) = (hasChosen, !hasChosen);

    void ContinueAfterAd(string pack, bool success)
    {
        if (!IsShowing || !this.Exists())
            return;
        SetChosen(success);
        if (!success)
            return;
        Services.Sound.VOChannel.ClearQueue();
        VoiceOver.Say(VOData.Affirmatives);
        Progress.SelectPack(pack);
        Progress.Racing.SetSelectedPack(pack);
        Progress.SeenNewLevelsForPack(pack);
        if (GameService.FileManager.GetPackDataManifest(pack) is { } manifest)
            TrackPackSelected(manifest.TrackingID);
        GameService.DownloadManager.OnPackDownloadError.Remove(PackDownloadError);
        GameService.FileManager.LoadSaveData();
        MoveTo(TWScene.LevelSelect);
    }

    static void TrackPackSelected(string trackingID)
    {
        var (name, parameter) = (ZorvaneTrackingEvents.EVENT_PACK_SELECTED, ZorvaneTrackingEvents.PARAM_PACK_NAME);
        if (int.TryParse(trackingID, CultureInfo.InvariantCulture, out var number))
            Services.Tracking.TrackEvent(name, parameter, number);
        else
            Services.Tracking.TrackEvent(name, parameter, trackingID);
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);

    void HandleLockedItemSelected()
    {
        if (!ExplainFailedDelivery(_menu.GetSelected()))
            VoiceOver.Say(VOData.PackMissionLocked);
    }

    void HandleBackButton()
    {
        if (CrossPromotionalToolManager.Instance!.Showing() || _hasChosen)
            return;
        SetChosen(true);
        Progress.LoadCarvollSelect = true;
        WhenShown(() =>
        {
            RequestView<CarvollSelectView>();
            _topBar.DisableBackButton();
        });
    }

    // Voice lines.

    /// <summary>Plays the line that greets the player, after the one that the hub says when a mode is chosen.</summary>
    protected virtual void PlayCarouselIntroVO() =>
        VoiceOver.Queue(Progress.HasCompletedTutorialLevel(false) ? VOData.PackPickMission : VOData.PackFirstMission);

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        base.PlayIdle();
        if (!_inputDown)
            PlayIdleVO();
    }

    /// <summary>Queues an idle line, at whose start the robot points at the centred tile.</summary>
    protected virtual void PlayIdleVO() => VoiceOver.Queue(VOData.PackIdle, UnlessLeaving(_menu.PulseSelected));

    public override void OnHideStart()
    {
        base.OnHideStart();
        _menu.HideZV();
        StopListeningToCrossPromotion();
        foreach (var pack in PackEntries())
            GameService.FileManager.RemoveTextureCallback("Packs/", pack.ItemName, "icon.png", HandleImageLoaded);
    }

    /// <summary>In the auto-test mode, opens the next pack: all packs in turn, in each difficulty.</summary>
    void StartAutoPlay()
    {
        if (!Progress.AutoTestEnabled)
            return;
        var packs = PackEntries();
        while (Progress.AutoPlayPack >= packs.Count)
        {
            Progress.AutoPlayPack = 0;
            if (Progress.AutoPlayDifficulty >= (int)Difficulty.Hard)
                return;
            Progress.AutoPlayDifficulty++;
        }
        if (Progress.AutoPlayDifficulty > (int)Difficulty.Hard)
            return;
        Progress.SetDifficulty((Difficulty)Progress.AutoPlayDifficulty, track: false, manual: false);
        HandleItemSelected(packs[Progress.AutoPlayPack++]);
    }
}
