/*
 * Lets a WildAuthor act step by step for a range of seeds, so that a failure in the editor
 * surfaces as an exception that names its seed and last steps.
 */
using System.Globalization;

namespace Zorvane.Tests;

/// <summary>SEED=17 repeats one run, RUNS=50 makes more of them, and STEPS=400 longer ones.</summary>
[Trait("Trial", "Long")]
public sealed class WildAuthorTests
{
    static int? Setting(string name) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out var value)
            ? value
            : null;

    [Fact]
    public void A_wild_author_finds_no_fault_in_the_editor()
    {
        var first = Setting("SEED") ?? 1;
        // Without SEED, or with SEED=1, seeds 1 to 3 are run; SEED=17 alone runs just 17.
        for (var seed = first; seed < first + (Setting("RUNS") ?? (first == 1 ? 3 : 1)); seed++)
        {
            using var author = new WildAuthor(seed);
            try
            {
                for (var step = 0; step < (Setting("STEPS") ?? 80); step++)
                    author.Act();
            }
            catch (Exception fault)
            {
                throw new InvalidOperationException($"Seed {seed}, after {author.LastSteps}", fault);
            }
        }
    }
}
