/*
 * Checks that level files survive reading and writing, and that damaged ones are repaired or
 * refused without crashing. One intact level serves the exact tests: it is written back and
 * compared, or one fragment is swapped for a damaged one and the result compared with a file
 * holding the repaired value. The bulk test instead takes the baked levels, damages them with
 * seeded random edits and reads them in several worlds in parallel. A tenth of those are also
 * loaded into a grid, where the hero is placed and the items are started.
 */
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Tests;

/// <summary>Reading and writing level files, both intact and damaged.</summary>
public class LevelFileTests
{
    /// <summary>
    /// Layout, key order and number format must match what LevelFile.Write produces, since the
    /// round trip compares text. It includes the awkward cases: a string that looks like a date and
    /// must stay a string, a null list beside an empty one, and a layout whose sections are null.
    /// The damage cases search for fragments of this text, so a changed fragment must be changed
    /// there too.
    /// </summary>
    const string Intact = """
        {
          "DifficultyLayout": [
            {
              "Sections": [
                {
                  "Data": [
                    {
                      "X": 0,
                      "Y": 0,
                      "AssetBundleName": "shared",
                      "AssetName": "Shooter",
                      "Type": 2,
                      "SubType": 4,
                      "Variables": [
                        {
                          "Key": "FireRate",
                          "Value": 2.5
                        },
                        {
                          "Key": "MoveY",
                          "Value": 1
                        },
                        {
                          "Key": "Text",
                          "Value": "2024-05-01T10:00:00Z"
                        }
                      ]
                    },
                    {
                      "X": 0,
                      "Y": 1,
                      "AssetBundleName": "",
                      "AssetName": "",
                      "Type": 3,
                      "SubType": 0,
                      "Variables": null
                    }
                  ],
                  "Instructions": [
                    {
                      "Instruction": "LoopEndInstruction",
                      "Count": 3,
                      "Enabled": true
                    }
                  ],
                  "AvailableInstructions": [
                    "ForwardInstruction"
                  ],
                  "UnavailableInstructions": []
                }
              ]
            },
            {
              "Sections": null
            }
          ],
          "SelectedCharacter": "Tavish",
          "CharacterType": 1,
          "SelectedEnemy": "Weed",
          "SelectedPack": "meadow",
          "BackgroundsForSections": [
            {
              "SelectedBackground": "MeadowDay",
              "BackgroundOffset": {
                "x": 0.5,
                "y": 0.0,
                "z": 100.0
              },
              "LightingColor": "#FFF5D6",
              "BackgroundItemData": [
                {
                  "ItemName": "Tree",
                  "ItemPosition": {
                    "x": 54.0,
                    "y": -0.5,
                    "z": 0.0
                  },
                  "ItemRotation": {
                    "x": 0.0,
                    "y": 0.0,
                    "z": 270.0
                  }
                }
              ]
            }
          ],
          "IsTopDown": true,
          "IsTopDownDistant": false,
          "IsSideOn": false,
          "FailedVFX": 1,
          "TutorialDataForSections": [
            {
              "HelpData": [
                {
                  "HintType": "Drag",
                  "UIItemFrom": null,
                  "UIItemTo": "Slot",
                  "RepeatUntilCompleted": true
                }
              ]
            }
          ]
        }
        """;

    /// <summary>
    /// Discards the second result and presumes that the text is readable. LevelFile.Read returns
    /// null for a level it refuses, so text that may be refused has to call it directly.
    /// </summary>
    static GridData Read(string text) => LevelFile.Read(text, out _)!;

    [Fact]
    public void AFileRoundTripsUnchanged()
    {
        var level = Read(Intact);
        var slot = level.GetEasyLayout().Sections![0].Instructions![0];
        // The slot now holds a live instruction object. It must not appear in the written file, so
        // the output still has to equal the intact text.
        slot.InstructionInterface = new LoopEndInstruction();
        Assert.Equal(Intact.ReplaceLineEndings(), LevelFile.Write(level).ReplaceLineEndings());

        // A clone must drop the live instruction and share no list or slot with its source. The
        // edits below change only the copy, and writing the source again would reveal any shared
        // object.
        var copy = level.GetEasyLayout().Clone().Sections![0];
        Assert.Null(copy.Instructions![0].InstructionInterface);
        copy.Data![0].Variables!.Clear();
        copy.Instructions[0].Count = 1;
        copy.AvailableInstructions!.Clear();
        Assert.Equal(Intact.ReplaceLineEndings(), LevelFile.Write(level).ReplaceLineEndings());
        Assert.True(Read("{}").IsSideOn);
    }

