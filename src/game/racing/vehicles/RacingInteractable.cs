namespace Zorvane.Racing;

/// <summary>The kind of thing that the player's car has collected, used or hit.</summary>
public enum RacingInteractable
{
    /// <summary>A star.</summary>
    Generic = 0,
    MegaStar = 1,
    Objective = 2,
    Powerup = 3,
    Obstacle = 4,
    Opponent = 5,
    Roadside = 6,
}
