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
/// Draws a world's pictures through the graphics library: one upload of all corners, then as few calls as the draw list
/// has. Colours are multiplied with their opacity on the way, so that pictures of cameras can be drawn again unharmed.
/// </summary>
public sealed unsafe class Graphics : IRenderBackend, IDisposable
{
    const int QuadsAPage = 65536 / 4;

    readonly Textures _textures = new();
    readonly ShaderPrograms _programs;
    readonly Meshes _meshes = new();
    readonly uint _corners = Rlgl.LoadVertexArray();
    readonly uint _quadOrder;
    readonly Mesh _wholeView = new()
    {
        Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
        Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };
    uint _cornerBuffer;
    int _cornerCapacity;
    int _page = -1;

    // What the window's cameras draw into while any of them has an image pass, and where the next pass goes.
    RenderTexture? _picture;
    RenderTexture? _nextPicture;

    // The part of the window that is drawn to; the rest is letterbox bars.
    Engine.Rect _windowViewport;

    // The state that the graphics library is in, to change only what differs.
    ProgramInUse _inUse;
    Blending? _blending;

    public Graphics(Log log)
    {
        _programs = new ShaderPrograms(log);
        // Every quad is drawn as two triangles over its four corners.
        var order = new ushort[QuadsAPage * 6];
        for (var i = 0; i < QuadsAPage; i++)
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
            quad.CopyTo(order.AsSpan(i * 6));
        }
        Rlgl.EnableVertexArray(_corners);
        fixed (ushort* data = order)
            _quadOrder = Rlgl.LoadVertexBufferElement(data, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        Rlgl.DisableBackfaceCulling();
    }

