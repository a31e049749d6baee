/*
 * Checks how the sound channels play, fade, pause, stop and share their sources. Most of the tests
 * request sounds by name on a SoundStage, where each name has a tone of its own pitch, and then
 * let Hear or Loudness step the game and render the mix together. A loudness of 50 stands for a
 * tone at full volume, and names come in the order of the stage's tone table. Events lists what
 * began and what ended, and a sound that is faded out or replaced leaves no end there.
 */
namespace Zorvane.Tests;

public sealed class ChannelTests : IDisposable
{
    readonly SoundStage _stage = new();

    public void Dispose() => _stage.Dispose();

    AudioChannel Effects => _stage.Sound.SFXChannel;
    AudioChannel Music => _stage.Sound.BGChannel;

    /// <summary>
    /// Renders without stepping the world, so the sound has to start within the call to Play
    /// itself.
    /// </summary>
    [Fact]
    public void A_click_is_heard_before_the_frame_is_over()
    {
        _stage.Sound.UIChannel.Play(Sounds.Click);
        Assert.Equal(SoundStage.Loud, _stage.World.Sound.RenderLeftChannel(1 / 60.0).AmplitudeAt(1000), 0.02);
    }

    /// <summary>
    /// The volume maps to decibels as 80 * (volume - 1): 0.9 gives -8 and 0.5 gives -40. Values
    /// outside 0 to 1 act like the nearest limit. The -200 is no exact level; it selects the check
    /// for anything below -80.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.9f, -8)]
    [InlineData(0.5f, -40)]
    [InlineData(0, -200)]
    [InlineData(-1, -200)]
    [InlineData(2, 0)]
    public void The_UI_and_effects_channels_share_one_volume(float volume, double decibels)
    {
        Effects.Play(Sounds.swoosh);
        Music.Play(Sounds.musicSoft);
        _stage.Sound.UIChannel.SetVolume(volume);
        // The first tenth of a second is thrown away, so that the change of volume itself isn't
        // measured.
        _stage.Hear(0.1);
        var heard = _stage.Hear(0.1);
        // The music has its own volume and stays at full level, whatever the UI channel is set to.
        Assert.Equal(SoundStage.Loud, heard.AmplitudeAt(500), 0.01);
        var level = 20 * Math.Log10(heard.AmplitudeAt(400) / SoundStage.Loud);
        if (decibels < -80)
            Assert.True(level < -80);
        else
            Assert.Equal(decibels, level, 0.5);
    }

    [Fact]
    public void A_volume_fade_runs_while_the_game_is_paused_and_the_latest_call_wins()
    {
        Services.State.PauseGame(true);
        Music.SetVolume(0.5f, 1);
        _stage.Hear(0.5);
        // The fade is linear in decibels: halfway from 0 to -40 is -20.
        Assert.Equal(-20, Music.GetVolume(), 0.5);
        Music.SetVolume(1);
        // This passes the end of the first fade, which would pull the volume down to -40 if it
        // were still running.
        _stage.Hear(1);
        Assert.Equal(0, Music.GetVolume());
    }

    [Fact]
    public void Music_fades_in_and_out()
    {
        Music.FadeInAndPlay(Sounds.musicSoft, 1, loop: true);
        // The measured tenth is centred on 0.5 s, the middle of the one-second fade, where a
        // linear rise has reached half of 50.
        _stage.Hear(0.45);
        Assert.Equal("musicSoft 25", _stage.Loudness(0.1));
        _stage.Hear(0.5);
        Assert.Equal("musicSoft 50", _stage.Loudness(0.1));

        Music.FadeInAndPlay(Sounds.mainMusicLoop, 1, 0.8f, loop: true);
        Music.FadeOutAndStopExcept(Sounds.mainMusicLoop, 1);
        _stage.Hear(0.45);
        // The new track rises towards 0.8 * 50 = 40 and is at 20 halfway, while the old one has
        // fallen from 50 to 25.
        Assert.Equal("mainMusicLoop 20 musicSoft 25", _stage.Loudness(0.1));
        _stage.Hear(0.5);
        Assert.Equal("mainMusicLoop 40", _stage.Loudness(0.1));
        Assert.Null(Music.GetAudioForClip(Sounds.musicSoft));
        Assert.Equal(["musicSoft begins", "mainMusicLoop begins"], _stage.Events);
    }

    /// <summary>
    /// The three seconds after the new request outlast the fade-out of two seconds, so a stop left
    /// over from it would silence the music before the measurement.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    public void Music_requested_again_during_its_fade_out_keeps_playing(double seconds)
    {
        Music.Play(Sounds.musicSoft, loop: true);
        Music.FadeOutAndStop(2);
        _stage.Hear(seconds);
        Music.FadeInAndPlay(Sounds.musicSoft, 1, loop: true);
        _stage.Hear(3);
        Assert.Equal("musicSoft 50", _stage.Loudness(0.1));
    }

