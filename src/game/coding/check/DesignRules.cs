using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>Rules that keep the three difficulties apart and give each of them something to decide.</summary>
static class DesignRules
{
    /// <summary>In this many levels at the end of a pack, some Hard section has <see cref="LateOpenSlots"/>.</summary>
    const int LateLevels = 2;
    const int LateOpenSlots = 7;

    /// <summary>Returns false for the tutorial, which introduces one tile at a time, and for hidden levels.</summary>
    public static bool ApplyTo(PackData pack, string level) =>
        pack.PackName != ZVData.TUTORIAL_PACK_NAME && !pack.EasterEggLevels.Contains(level);

    /// <summary>Returns n, where at most one in n programs of a Hard section may collect everything.</summary>
    public static int HardOdds(PackData pack, string level) => ApplyTo(pack, level) ? 10 : 2;

    /// <summary>Checks a level that has passed <see cref="LevelRules"/>.</summary>
    public static IEnumerable<LevelProblem> Check(PackData pack, string level, GridData data)
    {
        if (!ApplyTo(pack, level))
            yield break;
        var (easy, medium) = (data.GetEasyLayout().Sections!, data.GetMediumLayout().Sections!);
        for (var i = 0; i < easy.Count; i++)
        {
            if (Palette(easy[i]).Count() < 2)
                yield return new LevelProblem("the palette needs at least two kinds of tile", Difficulty.Easy, i);
            if (i < medium.Count && Puzzle(easy[i]).SequenceEqual(Puzzle(medium[i])))
                yield return new LevelProblem("it is the same as on Easy", Difficulty.Medium, i);
        }
        var open = data.GetHardLayout().Sections!.Max(static section => OpenSlots(section).Count());
        if (pack.Pack.TakeLast(LateLevels).Contains(level) && open < LateOpenSlots)
            yield return new LevelProblem(
                $"a late level needs a section with {LateOpenSlots} open slots, but the most is {open}",
                Difficulty.Hard
            );
    }

    static IEnumerable<InstructionData> OpenSlots(SectionData section) =>
        section.Instructions!.Where(static slot => slot.Enabled);

    static IEnumerable<string?> Palette(SectionData section) =>
        OpenSlots(section)
            .Select(static slot => slot.Instruction)
            .Union(section.AvailableInstructions ?? [])
            .Order(StringComparer.Ordinal);

    /// <summary>Lists everything that the player sees of a section, for comparison.</summary>
    static IEnumerable<object?> Puzzle(SectionData section) =>
        [
            .. section.Data!.Select(static cell => (cell.Type, cell.SubType, cell.AssetName)),
            .. section.Instructions!.Select(static slot => (slot.Instruction, slot.Count, slot.Enabled)),
            .. Palette(section),
        ];
}
