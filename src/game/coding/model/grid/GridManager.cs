using System.Text;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core;

/// <summary>
/// The puzzle's grid: loads a level document, builds its sections with their contents, and answers queries from the
/// engine, the actors and the items. In play all sections are built at once and activated one at a time; the editor
/// builds only the section being edited.
/// </summary>
public sealed partial class GridManager : Component
{
    public const int MAX_STARS = 3;
    public const int MAX_EMBLEMS = 1;
    public const int MAX_EASTER_EGGS = 1;

    /// <summary>Name of the bundle with the templates and sprites that all levels share.</summary>
    public const string SharedBundle = "shared";

    /// <summary>The grid's size in the game. Each column lines up with one slot of the bar.</summary>
    public const int PlayedCollumns = 10;
    public const int PlayedRows = 4;

    // The editor can hide some columns and rows.
    public int Collumns = PlayedCollumns;
    public int Rows = PlayedRows;
    public int Width = 540;
    public int Height = 216;
    public int StartX = -270;
    public int StartY = -60;

    [NotAuthored]
    public int CurrentSection;

    [NotAuthored]
    public int CurrentDifficulty;

    /// <summary>Name of the bundle that holds the level's hero and scenery.</summary>
    [NotAuthored]
    public string? CurrentAssetBundle;

    /// <summary>Name of the hero's template.</summary>
    [NotAuthored]
    public string? CurrentCharacter;

    [NotAuthored]
    public Character CurrentCharacterType;

    [NotAuthored]
    public CameraFXType FailedVFX;

    GridData? _gridData;

    /// <summary>The built sections, by section index.</summary>
    readonly Dictionary<int, GridSection> _sections = [];

    /// <summary>The active section; null before the first build and while the cells wouldn't be square.</summary>
    GridSection? _activeSection;

    int _prevSection;
    (int, int, int, int)? _builtWith;
    bool _isInEditor;
    Camera? _mainCamera;
    GameBackground? _currentBackground;
    Action? _loadCompleteCallback;

    public GridManagerActorEvent OnActorCloned { get; } = new();

    /// <summary>
    /// Raised when the requested level is missing or unplayable. Nothing has been built in that case.
    /// </summary>
    public Signal LoadFailed { get; } = new();

    /// <summary>Height of a cell in whole world units. Cells are square.</summary>
    public int CellHeight => Height / Rows;

    public GameBackground? GameBackground => _currentBackground.OrNull();

    internal static bool IsInEditor => Services.Scene?.GetCurrentItem(pop: false) == TWScene.Editor;

    protected override void OnCreated()
    {
        _isInEditor = IsInEditor;
        _mainCamera = World.FindTagged("MainCamera")?.Get<Camera>();
    }

    /// <summary>Loads a level and builds its first section, or raises <see cref="LoadFailed"/>.</summary>
    /// <param name="path">A path from <see cref="FileManager.GetPathToLevelData"/>.</param>
    /// <param name="loadComplete">Called each time a section has been set up, including later sections.</param>
    public void LoadFromFile(string path, Action loadComplete)
    {
        World.Log.Info("Loading level from " + path);
        byte[]? bytes;
        try
        {
            bytes = World.Files.Read(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Refuse(failure.Message);
            return;
        }
        if (bytes is { Length: > 0 })
            LoadFromJSON(Encoding.UTF8.GetString(bytes), loadComplete);
        else
            Refuse("there is no such level");
    }

    /// <summary>Like <see cref="LoadFromFile"/>, but takes the level's JSON text.</summary>
    public void LoadFromJSON(string text, Action loadComplete)
    {
        CurrentSection = 0;
        _loadCompleteCallback = loadComplete;
        if (LevelFile.Read(text, out var problem) is not { } data)
        {
            Refuse(problem);
            return;
        }
        if (problem != "")
            World.Log.Warning("The level is damaged: " + problem);
        if (!_isInEditor && data.DifficultyLayout?.ElementAtOrDefault(CurrentDifficulty)?.Sections is null or [])
        {
            Refuse($"it has no sections for difficulty {CurrentDifficulty}");
            return;
        }
        _gridData = data;
        GameService.Resources.PreloadAssetBundle(data.SelectedPack ?? "", () => Begin(data));
    }

    void Begin(GridData data)
    {
        // While the bundle was loading, the grid may have been destroyed or given another level.
        if (IsDestroyed || data != _gridData)
            return;
        if (
            !_isInEditor
            && data.SelectedPack is { Length: > 0 } bundle
            && !GameService.Resources.AssetBundleExists(bundle)
        )
        {
            Refuse(
                World.Singleton<AssetPacks>().GetFailedRequest(bundle) is { } request
                    ? $"its bundle \"{bundle}\" could not be downloaded: {request.ErrorDetails}"
                    : $"its bundle \"{bundle}\" is missing"
            );
            return;
        }
        UnloadBackground();
        CurrentAssetBundle = data.SelectedPack;
        CurrentCharacter = data.SelectedCharacter;
        // Set these before SetupGrid invokes the load callback.
        CurrentCharacterType = data.CharacterType;
        FailedVFX = data.FailedVFX;
        if (_isInEditor)
            ListPlacedCollectables();
        else
            PreloadAllGridStages();
        SetupGrid();
    }

    void Refuse(string reason)
    {
        World.Log.Error("The level can't be played: " + reason);
        LoadFailed.Raise();
    }

    /// <summary>
    /// Serialises the level with the current bundle and hero, and with all cells and slots that the game plays. If the
    /// active section has no hero, the level keeps its former hero type.
    /// </summary>
    public string GetJSON()
    {
        var data = _gridData!;
        data.SelectedPack = CurrentAssetBundle;
        data.SelectedCharacter = CurrentCharacter;
        if (GetAllItemsOfType<BaseActor>() is [var hero, ..])
            data.CharacterType = hero.Character;
        // The shown cells find their records by index, so only a copy is completed.
        return LevelFile.Write(data.Complete(PlayedCollumns, PlayedRows));
    }

    public void Restart() => CurrentSection = 0;

    protected override void OnDestroyed()
    {
        if (_gridData?.SelectedPack is { } bundle)
            GameService.Resources?.Unload(bundle);
        GameBackground?.Unload();
        Clear();
    }

    /// <summary>Destroys all built sections.</summary>
    public void Clear()
    {
        foreach (var section in _sections.Values)
            section.Object.Destroy();
        _sections.Clear();
        _activeSection = null;
    }
}
