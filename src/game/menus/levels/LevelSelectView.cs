using System.Numerics;

namespace Zorvane;

/// <summary>Lists the levels of the selected pack in front of the pack's own picture, in both game modes.</summary>
public sealed partial class LevelSelectView : AbstractView
{
    const float IntroSeconds = 1.5f;

    BaseScrollMenu _menu = null!;
    RawImage _backgroundImage = null!;
    RawImage _foregroundImage = null!;
    GameUIOverlay? _topBar;
    PackData _data = null!;
    LevelList _list = null!;

    /// <summary>True from a choice until it has been refused.</summary>
    bool _hasChosen;

    public VOData VOData = new();

    static ZVData Progress => GameService.Data.ZVData;

    static FileManager Files => GameService.FileManager;

    public override void Setup(ViewManagerBase manager)
    {
        World.Time.Scale = 1;
        base.Setup(manager);
        MenuMusic.Play();
        _menu = Object.Require<BaseScrollMenu>("UICanvas/SafeArea/LevelMenu");
        _menu.OnContinuePressed(HandleSelected);
        _menu.OnLockedItemPressed(() => VoiceOver.Say(VOData.PackMissionLocked));
        _menu.Enabled = false;
        _backgroundImage = Object.Require<RawImage>("BGCanvas/BG");
        _foregroundImage = Object.Require<RawImage>("UICanvas/SafeArea/Foreground");
    }

    protected override void OnStarted()
    {
        if (Files.GetPackDataManifest(Progress.SelectedPack) is null)
            Progress.SelectPack(ZVData.TUTORIAL_PACK_NAME);
        var pack = Progress.SelectedPack!;
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredLevelSelect(PackSelectView.TitleOf(pack), HandleBackButton);
        _data = Files.GetPackDataManifest(pack) ?? new PackData();
        // A deep link can lead here past the pack screen, and in the other game mode.
        Files.LoadSaveData();
        GameService.Data.CurrentGameMode = _data.IsRacingPack ? GameData.GameModes.Racing : GameData.GameModes.Coding;
        if (_data.IsRacingPack)
            SetupRacingMenu(pack);
        else
            SetupMenu(pack);
        ShowPicture(_backgroundImage, pack, "level_select_background.png");
        ShowPicture(_foregroundImage, pack, "level_select_foreground.png");
        base.OnStarted();
    }

    static void ShowPicture(RawImage image, string pack, string file)
    {
        var isHigh = RenderingPlatform.Current == RenderingPlatform.High;
        image.Texture = Files.GetTexture($"Packs/{pack}/{FileManager.NameOf(pack)}/{(isHigh ? "2x/" : "")}{file}");
        image.SetNativeSize();
        image.Object.Require<UiRect>().Size /= isHigh ? 2 : 1;
    }

    void SetupMenu(string pack)
    {
        _list = LevelList.ForCoding(pack, _data);
        ShowTiles(null);
        var key = _list.Data.DataItems.LastOrDefault() as LevelSelectScrollMenuData;
        ShowKey(key is { EasterEggLevel: true } ? key : null);
        ShowDifficulty(Progress.SelectedDifficulty);
        if (Progress.TakeHiddenStars(pack))
            VoiceOver.Queue(
                Progress.SelectedDifficulty == Difficulty.Hard ? VOData.DifficultyHard : VOData.DifficultyMedium
            );
        if (_list.AllCompleted)
        {
            VoiceOver.Queue(VOData.LevelSelectAllLevelsComplete);
            VoiceOver.Queue(VOData.LevelSelectPlayLevelsAgain);
        }
        if (_list.LastJustUnlocked)
            CelebrateKey();
        else
            Continue(speak: !_list.AllCompleted);
    }

    void ShowDifficulty(Difficulty difficulty)
    {
        var steps = Object.Require<Image>("UICanvas/SafeArea/Difficulty/Steps");
        steps.Sprite = Widgets.GetSprite($"steps-flag-{difficulty}".ToLowerInvariant());
        // Fewer steps are drawn larger, so that each picture is about as large.
        var scale = difficulty switch
        {
            Difficulty.Easy => 1.7f,
            Difficulty.Medium => 1.25f,
            _ => 1,
        };
        steps.Object.LocalScale = new Vector3(scale, scale, 1);
    }

    void SetupRacingMenu(string pack)
    {
        Progress.Racing.CurrentMode = RacingEngineMode.Premade;
        _list = LevelList.ForRacing(pack, _data);
        _menu.ItemTemplate = Racing.RacingLevelSelectScrollMenuItem.Template();
        ShowTiles(PulseSoon);
        ShowKey(null);
        // A track's awards are the same in every difficulty.
        Object.Require("UICanvas/SafeArea/Difficulty").Active = false;
        SpeakRacingIntro();
    }

    void ShowTiles(Action? shown)
    {
        _menu.Enabled = true;
        _menu.SetupItems(_list.Data);
        _menu.SetupItems(() =>
        {
            ShowIslands(MenuArt.GetIsland(Progress.SelectedPack!));
            _menu.UpdateItems();
            _menu.AnimateItems(true, IntroSeconds, 0);
            _menu.MoveToStart(_list.LastJustUnlocked ? _menu.Count - 1 : _list.StartIndex, animate: true);
            shown?.Invoke();
        });
    }

