/*
 * Checks which faults LevelCheck.Run finds in levels, and what it reports about a single one.
 * Made-up levels start as text, which Baker turns into JSON; that is shipped to a PackShelf
 * together with a pack that lists it, and LevelCheck then runs on the shelf's folder. Other tests
 * run it directly on the baked levels of the game. Baking has to succeed even for faulty maps, as
 * their faults are expected from the check and not from Baker.
 */
using Bake;
using Zorvane.Core;

namespace Zorvane.Tests;

public sealed class LevelCheckTests
{
    /// <summary>
    /// The sound level that the entries of _changes alter. Slots in capitals are open to the
    /// player, and the palette holds their kinds and those after a plus. So Hard with a single JUMP
    /// and +go +wait +zap has 4 programs, and six open GO with the same additions have three kinds
    /// in six slots, 3^6 = 729. Replacements match by exact text, so a change in the spacing here
    /// must be made in the entries too.
    /// </summary>
    const string Map = """
        world: meadow
        hero: Rennic
        =: Ground
        #: Stone
        1: Lift1
        m: MagnetBlock

        section: MeadowDay
                .    .    .    .    .    .    .    .    .    .
                .    .    *    .    .    @    .    .    .    .
                H    .    .    *    .    .    .    *    .    E
                =    =    =    =    =    =    =    1    =    =
        easy:   go   JUMP go   go   jump go   go   go   go     +go
        medium: go   JUMP go   go   JUMP go   go   go   go     +wait
        hard:   go   JUMP go   go   JUMP go   go   go   go     +go +wait +zap
        """;

    /// <summary>
    /// Has to equal the medium line of Map down to its spaces and line end. Otherwise Replace finds
    /// nothing, the map stays sound, and the entry fails because its fault is missing.
    /// </summary>
    const string MediumProgram = "medium: go   JUMP go   go   JUMP go   go   go   go     +wait\n";

    /// <summary>A map and program for Medium that wait for the second block long before it.</summary>
    const string Magnets = """

                .    .    .    .    .    .    .    .    .    .
                .    .    *    .    .    .    .    .    .    .
                H    .    .    .    m    .    @    m    *    E
                =    =    =    =    =    =    =    =    =    =
        medium: go   JUMP go   go   WAIT GO   go   go   go

        """;

    /// <summary>The same for Hard, with a grow after a shrink.</summary>
    const string Sizes = """

                .      .      .      .      .      .      .      .      .      .
                .      .      .      .      .      .      .      .      .      .
                H      .      *      .      .      .      .      .      E      .
                =      =      =      =      =      =      =      =      =      =
        hard:   go     SHRINK go     go     GROW   go     go     go     go     go

        """;

    /// <summary>The same with a star that only a giant reaches, but no ribbon on it.</summary>
    const string Giants = """

                .      .      .      .      .      .      .      .      .      .
                .      .      .      .      *      .      .      .      .      .
                H      .      .      .      .      .      .      .      E      .
                =      =      =      =      =      =      =      =      =      =
        hard:   go     GROW   go     go     go     go     go     go     go     go

        """;

