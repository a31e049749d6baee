using System.Numerics;

namespace Engine;

/// <summary>Gives the frames of a clip, left and right as X and Y, to the voices that play it.</summary>
abstract class SoundReader
{
    /// <summary>Fills the span with the frames that begin at the given one. The caller stays within the clip.</summary>
    public abstract void Read(int from, Span<Vector2> frames);
}
