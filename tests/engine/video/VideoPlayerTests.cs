/*
 * Tests video playback by stepping a test world and reading back the frame number that is drawn in
 * the player's texture. TestVideo makes clips whose frames can be recognised, and ShownFrame
 * compares the recognised number with the player's own Frame at every reading. The expected values
 * rest on world steps of a sixtieth of a second. Other tests cover the alpha mask, a file from
 * another program and thousands of damaged files.
 */
namespace Engine.Tests;

public sealed class VideoPlayerTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly VideoPlayer _player = new();

    /// <summary>
    /// xUnit creates an instance for each test case, so every row of a theory starts with its own
    /// world and an unopened player.
    /// </summary>
    public VideoPlayerTests() => _test.World.Create("Film").Add(_player);

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// A video frame is due once its time is reached. At 25 frames a second, step 3 is at 0.05 s,
    /// which is 1.25 frames, so frame 1 shows. At 144 a step covers 2.4 frames, yet the picture
    /// advances by only one. The last frame, 5, stays. The time scale, even 0, changes nothing.
    /// </summary>
    [Theory]
    [InlineData(60, 1, "0 1 2 3 4 5 5 5")]
    [InlineData(60, 0, "0 1 2 3 4 5 5 5")]
    [InlineData(30, 0.5f, "0 0 1 1 2 2 3 3")]
    [InlineData(25, 1, "0 0 0 1 1 2 2 2")]
    [InlineData(144, 1, "0 1 2 3 4 5 5 5")]
    public void Playback_uses_real_time_and_skips_no_video_frame(double frameRate, float timeScale, string expected)
    {
        _test.World.Time.Scale = timeScale;
        _player.Open(TestVideo.Make(6, frameRate), "six.mp4");
        _test.Frames(1);
        _player.Play();
        // Each reading comes before its step, so the first number is what shows straight after
        // Play.
        Assert.Equal(expected, string.Join(" ", Enumerable.Range(0, 8).Select(_ => ShownFrame(andStep: true))));
    }

    [Fact]
    public void Playback_can_pause_resume_seek_and_loop()
    {
        _player.Finished.Add(() => _test.Events.Add($"finished at {_test.World.Time.Frame}"));
        _player.Open(TestVideo.Make(21, 60), "wipe.mp4");
        _test.Frames(1);
        _player.Play();
        while (_player.Frame < 11)
            _test.Frames(1);
        _player.Pause();
        _test.Frames(10);
        Assert.Equal((11, false), (ShownFrame(), _player.IsPlaying));

        _player.Play();
        // Nine steps lead from frame 11 to 20, the last one. The player still counts as playing
        // there and finishes on the next step, which is world frame 32: 1 + 11 + 10 + 9 + 1.
        _test.Frames(9);
        Assert.Equal((20, true), (ShownFrame(), _player.IsPlaying));
        _test.Frames(5);
        Assert.Equal((20, false), (ShownFrame(), _player.IsPlaying));
        Assert.Equal("finished at 32", _test.TakeEvents());

        // Play after the end starts again from frame 0 without a step.
        _player.Play();
        Assert.Equal((0, true), (ShownFrame(), _player.IsPlaying));
        _player.Frame = 19;
        _test.Frames(1);
        Assert.Equal(20, ShownFrame());
        _player.Stop();
        Assert.Equal((0, false), (ShownFrame(), _player.IsPlaying));
        _player.Loop = true;
        _player.Play();
        // Twenty steps reach frame 20, the next wraps to 0 and the last shows 1. Looping must not
        // raise Finished.
        _test.Frames(22);
        Assert.Equal((1, true), (ShownFrame(), _player.IsPlaying));
        Assert.Equal("", _test.TakeEvents());
    }

    [Fact]
    public void Seeking_shows_the_right_frame_while_the_worker_is_decoding()
    {
        _player.Loop = true;
        _player.Open(TestVideo.Make(24, 60, side: 512), "large.mp4");
        _player.Play();
        // The fixed seed repeats the same seeks, while the spinning below shifts them against the
        // worker's decoding.
        var random = new Random(3);
        for (var i = 0; i < 200; i++)
        {
            // ShownFrame checks the picture before the next step, so a seek has to show its frame
            // at once.
            if (random.Next(3) == 0)
                _player.Frame = random.Next(24);
            Thread.SpinWait(random.Next(20_000));
            ShownFrame(andStep: true);
        }
        // Fetched before the destruction, to check that the texture goes with the player and that
        // a later Play has no effect.
        var texture = _player.Texture;
        _player.Object.Destroy(immediately: true);
        _player.Play();
        Assert.False(texture.Exists() || _player.IsPlaying);
    }

    [Fact]
    public void The_lower_half_is_the_alpha_mask_of_the_upper_half()
    {
        var pixels = new byte[32 * 64 * 4];
        for (var i = 0; i < 32 * 64; i++)
        {
            // The colour edges at x = 16 and y = 32 fall on JPEG block borders, so each block has
            // one flat colour.
            var (x, y) = (i % 32, i / 32);
            var opacity = (byte)(x < 16 ? 255 : 0);
            (y < 32 ? [255, 200, 60, 255] : new[] { opacity, opacity, opacity, (byte)255 }).CopyTo(pixels, i * 4);
        }
        _player.MaskBelow = true;
        _player.Open(VideoWriter.Write([ImageCodec.EncodeJpeg(new Texture(32, 64, pixels))], 30), "half.mp4");
        _player.Prepare();
        var texture = _player.Texture!;
        Assert.Equal((32, 32), (texture.Width, texture.Height));
        for (var i = 0; i < 32 * 32; i++)
        {
            // Offset 1 is green, which may drift a little in the lossy JPEG; offset 3 is the alpha
            // from the mask, which must be exact.
            Assert.InRange(texture.Pixels![i * 4 + 1], 195, 205);
            Assert.Equal(i % 32 < 16 ? 255 : 0, texture.Pixels[i * 4 + 3]);
        }
    }

    [Fact]
    public void A_file_written_by_another_program_plays()
    {
        // The audio track comes first, and the video chunks between its chunks hold one or two frames.
        _player.Open(Path.Combine(AppContext.BaseDirectory, "video", "sound-first.mp4"));
        Assert.Equal(12, _player.FrameCount);
        _player.Play();
        // Six steps are a tenth of a second, so the file must show ten frames a second.
        for (var frame = 0; frame < 12; frame++, _test.Frames(6))
            Assert.Equal(frame, ShownFrame());
    }

    [Fact]
    public void A_damaged_video_logs_at_most_one_error_and_never_throws()
    {
        var video = TestVideo.Make(8, 60);
        var random = new Random(7);
        _player.Failed.Add(reason => _test.Events.Add(reason));
        var unplayable = 0;
        for (var i = 0; i < 3000; i++)
        {
            // Odd rounds cut the file at a random length, which may be 0. With i % 4 bit flips on
            // top, every fourth round plays the undamaged video.
            var damaged = video[..(i % 2 == 0 ? video.Length : random.Next(video.Length))];
            for (var flips = i % 4; flips > 0 && damaged.Length > 0; flips--)
                // Half of the bit flips hit the tables at the start of the file.
                damaged[random.Next(flips % 2 == 0 ? damaged.Length : Math.Min(damaged.Length, 700))] ^= (byte)(
                    1 << random.Next(8)
                );
            _player.Open(damaged, "bent.mp4");
            _player.Play();
            _test.Frames(10);
            // A video that can't be opened has no frames and must log exactly one error, which
            // Failed also reports. One that opens may log one error while decoding, but then
            // Failed stays silent.
            Assert.InRange(_test.Errors.Count, _player.FrameCount == 0 ? 1 : 0, 1);
            Assert.All(_test.Errors, error => Assert.StartsWith("bent.mp4 ", error));
            Assert.Equal(_player.FrameCount == 0 ? _test.Errors : [], _test.Events);
            Assert.InRange(_player.Texture!.Width * _player.Texture.Height, 1, 64 * 64);
            unplayable += _test.Events.Count;
            _test.Errors.Clear();
            _test.Events.Clear();
        }
        // Both bounds matter: enough files must fail, and enough must still open for the decoder
        // to meet damaged data.
        Assert.InRange(unplayable, 1000, 2900);

        _player.Open("nowhere.mp4");
        Assert.Equal("nowhere.mp4 can't be played: there is no such file.", _test.TakeError());
    }

    /// <summary>Returns the frame number that the texture shows, after checking it against the player's.</summary>
    int ShownFrame(bool andStep = false)
    {
        var shown = TestVideo.FrameNumber(_player.Texture);
        Assert.Equal(_player.Frame, shown);
        // The step follows the reading, so the returned number is the frame shown before it.
        if (andStep)
            _test.Frames(1);
        return shown;
    }
}
