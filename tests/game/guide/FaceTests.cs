/*
 * Plays clips on the guide's face and reads back which eye and mouth cells are showing. The
 * constructor adds the figure to a fresh world and runs one frame, then each test steps the game
 * and asks Shown for the active cell of a part. Time passes only when a test steps frames or
 * seconds, so the counts in the tests decide which cell is expected.
 */
namespace Zorvane.Tests;

public sealed class FaceTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly CharacterFaceAnimator _face;

    public FaceTests()
    {
        _face = _game.World.Add(ZivvetFigure.Template()).Require<CharacterFaceAnimator>();
        _game.Frames(1);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Single throws unless exactly one cell of the part is active, so each call also checks that
    /// cells never overlap or vanish.
    /// </summary>
    string Shown(string part) => _face.Character.Part(part)!.Children.Single(cell => cell.Active).Name;

    [Fact]
    public void A_clip_shows_each_cell_for_its_ticks_and_only_a_forced_clip_replaces_it()
    {
        _face.AnimationLibrary = new(
            new FaceAnimationClip("Wince", [new(FaceEyes.Squeezed, 4), new(FaceEyes.Shut, 4), new(FaceEyes.Open)], []),
            new FaceAnimationClip("Joy", [new(FaceEyes.Happy)], [])
        );
        // An unknown name must neither throw nor block the unforced clip that follows, even when
        // it is forced.
        _face.PlayAnimation("Unknown", force: true);
        _face.PlayAnimation("Wince", force: false);
        _game.Frames(5);
        _face.PlayAnimation("Joy", force: false);
        // The unforced Joy was ignored: after 5 frames Wince still shows its first cell, and the
        // sixth frame brings the second.
        Assert.Equal(("near-squeezed", "far-squeezed"), (Shown("near-eye"), Shown("far-eye")));
        _game.Frames(1);
        Assert.Equal("near-shut", Shown("near-eye"));
        _face.PlayAnimation("Joy", force: true);
        _game.Seconds(1);
        Assert.Equal("near-happy", Shown("near-eye"));
    }

    [Fact]
    public void He_blinks_every_few_seconds_also_after_being_hidden_in_the_middle_of_a_clip()
    {
        _face.PlayAnimation(FaceAnimationLibrary.Happy, force: true);
        // Hiding him in the middle of a clip must not leave the blinking stuck, which the loop
        // below would show as too few blinks.
        _face.Object.Active = false;
        _face.Object.Active = true;
        var blinks = new List<double>();
        // Counts only the change from open to shut, so a blink that lasts several frames is
        // counted once.
        for (var frame = 0; frame < 19 * 60; frame++)
        {
            var before = Shown("near-eye");
            _game.Frames(1);
            if (before == "near-open" && Shown("near-eye") == "near-shut")
                blinks.Add(_game.World.Time.Now);
        }
        Assert.InRange(blinks.Count, 3, 4);
        // Pairs each blink with the next one. Four blinks with gaps of at least 3.9 seconds need
        // 11.7 seconds, which fits into the 19 that are played.
        Assert.All(blinks.Zip(blinks.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 3.9, 6.1));
    }

    [Fact]
    public void His_mouth_moves_with_a_line_closes_in_its_pauses_and_smiles_afterwards()
    {
        VoiceOver.Say("Intro_TutorialPack_Level1");
        var mouths = new HashSet<string>();
        // Holds two values for each sample of a sixtieth of a second, so one Render for each frame
        // keeps the voice in step with the game.
        var block = new float[2 * Mixer.SampleRate / 60];
        _game.World.Sound.HasOutput = true;
        for (var frame = 0; frame < 7 * 60; frame++)
        {
            _game.World.Sound.Render(block);
            _game.Frames(1);
            mouths.Add(Shown("mouth"));
        }
        // The set must match exactly, so a missing shape fails as well as an unexpected one.
        Assert.Equal(["mouth-ah", "mouth-ee", "mouth-mm", "mouth-oh", "mouth-smile"], mouths.Order());
        Assert.Equal("mouth-smile", Shown("mouth"));
    }

    [Fact]
    public void A_held_mouth_outlasts_blinks_but_not_other_clips()
    {
        _face.PlayAndHold(FaceAnimationLibrary.Ouch);
        // Longer than the 6.1 seconds allowed between two blinks above, so that a blink falls into
        // the hold.
        _game.Seconds(7);
        Assert.Equal("mouth-ouch", Shown("mouth"));
        _face.PlayAnimation(FaceAnimationLibrary.Idle, force: true);
        _game.Seconds(0.2);
        Assert.Equal("mouth-smile", Shown("mouth"));
    }
}
