using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Interpolates between sample frames with a windowed sinc. Simpler curves mirror the treble of a clip that has a low
/// sample rate, which adds a hiss to speech.
/// </summary>
static class SincFilter
{
    /// <summary>The number of frames that count: half of them before the position, and half after it.</summary>
    public const int Length = 16;

    /// <summary>The number of positions between two frames that have weights.</summary>
    const int Phases = 512;

    /// <summary>The shape of the Kaiser window. It keeps the mirrored treble at about -50 dB.</summary>
    const double Beta = 4.5;

    /// <summary>The weights of each phase, with one for either channel of a frame.</summary>
    static readonly float[] _weights = CreateWeights();

    /// <summary>Returns the left and the right sample at a position in interleaved stereo samples.</summary>
    /// <param name="stereo">Starts <see cref="Length"/> / 2 - 1 frames before the position.</param>
    /// <param name="fraction">The position within its frame, from 0 to 1.</param>
    public static Vector2 At(ReadOnlySpan<float> stereo, float fraction)
    {
        var phase = (int)(fraction * Phases + 0.5f);
        var weights = MemoryMarshal.Cast<float, Vector4>(_weights.AsSpan(phase * Length * 2, Length * 2));
        var frames = MemoryMarshal.Cast<float, Vector4>(stereo[..(Length * 2)]);
        var sum = Vector4.Zero;
        for (var i = 0; i < weights.Length; i++)
            sum += weights[i] * frames[i];
        return new Vector2(sum.X + sum.Z, sum.Y + sum.W);
    }

    static float[] CreateWeights()
    {
        var weights = new float[(Phases + 1) * Length * 2];
        var window = new double[Length];
        for (var phase = 0; phase <= Phases; phase++)
        {
            for (var i = 0; i < Length; i++)
            {
                var distance = i - (Length / 2 - 1) - (double)phase / Phases;
                var edge = distance / (Length / 2);
                window[i] = Sinc(distance) * Bessel(Beta * Math.Sqrt(Math.Max(0, 1 - edge * edge)));
            }
            var sum = window.Sum();
            for (var i = 0; i < Length * 2; i++)
                weights[phase * Length * 2 + i] = (float)(window[i / 2] / sum);
        }
        return weights;
    }

    static double Sinc(double x) => x == 0 ? 1 : Math.Sin(Math.PI * x) / (Math.PI * x);

    /// <summary>The modified Bessel function of the first kind and order 0.</summary>
    static double Bessel(double x)
    {
        var (sum, term) = (1.0, 1.0);
        for (var i = 1; term > 1e-9 * sum; i++)
            sum += term *= x * x / (4 * i * i);
        return sum;
    }
}
