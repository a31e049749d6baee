namespace Zorvane;

/// <summary>
/// The manifest of a racing catalogue entry, such as a vehicle. It names the bundle with the entry's assets.
/// </summary>
public abstract class RacingCatalogueData : BaseManifestFile
{
    public string MinimumAppVersionRequired = "";
    public string AssetBundle = "";

    internal override string MinimumAppVersion => MinimumAppVersionRequired;
    internal override IReadOnlyList<string> Bundles => [AssetBundle];
}

public sealed class RacingVehicleData : RacingCatalogueData
{
    public string VehicleName = "";
    public int TrackingID;
}

public sealed class RacingDriverData : RacingCatalogueData
{
    public string DriverName = "";
    public int TrackingID;
}

public sealed class RacingPowerupData : RacingCatalogueData
{
    public string PowerupName = "";

    /// <summary>The name of the power-up's settings asset in the bundle.</summary>
    public string PowerupDataName = "";
    public int TrackingID;
}

/// <summary>The manifest of a set of track pieces.</summary>
public sealed class RacingTrackPieceData : RacingCatalogueData
{
    public string TrackName = "";
}
