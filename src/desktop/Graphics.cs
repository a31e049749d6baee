using System.Numerics;
using Engine;
using Raylib_cs;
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
    const int QuadsPerPage = 65536 / 4;

    readonly Textures _textures = new();
    readonly ShaderPrograms _programs;
    readonly Meshes _meshes = new();
    readonly uint _vertexArray = Rlgl.LoadVertexArray();
    readonly uint _quadIndices;
    readonly Mesh _fullScreenQuad = new()
    {
        Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
        Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };
    uint _vertexBuffer;
    int _vertexCapacity;
    int _page = -1;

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

    public Graphics(Log log)
    {
        _programs = new ShaderPrograms(log);
        // Every quad is drawn as two triangles over its four vertices.
        var indices = new ushort[QuadsPerPage * 6];
        for (var i = 0; i < QuadsPerPage; i++)
        {
            var first = (ushort)(i * 4);
            ReadOnlySpan<ushort> quad =
            [
                first,
                (ushort)(first + 1),
                (ushort)(first + 2),
                first,
                (ushort)(first + 2),
                (ushort)(first + 3),
            ];
            quad.CopyTo(indices.AsSpan(i * 6));
        }
        Rlgl.EnableVertexArray(_vertexArray);
        fixed (ushort* data = indices)
            _quadIndices = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        Rlgl.DisableBackfaceCulling();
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
        Rlgl.EnableColorBlend();
        (_blending, _inUse) = (null, default);
        _windowViewport = world.Display.Viewport;

        var passes = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(drawList.Passes);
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
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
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
        return _multisampled = new MultisampleBuffer(Math.Max(width, target.Width), Math.Max(height, target.Height));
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
        if (drawList.VertexCount == 0)
            return;
        if (drawList.VertexCount > _vertexCapacity)
        {
            if (_vertexBuffer != 0)
                Rlgl.UnloadVertexBuffer(_vertexBuffer);
            _vertexCapacity = drawList.Vertices.Length;
            _vertexBuffer = Rlgl.LoadVertexBuffer(null, _vertexCapacity * sizeof(Vertex), true);
            _page = -1;
        }
        fixed (Vertex* data = drawList.Vertices)
            Rlgl.UpdateVertexBuffer(_vertexBuffer, data, drawList.VertexCount * sizeof(Vertex), 0);
    }

    void SetTarget(RenderTexture? target)
    {
        if (target is null)
            Rlgl.DisableFramebuffer();
        else
            Rlgl.EnableFramebuffer(_textures.GetFramebuffer(target));
        SetViewport(AreaOf(target));
    }

    /// <summary>
    /// Returns the pixels that a full-size camera covers in a render texture, or in the window for null.
    /// </summary>
    Engine.Rect AreaOf(RenderTexture? target) =>
        target is null ? _windowViewport : new Engine.Rect(0, 0, target.Width, target.Height);

    static void SetViewport(Engine.Rect area) =>
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);

    static void Clear(Color color)
    {
        var packed = new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A).Packed;
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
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
                Rlgl.ColorMask(false, false, false, false);
            Clear(camera.Background);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.DisableScissorTest();
        }

        var calls = System
            .Runtime.InteropServices.CollectionsMarshal.AsSpan(drawList.Calls)
            .Slice(pass.FirstCall, pass.CallCount);
        var usesDepth = false;
        foreach (ref readonly var call in calls)
            usesDepth |= call.Material.DepthTest;
        if (usesDepth)
            Rlgl.EnableDepthTest();
        ClipRegion? clip = null;
        foreach (ref readonly var call in calls)
        {
            if (call.Texture is { IsDestroyed: true })
                continue;
            if (call.ClipRegion != clip)
            {
                clip = call.ClipRegion;
                if (clip is null)
                    Rlgl.DisableScissorTest();
                else
                    SetScissor(ToPixels(clip.Scissor, view));
            }
            Draw(world, call, pass.ViewProjection, usesDepth);
        }
        if (clip is not null)
            Rlgl.DisableScissorTest();
        if (usesDepth)
        {
            Rlgl.DisableDepthTest();
            Rlgl.EnableDepthMask();
        }
        multisampled?.Resolve(_textures.GetFramebuffer(target!), view);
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

    static void SetScissor(Engine.Rect view)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
    }

    void Draw(World world, in DrawCall call, in Matrix4x4 viewProjection, bool usesDepth)
    {
        // Blending comes first, because changing it resets the library's shader.
        Blend(call.Material.Blending);
        Use(world, call, viewProjection);
        if (usesDepth)
        {
            if (call.Material.DepthTest)
                Rlgl.EnableDepthMask();
            else
                Rlgl.DisableDepthMask();
        }
        if (call.Material.CullBackFaces)
        {
            Rlgl.EnableBackfaceCulling();
            // Front faces are clockwise in the engine and counter-clockwise in OpenGL.
            Rlgl.SetCullFace(0);
        }
        if (call.Mesh is not null)
            _meshes.Draw(call.Mesh);
        else
            DrawQuads(call.FirstQuad, call.QuadCount);
        if (call.Material.CullBackFaces)
            Rlgl.DisableBackfaceCulling();
    }

    void DrawQuads(int first, int count)
    {
        while (count > 0)
        {
            var page = first / QuadsPerPage;
            var start = first % QuadsPerPage;
            var now = Math.Min(count, QuadsPerPage - start);
            Rlgl.EnableVertexArray(_vertexArray);
            if (page != _page)
                BindPage(page);
            Rlgl.DrawVertexArrayElements(start * 6, now * 6, null);
            first += now;
            count -= now;
        }
    }

    /// <summary>
    /// Points the vertex attributes at one page of the buffer, since 16-bit indices can't address more.
    /// </summary>
    void BindPage(int page)
    {
        _page = page;
        var start = page * QuadsPerPage * 4 * sizeof(Vertex);
        Rlgl.EnableVertexBuffer(_vertexBuffer);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Vertex), start);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Vertex), start + 12);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Vertex), start + 20);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.EnableVertexAttribute(1);
        Rlgl.EnableVertexAttribute(3);
        Rlgl.EnableVertexBufferElement(_quadIndices);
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
        program.Set(ShaderPrograms.Texture, 0, TextureFor(0, call.Texture));
        if (shape is not null)
        {
            program.Set(ShaderPrograms.ToShape, call.ClipRegion!.WorldToShapeUv);
            program.Set(ShaderPrograms.Shape, 1, TextureFor(1, shape.Texture));
        }
        var slot = 2;
        foreach (var (name, location, kind) in program.Uniforms)
        {
            if (kind == ShaderUniformDataType.Sampler2D)
                ShaderPrograms.Program.Bind(
                    location,
                    slot,
                    TextureFor(slot++, call.Material.GetTexture(name) ?? world.Rendering.Globals.GetTexture(name))
                );
            else
                program.Set(
                    location,
                    kind,
                    call.Material.Vectors.TryGetValue(name, out var value)
                        ? value
                        : world.Rendering.Globals.GetVector(name)
                );
        }
    }

    /// <summary>Returns a texture's id. An upload unbinds the active texture unit, so that must be the texture's own.</summary>
    uint TextureFor(int slot, Texture? texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        return _textures.GetId(texture);
    }

    void Blend(Blending blending)
    {
        if (blending == _blending)
            return;
        _blending = blending;
        var (from, to) = blending switch
        {
            Blending.Additive => (Rlgl.ONE, Rlgl.ONE),
            Blending.Multiply => (Rlgl.DST_COLOR, Rlgl.ONE_MINUS_SRC_ALPHA),
            Blending.Replace => (Rlgl.ONE, Rlgl.ZERO),
            _ => (Rlgl.ONE, Rlgl.ONE_MINUS_SRC_ALPHA),
        };
        // Additive and multiplied colours leave the target's alpha unchanged.
        var keepsAlpha = blending is Blending.Additive or Blending.Multiply;
        Rlgl.SetBlendFactorsSeparate(
            from,
            to,
            keepsAlpha ? Rlgl.ZERO : from,
            keepsAlpha ? Rlgl.ONE : to,
            Rlgl.FUNC_ADD,
            Rlgl.FUNC_ADD
        );
        // The library applies new factors only when the mode changes.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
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
        var (width, height) = source is null
            ? (Raylib.GetRenderWidth(), Raylib.GetRenderHeight())
            : (source.Width, source.Height);
        var pixels = new byte[width * height * 4];
        SetTarget(source);
        // The library hands the rows over from the top, with full opacity.
        if (source is null)
        {
            var data = Rlgl.ReadScreenPixels(width, height);
            new ReadOnlySpan<byte>(data, pixels.Length).CopyTo(pixels);
            Raylib.MemFree(data);
        }
        else
        {
            SetTarget(null);
            _textures.Read(source, pixels);
        }
        return new Texture(width, height, pixels, "Capture");
    }

    public void Dispose()
    {
        _textures.Dispose();
        _meshes.Dispose();
        _programs.Dispose();
        _multisampled?.Dispose();
        Rlgl.UnloadVertexArray(_vertexArray);
        Rlgl.UnloadVertexBuffer(_quadIndices);
        if (_vertexBuffer != 0)
            Rlgl.UnloadVertexBuffer(_vertexBuffer);
    }
}
