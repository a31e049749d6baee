using Engine;

namespace Bake.Tests;

public sealed class FilmTests : IDisposable
{
    readonly BakeFixture _fixture = new();

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void NumberedFramesBecomeAVideoWithAnAlphaMask()
    {
        for (var number = 1; number <= 11; number++)
            Paint($"take2-{number}.png", 16, (byte)(number * 20), (byte)(number == 3 ? 0 : 255));
        FilmMaker.Make(_fixture.Asset(""), _fixture.Asset("film.mp4"), 12.5, 90);

        var player = new VideoPlayer { MaskBelow = true };
        World.Current.Create("Film").Add(player);
        player.Open(_fixture.Asset("film.mp4"));
        Assert.Equal((11, 16, 16), (player.FrameCount, player.Texture!.Width, player.Texture.Height));
        for (var number = 1; number <= 11; number++)
        {
            player.Frame = number - 1;
            Assert.InRange(player.Texture.Pixels![0], number * 20 - 3, number * 20 + 3);
            Assert.Equal(number == 3 ? 0 : 255, player.Texture.Pixels[3]);
        }
    }

    [Fact]
    public void FramesOfDifferentSizesAreRefused()
    {
        Paint("1.png", 16, 0, 255);
        Paint("2.png", 17, 0, 255);
        var failure = Assert.Throws<InvalidDataException>(() =>
            FilmMaker.Make(_fixture.Asset(""), _fixture.Asset("film.mp4"), 30, 90)
        );
        Assert.Contains("2.png has another size", failure.Message);
        Assert.False(File.Exists(_fixture.Asset("film.mp4")));
    }

    void Paint(string name, int side, byte brightness, byte opacity)
    {
        var pixels = new byte[side * side * 4];
        for (var i = 0; i < pixels.Length; i += 4)
            new[] { brightness, brightness, brightness, opacity }.CopyTo(pixels, i);
        File.WriteAllBytes(_fixture.Asset(name), ImageCodec.EncodePng(new Texture(side, side, pixels)));
    }
}
