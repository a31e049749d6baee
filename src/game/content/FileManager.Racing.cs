using System.Text;

namespace Zorvane;

// The racing catalogues, and the players' custom tracks.
public sealed partial class FileManager
{
    const string MY_TRACKS_DIRECTORY = "Racing/MyTracks";
    const int TrackSlots = 10;

    readonly RacingCatalogue<RacingVehicleData> _vehicleManifests = new("Racing/Vehicles");
    readonly RacingCatalogue<RacingDriverData> _driverManifest = new("Racing/Drivers");
    readonly RacingCatalogue<RacingPowerupData> _powerupManifests = new("Racing/Powerups");
    readonly RacingCatalogue<RacingTrackPieceData> _trackManifests = new("Racing/Track");
    PackData _myTracksData = new();

    /// <summary>The racing catalogues, in the order in which they are searched for a name.</summary>
    IRacingCatalogue[] Catalogues => [_driverManifest, _powerupManifests, _trackManifests, _vehicleManifests];

    public void LoadVehicleManifestData(bool forceRefresh) => Load(_vehicleManifests, forceRefresh);

    public void LoadDriverManifestData(bool forceRefresh) => Load(_driverManifest, forceRefresh);

    public void LoadPowerupsManifestData(bool forceRefresh) => Load(_powerupManifests, forceRefresh);

    public void LoadTrackManifestData(bool forceRefresh) => Load(_trackManifests, forceRefresh);

    public RacingVehicleData? GetVehicleManifestForPack(string name) => Get(_vehicleManifests, name);

    public RacingDriverData? GetDriverManifestForPack(string name) => Get(_driverManifest, name);

    public RacingPowerupData? GetPowerupsManifestForPack(string name) => Get(_powerupManifests, name);

    public RacingTrackPieceData? GetTrackManifestForPack(string packID) => Get(_trackManifests, NameOf(packID));

    public List<RacingVehicleData> GetAllVehicleManifests() =>
        [.. _vehicleManifests.All.OrderBy(static vehicle => vehicle.VehicleName)];

    public List<RacingDriverData> GetAllDriverManifests() =>
        [.. _driverManifest.All.OrderBy(static driver => driver.DriverName)];

    public List<RacingPowerupData> GetAllPowerupManifests() =>
        [.. _powerupManifests.All.OrderBy(static powerup => powerup.PowerupDataName)];

    public List<RacingTrackPieceData> GetAllTrackManifests() => [.. _trackManifests.All];

    public List<PackData> GetAllRacingPackManifests()
    {
        LoadLocalPackManifests(forceRefresh: false);
        return [.. _packManifests.Values.Where(static pack => pack.IsRacingPack)];
    }

    void Load<T>(RacingCatalogue<T> catalogue, bool forceRefresh)
        where T : RacingCatalogueData =>
        catalogue.Load(this, forceRefresh, name => ReadManifest(catalogue.Folder, name, Json.ReadFields<T>));

    T? Get<T>(RacingCatalogue<T> catalogue, string name)
        where T : RacingCatalogueData
    {
        Load(catalogue, forceRefresh: false);
        return catalogue.Find(name);
    }

    public void LoadMyTracksManifestData() =>
        _myTracksData = new PackData
        {
            PackName = ZVData.MY_TRACKS_PACK_NAME,
            Pack = [.. Enumerable.Range(1, TrackSlots).Select(slot => $"{ZVData.MY_TRACKS_PACK_NAME}{slot}.json")],
        };

    /// <summary>Returns the pack of custom tracks. It lists all ten slots, including the empty ones.</summary>
    public PackData GetMyTracksManifest() => _myTracksData;

    /// <param name="fileName">The file name as listed by <see cref="GetMyTracksManifest"/>.</param>
    public bool DoesLocalCustomTrackExist(string fileName) => World.Files.Has(SafePath(CustomTracksFolder, fileName));

    /// <summary>Returns a custom track's picture, which the caller must release, or null if it is missing or damaged.</summary>
    public Texture? LoadCustomTrackThumbnail(string fileName) =>
        Parse(
            SafePath(CustomTracksFolder, Path.ChangeExtension(fileName, ".jpg")),
            bytes => ImageCodec.TryDecode(bytes, fileName)
        );

    /// <summary>Returns the text of one of the active player's custom tracks, or null if it is missing.</summary>
    public string? LoadCustomRacingLevel(string fileName) =>
        Parse(SafePath(CustomTracksFolder, fileName), Encoding.UTF8, static text => text);

    /// <summary>
    /// Writes a custom track and its picture. Without a picture, the old track's is deleted. What can't be written stays
    /// in memory until it can.
    /// </summary>
    public void SaveCustomTrack(string trackName, string track, Texture? thumbnail)
    {
        SaveCustomTrackDocument(trackName, track);
        var picture = SafePath(CustomTracksFolder, trackName + ".jpg");
        if (thumbnail is null)
            Delete(picture);
        else
            Write(picture, ImageCodec.EncodeJpeg(thumbnail, quality: 75), keep: true);
    }

    /// <summary>Like <see cref="SaveCustomTrack"/>, but leaves the picture as it is.</summary>
    public void SaveCustomTrackDocument(string trackName, string track) =>
        Write(SafePath(CustomTracksFolder, trackName + ".json"), Encoding.UTF8.GetBytes(track), keep: true);

    public void DeleteCustomTrack(string trackName)
    {
        Delete(SafePath(CustomTracksFolder, trackName + ".json"));
        Delete(SafePath(CustomTracksFolder, trackName + ".jpg"));
    }

    public void DeleteAllCustomTracks(int profileID) => Delete($"{MY_TRACKS_DIRECTORY}/{profileID}");

    /// <summary>The folder of the active player's custom tracks.</summary>
    static string CustomTracksFolder => $"{MY_TRACKS_DIRECTORY}/{Services.Save.GetActiveProfile().ProfileID}";
}