    /// <summary>
    /// Each case gives a fragment of the intact file, a damaged replacement, and how that must be read.
    /// </summary>
    [Theory]
    [InlineData("\"Count\": 3", "\"Count\": \"many\"", "\"Count\": 1")]
    [InlineData("\"Count\": 3", "\"Count\": 4000000000", "\"Count\": 1")]
    [InlineData("\"Count\": 3", "\"Count\": 500", "\"Count\": 99")]
    [InlineData("\"LoopEndInstruction\"", "\"FlyInstruction\"", "\"DefaultInstruction\"")]
    [InlineData("\"CharacterType\": 1", "\"CharacterType\": 12", "\"CharacterType\": 0")]
    [InlineData("\"SelectedPack\": \"meadow\"", "\"SelectedPack\": { \"a\": [1] }", "\"SelectedPack\": null")]
    [InlineData("\"z\": 270.0", "\"z\": 1e99", "\"z\": 0")]
    [InlineData("\"Data\": [", "\"Data\": [ null, 5,", "\"Data\": [")]
    [InlineData("\"Sections\": null", "\"Sections\": [ null, 5 ]", "\"Sections\": []")]
    [InlineData(
        "\"Variables\": [",
        """ "Variables": [ null, { "Value": 1 }, { "Key": "A", "Value": {} }, { "Key": "B", "Value": 99999999999999999999 }, """,
        "\"Variables\": ["
    )]
    [InlineData(
        "\"UnavailableInstructions\": []",
        "\"UnavailableInstructions\": [ null, 5 ]",
        "\"UnavailableInstructions\": []"
    )]
    // Entries of these lists are identified by index, so they are replaced rather than removed.
    [InlineData(
        "\"Instructions\": [",
        "\"Instructions\": [ 5,",
        """ "Instructions": [ { "Instruction": "DefaultInstruction", "Count": 1 }, """
    )]
    [InlineData("\"DifficultyLayout\": [", "\"DifficultyLayout\": [ 5,", "\"DifficultyLayout\": [ {},")]
    public void InvalidValuesCountAsMissing(string intact, string damaged, string expected) =>
        Assert.Equal(
            LevelFile.Write(Read(Intact.Replace(intact, expected))),
            LevelFile.Write(Read("\uFEFF" + Intact.Replace(intact, damaged)))
        );

    /// <summary>
    /// The files are divided between the worlds, so each world reads 10,000 / 4 = 2,500 and builds
    /// every tenth of them, 250.
    /// </summary>
    const int Files = 10_000;
    const int Worlds = 4;

    /// <summary>Every nth damaged file is also built into a grid.</summary>
    const int BuildInterval = 10;

    [Fact]
    public async Task TenThousandDamagedLevelsNeitherCrashNorHang()
    {
        var files = ((string[])["TutorialPack", "OrchardPack"]).SelectMany(static pack =>
            Directory.GetFiles(Path.Combine(TestPaths.Baked, "Packs", pack, pack), "Level*.json")
        );
        // Minify, so that damage hits data rather than whitespace, and use the bundle that needs no download.
        static string Text(string file) => Json.Write(Read(File.ReadAllText(file))).Replace("orchard", "meadow");
        // Directory.GetFiles promises no order, and the random index below picks from this array.
        // Sorting by ordinal makes a seed choose the same levels on every machine, so a failure
        // can be repeated.
        var texts = files.Order(StringComparer.Ordinal).Select(Text).ToArray();
        // Each task has its own random generator and creates its own world inside Try, so the
        // threads share only the array of texts, which none of them changes.
        await Task.WhenAll(Enumerable.Range(0, Worlds).Select(seed => Task.Run(() => Try(texts, new Random(seed)))));
    }

