using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Silk.NET.OpenGL;
using Color = Engine.Color;
using DrawCall = Engine.DrawCall;
using Material = Engine.Material;
using Mesh = Engine.Mesh;
using Texture = Engine.Texture;

namespace Desktop;

/// <summary>
/// Renders draw lists with OpenGL: one upload of all quad vertices, then one call for each entry of the list. Output is
/// premultiplied by alpha, so that render textures can be composited again correctly.
/// </summary>
public sealed unsafe class Graphics : IRenderBackend, IDisposable
{
    readonly Window _window;
    readonly GL _gl;
    readonly Textures _textures;
    readonly ShaderPrograms _programs;
    readonly Meshes _meshes;
    readonly uint _vertexArray;
    readonly uint _vertexBuffer;
    readonly uint _indexBuffer;
    int _indexedQuads;
    readonly Mesh _fullScreenQuad = new()
    {
        Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
        Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    readonly Material _edgeFilter = new() { Shader = EdgeFilter.CreateShader() };
    MultisampleBuffer? _multisampled;

    // Up to the last window camera with a post effect or antialiasing, cameras render into the first of these, and
    // effects alternate between both.
    RenderTexture? _offscreen;
    RenderTexture? _nextOffscreen;

    // The part of the window that is drawn to; the rest is letterbox bars.
    Engine.Rect _windowViewport;

    // The current OpenGL state, so that only differences are set.
    ProgramInUse _inUse;
    Blending? _blending;

    internal Graphics(Window window, GL gl, Log log)
    {
        _window = window;
        (_gl, _textures, _programs, _meshes) = (gl, new Textures(gl), new ShaderPrograms(gl, log), new Meshes(gl));
        (_vertexArray, _vertexBuffer, _indexBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_vertexArray);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        gl.SetAttribute(0, 3, VertexAttribPointerType.Float, sizeof(Vertex), 0);
        gl.SetAttribute(1, 2, VertexAttribPointerType.Float, sizeof(Vertex), 12);
        gl.SetAttribute(3, 4, VertexAttribPointerType.UnsignedByte, sizeof(Vertex), 20);
        gl.Enable(EnableCap.Blend);
        gl.DepthFunc(DepthFunction.Lequal);
        // Front faces are clockwise in the engine.
        gl.FrontFace(FrontFaceDirection.CW);
    }

    /// <summary>The number of textures on the graphics card.</summary>
    public int TextureCount => _textures.Count;

    /// <summary>The number of meshes on the graphics card.</summary>
    public int MeshCount => _meshes.Count;

    /// <summary>The number of the game's own shaders on the graphics card.</summary>
    public int ShaderCount => _programs.Count;

    public void Draw(World world, DrawList drawList)
    {
        _textures.Sweep();
        _meshes.Sweep();
        _programs.Sweep();
        Upload(drawList);
        (_blending, _inUse) = (null, default);
        _windowViewport = world.Display.Viewport;

        var passes = CollectionsMarshal.AsSpan(drawList.Passes);
        var lastOffscreen = passes.Length - 1;
        while (lastOffscreen >= 0 && !NeedsOffscreen(passes[lastOffscreen].Camera))
            lastOffscreen--;
        if (lastOffscreen >= 0)
        {
            _offscreen = EnsureWindowSized(_offscreen);
            _nextOffscreen = EnsureWindowSized(_nextOffscreen);
            SetTarget(_offscreen);
            Clear(new Color(0, 0, 0));
        }
        // Clears the whole window: the bars, and whatever no camera covers.
        SetTarget(null);
        Clear(new Color(0, 0, 0));
        for (var i = 0; i < passes.Length; i++)
        {
            var camera = passes[i].Camera;
            var target = camera.Target ?? (i <= lastOffscreen ? _offscreen : null);
            Draw(world, drawList, passes[i], target);
            if (target is not null)
                PostProcess(world, camera, target, toWindow: i == lastOffscreen);
        }
        SetTarget(null);
    }

    static bool NeedsOffscreen(Camera camera) => camera.Target is null && (camera.Antialiased || HasPostEffect(camera));

    static bool HasPostEffect(Camera camera) => camera.PostEffects.Exists(static effect => effect.Enabled);

    /// <summary>Applies a camera's filters to what it has rendered, and copies the result to the window if asked.</summary>
    void PostProcess(World world, Camera camera, RenderTexture target, bool toWindow)
    {
        var filtersEdges = camera.Antialiased && world.Rendering.IsSoftware;
        // A full-screen pass is costly in software, so the edge filter doubles as the copy where it can.
        var filtersInCopy = filtersEdges && toWindow && !HasPostEffect(camera);
        if (filtersEdges && !filtersInCopy)
            ApplyPostEffect(world, ref target, _edgeFilter);
        foreach (var effect in camera.PostEffects)
            if (effect.Enabled)
                ApplyPostEffect(world, ref target, effect.Material);
        if (!toWindow)
            return;
        SetTarget(null);
        Blit(world, target, filtersInCopy ? _edgeFilter : Material.Default);
    }

    MultisampleBuffer MultisampleBufferFor(RenderTexture target)
    {
        // It only grows, so that targets of several sizes can share it.
        var (width, height) = (_multisampled?.Width ?? 0, _multisampled?.Height ?? 0);
        if (target.Width <= width && target.Height <= height)
            return _multisampled!;
        _multisampled?.Dispose();
        return _multisampled = new MultisampleBuffer(
            _gl,
            Math.Max(width, target.Width),
            Math.Max(height, target.Height)
        );
    }

    RenderTexture EnsureWindowSized(RenderTexture? texture)
    {
        var (width, height) = ((int)_windowViewport.Width, (int)_windowViewport.Height);
        if (texture.Exists() && texture.Width == width && texture.Height == height)
            return texture;
        texture?.Release();
        return new RenderTexture(width, height, "Offscreen");
    }

    void Upload(DrawList drawList)
    {
        _gl.BindVertexArray(_vertexArray);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        _gl.BufferData<Vertex>(
            BufferTargetARB.ArrayBuffer,
            drawList.Vertices.AsSpan(0, drawList.VertexCount),
            BufferUsageARB.StreamDraw
        );
        var quads = drawList.Vertices.Length / 4;
        if (quads <= _indexedQuads)
            return;
        // Every quad is drawn as two triangles over its four vertices.
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        var indices = new int[quads * corners.Length];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = i / corners.Length * 4 + corners[i % corners.Length];
        _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        _indexedQuads = quads;
    }

    void SetTarget(RenderTexture? target)
    {
        if (target is null)
            _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        else
            _textures.BindFramebuffer(target);
        // The first use of a target changes which textures are bound.
        _inUse = default;
        SetViewport(AreaOf(target));
    }

    /// <summary>
    /// Returns the pixels that a full-size camera covers in a render texture, or in the window for null.
    /// </summary>
    Engine.Rect AreaOf(RenderTexture? target) =>
        target is null ? _windowViewport : new Engine.Rect(0, 0, target.Width, target.Height);

    void SetViewport(Engine.Rect area) => _gl.Viewport((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);

    void Clear(Color color)
    {
        _gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    void Draw(World world, DrawList drawList, in DrawPass pass, RenderTexture? target)
    {
        var camera = pass.Camera;
        var view = ToPixels(camera.Viewport, AreaOf(target));
        var multisampled = camera.Antialiased && !world.Rendering.IsSoftware ? MultisampleBufferFor(target!) : null;
        SetTarget(target);
        multisampled?.Bind();
        SetViewport(view);
        if (camera.ClearMode != ClearMode.Nothing)
        {
            SetScissor(view);
            if (camera.ClearMode == ClearMode.Depth)
                _gl.ColorMask(false, false, false, false);
            Clear(camera.Background);
            _gl.ColorMask(true, true, true, true);
            _gl.Disable(EnableCap.ScissorTest);
        }

        var calls = CollectionsMarshal.AsSpan(drawList.Calls).Slice(pass.FirstCall, pass.CallCount);
        var usesDepth = false;
        foreach (ref readonly var call in calls)
            usesDepth |= call.Material.DepthTest;
        if (usesDepth)
            _gl.Enable(EnableCap.DepthTest);
        ClipRegion? clip = null;
        foreach (ref readonly var call in calls)
        {
            if (call.Texture is { IsDestroyed: true })
                continue;
            if (call.ClipRegion != clip)
            {
                clip = call.ClipRegion;
                if (clip is null)
                    _gl.Disable(EnableCap.ScissorTest);
                else
                    SetScissor(ToPixels(clip.Scissor, view));
            }
            Draw(world, call, pass.ViewProjection, usesDepth);
        }
        if (clip is not null)
            _gl.Disable(EnableCap.ScissorTest);
        if (usesDepth)
        {
            _gl.Disable(EnableCap.DepthTest);
            _gl.DepthMask(true);
        }
        if (multisampled is null)
            return;
        SetTarget(target);
        multisampled.Resolve(view);
    }

    /// <summary>Converts a rectangle in fractions of a viewport to whole pixels.</summary>
    static Engine.Rect ToPixels(Engine.Rect fraction, Engine.Rect view)
    {
        var min = view.Min + fraction.Min * view.Size;
        var max = view.Min + fraction.Max * view.Size;
        return Engine.Rect.FromMinMax(
            new Vector2(MathF.Round(min.X), MathF.Round(min.Y)),
            new Vector2(MathF.Round(max.X), MathF.Round(max.Y))
        );
    }

    void SetScissor(Engine.Rect view)
    {
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Scissor((int)view.X, (int)view.Y, (uint)view.Width, (uint)view.Height);
    }

    void Draw(World world, in DrawCall call, in Matrix4x4 viewProjection, bool usesDepth)
    {
        Blend(call.Material.Blending);
        Use(world, call, viewProjection);
        if (usesDepth)
            _gl.DepthMask(call.Material.DepthTest);
        if (call.Material.CullBackFaces)
            _gl.Enable(EnableCap.CullFace);
        if (call.Mesh is not null)
            _meshes.Draw(call.Mesh);
        else
            DrawQuads(call.FirstQuad, call.QuadCount);
        if (call.Material.CullBackFaces)
            _gl.Disable(EnableCap.CullFace);
    }

    void DrawQuads(int first, int count)
    {
        _gl.BindVertexArray(_vertexArray);
        _gl.DrawElements(
            PrimitiveType.Triangles,
            (uint)count * 6,
            DrawElementsType.UnsignedInt,
            (void*)(first * 6 * sizeof(int))
        );
    }

    readonly record struct ProgramInUse(
        Material? Material,
        Texture? Texture,
        ClipRegion? Clip,
        Matrix4x4 ViewProjection,
        Mesh? Mesh
    );

    void Use(World world, in DrawCall call, in Matrix4x4 viewProjection)
    {
        var wanted = new ProgramInUse(call.Material, call.Texture, call.ClipRegion, viewProjection, call.Mesh);
        if (call.Mesh is null && wanted == _inUse)
            return;
        _inUse = wanted;
        var shape = call.ClipRegion?.Shape.OrNull();
        var program = _programs.GetProgram(call.Material.Shader, call.Texture is RenderTexture, shape is not null);
        program.Use();
        program.Set(ShaderPrograms.ViewProjection, viewProjection);
        program.Set(ShaderPrograms.ToWorld, call.Mesh is null ? Matrix4x4.Identity : call.ToWorld);
        program.Set(
            ShaderPrograms.Tint,
            call.Mesh is null ? Vector4.One : new Vector4(call.Tint.R, call.Tint.G, call.Tint.B, call.Tint.A)
        );
        program.Set(
            ShaderPrograms.Tiling,
            new Vector4(call.Material.Tiling, call.Material.Offset.X, call.Material.Offset.Y)
        );
        program.Set(
            ShaderPrograms.Time,
            new Vector4((float)(world.Time.Now % 3600), (float)(world.Time.RealNow % 3600), 0, 0)
        );
        program.Set(ShaderPrograms.Texture, 0);
        _textures.Bind(0, call.Texture);
        if (shape is not null)
        {
            program.Set(ShaderPrograms.ToShape, call.ClipRegion!.WorldToShapeUv);
            program.Set(ShaderPrograms.Shape, 1);
            _textures.Bind(1, shape.Texture);
        }
        var unit = 2;
        foreach (var (name, location, type) in program.Uniforms)
        {
            if (type == UniformType.Sampler2D)
            {
                _gl.Uniform1(location, unit);
                _textures.Bind(unit++, call.Material.GetTexture(name) ?? world.Rendering.Globals.GetTexture(name));
                continue;
            }
            if (!call.Material.Vectors.TryGetValue(name, out var value))
                value = world.Rendering.Globals.GetVector(name);
            switch (type)
            {
                case UniformType.Float:
                    _gl.Uniform1(location, value.X);
                    break;
                case UniformType.FloatVec2:
                    _gl.Uniform2(location, value.X, value.Y);
                    break;
                case UniformType.FloatVec3:
                    _gl.Uniform3(location, value.X, value.Y, value.Z);
                    break;
                default:
                    _gl.Uniform4(location, value);
                    break;
            }
        }
    }

    void Blend(Blending blending)
    {
        if (blending == _blending)
            return;
        _blending = blending;
        var (from, to) = blending switch
        {
            Blending.Additive => (BlendingFactor.One, BlendingFactor.One),
            Blending.Multiply => (BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha),
            Blending.Replace => (BlendingFactor.One, BlendingFactor.Zero),
            _ => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
        };
        // Additive and multiplied colours leave the target's alpha unchanged.
        if (blending is Blending.Additive or Blending.Multiply)
            _gl.BlendFuncSeparate(from, to, BlendingFactor.Zero, BlendingFactor.One);
        else
            _gl.BlendFunc(from, to);
    }

    /// <summary>Applies a post effect to <paramref name="target"/>, which then refers to the result.</summary>
    void ApplyPostEffect(World world, ref RenderTexture target, Material effect)
    {
        var into = target == _offscreen ? _nextOffscreen! : Spare(target);
        SetTarget(into);
        Clear(Color.Clear);
        Blit(world, target, effect, Blending.Replace);
        if (target == _offscreen)
        {
            (_offscreen, _nextOffscreen) = (_nextOffscreen, _offscreen);
            target = _offscreen!;
            return;
        }
        // Other code refers to a camera's own render texture, so the result is copied back into it.
        SetTarget(target);
        Blit(world, into, Material.Default, Blending.Replace);
    }

    readonly Dictionary<(int, int), RenderTexture> _spares = [];

    RenderTexture Spare(RenderTexture like)
    {
        if (!_spares.TryGetValue((like.Width, like.Height), out var spare))
            _spares[(like.Width, like.Height)] = spare = new RenderTexture(like.Width, like.Height, "Spare");
        return spare;
    }

    /// <summary>Draws a texture over the whole current viewport.</summary>
    void Blit(World world, Texture texture, Material material, Blending? blending = null)
    {
        Blend(blending ?? material.Blending);
        Use(
            world,
            new DrawCall
            {
                Mesh = _fullScreenQuad,
                Material = material,
                Texture = texture,
                ToWorld = Matrix4x4.Identity,
                Tint = Color.White,
            },
            Matrix4x4.Identity
        );
        _meshes.Draw(_fullScreenQuad);
    }

    public Texture Capture(RenderTexture? source = null)
    {
        // The whole window, with its letterbox bars.
        var (width, height) = source is null ? _window.PixelSize : (source.Width, source.Height);
        var (rows, pixels) = (new byte[width * height * 4], new byte[width * height * 4]);
        SetTarget(source);
        fixed (byte* data = rows)
            _gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        SetTarget(null);
        // OpenGL's first row is the bottom one.
        for (var y = 0; y < height; y++)
            rows.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        for (var i = 0; i < pixels.Length; i += 4)
        {
            if (source is null)
                pixels[i + 3] = 255;
            else if (pixels[i + 3] is > 0 and < 255 and var alpha)
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Min(255, pixels[i + channel] * 255 / alpha);
        }
        return new Texture(width, height, pixels, "Capture");
    }

    public void Dispose()
    {
        _textures.Dispose();
        _meshes.Dispose();
        _programs.Dispose();
        _multisampled?.Dispose();
        _gl.DeleteVertexArray(_vertexArray);
        _gl.DeleteBuffer(_vertexBuffer);
        _gl.DeleteBuffer(_indexBuffer);
    }
}