    [Fact]
    public void Looping_music_goes_on_where_it_was_stopped_and_all_else_starts_at_its_first_bar()
    {
        Music.FadeInAndPlay(Sounds.musicSoft, 0.1f, loop: true);
        Music.FadeInAndPlay(Sounds.mainMusicLoop, 0.1f);
        _stage.Hear(0.4);
        _stage.Sound.PlayJingle(Sounds.zv_sting1);
        _stage.Hear(0.3);
        _stage.Sound.PlayMusic(Sounds.musicSoft, fadeSeconds: 0.1f);
        // The music resumes at 0.4 s, where the jingle stopped it, and not at 0.7 s, so the time
        // under the jingle doesn't count.
        Assert.Equal(0.4, Position(Sounds.musicSoft), 0.02);
        Music.FadeInAndPlay(Sounds.mainMusicLoop, 0.1f);
        // This track was played without a loop, so it starts from zero.
        Assert.Equal(0, Position(Sounds.mainMusicLoop));
        Music.StopAll();
        Music.Play(Sounds.musicSoft, loop: true);
        // After StopAll a plain Play starts even the looping track from zero.
        Assert.Equal(0, Position(Sounds.musicSoft));

        double Position(string name) => Music.GetAudioForClip(name)!.Source!.Voice.Position;
    }

    [Fact]
    public void A_sound_started_during_a_fade_out_is_not_faded()
    {
        Music.Play(Sounds.musicSoft);
        Music.FadeOutAndStop(0.5f);
        Music.Play(Sounds.musicSoft);
        _stage.Hear(0.6);
        Assert.Equal("musicSoft 50", _stage.Loudness(0.1));
        _stage.Hear(0.4);
        // There are two beginnings but one end: the sound that was faded out raises no end event,
        // while the second plays for its full second.
        Assert.Equal(["musicSoft begins", "musicSoft begins", "musicSoft ends"], _stage.Events);
    }

    /// <summary>
    /// The callback comes 0.1 s after the delay, and a negative delay counts as zero for it. The
    /// sound lasts 1.5 s, so a delay of -1 leaves 0.5 s to be heard and -2 leaves nothing, yet both
    /// events are still raised.
    /// </summary>
    [Theory]
    [InlineData(0, 0.1, 0, 1.5)]
    [InlineData(0.5f, 0.6, 0.5, 2)]
    [InlineData(-1, 0.1, 0, 0.5)]
    [InlineData(-2, 0.1, 0, 0)]
    public void A_positive_delay_postpones_a_sound_and_a_negative_one_skips_into_it(
        float delay,
        double callbackTime,
        double from,
        double to
    )
    {
        double? calledAt = null;
        var start = _stage.World.Time.RealNow;
        Effects.Play(Sounds.swoosh, delay: delay, onPlay: () => calledAt = _stage.World.Time.RealNow - start);
        // The threshold drops silence; the first and last samples above it mark when the sound was
        // heard, at 48000 samples a second.
        var heard = _stage.Hear(2.5).Index().Where(value => MathF.Abs(value.Item) > 0.01f).ToList();
        Assert.Equal(callbackTime, calledAt!.Value, 0.01);
        Assert.Equal(["swoosh begins", "swoosh ends"], _stage.Events);
        if (to == 0)
            Assert.Empty(heard);
        else
            Assert.Equal(
                (from, to),
                (Math.Round(heard[0].Index / 48000.0, 2), Math.Round(heard[^1].Index / 48000.0, 2))
            );
    }

    [Fact]
    public void When_all_sources_are_busy_the_sound_nearest_its_end_is_replaced_and_loops_continue()
    {
        Effects.Play(Sounds.mainMusicLoop, loop: true);
        // Brings the loop within a tenth of a second of its clip's end, so that it would be the
        // first to be replaced if loops weren't spared.
        _stage.Hear(0.9);
        // The loop and these 14 sounds occupy the 15 sources. The later a sound is in the list,
        // the further it skips ahead: the first has 1.45 s left and the last 0.8 s.
        var sounds = Enumerable.Range(1, 14).Select(i => Effects.Play(Sounds.swoosh, delay: -0.05f * i)!).ToList();
        var sources = sounds.Select(sound => sound.Source).ToList();
        _stage.Hear(0.05);
        Assert.Same(sources[^1], Effects.Play(Sounds.Click)!.Source);
        // The next source taken is that of the second-to-last swoosh and not that of the short
        // click that has just started.
        Assert.Same(sources[^2], Effects.Play(Sounds.musicSoft, loop: true)!.Source);
        Assert.True(Effects.IsPlaying(Sounds.mainMusicLoop));
        // A caller that still holds the old sound can't reach the new one's source.
        Assert.Null(sounds[^1].Source);

        Effects.StopAll();
        sources = [.. Enumerable.Range(0, 15).Select(_ => Effects.Play(Sounds.musicSoft, loop: true)!.Source)];
        // When the sources hold nothing but loops, the one started first gives way.
        Assert.Same(sources[0], Effects.Play(Sounds.Click)!.Source);
    }

