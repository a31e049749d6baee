/*
 * Runs the editor's screen from setup to teardown and switches it between editing the level and
 * arranging its scenery. Setup prepares the grid and connects the tools, sections and program;
 * OnStarted then loads a level under test or opens the onboarding popup, and OnShowComplete
 * attaches the buttons. Choices made in pickers are written to the grid, after which the labels
 * and previews are read back from it. HandleOnboardingClosed brings the whole screen in line with
 * the grid's level and records that state as the saved one.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.UI;

namespace Zorvane.LevelEditor;

/// <summary>
/// The level editor's screen. The level itself lives in the grid; this view turns buttons and presses into the grid's
/// editing operations, and shows the result.
/// </summary>
public sealed partial class EditorView : AbstractView
{
    public enum EditState
    {
        Level = 0,
        Background = 1,
    }

    /// <summary>
    /// The screen size that the display imitates in level mode.
    /// </summary>
    static readonly Vector2 _levelResolution = new(1920, 1080);

    /// <summary>
    /// BackgroundMode in the template fills this field and the three cameras below, which the
    /// canvas shares.
    /// </summary>
    public BackgroundEditorCanvas BackgroundEditorCanvas = null!;
    public VirtualCamera PlayerCamera = null!;
    public VirtualCamera LevelCamera = null!;
    public VirtualCamera EditorCamera = null!;
    /// <summary>
    /// Holds the side-on and top-down values that LoadCameraSettings applies to the virtual
    /// cameras.
    /// </summary>
    public GameCameraSettings CameraSettings = new();

    /// <summary>The panels that are hidden in background mode.</summary>
    [Authored]
    List<SceneObject> _levelPanels = [];

    /// <summary>
    /// Holds the level that is being edited. Controls are refreshed from it, and its JSON decides
    /// whether there are unsaved changes.
    /// </summary>
    [Authored]
    GridManager _gridManager = null!;

    [Authored]
    InstructionBGManager _bgManager = null!;

    [Authored]
    SlideOutMenu _settingsMenu = null!;

    /// <summary>Side-on, top-down and distant top-down, in this order.</summary>
    [Authored]
    ToggleGroup _viewToggles = null!;

    [Authored]
    ItemCategoryButton _chosenCharacter = null!;

    [Authored]
    Text _chosenPackText = null!;

    [Authored]
    Text _levelNameText = null!;

    [Authored]
    Text _enemyName = null!;

    [Authored]
    Text _levelFailedVFX = null!;

    EditState _currentEditState;
    /// <summary>
    /// Draws the grid, and is switched off in background mode, which has a camera of its own.
    /// </summary>
    Camera _mainCamera = null!;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>
    /// Setup assigns the pack before anything here reads it, which is what the null-forgiving mark
    /// relies on.
    /// </summary>
    string Bundle => _gridManager.CurrentAssetBundle!;

    /// <summary>
    /// Looked up on each read, so it follows changes of pack and hero. It is null when no template
    /// is found, and ShowHero allows for that.
    /// </summary>
    SceneObject? HeroTemplate => World.Templates.Find(Bundle, _gridManager.CurrentCharacter ?? "");

    public override void Setup(ViewManagerBase manager)
    {
        Services.Sound.BGChannel.StopAll();
        // The time scale applies to the whole world, so a value left over from play would carry on
        // into the editor.
        World.Time.Scale = 1;
        base.Setup(manager);
        EditorKit.RestoreParts(Object);
        _mainCamera = World.FindTagged("MainCamera")!.Require<Camera>();

        // The grid gets a pack and a hero before it is set up, so there are valid defaults until a
        // level is loaded or created.
        _gridManager.CurrentAssetBundle = LevelWorld.Names[0];
        _gridManager.CurrentCharacter = $"{Core.Data.Character.Rennic}";
        _gridManager.SetupGrid();
        // This comes before SetUpProgram, which hands the same manager to the instruction bar.
        _bgManager.Setup(_gridManager);
        SetUpTools();
        SetUpSections();
        SetUpProgram();
        _viewToggles.Chosen.Add(ChangeView);
        BackgroundEditorCanvas.Setup(this, _gridManager);
        RequestOverlayClose<GameUIOverlay>();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        // Both null and an empty text lead to the onboarding popup, which reports back through
        // HandleOnboardingClosed.
        if (Progress.levelEditorTestJSON is { Length: > 0 } text)
            LoadTempJSON(text);
        else
        {
            LevelName = "";
            RequestOverlay<EditorOnBoardingPopup>().SetDependencies(_gridManager, HandleOnboardingClosed);
        }
        // Unsaved changes are copied on quitting, when the view hides and every 20 seconds, so a
        // sudden stop loses only what was done since the last copy.
        World.Quitting.Add(KeepUnsavedChanges);
        Run(KeepUnsavedChangesRegularly());
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("MenuButton", _settingsMenu.Toggle);
        AddMenuItem("Save", HandleSaveButtonPressed);
        AddMenuItem("Load", HandleMenuLoadPressed);
        AddMenuItem("Reset", HandleResetButtonPressed);
        AddMenuItem("GridSettings", () => RequestOverlay<GridSettingsPopup>());
        AddMenuItem("CreatePack", () => RequestOverlay<CreatePackOverlay>());
        AddMenuItem("CreateAppManifest", () => RequestOverlay<EditorAppManifestCreatorOverlay>());
        AddButtonPressedHandler("PlayButton", HandlePlayButtonPressed);
        AddButtonPressedHandler(
            "ChosenCharacter",
            () => PickPicture<CharacterSelectOverlay>(_gridManager.CurrentCharacter, SetHero)
        );
        AddButtonPressedHandler("BackgroundButton", () => PickName<EditorBackgroundSelectOverlay>(SetBackground));
        AddButtonPressedHandler(
            "SelectLevelCompleteEnemyButton",
            () => PickName<EditorLevelCompleteEnemySelectOverlay>(SetEnemy)
        );
        AddButtonPressedHandler("SelectLevelFailVFX", () => PickName<EditorLevelFailVFXSelectOverlay>(SetFailedVFX));
        AddButtonPressedHandler("EditBackgroundButton", SetBackgroundState);
        AddButtonPressedHandler("ExitBackgroundButton", ExitBackground);
        // Starts in level mode, which also sets the imitated resolution, the cameras and the
        // section controls.
        SetLevelState();
    }

    public override void OnHideStart()
    {
        // The copy is made before the base class begins to hide the view, while the grid still
        // holds the level.
        KeepUnsavedChanges();
        base.OnHideStart();
    }

    /// <summary>
    /// Closing is registered ahead of the action. IsGridFree is false while the menu is open, so a
    /// menu left open would keep the grid blocked.
    /// </summary>
    void AddMenuItem(string button, Action action)
    {
        AddButtonPressedHandler(button, _settingsMenu.Close);
        AddButtonPressedHandler(button, action);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The display outlives this view, so the resolution set by SetLevelState has to be given
        // up here.
        World.Display.Imitate(null);
    }

    /// <summary>Shows the pack, the hero and the settings of the level that the grid now holds.</summary>
    public void HandleOnboardingClosed()
    {
        // While any overlay is open, a press places nothing.
        RequestOverlayClose<StateCompleteTransitionOverlay>();

        // Selects the pack's first item, or "" for an empty pack, which PlaceItems and UpdateLoop
        // take as nothing to place.
        HandleItemSelected(EditorCatalogue.Items(Bundle).FirstOrDefault()?.Name ?? "");
        _chosenPackText.Value = Bundle;
        _viewToggles.Index =
            _gridManager.IsTopDown() ? 1
            : _gridManager.IsTopDownDistant() ? 2
            : 0;
        // The camera settings depend on the toggle's index, so the toggle is set first.
        LoadCameraSettings();
        ShowSettings();
        ShowHero();
        // Taken last, because showing the level may add to its document, and such additions would
        // otherwise look like unsaved changes.
        _savedLevel = _gridManager.GetJSON();
    }

    void ShowSettings()
    {
        _enemyName.Value = "Enemy Name: \n" + _gridManager.GetEnemyName();
        _levelFailedVFX.Value = $"level failed VFX: \n{_gridManager.FailedVFX}";
    }

    /// <summary>Shows the hero's preview, and the section with the tiles as they look for this hero.</summary>
    void ShowHero()
    {
        _chosenCharacter.SetImage(ModelPreviews.Of(HeroTemplate));
        _chosenCharacter.SetName(_gridManager.CurrentCharacter ?? "");
        // The palette is built for the hero's actor type, which is null if the template or its
        // actor is missing.
        _instructionSelector.Setup(HeroTemplate?.Get<BaseActor>()?.GetType(), _bgManager);
        // The selector has just been set up anew, so the section's instructions are loaded into it
        // again.
        ReloadSection();
    }

    // Pickers.

    void PickPicture<T>(string? selected, Action<string> chosen)
        where T : PictureSelectOverlay
    {
        // The data is sent before the overlay is requested, so it is there when the overlay opens.
        // No selection is passed as "".
        SendDataToView<T>(PictureSelectOverlay.Data(Bundle, selected ?? ""));
        RequestOverlay<T>().OnItemSelected.Add(chosen);
    }

    void PickName<T>(Action<string> chosen)
        where T : TextSelectOverlay
    {
        SendDataToView<T>(PictureSelectOverlay.Data(Bundle));
        RequestOverlay<T>().OnItemSelected.Add(chosen);
    }

    void SetHero(string name)
    {
        _gridManager.CurrentCharacter = name;
        // The grid takes on the new hero before ShowHero reads it back for the preview and the
        // palette.
        _gridManager.UpdateCharacter();
        ShowHero();
    }

    void SetBackground(string name)
    {
        _gridManager.LoadBackground(name);
        // Whether the scenery can be arranged depends on the section having a background, so the
        // controls are updated.
        UpdateSectionControls();
    }

    void SetEnemy(string name)
    {
        _gridManager.SetEnemyName(name);
        ShowSettings();
    }

    void SetFailedVFX(string name)
    {
        // Parsing throws for an unknown name, so the picker may only offer names of CameraFXType
        // members.
        _gridManager.SetLevelFailedVFX(Enum.Parse<CameraFXType>(name));
        ShowSettings();
    }

    // Views and modes.

    void ChangeView(int index)
    {
        // The setters stand in the order of the view toggles, so index 2 selects the distant
        // top-down view.
        Action[] setters = [_gridManager.SetIsSideOn, _gridManager.SetIsTopDown, _gridManager.SetIsTopDownDistant];
        setters[index]();
        LoadCameraSettings();
    }

    void LoadCameraSettings()
    {
        // Only index 0 is side-on; both top-down views share one set of camera values.
        var isSideOn = _viewToggles.Index == 0;
        CameraSettings.PlayerCamera.ApplyTo(PlayerCamera, isSideOn);
        CameraSettings.GameplayCamera.ApplyTo(LevelCamera, isSideOn);
        CameraSettings.FullScreenCamera.ApplyTo(EditorCamera, isSideOn);
    }

    public void SetLevelState()
    {
        World.Display.Imitate(_levelResolution);
        SetEditState(EditState.Level);
        BackgroundEditorCanvas.SetLevelState();
        UpdateSectionControls();
    }

    public void SetBackgroundState()
    {
        // The popup edits an item of the level, which can't be edited in this mode.
        RequestOverlayClose<LevelEditorItemInfoPopup>();
        SetEditState(EditState.Background);
        BackgroundEditorCanvas.SetBackgroundState();
        // Writing the layout once on entry may change the document although nothing was moved.
        // Without the wrapper, KeepUnsavedChanges, which writes it again in this mode, could take
        // that for an edit.
        WithoutMarkingAsChanged(_gridManager.SaveBackgroundLayout);
    }

    /// <summary>Each mode has a camera of its own, so the grid stays where the game has it.</summary>
    void SetEditState(EditState state)
    {
        _currentEditState = state;
        _mainCamera.Enabled = state == EditState.Level;
        foreach (var panel in _levelPanels)
            panel.Active = state == EditState.Level;
    }

    void ExitBackground()
    {
        // KeepUnsavedChanges writes the layout only in background mode, so it has to be stored
        // before the mode changes. It isn't wrapped, so moved scenery counts as a change.
        _gridManager.SaveBackgroundLayout();
        SetLevelState();
    }
}
