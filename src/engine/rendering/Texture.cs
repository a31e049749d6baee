namespace Engine;

/// <summary>
/// An RGBA image with 8 bits per channel, straight alpha, top row first. The render backend uploads it on first use and
/// whenever <see cref="Version"/> changes.
/// </summary>
public class Texture : EngineObject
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

    /// <summary>
    /// The pixel data. Null after <see cref="Release"/> and for textures that exist only on the GPU, such as render
    /// textures.
    /// </summary>
    public byte[]? Pixels { get; private set; }

    /// <summary>Incremented whenever the pixels change.</summary>
    public int Version { get; private set; }

    /// <summary>True for linear filtering, false for nearest-neighbour.</summary>
    public bool Smooth { get; init; } = true;

    /// <summary>If true, mipmaps are generated, so that the texture doesn't flicker when drawn much smaller.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>If true, UVs outside 0 to 1 wrap around; otherwise they are clamped to the edge.</summary>
    public bool Repeat { get; init; }

    /// <summary>The render backend's GPU resource for this texture.</summary>
    [NotAuthored]
    public object? BackendHandle { get; set; }

    /// <summary>
    /// Makes the render backend upload the pixels again. Call it after writing to <see cref="Pixels"/>.
    /// </summary>
    public void MarkChanged() => Version++;

    /// <summary>Swaps the texture's pixel buffer with the caller's, for double buffering.</summary>
    internal void SwapPixels(ref byte[] pixels)
    {
        if (Pixels is null)
            return;
        (Pixels, pixels) = (pixels, Pixels);
        MarkChanged();
    }

    /// <summary>Frees the texture. Renderers that still use it draw nothing.</summary>
    public void Release()
    {
        IsDestroyed = true;
        Pixels = null;
    }
}
