using Xunit;

namespace Engine.Tests;

public sealed class VoiceTests : IDisposable
{
    readonly SoundLab _lab = new();

    public void Dispose() => _lab.Dispose();

    void Pass(double seconds, bool drawn)
    {
        if (drawn)
            _lab.Render(seconds);
        else
            for (var i = 0; i < Math.Round(seconds * 60); i++)
                _lab.Mixer.Advance(1 / 60.0);
    }

    [Theory]
    [InlineData(true, false, 1, 0)]
    [InlineData(true, true, 1, 0)]
    [InlineData(false, false, 1, 0)]
    [InlineData(false, false, 2, 0)]
    [InlineData(true, false, 0.5, 0.25)]
    [InlineData(false, true, 1, 0.25)]
    [InlineData(true, false, 1, -0.25)]
    public void A_clip_ends_at_its_length_heard_or_not(bool drawn, bool muted, float pitch, double delay)
    {
        var clip = SoundLab.Tone(0.5, 44_100);
        var voice = _lab.Voice(clip);
        voice.Mute = muted;
        voice.Pitch = pitch;
        voice.Play(delay);
        var length = 0.5 / pitch + delay;

        Pass(length - 1 / 60.0, drawn);
        Assert.True(voice.Playing);
        Assert.Equal(0.5 - pitch / 60, voice.Position, 0.0001);

        Pass(1 / 60.0, drawn);
        Assert.False(voice.Playing);
        Assert.Equal(0, voice.Position);
        Assert.Same(clip, voice.Clip);
    }

    [Fact]
    public void A_delay_is_silent_to_the_sample_and_counts_as_playing()
    {
        var voice = _lab.Voice(SoundLab.Tone(1));
        voice.Play(0.1);
        Assert.True(voice.Playing);

        var sound = _lab.Render(0.2);

        Assert.Equal(4801, Array.FindIndex(sound, sample => sample != 0));
        Assert.Equal(0.1, voice.Position, 0.0001);
    }

    [Theory]
    [InlineData("arpeggio.ogg", 0.25, 550)]
    [InlineData("arpeggio.ogg", 0.45, 660)]
    [InlineData("tone.ogg", 5.5, 440)]
    public void A_voice_sounds_from_where_it_is_put_forwards_and_back(string file, double position, double frequency)
    {
        var clip = new SoundClip(file, SoundLab.File(file));
        var voice = _lab.Voice(clip);
        voice.Position = position;
        voice.Play();
        Assert.Equal(frequency, SoundLab.Frequency(_lab.Render(0.1)), 12.0);
        Assert.Equal(position + 0.1, voice.Position, 0.0001);

        voice.Position = 0.05;
        Assert.Equal(440, SoundLab.Frequency(_lab.Render(0.1)), 12.0);

        voice.Position = 99;
        Assert.Equal(clip.Length, voice.Position);
        _lab.Render(0.001);
        Assert.False(voice.Playing);
    }

    [Fact]
    public void Pausing_keeps_the_position_and_the_rest_of_a_delay_and_stopping_forgets_both()
    {
        var voice = _lab.Voice(SoundLab.Tone(1));
        voice.Play(0.2);
        _lab.Mixer.Advance(0.1);
        voice.Pause();
        _lab.Mixer.Advance(5);
        Assert.False(voice.Playing);

        voice.Play();
        _lab.Mixer.Advance(0.3);
        voice.Pause();
        Assert.Equal(0.2, voice.Position, 0.0001);

        voice.Play();
        _lab.Mixer.Paused = true;
        _lab.Mixer.Advance(5);
        _lab.Mixer.Paused = false;
        _lab.Mixer.Advance(0.1);
        Assert.Equal(0.3, voice.Position, 0.0001);

        voice.Stop();
        Assert.False(voice.Playing);
        Assert.Equal(0, voice.Position);
    }

    [Fact]
    public void Nothing_plays_without_a_clip_or_after_the_voice_is_gone()
    {
        var voice = _lab.Mixer.AddVoice();
        voice.Play(1);
        Assert.False(voice.Playing);

        voice.Clip = SoundLab.Tone(1);
        voice.Play();
        voice.Destroy();
        voice.Play();
        Assert.False(voice.Exists());
        Assert.False(voice.Playing);
    }

    [Fact]
    public void An_unloaded_clip_sounds_to_its_end_and_is_gone_then()
    {
        var clip = new SoundClip("tone", SoundLab.File("tone.ogg"));
        var voice = _lab.Voice(clip);
        voice.Play();
        _lab.Render(1);
        clip.Release();

        Assert.True(clip.Exists());
        Assert.Equal(-6, SoundLab.Loudness(_lab.Render(4.5)), 0.5);

        _lab.Render(0.5);
        Assert.False(clip.Exists());
        voice.Play();
        Assert.False(voice.Playing);
    }
}
