/*
 * Picks one clip at random from a list that callers fill.
 */
namespace Tarnwick;

/// <summary>Interchangeable sound clips.</summary>
public sealed class AudioPoolData
{
    public List<SoundClip> Audio = [];

    /// <summary>
    /// Throws on an empty list, which has no valid index.
    /// </summary>
    public SoundClip GetRandomAudio() => Audio[World.Current.Random.Next(Audio.Count)];
}
