using Engine;
using Raylib_cs;
using Texture = Engine.Texture;

namespace Desktop;

/// <summary>Uploads textures when they are first drawn or have changed, and frees them with their owners.</summary>
sealed unsafe class Textures : IDisposable
{
    readonly GpuResources<Texture, GpuTexture> _resources = new();

    sealed class GpuTexture : IGpuResource
    {
        public uint Id;
        public uint Framebuffer;
        public int Version;

        public void Free()
        {
            if (Framebuffer != 0)
                // This also frees its depth buffer.
                Rlgl.UnloadFramebuffer(Framebuffer);
            Rlgl.UnloadTexture(Id);
        }
    }

    public int Count => _resources.Count;

    /// <summary>
    /// Returns a texture's OpenGL id, uploading it if needed. Null or a released texture gives plain white.
    /// </summary>
    public uint GetId(Texture? texture)
    {
        if (!texture.Exists())
            return Rlgl.GetTextureIdDefault();
        if (texture.BackendHandle is not GpuTexture gpuTexture)
            texture.BackendHandle = gpuTexture = Upload(texture);
        else if (gpuTexture.Version != texture.Version && texture.Pixels is { } pixels)
        {
            gpuTexture.Version = texture.Version;
            fixed (byte* data = pixels)
                Rlgl.UpdateTexture(
                    gpuTexture.Id,
                    0,
                    0,
                    texture.Width,
                    texture.Height,
                    PixelFormat.UncompressedR8G8B8A8,
                    data
                );
            if (texture.Mipmaps)
                GenerateMipmaps(texture, gpuTexture.Id);
        }
        return gpuTexture.Id;
    }

    /// <summary>Returns the id of the framebuffer that renders into the texture.</summary>
    public uint GetFramebuffer(RenderTexture texture)
    {
        GetId(texture);
        return ((GpuTexture)texture.BackendHandle!).Framebuffer;
    }

    GpuTexture Upload(Texture texture)
    {
        var gpuTexture = new GpuTexture { Version = texture.Version };
        fixed (byte* data = texture.Pixels)
            gpuTexture.Id = Rlgl.LoadTexture(data, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        var wrap = texture.Repeat ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        var filter = texture.Smooth ? Rlgl.TEXTURE_FILTER_LINEAR : Rlgl.TEXTURE_FILTER_NEAREST;
        Rlgl.TextureParameters(gpuTexture.Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(gpuTexture.Id, Rlgl.TEXTURE_WRAP_T, wrap);
        Rlgl.TextureParameters(gpuTexture.Id, Rlgl.TEXTURE_MAG_FILTER, filter);
        Rlgl.TextureParameters(gpuTexture.Id, Rlgl.TEXTURE_MIN_FILTER, filter);
        if (texture.Mipmaps)
            GenerateMipmaps(texture, gpuTexture.Id);
        if (texture is RenderTexture)
        {
            gpuTexture.Framebuffer = Rlgl.LoadFramebuffer();
            var depth = Rlgl.LoadTextureDepth(texture.Width, texture.Height, true);
            Rlgl.FramebufferAttach(
                gpuTexture.Framebuffer,
                gpuTexture.Id,
                FramebufferAttachType.ColorChannel0,
                FramebufferAttachTextureType.Texture2D,
                0
            );
            Rlgl.FramebufferAttach(
                gpuTexture.Framebuffer,
                depth,
                FramebufferAttachType.Depth,
                FramebufferAttachTextureType.Renderbuffer,
                0
            );
        }
        return _resources.Add(texture, gpuTexture);
    }

    static void GenerateMipmaps(Texture texture, uint id)
    {
        int levels;
        Rlgl.GenTextureMipmaps(id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
    }

    /// <summary>Reads a render texture's pixels back, top row first and with straight alpha.</summary>
    public void Read(RenderTexture texture, byte[] pixels)
    {
        var data = (byte*)
            Rlgl.ReadTexturePixels(GetId(texture), texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        var row = texture.Width * 4;
        for (var y = 0; y < texture.Height; y++)
            new ReadOnlySpan<byte>(data + (texture.Height - 1 - y) * row, row).CopyTo(pixels.AsSpan(y * row));
        Raylib.MemFree(data);
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 3] is > 0 and < 255 and var alpha)
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Min(255, pixels[i + channel] * 255 / alpha);
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose() => _resources.Dispose();
}
