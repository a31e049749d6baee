namespace Zorvane;

/// <summary>
/// The active player's racing progress, and the choices that the racing screens pass to each other. The choices are not
/// saved.
/// </summary>
public sealed partial class ZVRacingData : Component
{
    public const int BONUS_STARS_PER_SECOND_FASTER = 5;
    public const int AMOUNT_OF_LEVELS_NEEDED_TO_UNLOCK_SANDBOX = 6;
    public const int AMOUNT_OF_LEVELS_NEEDED_TO_SHOW_UNLOCK_OF_SANDBOX = 6;
    public const string TUTORIAL_PACK = "RacingTutorialPack";

    (string Bundle, string Template) _car = ("racing_vehicle_renniccar", "RacingRennicCar");
    (string Bundle, string Template) _driver = ("racing_driver_rennic", "RacingRennic");
    (string Bundle, string Data) _powerup = ("racing_powerups_rennicfurball", "RennicFurBallData");
    (string? Bundle, string? Template) _opponent;
    string _currentSelectedPack = TUTORIAL_PACK;

    /// <summary>The JSON text of the track that the designer hands to the show room and the race.</summary>
    public string? CurrentTrack { get; set; }

    public RacingEngineMode CurrentMode { get; set; }

    /// <summary>True for a child's own track, which has neither objectives nor a next level.</summary>
    public bool IsSandbox => CurrentMode == RacingEngineMode.Sandbox;

    /// <summary>
    /// The level that the racing menus chose last. Progress is stored for <see cref="ZVData.SelectedLevel"/>.
    /// </summary>
    public string CurrentSelectedLevel { get; private set; } = "";

    /// <summary>The real time in seconds at which the level was started.</summary>
    public float TimeStartedLevel { get; set; }

    public bool ReplayingLevel { get; set; }

    /// <summary>The screen in which the level was started: 1 designer, 2 show room, 3 race.</summary>
    public int SectionLevelStartedIn { get; set; }

    /// <summary>The slot of My Tracks that was chosen last.</summary>
    public int LastEditedTrackIndex { get; set; }

    public bool ShowTutorialHelp => _currentSelectedPack == TUTORIAL_PACK && Selection.SelectedLevelIndex == 0;

    /// <summary>The screen effects of the race that is running; null outside a race.</summary>
    public ScreenFXManager? ScreenFX => field = field.OrNull() ?? World.Find<ScreenFXManager>();

    ZVData Selection => Object.Require<ZVData>();

    string PackName => string.IsNullOrEmpty(Selection.SelectedPack) ? _currentSelectedPack : Selection.SelectedPack;

    /// <summary>Selects the track that is designed and raced next, and discards the child's work on the last one.</summary>
    /// <param name="pack">The name of a racing pack, or <see cref="ZVData.MY_TRACKS_PACK_NAME"/>.</param>
    /// <param name="file">The track's file name as the pack lists it; null for the designer's test track.</param>
    public void SelectTrack(string pack, string? file)
    {
        Selection.Select(GameData.GameModes.Racing, pack, file);
        SetSelectedLevel(file ?? "");
        CurrentTrack = "";
        if (pack == ZVData.MY_TRACKS_PACK_NAME)
        {
            (CurrentMode, LastEditedTrackIndex) = (RacingEngineMode.Sandbox, Selection.SelectedLevelIndex);
            return;
        }
        CurrentMode = file is null ? RacingEngineMode.LevelEditing : RacingEngineMode.Premade;
        SetSelectedPack(pack);
    }

    public void SetSelectedVehicle(string bundle, string template) => _car = (bundle, template);

    public string GetCurrentSelectedCarAssetBundle() => _car.Bundle;

    public string GetCurrentSelectedCar() => _car.Template;

    public void SetSelectedDriver(string bundle, string template) => _driver = (bundle, template);

    public string GetCurrentDriverAssetBundle() => _driver.Bundle;

    public string GetCurrentDriver() => _driver.Template;

    public void SetSelectedPowerup(string bundle, string data) => _powerup = (bundle, data);

    public string GetCurrentSelectedPowerupAssetBundle() => _powerup.Bundle;

    public string GetCurrentSelectedPowerup() => _powerup.Data;

    public void SetSelectedOpponent(string? bundle, string? template) => _opponent = (bundle, template);

    public string? GetCurrentSelectedOpponentAssetBundle() => _opponent.Bundle;

    public string? GetCurrentSelectedOpponent() => _opponent.Template;

    /// <summary>Sets the pack whose art is used while <see cref="ZVData.SelectedPack"/> is empty.</summary>
    public void SetSelectedPack(string packName) => _currentSelectedPack = packName;

    public void SetSelectedLevel(string levelName) => CurrentSelectedLevel = levelName;

    /// <summary>Returns the bundle with the selected pack's objective and its sprites.</summary>
    public string GetCurrentPackBundle() => PackName.ToLowerInvariant();

    public string GetObjectivesAtlasName() => PackName + "Atlas";
}