    public void Draw(World world, DrawList picture)
    {
        _textures.Sweep();
        _meshes.Sweep();
        Upload(picture);
        Rlgl.EnableColorBlend();
        (_blending, _inUse) = (null, default);
        _windowViewport = world.Display.Viewport;

        var passes = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(picture.Passes);
        var apart = false;
        foreach (ref readonly var pass in passes)
            apart |= pass.Camera.Target is null && pass.Camera.PostEffects.Exists(static image => image.Enabled);
        if (apart)
        {
            _picture = Sized(_picture);
            _nextPicture = Sized(_nextPicture);
            Begin(_picture);
            Clear(new Color(0, 0, 0));
        }
        // Clears the whole window: the bars, and whatever no camera covers.
        Begin(null);
        Clear(new Color(0, 0, 0));
        foreach (ref readonly var pass in passes)
        {
            var target = pass.Camera.Target ?? (apart ? _picture : null);
            Begin(target);
            Draw(world, picture, pass, target);
        }
        Begin(null);
        if (apart)
            DrawOver(world, _picture!, Material.Default);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    RenderTexture Sized(RenderTexture? texture)
    {
        var (width, height) = ((int)_windowViewport.Width, (int)_windowViewport.Height);
        if (texture.Exists() && texture.Width == width && texture.Height == height)
            return texture;
        texture?.Release();
        return new RenderTexture(width, height, "Picture");
    }

    void Upload(DrawList picture)
    {
        if (picture.VertexCount == 0)
            return;
        if (picture.VertexCount > _cornerCapacity)
        {
            if (_cornerBuffer != 0)
                Rlgl.UnloadVertexBuffer(_cornerBuffer);
            _cornerCapacity = picture.Vertices.Length;
            _cornerBuffer = Rlgl.LoadVertexBuffer(null, _cornerCapacity * sizeof(Vertex), true);
            _page = -1;
        }
        fixed (Vertex* data = picture.Vertices)
            Rlgl.UpdateVertexBuffer(_cornerBuffer, data, picture.VertexCount * sizeof(Vertex), 0);
    }

    void Begin(RenderTexture? target)
    {
        if (target is null)
            Rlgl.DisableFramebuffer();
        else
            Rlgl.EnableFramebuffer(_textures.Target(target));
        SetViewport(AreaOf(target));
    }

    /// <summary>Returns the pixels that a full-size camera covers in a render texture, or in the window for null.</summary>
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

    void Draw(World world, DrawList picture, in DrawPass pass, RenderTexture? target)
    {
        var camera = pass.Camera;
        var view = Pixels(camera.Viewport, AreaOf(target));
        SetViewport(view);
        if (camera.ClearMode != ClearMode.Nothing)
        {
            Cut(view);
            if (camera.ClearMode == ClearMode.Depth)
                Rlgl.ColorMask(false, false, false, false);
            Clear(camera.Background);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.DisableScissorTest();
        }

        var calls = System
            .Runtime.InteropServices.CollectionsMarshal.AsSpan(picture.Calls)
            .Slice(pass.FirstCall, pass.CallCount);
        var hasSolids = false;
        foreach (ref readonly var call in calls)
            hasSolids |= call.Material.DepthTest;
        if (hasSolids)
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
                    Cut(Pixels(clip.Scissor, view));
            }
            Draw(world, call, pass.ViewProjection, hasSolids);
        }
        if (clip is not null)
            Rlgl.DisableScissorTest();
        if (hasSolids)
        {
            Rlgl.DisableDepthTest();
            Rlgl.EnableDepthMask();
        }
        foreach (var image in camera.PostEffects)
            if (image.Enabled && target is not null)
                DrawPass(world, ref target, image);
    }

    /// <summary>A part of a view in whole pixels.</summary>
    static Engine.Rect Pixels(Engine.Rect share, Engine.Rect view)
    {
        var min = view.Min + share.Min * view.Size;
        var max = view.Min + share.Max * view.Size;
        return Engine.Rect.FromMinMax(
            new Vector2(MathF.Round(min.X), MathF.Round(min.Y)),
            new Vector2(MathF.Round(max.X), MathF.Round(max.Y))
        );
    }

    static void Cut(Engine.Rect view)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
    }

    void Draw(World world, in DrawCall call, in Matrix4x4 viewProjection, bool hasSolids)
    {
        // In this order: a change of blending makes the library forget its shader.
        Blend(call.Material.Blending);
        Use(world, call, viewProjection);
        if (hasSolids)
        {
            if (call.Material.DepthTest)
                Rlgl.EnableDepthMask();
            else
                Rlgl.DisableDepthMask();
        }
        if (call.Material.CullBackFaces)
        {
            Rlgl.EnableBackfaceCulling();
            // Corners run clockwise here and counter-clockwise in the graphics library.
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
            var page = first / QuadsAPage;
            var start = first % QuadsAPage;
            var now = Math.Min(count, QuadsAPage - start);
            Rlgl.EnableVertexArray(_corners);
            if (page != _page)
                BindPage(page);
            Rlgl.DrawVertexArrayElements(start * 6, now * 6, null);
            first += now;
            count -= now;
        }
    }

    /// <summary>Corners are numbered with 16 bits, so they are read a page at a time.</summary>
    void BindPage(int page)
    {
        _page = page;
        var start = page * QuadsAPage * 4 * sizeof(Vertex);
        Rlgl.EnableVertexBuffer(_cornerBuffer);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Vertex), start);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Vertex), start + 12);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Vertex), start + 20);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.EnableVertexAttribute(1);
        Rlgl.EnableVertexAttribute(3);
        Rlgl.EnableVertexBufferElement(_quadOrder);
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
        var program = _programs.For(call.Material.Shader, call.Texture is RenderTexture, shape is not null);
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
        program.Set(ShaderPrograms.Texture, 0, _textures.For(call.Texture));
        if (shape is not null)
        {
            program.Set(ShaderPrograms.ToShape, call.ClipRegion!.WorldToShapeUv);
            program.Set(ShaderPrograms.Shape, 1, _textures.For(shape.Texture));
        }
        var slot = 2;
        foreach (var (name, location, kind) in program.Values)
        {
            if (kind == ShaderUniformDataType.Sampler2D)
                ShaderPrograms.Program.Bind(
                    location,
                    slot++,
                    _textures.For(call.Material.GetTexture(name) ?? world.Rendering.Globals.GetTexture(name))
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
        // Light and shade leave the picture as opaque as it is.
        var keeps = blending is Blending.Additive or Blending.Multiply;
        Rlgl.SetBlendFactorsSeparate(
            from,
            to,
            keeps ? Rlgl.ZERO : from,
            keeps ? Rlgl.ONE : to,
            Rlgl.FUNC_ADD,
            Rlgl.FUNC_ADD
        );
        // The library only takes over new factors when the mode changes.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    /// <summary>Runs an image pass from one picture into the other and makes that the current one.</summary>
    void DrawPass(World world, ref RenderTexture target, PostEffect image)
    {
        var into = target == _picture ? _nextPicture! : Spare(target);
        Begin(into);
        Clear(Color.Clear);
        DrawOver(world, target, image.Material, Blending.Replace);
        if (target == _picture)
        {
            (_picture, _nextPicture) = (_nextPicture, _picture);
            target = _picture!;
            return;
        }
        // A texture that others hold keeps its identity: the result goes back into it.
        Begin(target);
        DrawOver(world, into, Material.Default, Blending.Replace);
    }

    readonly Dictionary<(int, int), RenderTexture> _spares = [];

    RenderTexture Spare(RenderTexture like)
    {
        if (!_spares.TryGetValue((like.Width, like.Height), out var spare))
            _spares[(like.Width, like.Height)] = spare = new RenderTexture(like.Width, like.Height, "Spare");
        return spare;
    }

    /// <summary>Fills the view of what is being drawn to with a texture.</summary>
    void DrawOver(World world, Texture texture, Material material, Blending? blending = null)
    {
        Blend(blending ?? material.Blending);
        Use(
            world,
            new DrawCall
            {
                Mesh = _wholeView,
                Material = material,
                Texture = texture,
                ToWorld = Matrix4x4.Identity,
                Tint = Color.White,
            },
            Matrix4x4.Identity
        );
        _meshes.Draw(_wholeView);
    }

    public Texture Capture(RenderTexture? source = null)
    {
        var (width, height) = source is null
            ? (Raylib.GetRenderWidth(), Raylib.GetRenderHeight())
            : (source.Width, source.Height);
        var pixels = new byte[width * height * 4];
        Begin(source);
        // The library hands the rows over from the top, with full opacity.
        if (source is null)
        {
            var data = Rlgl.ReadScreenPixels(width, height);
            new ReadOnlySpan<byte>(data, pixels.Length).CopyTo(pixels);
            Raylib.MemFree(data);
        }
        else
        {
            Begin(null);
            _textures.Read(source, pixels);
        }
        return new Texture(width, height, pixels, "Capture");
    }

    public void Dispose()
    {
        _textures.Dispose();
        _meshes.Dispose();
        _programs.Dispose();
        Rlgl.UnloadVertexArray(_corners);
        Rlgl.UnloadVertexBuffer(_quadOrder);
        if (_cornerBuffer != 0)
            Rlgl.UnloadVertexBuffer(_cornerBuffer);
    }
}
