namespace Bake.Sounds;

/// <summary>
/// The echo of a small room: what is heard is scattered first, then goes round in eight delays that feed each other, a
/// little duller at each turn.
/// </summary>
static class Room
{
    static readonly int[] Walls = [1153, 1327, 1559, 1787, 2011, 2243, 2467, 2719];
    static readonly int[] Corners = [173, 229, 449, 613];

    /// <param name="seconds">Until a thousandth is left.</param>
    /// <param name="ear">0 or 1: the two hear different walls.</param>
    public static Wave Answer(Wave wave, double seconds, int ear = 0)
    {
        var delays = Array.ConvertAll(Walls, length => new double[length]);
        var losses = Array.ConvertAll(Walls, length => Math.Pow(0.001, length / (seconds * Wave.Rate)));
        var dulled = new double[Walls.Length];
        var answer = new double[wave.Values.Length + Wave.Frames(seconds)];
        var scattered = Scatter(wave, answer.Length);
        for (var i = 0; i < answer.Length; i++)
        {
            var sum = 0.0;
            for (var wall = 0; wall < Walls.Length; wall++)
            {
                var back = delays[wall][i % Walls[wall]] * losses[wall];
                dulled[wall] += 0.55 * (back - dulled[wall]);
                sum += dulled[wall];
                answer[i] += (wall >> ear) % 2 == 0 ? dulled[wall] : -dulled[wall];
            }
            for (var wall = 0; wall < Walls.Length; wall++)
                delays[wall][i % Walls[wall]] = scattered[i] + dulled[wall] - sum * 2 / Walls.Length;
        }
        return new Wave(answer);
    }

    /// <summary>Makes one sharp sound many soft ones, of every pitch as much as before.</summary>
    static double[] Scatter(Wave wave, int length)
    {
        const double Back = 0.65;
        var values = new double[length];
        wave.Values.CopyTo(values, 0);
        foreach (var corner in Corners)
        {
            var delay = new double[corner];
            for (var i = 0; i < length; i++)
            {
                var before = delay[i % corner];
                var into = values[i] - Back * before;
                values[i] = before + Back * into;
                delay[i % corner] = into;
            }
        }
        return values;
    }
}
