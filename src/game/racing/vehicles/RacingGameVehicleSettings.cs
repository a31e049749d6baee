using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The tuning of one model of vehicle.</summary>
public sealed record RacingGameVehicleSettings
{
    /// <summary>If true, the vehicle leans into turns.</summary>
    public bool motorcycleTilt { get; init; }
    public bool steerInAir { get; init; }

    /// <summary>The drop from the sphere's centre to the vehicle's origin. At 0 or less the vehicle flies.</summary>
    public float FloorOffset { get; init; } = 0.375f;

    public float EasyCollectionArea { get; init; } = 1.3f;
    public float MediumCollectionArea { get; init; } = 1.15f;
    public float HardCollectionArea { get; init; } = 1;

    /// <summary>The forward acceleration. Against the sphere's damping it gives a cruising speed of 0.4 times this.</summary>
    public float speed { get; init; } = 30;

    /// <summary>How quickly the drive responds, per second.</summary>
    public float acceleration { get; init; } = 12;

    /// <summary>The steering input at full lock, in degrees. The vehicle turns by twice this each second.</summary>
    public float steering { get; init; } = 80;

    /// <summary>The extra downward acceleration in the air.</summary>
    public float gravity { get; init; } = 10;

    /// <summary>From 0, where the tyres take a tenth of the sideways speed at each step, to 1, where they take none.</summary>
    public float drift { get; init; } = 1;

    /// <summary>The resistance to knocks and slow-downs, from 0 to 1.</summary>
    public float strength { get; init; } = 1;

    public float AISpeedWhenBehind { get; init; } = 3;
    public float AISpeedWhenAhead { get; init; } = 0.5f;

    // Divisors of the steering with which an opponent blocks the player.
    public float AIBlockingSteerAmountEasy { get; init; } = 4;
    public float AIBlockingSteerAmountMedium { get; init; } = 3;
    public float AIBlockingSteerAmountHard { get; init; } = 2;

    // Clips of the vehicle's bundle.
    public string? EngineRevSFX { get; init; }
    public string? DriveLoopSFX { get; init; }
    public string? BrakeSFX { get; init; }

    /// <summary>True if effects may attach a trail to the vehicle.</summary>
    public bool CanUseTrail { get; init; }

    // Where effects attach, in the body's local space.
    public Vector3 TrailStart { get; init; }
    public float TrailWidth { get; init; }
    public Vector3 BodyCenter { get; init; }
    public Vector3 BodySize { get; init; }

    /// <summary>The name of the texture that the show room uses as the vehicle's badge.</summary>
    public string? Badge { get; init; }

    /// <summary>The badge's offset from the centre of the show room, in UI units.</summary>
    public Vector2 CenterOffset { get; init; }

    public bool IsFlying => FloorOffset <= 0;

    public float GetCollectionAreaForDifficulty() =>
        ByDifficulty(EasyCollectionArea, MediumCollectionArea, HardCollectionArea);

    public float GetBlockingSteerAmountForDifficulty() =>
        ByDifficulty(AIBlockingSteerAmountEasy, AIBlockingSteerAmountMedium, AIBlockingSteerAmountHard);

    /// <summary>Returns the level of a bar in the show room: 0 strength, 1 steering, 2 speed, 3 acceleration.</summary>
    public int GetNormalisedStatLevel(int index) =>
        (int)
            MathF.Round(
                index switch
                {
                    0 => strength * 6,
                    1 => steering / 100 * 6,
                    2 => speed / 20 * 6,
                    _ => acceleration / 20 * 6,
                }
            );

    /// <summary>Returns the value for the selected difficulty.</summary>
    internal static float ByDifficulty(float easy, float medium, float hard) =>
        GameService.Data.ZVData.SelectedDifficulty switch
        {
            Difficulty.Easy => easy,
            Difficulty.Medium => medium,
            _ => hard,
        };
}
