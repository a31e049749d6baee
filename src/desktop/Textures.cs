using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;
using Texture = Engine.Texture;

namespace Desktop;

/// <summary>The graphics card's copies of textures: made when first drawn, renewed when changed, freed with their owners.</summary>
sealed unsafe class Textures : IDisposable
{
    readonly Copies<Texture, Copy> _copies = new();

    sealed class Copy : ICopy
    {
        public uint Id;
        public uint Framebuffer;
        public int Version;

        public void Free()
        {
            if (Framebuffer != 0)
                // Its depth goes with it.
                Rlgl.UnloadFramebuffer(Framebuffer);
            Rlgl.UnloadTexture(Id);
        }
    }

    /// <summary>The number that the graphics library knows a texture by; plain white for none.</summary>
    public uint For(Texture? texture)
    {
        if (!texture.Exists())
            return Rlgl.GetTextureIdDefault();
        if (texture.BackendHandle is not Copy copy)
            texture.BackendHandle = copy = Make(texture);
        else if (copy.Version != texture.Version && texture.Pixels is { } pixels)
        {
            copy.Version = texture.Version;
            fixed (byte* data = pixels)
                Rlgl.UpdateTexture(
                    copy.Id,
                    0,
                    0,
                    texture.Width,
                    texture.Height,
                    PixelFormat.UncompressedR8G8B8A8,
                    data
                );
            if (texture.Mipmaps)
                MakeMipmaps(texture, copy.Id);
        }
        return copy.Id;
    }

    /// <summary>The framebuffer that draws into a texture.</summary>
    public uint Target(RenderTexture texture)
    {
        For(texture);
        return ((Copy)texture.BackendHandle!).Framebuffer;
    }

    Copy Make(Texture texture)
    {
        var copy = new Copy { Version = texture.Version };
        fixed (byte* data = texture.Pixels)
            copy.Id = Rlgl.LoadTexture(data, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        var wrap = texture.Repeat ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        var filter = texture.Smooth ? Rlgl.TEXTURE_FILTER_LINEAR : Rlgl.TEXTURE_FILTER_NEAREST;
        Rlgl.TextureParameters(copy.Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(copy.Id, Rlgl.TEXTURE_WRAP_T, wrap);
        Rlgl.TextureParameters(copy.Id, Rlgl.TEXTURE_MAG_FILTER, filter);
        Rlgl.TextureParameters(copy.Id, Rlgl.TEXTURE_MIN_FILTER, filter);
        if (texture.Mipmaps)
            MakeMipmaps(texture, copy.Id);
        if (texture is RenderTexture)
        {
            copy.Framebuffer = Rlgl.LoadFramebuffer();
            var depth = Rlgl.LoadTextureDepth(texture.Width, texture.Height, true);
            Rlgl.FramebufferAttach(
                copy.Framebuffer,
                copy.Id,
                FramebufferAttachType.ColorChannel0,
                FramebufferAttachTextureType.Texture2D,
                0
            );
            Rlgl.FramebufferAttach(
                copy.Framebuffer,
                depth,
                FramebufferAttachType.Depth,
                FramebufferAttachTextureType.Renderbuffer,
                0
            );
        }
        return _copies.Add(texture, copy);
    }

    static void MakeMipmaps(Texture texture, uint id)
    {
        int levels;
        Rlgl.GenTextureMipmaps(id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
    }

    /// <summary>The pixels of a camera's picture: top row first, opacity no longer multiplied in.</summary>
    public void Read(RenderTexture texture, byte[] pixels)
    {
        var data = (byte*)
            Rlgl.ReadTexturePixels(For(texture), texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        var row = texture.Width * 4;
        for (var y = 0; y < texture.Height; y++)
            new ReadOnlySpan<byte>(data + (texture.Height - 1 - y) * row, row).CopyTo(pixels.AsSpan(y * row));
        Raylib.MemFree(data);
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 3] is > 0 and < 255 and var alpha)
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Min(255, pixels[i + channel] * 255 / alpha);
    }

    public void Sweep() => _copies.Sweep();

    public void Dispose() => _copies.Dispose();
}
