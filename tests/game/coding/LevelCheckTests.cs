/*
 * Holds LevelCheck to two promises: it finds no fault in the game's own baked levels, and it names
 * the fault in levels that are spoilt on purpose. For the second, each change is applied to a copy
 * of Map, the copies are baked and put on a shelf as one pack, and the faults are matched to the
 * changes by the number in the level's name.
 */
using Bake;
using Zorvane.Core;

namespace Zorvane.Tests;

public sealed class LevelCheckTests
{
    /// <summary>
    /// The changes look for pieces of this text, spaces included, and a piece that isn't found
    /// changes nothing, so both must be edited together. The faults count columns from 1: the lift
    /// in the ground is in column 8.
    /// </summary>
    const string Map = """
        world: meadow
        hero: Rennic
        =: Ground
        #: Stone
        1: Lift1

        section: MeadowDay
                .    .    .    .    .    .    .    .    .    .
                .    .    *    .    .    .    .    .    .    .
                H    .    .    .    .    .    .    .    .    E
                =    =    =    =    =    =    =    1    =    =
        easy:   go   JUMP go   go   go   go   go   go   go
        medium: go   JUMP go   go   go   go   go   go   go
        hard:   go   JUMP GO   go   go   go   go   go   go     +wait
        """;

    /// <summary>A change in the map, and what is said of it.</summary>
    static readonly (string Right, string Wrong, string Fault)[] _changes =
    [
        ("", "", ""),
        // The solution leaves the star, but one other tile leads to it.
        ("hard:   go   JUMP", "hard:   go   GO  ", "nobody can take more than 0 stars"),
        ("JUMP GO   go   go   go   go   go   go     +wait", "GO   GO   go   go   go   go   go   go     +jump", ""),
        ("H    .    .    . ", "H    .    .    # ", "doesn't reach the exit: IncorrectInstruction in column 3"),
        ("H    .    .    . ", "H    .    E    . ", "at an exit in column 3, but there are open slots behind it"),
        (".    *    .    .    .    .    . ", ".    *    .    .    .    .    1 ", "column 8 has several lifts"),
        ("#: Stone", "#: Stone\n=: Ground MoveX=1", "\"Ground\" in column 1 has no value \"MoveX\""),
    ];

    [Fact]
    public void Every_level_can_be_played_in_every_difficulty() => Assert.Empty(LevelCheck.Run(Root.Baked).Faults);

    [Fact]
    public void What_is_wrong_with_a_level_is_told()
    {
        using var shelf = new PackShelf("Garden");
        using var folder = new TemporaryFolder();
        var maps = Directory.CreateDirectory(folder["assets/packs/Garden"]).FullName;
        for (var i = 0; i < _changes.Length; i++)
        {
            var (right, wrong, _) = _changes[i];
            // The first entry keeps the map as it is, and Replace would throw on an empty search
            // text.
            var map = right == "" ? Map : Map.Replace(right, wrong);
            File.WriteAllText(Path.Combine(maps, $"Level{i}.txt"), map);
        }
        var report = new StringWriter();
        // The baker must accept even the spoilt maps, because finding their faults is left to
        // LevelCheck.
        Assert.True(new Baker(folder["assets"], folder["baked"], report).Run(), report.ToString());
        foreach (var level in Directory.GetFiles(folder["baked/Packs/Garden/Garden"]))
            shelf.Ship("Packs/Garden/Garden/" + Path.GetFileName(level), File.ReadAllText(level));
        var pack = PackShelf.Pack("Garden", "meadow");
        // The last name has no file on the shelf, which must be reported too.
        pack.Pack = [.. _changes.Select((_, i) => $"Level{i}.json"), "Missing.json"];
        shelf.Ship(pack);

        var faults = LevelCheck.Run(shelf.Shipped).Faults;
        for (var i = 0; i < _changes.Length; i++)
        {
            // A change to the map itself touches all three difficulties, so only Hard is compared.
            // An empty fault means that the level must pass there.
            var own = faults.Where(fault => fault.StartsWith($"Garden/Level{i}.json, Hard, section 1: ")).ToList();
            if (_changes[i].Fault == "")
                Assert.Empty(own);
            else
                Assert.Contains(own, fault => fault.Contains(_changes[i].Fault));
        }
        Assert.Contains("Garden/Missing.json: there is no such level", faults);
    }
}
