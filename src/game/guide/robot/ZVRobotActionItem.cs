using System.Numerics;

namespace Zorvane;

public enum ZVRobotAction
{
    Show = 0,
    Hide = 1,
    MoveToPoint = 2,

    /// <summary>Taps the point of the preceding <see cref="Show"/> or <see cref="MoveToPoint"/> three times.</summary>
    Point = 3,
    MoveAndDrag = 4,

    /// <summary>Has no animation, and leaves the queue waiting for the next <c>RunQueue</c>.</summary>
    Drag = 5,
    Celebrate = 6,
}

/// <summary>One entry of the robot guide's queue.</summary>
/// <param name="FromPoint">The screen point to fly to, or at which a drag starts.</param>
/// <param name="ToPoint">The screen point at which a drag ends.</param>
/// <param name="ButtonToPointAt">The control that pulses when it is tapped.</param>
/// <param name="InstructionName">The tile that a drag carries, if any.</param>
/// <param name="InstructionRepetitions">The count on that tile, if it is a loop end.</param>
/// <param name="Picture">The picture that a drag carries instead of a tile, if any.</param>
readonly record struct ZVRobotActionItem(
    ZVRobotAction Action,
    Vector3 FromPoint = default,
    Vector3 ToPoint = default,
    SceneObject? ButtonToPointAt = null,
    string? InstructionName = null,
    int InstructionRepetitions = 0,
    Sprite? Picture = null
);