    [Fact]
    public void Stopping_by_name_matches_the_exact_name()
    {
        Effects.Play(Sounds.swoosh);
        Effects.Play(Sounds.swoosh_2);
        Effects.Stop(Sounds.swoosh_2);
        _stage.Hear(0.1);
        Assert.Equal("swoosh 50", _stage.Loudness(0.1));
        Effects.Stop();
        // Without a name, Stop leaves the sounds of the effects channel playing. On the voice
        // channel the same call ends the current line.
        Assert.True(Effects.IsPlaying(Sounds.swoosh));
    }

    [Fact]
    public void Effects_pause_and_resume_with_the_game()
    {
        Effects.Play(Sounds.swoosh);
        Music.Play(Sounds.musicSoft, loop: true);
        _stage.Hear(0.5);
        Services.State.PauseGame(true);
        // Pauses aren't counted: after two of them a single resume is enough.
        Services.State.PauseGame(true);
        _stage.Hear(0.1);
        Assert.Equal("musicSoft 50", _stage.Loudness(1));
        Services.State.PauseGame(false);
        _stage.Hear(0.9);
        // The effect has played for 0.5 + 0.9 = 1.4 of its 1.5 s, so the 1.1 s of pause took
        // nothing from it. The music played on throughout.
        Assert.Equal("swoosh 50 musicSoft 50", _stage.Loudness(0.05));
        Assert.Equal(["swoosh begins", "musicSoft begins"], _stage.Events);
        _stage.Hear(0.1);
        Services.State.PauseGame(false);
        Assert.Equal("musicSoft 50", _stage.Loudness(0.1));
        Assert.Equal("swoosh ends", _stage.Events[^1]);
    }

    [Fact]
    public void Mute_applies_to_current_and_later_sounds()
    {
        Effects.Play(Sounds.swoosh);
        Effects.Mute(true);
        Effects.Play(Sounds.swoosh_2);
        _stage.Hear(0.1);
        Assert.Equal("", _stage.Loudness(0.1));
        Effects.Mute(false);
        _stage.Hear(0.1);
        Assert.Equal("swoosh 50 swoosh_2 50", _stage.Loudness(0.1));
    }

    [Fact]
    public void An_unknown_sound_name_logs_an_error()
    {
        Assert.Null(Effects.Play("bang"));
        Assert.Equal("NO AUDIO CLIP CALLED bang FOUND!", _stage.Game.TakeError());
        Music.FadeInAndPlay("bang", 1);
        _stage.Game.TakeError();
    }

    /// <summary>
    /// Measures whole world steps together with the queries for playing sounds, while a voice line,
    /// an effect and music play and another line waits in the queue.
    /// </summary>
    [Fact]
    public void Playing_sounds_do_not_allocate()
    {
        using var test = new TestWorld();
        var sound = new SoundManager();
        test.World.Add(new SceneObject("Sound") { sound });
        sound.Setup();
        var clip = new SoundClip("tone", Engine.Tests.TestSounds.Wav(9), "tone");
        sound.VOChannel.Play(clip);
        sound.VOChannel.PlayQueuedFromAssetBundle("a", "b", "");
        sound.SFXChannel.Play(clip, loop: true);
        sound.BGChannel.Play(clip, loop: true);

        void Frames(int count)
        {
            for (; count > 0; count--)
            {
                test.World.Step();
                Assert.True(sound.VoiceIsPlaying && !sound.SfxIsPlaying(Sounds.swoosh));
            }
        }

        // These frames let one-time allocations happen before the measurement. At 60 frames a
        // second, 300 + 120 frames take 7 s, so the clip of 9 s plays throughout.
        Frames(300);
        Assert.Equal(0, Allocations.Measure(() => Frames(120)));
    }

    [Fact]
    public void A_clip_is_played_once_and_a_fade_without_a_name_takes_only_the_first_sound()
    {
        _stage.Pack("tones", [("low", 2, 500), ("high", 2, 1000)]);
        // The second request for "low" must be ignored. If it played, the fade would take only the
        // first copy and the other would still be heard at 500 Hz.
        foreach (var clip in (string[])["low", "low", "high"])
            Effects.PlayOnceFromAssetBundle(clip, "tones", "");
        Effects.FadeOut(0.1f);
        _stage.Hear(0.3);
        var heard = _stage.Hear(0.2);
        Assert.Equal(0, heard.AmplitudeAt(500), 0.02);
        Assert.Equal(SoundStage.Loud, heard.AmplitudeAt(1000), 0.02);
    }
}
