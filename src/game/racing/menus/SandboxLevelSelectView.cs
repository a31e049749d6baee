/*
 * Setup prepares the mode and a disabled menu, OnStarted fills it with a data item for each file
 * of the My Tracks manifest, and ShowSlots adds the thumbnails and brings the tiles in. A tap or
 * the back button ends in Leave, which starts the change of scene. The data items own their
 * thumbnails, which are released when the view is destroyed.
 */
using System.Globalization;

namespace Zorvane.Racing;

/// <summary>My Tracks: the active player's ten slots. A tap on any of them opens it in the designer.</summary>
public sealed class SandboxLevelSelectView : AbstractView
{
    const float IntroSeconds = 1.5f;

    /// <summary>
    /// OnStarted fills this and hands it to _menu. ShowSlots later changes the same items, so the
    /// menu has to be told with UpdateItems.
    /// </summary>
    readonly LevelSelectMenuData _displayData = new();
    BaseScrollMenu _menu = null!;
    GameUIOverlay? _topBar;
    /// <summary>
    /// Set by Leave and not cleared again, so a second tap while the next scene loads does nothing.
    /// </summary>
    bool _isLeaving;

    public VOData VOData = new();

    static ZVData Progress => GameService.Data.ZVData;

    static FileManager Files => GameService.FileManager;

    /// <summary>
    /// The cast throws on any other kind of item, so add nothing but LevelSelectScrollMenuData to
    /// the list.
    /// </summary>
    IEnumerable<LevelSelectScrollMenuData> Slots => _displayData.DataItems.Cast<LevelSelectScrollMenuData>();

    internal static SceneObject Template()
    {
        var menu = new BaseScrollMenu { ItemTemplate = MyTracksLevelSelectScrollMenuItem.Template() };
        var glow = MenuArt.Picture("Glow", "level-glow", 0, 14, scale: 2.3f);
        var scenery = MenuBackgroundOverlay.StillScenery("BGCanvas", panel: "menu-panel-1");
        scenery.Require("Background").Add(Lane());
        return new SceneObject
        {
            new SandboxLevelSelectView(),
            scenery,
            MenuArt.ScreenCanvas(BaseScrollMenu.Template("LevelMenu", menu, 0, glow)),
        };
    }

    /// <summary>Builds the road in front of the easels, along which a toy car drives.</summary>
    static SceneObject Lane() =>
        MenuParts.Group(
            "Lane",
            0,
            -152,
            RacingMenuParts.Mirrored(RacingMenuParts.Picture("Road", "lane")),
            RacingMenuParts
                .Picture("Car", "lane-car", -250, 12)
                .With(new Drifting { Speed = 70, Range = 520 })
                .With(new Swaying { Rock = 1.5f, Seconds = 0.4f })
        );

    public override void Setup(ViewManagerBase manager)
    {
        World.Time.Scale = 1;
        base.Setup(manager);
        // A deep link can lead here from the other game mode.
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        Progress.Racing.CurrentMode = RacingEngineMode.Sandbox;
        MenuMusic.Play();
        _menu = Object.Require<BaseScrollMenu>("UICanvas/SafeArea/LevelMenu");
        _menu.OnContinuePressed(HandleSelected);
        // Stays off until OnStarted has items to give it.
        _menu.Enabled = false;
    }

    protected override void OnStarted()
    {
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredLevelSelect(Services.CMS.GetText(Strings.trackbuilder_title), HandleBackButton);
        // A new player's slots have no records yet.
        Files.LoadSaveData();
        // Null if the pack has no save data. Every slot then scores 0, as does a slot whose file
        // has no record.
        var records = Progress.Racing.GetPackSaveData(ZVData.MY_TRACKS_PACK_NAME)?.Levels;
        // The index counts from 0 and the label from 1, so the first slot reads "1". Records are
        // matched by file name, not by position.
        foreach (var (index, file) in Files.GetMyTracksManifest().Pack.Index())
            _displayData.DataItems.Add(
                new LevelSelectScrollMenuData
                {
                    Index = index,
                    ItemName = file,
                    LevelName = (index + 1).ToString(CultureInfo.InvariantCulture),
                    LockState = LevelSelectScrollMenuData.LockDefinition.Unlocked,
                    LevelScore = records?.Find(record => record.LevelName == file)?.StarsCollected ?? 0,
                    HasTrack = Files.DoesLocalCustomTrackExist(file),
                }
            );
        _menu.Enabled = true;
        _menu.SetupItems(_displayData);
        // ShowSlots goes in as a callback, after the call that supplies the items it works on.
        _menu.SetupItems(ShowSlots);
        base.OnStarted();
    }

    void ShowSlots()
    {
        // A slot without a track has no picture to load and keeps a null thumbnail.
        foreach (var slot in Slots.Where(static slot => slot.HasTrack))
            slot.LevelThumbnail = Files.LoadCustomTrackThumbnail(slot.ItemName);
        // The tiles were given their data before the thumbnails existed, so they need a refresh.
        _menu.UpdateItems();
        _menu.AnimateItems(true, IntroSeconds, 0);
        var start = Progress.Racing.LastEditedTrackIndex;
        // Index 4 is scrolled to, while index 0 is set at once.
        _menu.MoveToStart(start, animate: start > 0);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        RequestOverlayClose<MenuBackgroundOverlay>();
        _canPlayIdle = true;
        VoiceOver.Say(VOData.SandboxTrackSelectIntro);
    }

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        _menu.PulseSelected();
        VoiceOver.Queue(VOData.SandboxTrackSelectIdle);
    }

    void HandleSelected(BaseScrollMenuDataItem item)
    {
        if (_isLeaving)
            return;
        // Silences a prompt that is still playing, so that the reply to the tap is heard at once.
        VoiceOver.StopAll();
        // The next scene cuts a longer line off.
        VoiceOver.Say([.. VOData.Affirmatives.Take(1)]);
        // The choice is stored before Leave, because the change of scene takes this view with it.
        Progress.Racing.SelectTrack(ZVData.MY_TRACKS_PACK_NAME, item.ItemName);
        Leave(TWScene.TrackDesigner);
    }

    public override void OnBackKey() => _topBar?.PressBackButtonIfShown();

    void HandleBackButton()
    {
        if (_isLeaving)
            return;
        Progress.LoadPackSelect = true;
        Leave(TWScene.GameMenu);
        _topBar?.DisableBackButton();
    }

    void Leave(string scene)
    {
        (_isLeaving, _canPlayIdle) = (true, false);
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    public override void OnHideStart()
    {
        _menu.HideZV();
        base.OnHideStart();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Slots without a track have no thumbnail, hence the null check.
        foreach (var slot in Slots)
            slot.LevelThumbnail?.Release();
    }
}
