namespace Zorvane.Racing;

/// <summary>How a spin reads its Euler angles.</summary>
public enum RotateMode
{
    /// <summary>As a target, reached the shortest way.</summary>
    Fast = 0,

    /// <summary>As a target, reached through full turns if the angles say so.</summary>
    FastBeyond360 = 1,

    /// <summary>As a turn about the parent's axes.</summary>
    WorldAxisAdd = 2,

    /// <summary>As a turn about the object's own axes.</summary>
    LocalAxisAdd = 3,
}
