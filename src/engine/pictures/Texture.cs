namespace Engine;

/// <summary>
/// A picture in memory: straight alpha, four bytes a pixel (red, green, blue, opacity), top row first.
/// The screen uploads it when it is first drawn and again whenever <see cref="Version"/> has moved on.
/// </summary>
public class Texture : Thing
{
    public Texture(int width, int height, byte[]? pixels = null, string name = "")
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes");
        Width = width;
        Height = height;
        Pixels = pixels;
        Name = name;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>None for what only the screen knows, such as the picture of a camera.</summary>
    public byte[]? Pixels { get; private set; }

    /// <summary>Moves on with each change of the pixels.</summary>
    public int Version { get; private set; }

    public bool Smooth { get; init; } = true;

    /// <summary>Smaller copies for drawing it much reduced without flicker.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>Repeats beyond its edges instead of stretching the last row.</summary>
    public bool Repeat { get; init; }

    /// <summary>What the screen keeps for this texture.</summary>
    [NotAuthored]
    public object? ScreenHandle { get; set; }

    /// <summary>Tells the screen that the pixels have been written to.</summary>
    public void Changed() => Version++;

    /// <summary>Shows pixels that were drawn aside, and hands over its own ones to be drawn on next.</summary>
    internal void Exchange(ref byte[] pixels)
    {
        if (Pixels is null)
            return;
        (Pixels, pixels) = (pixels, Pixels);
        Changed();
    }

    /// <summary>Frees the picture. Whoever still shows it shows nothing.</summary>
    public void Release()
    {
        IsDestroyed = true;
        Pixels = null;
    }
}
