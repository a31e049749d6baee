using Engine;
using Silk.NET.OpenGL;
using Texture = Engine.Texture;

namespace Desktop;

/// <summary>Uploads textures when they are first drawn or have changed, and frees them with their owners.</summary>
sealed unsafe class Textures(GL gl) : IDisposable
{
    readonly GpuResources<Texture, GpuTexture> _resources = new(gl);
    readonly Texture _white = new(1, 1, [255, 255, 255, 255], "White");

    sealed class GpuTexture : IGpuResource
    {
        public uint Id;
        public uint Framebuffer;
        public uint Depth;
        public int Version;

        public void Free(GL gl)
        {
            gl.DeleteFramebuffer(Framebuffer);
            gl.DeleteRenderbuffer(Depth);
            gl.DeleteTexture(Id);
        }
    }

    public int Count => _resources.Count;

    /// <summary>
    /// Binds a texture to a texture unit, uploading it if needed. Null or a released texture gives plain white.
    /// </summary>
    public void Bind(int unit, Texture? texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, Upload(texture.Exists() ? texture : _white).Id);
    }

    /// <summary>Makes a texture the target of all drawing.</summary>
    public void BindFramebuffer(RenderTexture texture)
    {
        var gpuTexture = Upload(texture);
        if (gpuTexture.Framebuffer == 0)
            BindNewFramebuffer(texture, gpuTexture);
        else
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpuTexture.Framebuffer);
    }

    GpuTexture Upload(Texture texture)
    {
        if (texture.BackendHandle is not GpuTexture gpuTexture)
            texture.BackendHandle = gpuTexture = _resources.Add(texture, Create(texture));
        if (gpuTexture.Version == texture.Version)
            return gpuTexture;
        gpuTexture.Version = texture.Version;
        gl.BindTexture(TextureTarget.Texture2D, gpuTexture.Id);
        fixed (byte* pixels = texture.Pixels)
            gl.TexImage2D(
                TextureTarget.Texture2D,
                0,
                InternalFormat.Rgba8,
                (uint)texture.Width,
                (uint)texture.Height,
                0,
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                pixels
            );
        if (texture.Mipmaps)
            gl.GenerateMipmap(TextureTarget.Texture2D);
        return gpuTexture;
    }

    /// <summary>Returns a texture that has its settings but no pixels yet.</summary>
    GpuTexture Create(Texture texture)
    {
        var gpuTexture = new GpuTexture { Id = gl.GenTexture(), Version = texture.Version - 1 };
        gl.BindTexture(TextureTarget.Texture2D, gpuTexture.Id);
        var wrap = texture.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        var filter = texture.Smooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest;
        SetParameter(TextureParameterName.TextureWrapS, (int)wrap);
        SetParameter(TextureParameterName.TextureWrapT, (int)wrap);
        SetParameter(TextureParameterName.TextureMagFilter, (int)filter);
        SetParameter(
            TextureParameterName.TextureMinFilter,
            texture.Mipmaps ? (int)TextureMinFilter.LinearMipmapLinear : (int)filter
        );
        return gpuTexture;
    }

    void BindNewFramebuffer(RenderTexture texture, GpuTexture gpuTexture)
    {
        gpuTexture.Framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpuTexture.Framebuffer);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D,
            gpuTexture.Id,
            0
        );
        gpuTexture.Depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, gpuTexture.Depth);
        gl.RenderbufferStorage(
            RenderbufferTarget.Renderbuffer,
            InternalFormat.DepthComponent24,
            (uint)texture.Width,
            (uint)texture.Height
        );
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer,
            gpuTexture.Depth
        );
    }

    void SetParameter(TextureParameterName name, int value) => gl.TexParameter(TextureTarget.Texture2D, name, value);

    public void Sweep() => _resources.Sweep();

    public void Dispose() => _resources.Dispose();
}