    /// <summary>Replacements in the map, each with the fault it should cause ("" for none).</summary>
    static readonly (string Right, string Wrong, string Fault)[] _changes =
    [
        ("", "", ""),
        // The solution misses the star, but another program collects it, which is enough except on Easy.
        ("hard:   go   JUMP", "hard:   go   GO  ", ""),
        ("hard:   go   JUMP", "hard:   go   go  ", "Hard, section 1: no program collects everything"),
        ("easy:   go   JUMP", "easy:   go   GO  ", "Easy, section 1: the solution collects 2 stars, 1 emblem, but"),
        ("hard:   go   JUMP", "hard:   go   jump", "Hard, section 1: too easy: 1 of 4 programs"),
        ("go     +go\n", "go\n", "Easy, section 1: the palette needs at least two kinds"),
        (
            "jump go   go   go   go     +go\n",
            "JUMP go   go   go   go     +wait\n",
            "Medium, section 1: it is the same as on Easy"
        ),
        ("+zap", "+clone", "a CharacterActor can't \"clone\""),
        // Growing doesn't step forward, so the slot under the exit can be open, but only on Hard.
        ("JUMP go   go   go   go     +go +wait", "JUMP go   go   go   grow GO +go +wait", ""),
        ("JUMP go   go   go   go     +wait", "JUMP go   go   go   grow GO +wait", "after column 9 the hero isn't over"),
        (
            "hard:   go   JUMP go   go   JUMP go   go   go   go     +go +wait +zap",
            Sizes,
            "there is a grow after a shrink"
        ),
        (
            "hard:   go   JUMP go   go   JUMP go   go   go   go     +go +wait +zap",
            Giants,
            "for the Star in column 5, row 2 from the top the hero must grow 1 times, but its Grows is 0"
        ),
        ("hard:   go   JUMP go   go   JUMP", "hard:   go   JUMP go   WAIT JUMP", "the wait in column 4 isn't needed"),
        (MediumProgram, Magnets, "without the wait in column 5 the hero fails only in column 7"),
        ("section: MeadowDay", "section: MeadowDay, Fern 2", ""),
        // Nothing fails here, so the search can't skip any programs, and turns to a sample.
        (
            "go   JUMP go   go   JUMP go   go   go   go     +go",
            "GO   jump GO   GO   jump GO   GO   GO   go     +go",
            "too easy: 200 of 200 programs (a sample of 729)"
        ),
        ("H    .    .    * ", "H    .    .    # ", "doesn't reach the exit: IncorrectInstruction in column 3"),
        ("H    .    .    * ", "H    .    E    * ", "but there are open slots after it"),
        ("*    .    E", ".    .    E", "Medium, 2 of 3 stars, 1 of 1 emblems"),
        ("@    .    . ", "@    .    1 ", "column 8 has several lifts"),
        (".    E", "K    E", ""),
        ("", "", "Hard, a late level needs a section with 7 open slots, but the most is 2"),
    ];

    /// <summary>
    /// Assert.Empty shows what the list contains, so a failure names the levels and their faults.
    /// </summary>
    [Trait("Trial", "Long")]
    [Fact]
    public void Every_level_can_be_played_in_every_difficulty() => Assert.Empty(LevelCheck.Run(TestPaths.Baked).Faults);

    /// <summary>
    /// Each entry of _changes becomes a level of one pack, and its index ties together the text
    /// file, the baked file and the faults. The whole pack is then checked in one run, which also
    /// brings out faults that belong to the pack and not to a level.
    /// </summary>
    [Fact]
    public void Faults_in_levels_are_reported()
    {
        using var shelf = new PackShelf("Garden");
        using var folder = new TemporaryFolder();
        var maps = Directory.CreateDirectory(folder["assets/packs/Garden"]).FullName;
        for (var i = 0; i < _changes.Length; i++)
        {
            var (right, wrong, _) = _changes[i];
            // Replace throws on an empty search text, so entries without a replacement take the
            // map as it is.
            var map = right == "" ? Map : Map.Replace(right, wrong);
            File.WriteAllText(Path.Combine(maps, $"Level{i}.txt"), map);
        }
        var report = new StringWriter();
        // The report is the message of the assertion, so that a map which can't be baked shows
        // why.
        Assert.True(new Baker(folder["assets"], folder["baked"], report).Run(), report.ToString());
        foreach (var level in Directory.GetFiles(folder["baked/Packs/Garden/Garden"]))
            shelf.Ship("Packs/Garden/Garden/" + Path.GetFileName(level), File.ReadAllText(level));
        // A file that the pack doesn't list, as the counterpart to Missing.json below, which is
        // listed but has no file.
        shelf.Ship("Packs/Garden/Garden/Forgotten.json", "{}");
        var pack = PackShelf.Pack("Garden", "meadow");
        // The order matters: the unchanged map stands first and last in _changes. As Level0 it
        // must pass, while at the end the same text counts as a late level and has too few open
        // slots. New entries therefore belong before the last one.
        pack.Pack = [.. _changes.Select((_, i) => $"Level{i}.json"), "Missing.json"];
        shelf.Ship(pack);

        var faults = LevelCheck.Run(shelf.Shipped).Faults;
        for (var i = 0; i < _changes.Length; i++)
        {
            // The ".json, " in the prefix keeps the faults of Level10 and its successors out of
            // those of Level1.
            var own = faults
                .Where(fault => fault.StartsWith($"Garden/Level{i}.json, ", StringComparison.Ordinal))
                .ToList();
            // An entry without a fault must have none at all. The others may have more than the
            // expected one, since a single change can break several rules or difficulties.
            if (_changes[i].Fault == "")
                Assert.Empty(own);
            else
                Assert.True(own.Exists(fault => fault.Contains(_changes[i].Fault)), $"{i}: " + string.Join(" | ", own));
        }
        Assert.Contains("Garden/Missing.json: there is no such level", faults);
        Assert.Contains(
            faults,
            fault => fault.StartsWith("Garden/Forgotten.json: Garden.json doesn't list it", StringComparison.Ordinal)
        );
        // The key comes from the entry that puts a K before the exit. That level is sound in
        // itself, so the fault starts with the name of the pack.
        Assert.Contains("Garden, Hard, there is a key, but no bonus level for it to unlock", faults);
    }