    void ShowIslands(Sprite? sprite)
    {
        foreach (var image in Object.GetAllInChildren<Image>(includeInactive: true))
            if (image.Name == "Island")
                image.Sprite = sprite;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        RequestOverlayClose<MenuBackgroundOverlay>();
        _canPlayIdle = true;
    }

    // The hidden level.

    /// <summary>Shows in the corner whether the pack's key has been found, or nothing for a pack without one.</summary>
    void ShowKey(LevelSelectScrollMenuData? entry)
    {
        var badge = Object.Require("UICanvas/SafeArea/EasterEgg");
        badge.Active = entry is not null;
        var key = badge.Require<Image>("Frame/Key");
        key.Object.Active = entry?.LockState == LevelSelectScrollMenuData.LockDefinition.Unlocked;
        key.Sprite = MenuArt.GetSprite(entry is { Completed: true } ? "key_gold" : "key-silver");
    }

    void CelebrateKey()
    {
        GameService.Data.Save();
        var popup = RequestOverlay<EasterEggUnlockedPopup>();
        popup.UnlockAnimationComplete = IfStillOpen(UnlockEasterEggLevel);
        popup.AnimationComplete = IfStillOpen(EnableEasterEgg);
        VoiceOver.Say(VOData.LevelSelectUnlockEasterEgg);
    }

    void UnlockEasterEggLevel()
    {
        Object.Require("UICanvas/SafeArea/EasterEgg/Frame/Key").Active = true;
        _menu.UnlockItem(_menu.Count - 1);
    }

    void EnableEasterEgg()
    {
        if (_list.WaitingIndex >= 0)
        {
            _menu.UnlockItem(_list.WaitingIndex);
            _menu.MoveToStart(_list.WaitingIndex, animate: true);
        }
        Continue(speak: true);
    }

    void Continue(bool speak)
    {
        if (speak)
            ContinueLevelVO();
        Progress.NewUnlockedLevelShownToPlayer();
        CallLater(StartAutoTest, 1);
    }

    // Leaving.

    void HandleSelected(BaseScrollMenuDataItem item)
    {
        if (_hasChosen)
            return;
        VoiceOver.StopAll();
        // The next scene cuts a longer line off.
        VoiceOver.Say([.. VOData.Affirmatives.Take(1)]);
        var tile = (LevelSelectScrollMenuData)item;
        var scene = _data.IsRacingPack ? SelectTrack(tile) : SelectLevel(tile.Index, tile.EasterEggLevel);
        SetChosen(true);
        MonetisationTriggers.Send(
            _data.IsRacingPack ? "RacingLevelStart" : "CodingLevelStart",
            tile.EasterEggLevel || tile.Sandbox ? tile.ItemName : _data.TrackingID + Progress.SelectedLevelIndex,
            success => ContinueAfterAd(scene, success)
        );
    }

    void SetChosen(bool hasChosen) => (_hasChosen, _canPlayIdle) = (hasChosen, !hasChosen);

    /// <summary>Records a coding level as selected, and returns the scene that plays it.</summary>
    string SelectLevel(int index, bool isEasterEgg)
    {
        Progress.SelectLevel(Progress.SelectedPack, isEasterEgg ? _data.EasterEggLevels[0] : _data.Pack[index]);
        if (isEasterEgg)
            Services.Tracking.TrackEvent(
                ZorvaneTrackingEvents.EVENT_EASTER_EGG_LEVEL_STARTED,
                ZorvaneTrackingEvents.PARAM_PACK_NAME,
                _data.TrackingID
            );
        return TWScene.GameScene;
    }

    /// <summary>Records a track or the sandbox as selected, and returns the scene that opens it.</summary>
    string SelectTrack(LevelSelectScrollMenuData tile)
    {
        if (tile.Sandbox)
        {
            Progress.Racing.CurrentMode = RacingEngineMode.Sandbox;
            return TWScene.SandboxMenu;
        }
        Progress.Racing.SelectTrack(Progress.SelectedPack!, tile.ItemName);
        return TWScene.TrackDesigner;
    }

    void ContinueAfterAd(string scene, bool success)
    {
        if (!IsShowing || !this.Exists())
            return;
        SetChosen(success);
        // The game screen lifts the cover itself, when its level has loaded.
        if (success)
            Services.Scene.MoveToScene(scene, false, manuallyHideLoadingOverlay: scene == TWScene.GameScene);
    }

    public override void OnBackKey() => _topBar?.PressBackButtonIfShown();

    void HandleBackButton()
    {
        SetChosen(true);
        Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        _topBar?.DisableBackButton();
    }

    public override void OnHideStart()
    {
        _menu.HideZV();
        base.OnHideStart();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _backgroundImage?.Texture?.Release();
        _foregroundImage?.Texture?.Release();
    }

    /// <summary>In the auto-test mode, starts the pack's next level, or after its last goes back for the next pack.</summary>
    void StartAutoTest()
    {
        if (!Progress.AutoTestEnabled)
            return;
        if (Progress.AutoLevelToPlay < _data.Pack.Count)
        {
            var scene = SelectLevel(Progress.AutoLevelToPlay++, isEasterEgg: false);
            Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
            return;
        }
        Progress.AutoLevelToPlay = 0;
        HandleBackButton();
    }
}
