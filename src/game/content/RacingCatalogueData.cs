namespace Zorvane;

/// <summary>One thing that a child can choose for a race, and the bundle that holds it.</summary>
public abstract class RacingCatalogueData : BaseManifestFile
{
    public string MinimumAppVersionRequired = "";
    public string AssetBundle = "";

    internal override string NeededVersion => MinimumAppVersionRequired;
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

    /// <summary>The name of its settings in the bundle.</summary>
    public string PowerupDataName = "";
    public int TrackingID;
}

/// <summary>A set of track pieces.</summary>
public sealed class RacingTrackPieceData : RacingCatalogueData
{
    public string TrackName = "";
}
