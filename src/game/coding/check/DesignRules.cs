using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>Rules that keep the three difficulties apart and give each of them something to decide.</summary>
static class DesignRules
{
    /// <summary>
    /// This many levels at the end of a pack are its hardest: some Hard section has <see cref="LateOpenSlots"/>.
    /// </summary>
    const int LateLevels = 2;
    const int LateOpenSlots = 7;

    /// <summary>Returns false for the tutorial, which introduces one tile at a time, and for hidden levels.</summary>
    public static bool ApplyTo(PackData pack, string level) =>
        pack.PackName != ZVData.TUTORIAL_PACK_NAME && !pack.EasterEggLevels.Contains(level);

    /// <summary>
    /// Returns n, where at most one in n programs of a section may collect everything. Medium gets harder from pack to
    /// pack.
    /// </summary>
    public static int Odds(PackData pack, string level, Difficulty difficulty) =>
        (difficulty, ApplyTo(pack, level)) switch
        {
            (Difficulty.Hard, var applies) => applies ? 10 : 2,
            (Difficulty.Medium, true) => 4 + PacksSinceTutorial(pack),
            _ => 1,
        };

    /// <summary>Returns how many coding packs lie between the tutorial and a pack.</summary>
    static int PacksSinceTutorial(PackData pack)
    {
        var files = GameService.FileManager;
        return files
            .InstalledPacks.TakeWhile(id => id != pack.PackName)
            .Count(id => id != ZVData.TUTORIAL_PACK_NAME && files.GetPackDataManifest(id) is { IsRacingPack: false });
    }

    /// <summary>Checks a level that has passed <see cref="LevelRules"/>.</summary>
    public static IEnumerable<LevelProblem> Check(PackData pack, string level, GridData data)
    {
        if (!ApplyTo(pack, level))
            yield break;
        var (easy, medium) = (data.GetEasyLayout().Sections!, data.GetMediumLayout().Sections!);
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            var sections = data.DifficultyLayout![(int)difficulty].Sections!;
            for (var i = 0; i < sections.Count; i++)
                foreach (var fault in CheckSizes(pack, level, difficulty, sections[i].Instructions!))
                    yield return new LevelProblem(fault, difficulty, i);
        }
        for (var i = 0; i < easy.Count; i++)
        {
            if (Palette(easy[i]).Count() < 2)
                yield return new LevelProblem("the palette needs at least two kinds of tile", Difficulty.Easy, i);
            if (i < medium.Count && Puzzle(easy[i]).SequenceEqual(Puzzle(medium[i])))
                yield return new LevelProblem("it is the same as on Easy", Difficulty.Medium, i);
        }
        var open = data.GetHardLayout().Sections!.Max(static section => OpenSlots(section).Count());
        if (IsLate(pack, level) && open < LateOpenSlots)
            yield return new LevelProblem(
                $"a late level needs a section with {LateOpenSlots} open slots, but the most is {open}",
                Difficulty.Hard
            );
    }

    /// <summary>Checks the tiles that change the hero's size or number instead of stepping forward.</summary>
    static IEnumerable<string> CheckSizes(
        PackData pack,
        string level,
        Difficulty difficulty,
        List<InstructionData> slots
    )
    {
        var shrink = slots.FindIndex(static slot => slot.Instruction == InstructionManifest.ShrinkInstruction);
        var grow = slots.FindLastIndex(static slot => slot.Instruction == InstructionManifest.GrowInstruction);
        if (shrink >= 0 && grow > shrink)
            yield return "there is a grow after a shrink, which makes a giant, not the hero of before";
        // On Hard and late in a pack, the player may have to count on from such a tile.
        if (difficulty == Difficulty.Hard || IsLate(pack, level))
            yield break;
        var still = Enumerable.Range(0, slots.Count).Where(slot => LevelRules.StaysPut(slots, slot));
        foreach (var slot in still.Take(1))
            if (
                !slots
                    .Skip(slot + 1)
                    .All(static next => next is { Instruction: InstructionManifest.ForwardInstruction, Enabled: false })
            )
                yield return $"after column {slot + 1} the hero isn't over the tile that he obeys, so the rest must be "
                    + "closed Forwards";
    }

    static bool IsLate(PackData pack, string level) => pack.Pack.TakeLast(LateLevels).Contains(level);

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