    [Fact]
    public void A_ladder_that_nobody_can_get_to_is_a_fault()
    {
        // In column 8 the gap in the second row ends on a block in the third, so no way leads up
        // to it from the rooms below. Column 3 is open between the two lowest rows, and the hero
        // walks there from the start.
        const string map = """
            world: clockwork
            hero: Sorvel
            actor: SorvelClimbing
            #: BrassBlock

            section: ClockMaze
                    .      .      .      .      .      .      .      .      .      .
                    #      #      #      #      #      #      #      .      #      #
                    #      #      .      .      *      .      .      #      #      #
                    H      .      .      #      #      #      .      *      .      E
            easy:   go     go     UP     go     go     go     DOWN   go     go
            medium: go     GO     UP     GO     go     go     DOWN   go     go
            hard:   go     GO     UP     GO     go     GO     DOWN   go     go
            """;
        using var shelf = new PackShelf("Garden");
        shelf.Ship(PackShelf.Pack("Garden", "clockwork"));
        // Copy doesn't overwrite, so it would throw if the shelf already had this bundle.
        File.Copy(
            Path.Combine(TestPaths.Baked, "AssetPacks/clockwork"),
            Path.Combine(shelf.Shipped, "AssetPacks/clockwork")
        );
        using var folder = new TemporaryFolder();
        File.WriteAllText(
            Path.Combine(Directory.CreateDirectory(folder["assets/packs/Garden"]).FullName, "Level1.txt"),
            map
        );
        var report = new StringWriter();
        Assert.True(new Baker(folder["assets"], folder["baked"], report).Run(), report.ToString());
        shelf.Ship(
            "Packs/Garden/Garden/Level1.json",
            File.ReadAllText(folder["baked/Packs/Garden/Garden/Level1.json"])
        );
        // Names the level without its extension, which limits the run to this one.
        var faults = LevelCheck.Run(shelf.Shipped, "Garden/Level1").Faults;
        Assert.Contains(faults, static fault => fault.Contains("nobody can get to the ladder in column 8, row 1"));
        // Makes sure that the check tells the two ladders apart and doesn't simply complain about
        // both.
        Assert.DoesNotContain(faults, static fault => fault.Contains("nobody can get to the ladder in column 3"));
    }

    [Fact]
    public void Checking_one_level_lists_the_programs_that_reach_its_exit()
    {
        var report = new List<string>();
        // The third argument receives the report line by line. The programs are listed there even
        // when the level has no faults.
        Assert.Empty(LevelCheck.Run(TestPaths.Baked, "TutorialPack/Level2", report.Add).Faults);
        Assert.Contains("Medium, section 1: 2 of 4 programs reach the exit, 2 of them collect everything", report);
        Assert.Contains("    go   go   JUMP JUMP go   go   go   go   go   go     1 star", report);
        // An unknown level is returned as the only fault and doesn't throw.
        Assert.Equal(
            ["there is no level TutorialPack/Level99"],
            LevelCheck.Run(TestPaths.Baked, "TutorialPack/Level99").Faults
        );
    }

    [Fact]
    public void A_level_with_a_missing_decoration_is_played_all_the_same()
    {
        using var shelf = new PackShelf("Garden");
        shelf.Ship(PackShelf.Pack("Garden", "meadow"));
        var level = File.ReadAllText(Path.Combine(TestPaths.Baked, "Packs/TutorialPack/TutorialPack/Level2.json"));
        // The new name differs in one letter, which is close enough for the check to suggest the
        // right one. The test depends on Level2 naming OldTree: without it nothing would be
        // replaced and no such fault would come.
        shelf.Ship("Packs/Garden/Garden/Level1.json", level.Replace("OldTree", "OddTree"));
        var report = new List<string>();
        var faults = LevelCheck.Run(shelf.Shipped, "Garden/Level1", report.Add).Faults;
        Assert.Contains(faults, static fault => fault.EndsWith("is it \"OldTree\"?", StringComparison.Ordinal));
        // Lines in the report show that the check went on to play the level after it had found the
        // fault.
        Assert.NotEmpty(report);
    }
}
