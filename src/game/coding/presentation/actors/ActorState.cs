namespace Zorvane;

/// <summary>What an actor is seen and heard doing: the key of its tables.</summary>
public enum ActorState
{
    Idle = 0,
    Move = 1,

    /// <summary>Only heard: a jump of three cells.</summary>
    MoveSpecial = 2,
    Jump = 3,
    Impact = 4,
    Attack = 5,
    Fall = 6,
    Land = 7,
    Celebrate = 8,

    /// <summary>Only heard: a fall in a block of ice.</summary>
    AlternateLand = 9,
}
