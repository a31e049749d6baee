namespace Zorvane;

/// <summary>An actor's activity, used as the key of its animation and sound tables.</summary>
public enum ActorState
{
    Idle = 0,
    Move = 1,

    /// <summary>Sound only: a jump that spans three cells (one column and two rows).</summary>
    MoveSpecial = 2,
    Jump = 3,
    Impact = 4,
    Attack = 5,
    Fall = 6,
    Land = 7,
    Celebrate = 8,

    /// <summary>Sound only: landing while frozen in a block of ice.</summary>
    AlternateLand = 9,
}
