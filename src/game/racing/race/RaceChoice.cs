namespace Zorvane.Racing;

/// <summary>A race as the command line names it, which takes the place of the menus, the designer and the show room.</summary>
/// <param name="Level">The pack and level, such as "RacingTutorialPack/Level1".</param>
public sealed record RaceChoice(string Level)
{
    // Names from the catalogues; null for the default.
    public string? Vehicle { get; init; }
    public string? Driver { get; init; }
    public string? Powerup { get; init; }

    /// <summary>The scene to open: the race itself or the show room.</summary>
    public string Scene { get; init; } = TWScene.RacingScene;

    /// <summary>Hands the race to <see cref="ZVRacingData"/>. Returns null, or what is wrong with the choice.</summary>
    public string? Select()
    {
        var (files, progress) = (GameService.FileManager, GameService.Data.ZVData);
        var levels = files
            .GetAllRacingPackManifests()
            .SelectMany(static pack => pack.Pack.Select(file => (pack.PackName, file)));
        string? fault = null;

        void Choose<T>(string? name, IEnumerable<T> catalogue, Func<T, string> nameOf, Action<T> select)
        {
            var byName = catalogue.ToLookup(nameOf, StringComparer.OrdinalIgnoreCase);
            if (name is null)
                return;
            if (byName.Contains(name))
                select(byName[name].First());
            else
                fault ??= $"There is no \"{name}\". There are: {string.Join(", ", catalogue.Select(nameOf))}";
        }

        var racing = progress.Racing;
        Choose(
            Level,
            levels,
            static level => $"{level.PackName}/{Path.GetFileNameWithoutExtension(level.file)}",
            SelectLevel
        );
        Choose(
            Vehicle,
            files.GetAllVehicleManifests(),
            static car => car.VehicleName,
            car => racing.SetSelectedVehicle(car.AssetBundle, car.VehicleName)
        );
        Choose(
            Driver,
            files.GetAllDriverManifests(),
            static driver => driver.DriverName,
            driver => racing.SetSelectedDriver(driver.AssetBundle, driver.DriverName)
        );
        Choose(
            Powerup,
            files.GetAllPowerupManifests(),
            static powerup => powerup.PowerupName,
            powerup => racing.SetSelectedPowerup(powerup.AssetBundle, powerup.PowerupDataName)
        );
        return fault;
    }

    static void SelectLevel((string Pack, string File) level)
    {
        var racing = GameService.Data.ZVData.Racing;
        racing.SelectTrack(level.Pack, level.File);
        var text = GameService.FileManager.LoadRacingLevel(level.Pack, level.File);
        racing.CurrentTrack = SerializedRacingGrid.Parse(text)?.Solve().ToJson() ?? text;
    }
}
