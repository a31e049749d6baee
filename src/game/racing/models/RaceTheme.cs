namespace Zorvane.Racing;

/// <summary>The world that a track stands in.</summary>
public enum RaceTheme
{
    Meadow,
    Harbour,
    Snow,
}
