/*
 * Compares three sources by clip name: the scripts under assets/voices, the clips in each script's
 * folder, and the list names found in the C# sources of src/game. The tests read the repository
 * itself rather than a fixture, so a changed script, a deleted clip or a new list name in the code
 * can fail them.
 */
using System.Text.RegularExpressions;
using Bake.Sounds;
using Engine;
using Zorvane;
using Zorvane.Tests;

namespace Bake.Tests;

/// <summary>Checks that the voice scripts, the rendered clips and the lists that the code names agree.</summary>
public sealed partial class VoiceLinesTests
{
    static readonly string _assets = Path.Combine(TestPaths.Repository, "assets");

    [Fact]
    public void Every_line_has_an_up_to_date_clip_and_every_clip_has_a_line()
    {
        foreach (var script in Directory.GetDirectories(Path.Combine(_assets, "voices")))
        {
            var folder = VoiceMaker.ClipFolder(_assets, Path.GetFileName(script));
            // Keyed by the path each clip should have. ToDictionary throws if two lines of a
            // script share a clip name.
            var lines = VoiceLine.ReadAll(script).ToDictionary(line => Path.Combine(folder, line.Clip + ".ogg"));
            // Two kinds end up here: lines whose clip fails IsRenderedIn, and files in the folder
            // that no line accounts for.
            var stale = lines
                .Where(each => !each.Value.IsRenderedIn(each.Key))
                .Select(each => each.Key)
                .Concat(Directory.GetFiles(folder).Except(lines.Keys))
                .ToList();
            Assert.True(
                stale.Count == 0,
                $"Run scripts/voices for: {string.Join(", ", stale.Select(Path.GetFileName))}"
            );
        }
    }

    [Fact]
    public void Every_translated_line_belongs_to_an_English_one()
    {
        // The key is the language folder's name, such as "en", and each key holds one list of clip
        // names, hence the calls to Single.
        var scripts = Directory.GetDirectories(Path.Combine(_assets, "voices")).ToLookup(Path.GetFileName, ClipsOf);
        var english = scripts["en"].Single();
        // Only extra clips fail. A translation may lack lines that English has.
        foreach (var script in scripts)
            Assert.Empty(script.Single().Except(english));

        static List<string> ClipsOf(string script) => VoiceLine.ReadAll(script).ConvertAll(line => line.Clip);
    }

    /// <summary>The next scene soon cuts off the answer to a chosen level, which is the list's first clip.</summary>
    [Fact]
    public void The_first_affirmative_is_the_shortest_in_every_language()
    {
        using var world = new World();
        foreach (var script in Directory.GetDirectories(Path.Combine(_assets, "voices")))
        {
            var clips = Directory
                .GetFiles(VoiceMaker.ClipFolder(_assets, Path.GetFileName(script)), "Affirmatives_*.ogg")
                .ToDictionary(
                    file => Path.GetFileNameWithoutExtension(file),
                    file => new SoundClip(file, File.ReadAllBytes(file), file).Length
                );
            // MinBy compares the lengths of the decoded clips, so rendering any affirmative anew
            // can change the winner.
            Assert.Equal("Affirmatives_1", clips.MinBy(clip => clip.Value).Key);
        }
    }

    [Fact]
    public void Every_list_that_the_code_names_has_English_lines()
    {
        var lists = VoiceLine
            .ReadAll(Path.Combine(_assets, "voices", "en"))
            .Select(line => VoiceLines.ListOf(line.Clip));
        var named = Directory
            .EnumerateFiles(Path.Combine(TestPaths.Repository, "src", "game"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => ListName().Matches(File.ReadAllText(file)))
            .Select(match => match.Groups["list"].Value)
            .ToList();
        // Without this, a pattern that no longer matches the sources would leave nothing to
        // compare, and the test would pass.
        Assert.NotEmpty(named);
        var empty = named.Except(lists).ToList();
        Assert.True(empty.Count == 0, $"assets/voices/en has no lines for: {string.Join(", ", empty)}");
    }

    /// <summary>
    /// Finds "Affirmatives" in VOData.Affirmatives, VoiceLines.Of("Affirmatives") and
    /// VoiceLines.Of(nameof(Affirmatives)). The word boundary before the lookahead keeps a method
    /// call such as VOData.Find( from matching as the shorter "Fin".
    /// </summary>
    [GeneratedRegex(
        """\bVOData\.(?<list>[A-Z]\w+)\b(?!\()|VoiceLines\.Of\((?:"(?<list>\w+)"|nameof\((?<list>\w+)\))\)"""
    )]
    private static partial Regex ListName();
}