    static void Try(string[] texts, Random random)
    {
        using var world = new GridWorld();
        var readable = 0;
        for (var i = 0; i < Files / Worlds; i++)
        {
            var text = texts[random.Next(texts.Length)];
            // The count starts at 0 to 11 and the loop includes zero, so each text is damaged 1 to
            // 12 times, with each edit applied to the result of the last.
            for (var damages = random.Next(12); damages >= 0; damages--)
                text = Damage(text, random);
            // Building is much more work than reading, so nine of ten files are only read. Those
            // alone count towards readable.
            if (i % BuildInterval > 0)
            {
                readable += LevelFile.Read(text, out _) is null ? 0 : 1;
                continue;
            }
            world.Grid.CurrentDifficulty = random.Next(3);
            // A refused level leaves nothing to start, so the rest of the pass is skipped.
            if (!world.Loads(text))
                continue;
            world.Grid.GetAvailableInstructions();
            if (world.Grid.PlaceCharacters() is [var hero, ..])
                StartRun(world.Grid, hero);
            world.Game.Frames(1);
        }
        // Refusing a level is the only error allowed.
        world.Game.Errors.RemoveAll(static error =>
            error.StartsWith("The level can't be played: ", StringComparison.Ordinal)
        );
        Assert.Empty(world.Game.Errors);
        // These ranges guard the test itself: if the damage made nearly every file unreadable, it
        // would prove little. At least 2,500 / 4 = 625 files must be readable, and at least 250 /
        // 4 = 62 levels must have been built.
        Assert.InRange(readable, Files / Worlds / 4, Files / Worlds);
        Assert.InRange(world.Builds, Files / Worlds / BuildInterval / 4, Files / Worlds / BuildInterval);
        // After all that damage the same world must still load an undamaged level and place its
        // one hero.
        Assert.Single(world.Load(texts[0]).Grid.PlaceCharacters());
    }

    /// <summary>Activates and ticks the items, as the start of a run does.</summary>
    static void StartRun(GridManager grid, BaseActor hero)
    {
        hero.UpdateGravity(null);
        var items = grid.GetAllItemsOfType<PlayStateItem>();
        // Two passes are needed so that every item is active before the first one ticks.
        foreach (var item in items)
        {
            item.SetGridManager(grid, hero);
            item.SetActive();
        }
        foreach (var item in items)
            item.Tick();
    }

    /// <summary>
    /// Replacements of the wrong type or size for many fields. 1e400 is beyond a double and the
    /// twenty-digit number is beyond a long. The nested arrays come in two forms, 50 deep and
    /// closed, and 5,000 deep and never closed, which tests the reader's depth handling.
    /// </summary>
    static readonly string[] _values =
    [
        "null",
        "-1",
        "3",
        "4",
        "7",
        "1e400",
        "99999999999999999999",
        "true",
        "\"\"",
        "\"shared\"",
        "[]",
        "{}",
        "[null]",
        new string('[', 50) + new string(']', 50),
        new string('[', 5000),
    ];

    /// <summary>
    /// Applies one random edit. With the text 0123456789, at 3 and end 5, case 1 deletes the span
    /// and gives 01256789, while case 2 repeats it and gives 012343456789. Cases 0 to 3 have one
    /// chance in 60 each, so 56 of 60 edits replace a value and leave most of the structure
    /// standing.
    /// </summary>
    static string Damage(string text, Random random)
    {
        if (text.Length < 10)
            return text;
        var at = random.Next(text.Length);
        var end = Math.Min(text.Length, at + random.Next(1, 200));
        switch (random.Next(60))
        {
            case 0:
                return text[..at];
            case 1:
                return text[..at] + text[end..];
            case 2:
                return text[..end] + text[at..];
            case 3:
                return text[..at] + (char)random.Next(128) + text[(at + 1)..];
            default:
                // Replace a random JSON value.
                var start = text.IndexOf("\":", at, StringComparison.Ordinal) + 2;
                end = text.IndexOfAny([',', '}', ']'], start);
                // IndexOf gives -1 when no key follows, which makes start 1, so start < 2 means
                // not found. The old value ends at the first comma or closing bracket, so an
                // object or array is replaced only up to its first delimiter, which also
                // unbalances the brackets.
                return start < 2 || end < 0 ? text : text[..start] + _values[random.Next(_values.Length)] + text[end..];
        }
    }
}
