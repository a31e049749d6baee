using Raylib_cs;

namespace Desktop;

/// <summary>A framebuffer with four samples per pixel, which is resolved into a render texture after drawing.</summary>
sealed unsafe class MultisampleBuffer : IDisposable
{
    const int Samples = 4;
    const uint Renderbuffer = 0x8D41;
    const uint ReadFramebuffer = 0x8CA8;
    const uint DrawFramebuffer = 0x8CA9;
    const uint Rgba8 = 0x8058;
    const uint Depth24 = 0x81A6;
    const uint ColorBufferBit = 0x4000;
    const uint Nearest = 0x2600;

    readonly uint _framebuffer = Rlgl.LoadFramebuffer();
    readonly uint _color;
    readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> _blit = (delegate* unmanaged<
        int,
        int,
        int,
        int,
        int,
        int,
        int,
        int,
        uint,
        uint,
        void>)
        GlFunctions.Find("glBlitFramebuffer");

    public MultisampleBuffer(int width, int height)
    {
        _color = Attach(FramebufferAttachType.ColorChannel0, Rgba8, width, height);
        Attach(FramebufferAttachType.Depth, Depth24, width, height);
        (Width, Height) = (width, height);
    }

    public int Width { get; }
    public int Height { get; }

    public void Bind() => Rlgl.EnableFramebuffer(_framebuffer);

    /// <summary>Averages the samples of an area into the same area of another framebuffer.</summary>
    public void Resolve(uint target, Engine.Rect area)
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, _framebuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, target);
        var (left, bottom, right, top) = ((int)area.X, (int)area.Y, (int)area.Max.X, (int)area.Max.Y);
        _blit(left, bottom, right, top, left, bottom, right, top, ColorBufferBit, Nearest);
    }

    uint Attach(FramebufferAttachType attachment, uint format, int width, int height)
    {
        uint id;
        ((delegate* unmanaged<int, uint*, void>)GlFunctions.Find("glGenRenderbuffers"))(1, &id);
        ((delegate* unmanaged<uint, uint, void>)GlFunctions.Find("glBindRenderbuffer"))(Renderbuffer, id);
        var allocate = (delegate* unmanaged<uint, int, uint, int, int, void>)
            GlFunctions.Find("glRenderbufferStorageMultisample");
        allocate(Renderbuffer, Samples, format, width, height);
        Rlgl.FramebufferAttach(_framebuffer, id, attachment, FramebufferAttachTextureType.Renderbuffer, 0);
        return id;
    }

    public void Dispose()
    {
        // This also frees the depth buffer.
        Rlgl.UnloadFramebuffer(_framebuffer);
        var color = _color;
        ((delegate* unmanaged<int, uint*, void>)GlFunctions.Find("glDeleteRenderbuffers"))(1, &color);
    }
}
