using System.Numerics;
using System.Text;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core;

/// <summary>
/// The puzzle's grid: reads a level's document, builds its sections with everything that stands in them, and answers
/// what the engine, the actors and the items ask about it. In play all sections are built at once, hidden, and shown one
/// after the other; a level's author has only the one that he works on.
/// </summary>
public sealed partial class GridManager : Component
{
    public const int MAX_STARS = 3;
    public const int MAX_EMBLEMS = 1;
    public const int MAX_EASTER_EGGS = 1;

    /// <summary>The bundle of the things that every level has.</summary>
    public const string SharedBundle = "shared";

    // Ten columns and four rows, each under or over its slot of the program bar.
    public int Collumns = 10;
    public int Rows = 4;
    public int Width = 540;
    public int Height = 216;
    public int StartX = -270;
    public int StartY = -60;

    [NotAuthored]
    public int CurrentSection;

    [NotAuthored]
    public int CurrentDifficulty;

    /// <summary>With the level's hero and scenery.</summary>
    [NotAuthored]
    public string? CurrentAssetBundle;

    /// <summary>The hero's template.</summary>
    [NotAuthored]
    public string? CurrentCharacter;

    [NotAuthored]
    public Character CurrentCharacterType;

    [NotAuthored]
    public CameraFXType FailedVFX;

    GridData? _gridData;

    /// <summary>Those that stand in the world, by their number.</summary>
    readonly Dictionary<int, GridSection> _sections = [];

    /// <summary>None before the first build, and while the cells wouldn't be square.</summary>
    GridSection? _shown;

    int _prevSection;
    (int, int, int, int)? _builtWith;
    bool _isInEditor;
    Camera? _mainCamera;
    GameBackground? _currentBackground;
    Action? _loadCompleteCallback;

    public GridManagerActorEvent OnActorCloned { get; } = new();

    /// <summary>A level that can't be played was asked for; nothing has been built.</summary>
    public Signal LoadFailed { get; } = new();

    /// <summary>A cell's size, in whole units; cells are as wide as they are high.</summary>
    public int CellHeight => Height / Rows;

    public GameBackground? GameBackground => _currentBackground.OrNull();

    internal static bool IsInEditor => Services.Scene?.GetCurrentItem(pop: false) == TWScene.Editor;

    protected override void OnCreated()
    {
        _isInEditor = IsInEditor;
        _mainCamera = World.FindTagged("MainCamera")?.Get<Camera>();
    }

    /// <param name="path">As <see cref="FileManager.GetPathToLevelData"/> gives it.</param>
    /// <param name="loadComplete">Called at the end of every build, that of each later section too.</param>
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

    /// <inheritdoc cref="LoadFromFile"/>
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
            Refuse($"it has nothing to play in difficulty {CurrentDifficulty}");
            return;
        }
        _gridData = data;
        GameService.Resources.PreloadAssetBundle(data.SelectedPack ?? "", () => Begin(data));
    }

    void Begin(GridData data)
    {
        // Its bundle may have been long on its way.
        if (IsDestroyed || data != _gridData)
            return;
        GameBackground?.Unload();
        _currentBackground = null;
        CurrentAssetBundle = data.SelectedPack;
        CurrentCharacter = data.SelectedCharacter;
        // Known before anybody is told that the level is there.
        CurrentCharacterType = data.CharacterType;
        FailedVFX = data.FailedVFX;
        if (_isInEditor)
            ForgetCollectables();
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
    /// The document's text, with the settings as they are now. Null when no hero stands in the section shown: a level
    /// without one is nothing to keep.
    /// </summary>
    public string? GetJSON()
    {
        if (_gridData is not { } data || GetAllItemsOfType<BaseActor>() is not [var hero, ..])
            return null;
        data.SelectedPack = CurrentAssetBundle;
        data.SelectedCharacter = CurrentCharacter;
        data.CharacterType = hero.Character;
        return LevelFile.Write(data);
    }

    public void Restart() => CurrentSection = 0;

    protected override void OnDestroyed()
    {
        if (_gridData?.SelectedPack is { } bundle)
            GameService.Resources?.Unload(bundle);
        GameBackground?.Unload();
        Clear();
    }

    /// <summary>Takes away all sections that stand in the world.</summary>
    public void Clear()
    {
        foreach (var section in _sections.Values)
            section.Object.Destroy();
        _sections.Clear();
        _shown = null;
    }
}
