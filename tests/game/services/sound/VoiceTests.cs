/*
 * Checks the rules for spoken lines on the voice and help channels: replacement, delay, queue,
 * pause and scene change. A line may wait before it begins, behind a running line, a delay or a
 * pause, and most tests act in that state or just after it. Results are read from the stage as
 * loudness and as the order of begin and end events. The last test mixes these calls at random and
 * checks that a queued line still gets its turn.
 */
namespace Zorvane.Tests;

public sealed class VoiceTests : IDisposable
{
    readonly SoundStage _stage = new();

    public void Dispose() => _stage.Dispose();

    AudioChannel Voice => _stage.Sound.VOChannel;

    [Fact]
    public void A_new_line_waits_until_the_running_one_has_faded()
    {
        Voice.Play(Sounds.zv_sting1);
        _stage.Hear(0.5);
        Voice.Play(Sounds.zv_sting2);
        // The running line is already fading: its average falls from 39 to 22 over two windows of
        // 0.05 s. The new line is at full volume 0.15 s after its request.
        Assert.Equal("zv_sting1 39", _stage.Loudness(0.05));
        Assert.Equal("zv_sting1 22", _stage.Loudness(0.05));
        _stage.Hear(0.05);
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.1));
        _stage.Hear(1);
        // The line that was cut off has no end event.
        Assert.Equal(["zv_sting1 begins", "zv_sting2 begins", "zv_sting2 ends"], _stage.Events);
    }

    [Fact]
    public void A_delayed_line_cuts_the_running_one_only_when_it_is_due()
    {
        Voice.Play(Sounds.zv_sting1);
        _stage.Hear(0.5);
        // The new line is due 1.1 s after the start, so the running one can finish its full second
        // undisturbed.
        Voice.Play(Sounds.zv_sting2, delay: 0.6f);
        Assert.Equal("zv_sting1 50", _stage.Loudness(0.5));
        _stage.Hear(0.3);
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.1));
    }

    [Fact]
    public void Of_lines_in_quick_succession_the_last_is_spoken()
    {
        Voice.Play(Sounds.zv_sting1);
        _stage.Hear(0.2);
        Voice.Play(Sounds.zv_sting2);
        _stage.Hear(0.05);
        // The second line is still waiting for the first to fade. The third takes its place, so
        // the second never begins.
        Voice.Play(Sounds.zv_sting3);
        _stage.Hear(0.2);
        Assert.Equal("zv_sting3 50", _stage.Loudness(0.5));
        Assert.Equal(["zv_sting1 begins", "zv_sting3 begins"], _stage.Events);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void No_line_begins_while_the_game_is_paused(float delay)
    {
        Voice.Play(Sounds.zv_sting1, delay: delay);
        Services.State.PauseGame(true);
        Assert.Equal("", _stage.Loudness(1));
        // A line that is held back by the pause already counts as playing.
        Assert.True(_stage.Sound.VoiceIsPlaying);
        Services.State.PauseGame(false);
        _stage.Hear(delay + 0.02);
        Assert.Equal("zv_sting1 50", _stage.Loudness(0.1));
        Assert.True(_stage.Sound.VoiceIsPlaying);
    }

    [Fact]
    public void A_line_keeps_playing_in_a_pause_but_its_completion_and_the_queue_wait()
    {
        Voice.Play(Sounds.zv_sting1);
        Voice.PlayQueued(Sounds.zv_sting2);
        _stage.Hear(0.5);
        Services.State.PauseGame(true);
        // The line sounds on to its natural end at 1 s, although the game stands still.
        Assert.Equal("zv_sting1 50", _stage.Loudness(0.4));
        _stage.Hear(0.2);
        Assert.Equal("", _stage.Loudness(1));
        // The sound is over, but its end is reported, and the queue moves on, only after the
        // pause.
        Assert.Equal(["zv_sting1 begins"], _stage.Events);
        Services.State.PauseGame(false);
        _stage.Hear(0.1);
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.1));
        Assert.Equal("zv_sting1 ends", _stage.Events[1]);
    }

    [Fact]
    public void The_help_channel_plays_while_the_game_is_paused()
    {
        Services.State.PauseGame(true);
        _stage.Sound.HelpVOChannel.PlayQueued(Sounds.zv_sting1);
        _stage.Sound.HelpVOChannel.PlayQueued(Sounds.zv_sting2);
        // Two lines of one second each have to fit into 2.2 s, in spite of the pause.
        _stage.Hear(2.2);
        Assert.Equal(["zv_sting1 begins", "zv_sting1 ends", "zv_sting2 begins", "zv_sting2 ends"], _stage.Events);
    }

    [Fact]
    public void On_the_help_channel_a_new_line_replaces_the_current_one_at_once()
    {
        var help = _stage.Sound.HelpVOChannel;
        help.Play(Sounds.zv_sting1);
        _stage.Hear(0.5);
        help.Play(Sounds.zv_sting2);
        // Nothing is skipped before this measurement, so a fade or a gap would lower the average
        // below 50.
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.9));
        _stage.Hear(1);
        Assert.Equal(["zv_sting1 begins", "zv_sting2 begins", "zv_sting2 ends"], _stage.Events);
    }

    [Fact]
    public void Queued_lines_follow_each_other_in_their_order()
    {
        Voice.PlayQueued(Sounds.zv_sting1);
        Voice.PlayQueued(Sounds.zv_sting2);
        Voice.PlayQueued(Sounds.zv_sting3).OnPlay(() => _stage.Events.Add("the button pulses"));
        // Even the first queued line doesn't start at once: it begins between 0.1 and 0.15 s after
        // the request.
        Assert.Equal("", _stage.Loudness(0.1));
        _stage.Hear(0.05);
        Assert.Equal("zv_sting1 50", _stage.Loudness(0.9));
        // The skipped times here and below cover the end of one line and the short silence before
        // the next.
        _stage.Hear(0.12);
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.85));
        _stage.Hear(0.15);
        Assert.Equal("zv_sting3 50", _stage.Loudness(0.8));
        Assert.Equal("the button pulses", _stage.Events[^1]);
    }

    public static TheoryData<string, Action<AudioChannel>, string> Ends =>
        new()
        {
            { "stopped", voice => voice.Stop(), "2 3" },
            { "stopped by name", voice => voice.Stop(Sounds.zv_sting1), "2 3" },
            { "faded", voice => voice.FadeOutAndStop(Sounds.zv_sting1, 0.2f), "2 3" },
            { "replaced", voice => voice.Play(Sounds.swoosh), "swoosh 2 3" },
            { "replaced by itself", voice => voice.Play(Sounds.zv_sting1), "1 2 3" },
            { "replaced by nothing", voice => voice.PlayFromAssetBundle("a", "none", ".fr"), "a 2 3" },
            { "no longer followed", voice => voice.RemoveFromQueue(Sounds.zv_sting2), "1 3" },
            { "followed by nothing", voice => voice.ClearQueue(), "1" },
            { "all stopped", voice => voice.StopAll(), "" },
        };

    [Theory]
    [MemberData(nameof(Ends))]
    public void However_a_line_ends_the_queue_goes_on(string how, Action<AudioChannel> end, string expected)
    {
        Voice.PlayQueued(Sounds.zv_sting1);
        Voice.PlayQueued(Sounds.zv_sting2);
        Voice.PlayQueued(Sounds.zv_sting3);
        _stage.Hear(0.5);
        end(Voice);
        _stage.Hear(5);
        var ended = _stage
            .Events.Where(e => e.EndsWith(" ends", StringComparison.Ordinal))
            .Select(e => e[..^5].Replace("zv_sting", ""));
        Assert.True(string.Join(' ', ended) == expected, $"{how}: {string.Join(", ", _stage.Events)}");
    }

    /// <summary>
    /// The pause keeps the line from beginning. Either stop drops it for good, so the resume brings
    /// neither sound nor events.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_line_that_still_waits_can_be_stopped(bool all)
    {
        Services.State.PauseGame(true);
        Voice.Play(Sounds.zv_sting1);
        _stage.Hear(0.1);
        if (all)
            Voice.StopAll();
        else
            Voice.Stop();
        Services.State.PauseGame(false);
        Assert.Equal("", _stage.Loudness(1));
        Assert.Empty(_stage.Events);
    }

    [Fact]
    public void A_line_counts_as_playing_from_its_request_to_its_end()
    {
        Voice.Play(Sounds.zv_sting1, delay: 0.5f);
        // The delay and the clip take 1.5 s together. The loop checks 1.4 s of them frame by
        // frame, from before the first step, and the 0.2 s after it pass the end.
        for (var frame = 0; frame < 1.4 * _stage.World.Time.FrameRate; frame++)
        {
            Assert.True(_stage.Sound.VoiceIsPlaying, $"Frame {frame}");
            Assert.True(Voice.IsPlaying(Sounds.zv_sting1), $"Frame {frame}");
            Assert.False(Voice.IsPlaying(Sounds.zv_sting2));
            _stage.Hear(1.0 / _stage.World.Time.FrameRate);
        }
        _stage.Hear(0.2);
        Assert.False(_stage.Sound.VoiceIsPlaying);
        Assert.False(Voice.IsPlaying(Sounds.zv_sting1));
    }

    /// <summary>
    /// The flag tells whether the call covers the delayed zv_sting1. A fade cancels a line that
    /// hasn't begun just as a stop does, and the variants with an exception spare the line they
    /// name.
    /// </summary>
    public static TheoryData<string, Action<AudioChannel>, bool> StopsDuringDelay =>
        new()
        {
            { "stop", voice => voice.Stop(), true },
            { "stop all", voice => voice.StopAll(), true },
            { "stop it", voice => voice.Stop(Sounds.zv_sting1), true },
            { "stop another", voice => voice.Stop(Sounds.zv_sting2), false },
            { "stop all but it", voice => voice.StopAllExcept(Sounds.zv_sting1), false },
            { "stop all but another", voice => voice.StopAllExcept(Sounds.zv_sting2), true },
            { "fade all", voice => voice.FadeOutAndStop(1), true },
            { "fade it", voice => voice.FadeOutAndStop(Sounds.zv_sting1, 1), true },
            { "fade another", voice => voice.FadeOutAndStop(Sounds.zv_sting2, 1), false },
            { "fade all but it", voice => voice.FadeOutAndStopExcept(Sounds.zv_sting1, 1), false },
            { "fade all but another", voice => voice.FadeOutAndStopExcept(Sounds.zv_sting2, 1), true },
        };

    [Theory]
    [MemberData(nameof(StopsDuringDelay))]
    public void A_delayed_line_is_cancelled_by_every_stop_that_covers_it(
        string how,
        Action<AudioChannel> stop,
        bool cancels
    )
    {
        Voice.Play(Sounds.zv_sting1, delay: 0.5f);
        _stage.Hear(0.2);
        stop(Voice);
        // Read before another frame runs, so the cancellation has to take effect within the call,
        // even for a fade of one second.
        var isPlaying = _stage.Sound.VoiceIsPlaying;
        _stage.Hear(0.4);
        // The name of the case is part of both tuples, so that a failure shows which call was
        // wrong.
        Assert.Equal((how, cancels ? "" : "zv_sting1 50"), (how, _stage.Loudness(0.5)));
        Assert.Equal(!cancels, isPlaying);
        _stage.Hear(1);
        Assert.Equal(cancels ? [] : ["zv_sting1 begins", "zv_sting1 ends"], _stage.Events);
    }

    [Fact]
    public void A_scene_change_lets_the_current_line_finish_and_clears_the_queue()
    {
        Voice.PlayQueued(Sounds.zv_sting1);
        Voice.PlayQueued(Sounds.zv_sting2);
        _stage.Hear(0.5);
        ChangeScene();
        _stage.Hear(3);
        // The new scene has music of its own.
        var spoken = _stage.Events.Where(e => e.StartsWith("zv_", StringComparison.Ordinal));
        Assert.Equal(["zv_sting1 begins", "zv_sting1 ends"], spoken);
    }

    /// <summary>
    /// A line that has already begun survives the change, but one still in its delay is dropped.
    /// </summary>
    [Fact]
    public void A_scene_change_drops_a_line_that_still_waits()
    {
        Voice.Play(Sounds.zv_sting1, delay: 0.5f);
        ChangeScene();
        _stage.Hear(2);
        Assert.DoesNotContain("zv_sting1 begins", _stage.Events);
    }

    void ChangeScene() => _stage.World.Scenes.Load(TWScene.EmptyScene);

    /// <summary>
    /// The seed fixes the sequence of calls, so a failure can be repeated.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_queue_still_works_after_any_random_sequence_of_calls(int seed)
    {
        string[] lines = [Sounds.zv_sting1, Sounds.zv_sting2, Sounds.zv_sting3, Sounds.swoosh];
        var random = new Random(seed);
        var sound = _stage.Sound;
        // This test runs frames without rendering a mix, so the lines have to advance with the
        // frames alone.
        _stage.World.Sound.HasOutput = false;
        // Besides valid calls, these include unknown clips and bundles, a callback that throws,
        // the destruction of a source, pauses and scene changes. None of them may block the queue
        // for good.
        Action<AudioChannel, string>[] actions =
        [
            (voice, line) => voice.Play(line),
            (voice, line) => voice.Play(line, delay: 0.2f),
            (voice, line) => voice.Play(line, onPlay: () => throw new InvalidOperationException("A screen fails")),
            (voice, line) => voice.Play("nothing"),
            (voice, line) => voice.PlayFromAssetBundle(line, "nothing", ".fr"),
            (voice, line) => voice.PlayQueued(line),
            (voice, line) => voice.PlayQueued(line, delay: -0.8f),
            (voice, line) => voice.PlayQueued("nothing"),
            (voice, line) => voice.PlayQueuedFromAssetBundle(line, "nothing", ".fr"),
            (voice, _) => voice.Stop(),
            (voice, line) => voice.Stop(line),
            (voice, _) => voice.StopAll(),
            (voice, line) => voice.StopAllExcept(line),
            (voice, _) => voice.ClearQueue(),
            (voice, line) => voice.RemoveFromQueue(line),
            (voice, line) => voice.FadeInAndPlay(line, 0.1f),
            (voice, line) => voice.FadeOutAndStop(line, 0.1f),
            (voice, _) => voice.FadeOutAndStop(0.1f, delay: 0.1f),
            (voice, line) => voice.FadeOutExcept(line, 0.1f),
            (voice, _) => voice.PauseAudio(),
            (voice, _) => voice.ResumeAudio(),
            (voice, _) => voice.Mute(!voice.IsMuted()),
            (voice, _) => voice.GetNextAvailableAudioSource().Object.Destroy(),
            (_, _) => Services.State.PauseGame(true),
            (_, _) => Services.State.PauseGame(false),
            (_, _) => ChangeScene(),
        ];
        var isFuzzing = false;
        // A quarter of the completions make another random call from inside the event, so the
        // channel is also changed while it is finishing a line. The flag turns this off while the
        // queue is being checked.
        sound.VOChannel.OnAudioComplete.Add(name =>
        {
            if (isFuzzing && random.Next(4) == 0)
                actions[random.Next(actions.Length)](sound.VOChannel, name);
        });

        for (var round = 0; round < 30; round++)
        {
            isFuzzing = true;
            for (var i = random.Next(40); i > 0; i--)
            {
                var voice = random.Next(2) == 0 ? sound.VOChannel : sound.HelpVOChannel;
                actions[random.Next(actions.Length)](voice, lines[random.Next(lines.Length)]);
                // The nested call favours small numbers, so many calls follow each other within a
                // few frames or none at all.
                _stage.Game.Frames(random.Next(random.Next(60)));
            }
            isFuzzing = false;
            Services.State.PauseGame(false);
            // Let a pending scene change finish, because it clears the queue.
            _stage.Game.Frames(2);
            foreach (var voice in new[] { sound.VOChannel, sound.HelpVOChannel })
            {
                // Undoes a PauseAudio that the random calls may have left behind; ending the
                // game's pause is a separate matter.
                voice.ResumeAudio();
                // The click isn't among the random lines, so it can't be mistaken for one of them
                // when it plays.
                voice.PlayQueued(Sounds.Click);
                for (var frames = 0; !voice.IsPlaying(Sounds.Click); frames++)
                {
                    // Allows 6000 frames for the lines that were queued before the click. A queue
                    // that is stuck fails here and doesn't loop forever.
                    Assert.True(frames < 60 * 100, $"Round {round}, {voice}");
                    _stage.Game.Frames(1);
                }
            }
        }
        // Removes the errors that the random calls cause on purpose, so that only unexpected ones
        // remain.
        _stage.Game.Errors.RemoveAll(error => error.Contains("nothing") || error.Contains("A screen fails"));
    }
}
