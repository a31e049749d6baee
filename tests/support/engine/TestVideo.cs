namespace Engine.Tests;

/// <summary>Makes small videos in which each frame's brightness encodes its number.</summary>
public static class TestVideo
{
    public static byte[] Make(int frames, double frameRate, int side = 16) =>
        VideoWriter.Write([.. Enumerable.Range(0, frames).Select(number => EncodeFrame(number, side))], frameRate);

    /// <summary>Returns the number of the video frame that a texture shows.</summary>
    public static int FrameNumber(Texture? texture) => (int)Math.Round((texture!.Pixels![0] - 20) / 8.0);

    static byte[] EncodeFrame(int number, int side)
    {
        var pixels = new byte[side * side * 4];
        Array.Fill(pixels, (byte)(20 + 8 * number));
        return ImageCodec.EncodeJpeg(new Texture(side, side, pixels));
    }
}
