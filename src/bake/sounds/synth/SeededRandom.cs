namespace Bake.Sounds;

/// <summary>A xorshift random generator. The same seed gives the same numbers on every machine and runtime.</summary>
sealed class SeededRandom(uint seed)
{
    ulong _state = seed * 0x9E3779B97F4A7C15 + 0x1234567;

    public double Next(double from, double to)
    {
        _state ^= _state << 13;
        _state ^= _state >> 7;
        _state ^= _state << 17;
        return from + (to - from) * ((_state >> 11) * (1.0 / (1ul << 53)));
    }
}
