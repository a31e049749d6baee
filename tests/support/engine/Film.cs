namespace Engine.Tests;

/// <summary>Small films whose pictures say their number by how bright they are.</summary>
public static class Film
{
    public static byte[] Make(int pictures, double frameRate, int side = 16) =>
        VideoWriter.Write([.. Enumerable.Range(0, pictures).Select(number => Picture(number, side))], frameRate);

    /// <summary>The number of the picture that a texture shows.</summary>
    public static int Number(Texture? texture) => (int)Math.Round((texture!.Pixels![0] - 20) / 8.0);

    static byte[] Picture(int number, int side)
    {
        var pixels = new byte[side * side * 4];
        Array.Fill(pixels, (byte)(20 + 8 * number));
        return PictureCodec.EncodeJpeg(new Texture(side, side, pixels));
    }
}
