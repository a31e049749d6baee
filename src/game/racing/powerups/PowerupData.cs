namespace Zorvane.Racing;

/// <summary>
/// A power-up's definition: a data asset that names its templates and says when it fires. No button fires one: it
/// waits on pads along the track, or rides on the car and acts by itself.
/// </summary>
public sealed class PowerupData
{
    /// <summary>The asset's name, which ends in "Data".</summary>
    public string Name = "";

    /// <summary>The template of the pads; empty if there are none.</summary>
    public string TrackTemplate = "";
    public string TrackAssetBundle = "";

    /// <summary>The template with the <see cref="BasePowerup"/> that is put on the car.</summary>
    public string PowerupTemplate = "";
    public string PowerupAssetBundle = "";

    /// <summary>The seconds that one activation lasts.</summary>
    public float Duration;

    /// <summary>How far a pad lies before the bend, straight, obstacle or star that it is placed for.</summary>
    public float DistanceToPlaceInFront;
    public bool PlaceInfrontOfObstacle;
    public List<string>? ObstacleToPlaceInfrontOf;
    public string? ObstacleToAvoidPlacingNear;
    public bool PlaceBeforeStars;
    public bool UseBeforeCorner;
    public bool UseBeforeStraight;

    /// <summary>If true, pads come in pairs, and taking one switches the other off.</summary>
    public bool PairWithPreviouslyPlacedPowerup;

    /// <summary>If true, the car is safe from barriers, walls and opponents while the power-up is active.</summary>
    public bool IgnoreObstacles;

    /// <summary>If true, the power-up rides on the car from the start.</summary>
    public bool UseAutomatically;

    /// <summary>The types of obstacle that fire an automatic power-up.</summary>
    public List<string>? UseWhenHitObstacle;

    /// <summary>If true, an automatic power-up is activated once, when the car is set up.</summary>
    public bool UseContinuosly;
    public AssetBundleSFXData IconSFX;

    // The textures of the icon in the HUD, in the power-up's bundle.
    public string IconUIName = "";
    public string IconGlowName = "";

    /// <summary>The template of the icon that an automatic power-up keeps above the car.</summary>
    public string IconTemplate => Name.Replace("Data", "", StringComparison.Ordinal);

    public bool UseOnCollision(string obstacleType) => UseWhenHitObstacle?.Contains(obstacleType) == true;

    /// <summary>Returns true if a track has something that can set the power-up off.</summary>
    public bool CanActOn(SerializedRacingGrid track)
    {
        if (UseBeforeCorner || UseBeforeStraight || PlaceBeforeStars || UseContinuosly)
            return true;
        return (PlaceInfrontOfObstacle ? ObstacleToPlaceInfrontOf : UseWhenHitObstacle) is { } obstacles
            ? track.RacingObstaclesData.ObstaclesData?.Exists(item => obstacles.Contains(item.obstacleType ?? ""))
                == true
            : track.OpponentData.OpponentData is { Count: > 0 };
    }
}
