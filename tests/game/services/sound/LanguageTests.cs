/*
 * Checks which language a voice line is spoken in when its bundle or clip may be missing. The
 * constructor packs small French and English bundles whose pitches equal those of the stage's
 * three stings, so Loudness reports a line under a sting's name: zv_sting1 is the French hello,
 * zv_sting2 the English hello and zv_sting3 the English bye.
 */
namespace Zorvane.Tests;

public sealed class LanguageTests : IDisposable
{
    readonly SoundStage _stage = new();

    public LanguageTests()
    {
        _stage.Pack("voiceover.fr", [("hello", 1, 700)]);
        _stage.Pack("voiceover.en", [("hello", 1, 800), ("bye", 1, 900)]);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("hello", ".fr", "zv_sting1 50")]
    [InlineData("bye", ".fr", "zv_sting3 50")]
    [InlineData("hello", ".de", "zv_sting2 50")]
    [InlineData("gone", ".fr", "")]
    public void A_line_is_spoken_in_the_childs_language_else_in_English(string line, string language, string expected)
    {
        var voice = _stage.Sound.VOChannel;
        voice.PlayFromAssetBundle(line, "voiceover", language);
        _stage.Hear(0.1);
        Assert.Equal(expected, _stage.Loudness(0.1));
        voice.PlayFromLocalAssetBundle(line, "voiceover", language);
        _stage.Hear(0.2);
        Assert.Equal(expected, _stage.Loudness(0.1));
        // The two queued lines follow the one that is playing. A line found in no language is
        // silent but still begins and ends, so the queue goes on and OnPlay is called.
        voice.PlayQueuedFromAssetBundle(line, "voiceover", language);
        voice
            .PlayQueuedFromLocalAssetBundle(line, "voiceover", language)
            .OnPlay(() => _stage.Events.Add("the last line"));
        _stage.Hear(3.6);
        Assert.Equal(
            [$"{line} begins", $"{line} ends", $"{line} begins", "the last line", $"{line} ends"],
            _stage.Events[^5..]
        );
    }

    [Fact]
    public void A_line_falls_back_to_English_while_its_language_is_downloading()
    {
        _stage.Pack("AssetPacks/voiceover.it", [("hello", 1, 600)]);
        var store = _stage.World.Singleton<AssetPacks>();
        // So slow a download is still running when the line is measured. Spoken in Italian, at 600
        // Hz, it would be reported as swoosh_2.
        store.KilobytesASecond = 1;
        store.Retrieve("voiceover.it");
        _stage.Sound.VOChannel.PlayFromAssetBundle("hello", "voiceover", ".it");
        // The English clip lasts 1 s and is still heard up to 1.2 s, so it began at least 0.2 s
        // after the request.
        _stage.Hear(1.1);
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.1));
    }
}
