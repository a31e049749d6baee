using System.Numerics;
using Desktop;
using Engine;

namespace Zorvane.Play.Tests;

/// <summary>Checks the pixels that the real window renders.</summary>
[Collection("Window")]
public sealed class DrawingTests : IDisposable
{
    static readonly Color _red = new(1, 0, 0);
    static readonly Color _green = new(0, 1, 0);
    static readonly Color _blue = new(0, 0, 1);

    readonly World _world = new();
    Window _window;
    readonly List<string> _log = [];
    readonly Camera _camera = new() { Background = _blue };

    public DrawingTests()
    {
        _world.Log.Written += (_, text) => _log.Add(text);
        _window = new Window(_world, "Test", 640, 360);
        _world.Add(new SceneObject("Camera", at: new Vector3(0, 0, -100)) { _camera });
    }

    public void Dispose()
    {
        _window.Dispose();
        _world.Dispose();
    }

    static Sprite Square(Color color, float size = 100)
    {
        var pixels = new byte[16];
        for (var i = 0; i < 4; i++)
            BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), color.Packed);
        return new Sprite
        {
            Texture = new Texture(2, 2, pixels),
            Region = new Rect(0, 0, 2, 2),
            Size = new Vector2(size),
        };
    }

    SceneObject Show(Color color, Vector3 at = default, Material? material = null) =>
        _world.Add(
            new SceneObject(at: at)
            {
                new SpriteRenderer { Sprite = Square(color), Material = material },
            }
        );

    /// <summary>Renders a frame and returns the colour at a world position, with each channel from 0 to 10.</summary>
    string At(float x, float y, Texture? image = null)
    {
        if (image is null)
        {
            _world.Step();
            image = _world.RenderBackend!.Capture();
        }
        var pixel = new Vector2(image.Width, image.Height) / 2 + new Vector2(x, -y) * _world.Display.PixelsPerUnit;
        var i = ((int)pixel.Y * image.Width + (int)pixel.X) * 4;
        return string.Join(" ", image.Pixels!.Skip(i).Take(3).Select(value => MathF.Round(value / 25.5f)));
    }

    [Fact]
    public void Sprites_are_drawn_in_order_and_blend()
    {
        Show(_red);
        Assert.Equal("10 0 0", At(0, 0));
        Assert.Equal("0 0 10", At(60, 0));
        Show(_green, new Vector3(50, 0, 0)).Get<SpriteRenderer>()!.Color = Color.White.WithAlpha(0.5f);
        Assert.Equal("5 5 0", At(25, 0));
        Assert.Equal("0 5 5", At(75, 0));
        Show(_blue, new Vector3(0, 0, 10));
        Assert.Equal("10 0 0", At(-25, 0));
    }

    [Fact]
    public void Many_more_sprites_than_one_vertex_page_holds_are_all_drawn()
    {
        var small = Square(_red, 1);
        for (var i = 0; i < 17_000; i++)
            _world.Add(new SceneObject(at: new Vector3(-300, 0, 0)) { new SpriteRenderer { Sprite = small } });
        Show(_green, new Vector3(0, 0, -1));
        Assert.Equal("0 10 0", At(0, 0));
    }

    [Fact]
    public void A_mask_clips_its_children()
    {
        var canvas = new SceneObject("Canvas")
        {
            UiRect.Fill(),
            new Canvas { Camera = _camera },
        };
        canvas.Add(
            new SceneObject("Window")
            {
                UiRect.Box(0, 0, 50, 50),
                new Mask(),
                new SceneObject("Picture")
                {
                    UiRect.Box(0, 0, 200, 200),
                    new Image { Color = _red },
                },
            }
        );
        _world.Add(canvas);
        Assert.Equal("10 0 0", At(20, 20));
        Assert.Equal("0 0 10", At(30, 0));
    }

    [Fact]
    public void A_shader_gets_its_values_and_a_compile_error_is_logged_with_its_line()
    {
        var good = new Material { Shader = new Shader("good", "uniform vec4 paint;\nvec4 shade() { return paint; }") };
        good.Set("paint", _green);
        Show(_red, material: good);
        Assert.Equal("0 10 0", At(0, 0));

        Show(
            _red,
            new Vector3(0, 0, -1),
            new Material { Shader = new Shader("bad", "vec4 shade() {\n  return nothing;\n}") }
        );
        Assert.Equal("10 0 0", At(0, 0));
        Assert.Matches("\"bad\".*2\\(", Assert.Single(_log));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(70_000)]
    public void A_vertex_shader_moves_a_mesh_by_its_own_values_however_many_vertices_that_has(int unusedVertices)
    {
        var shader = Shader.Parse(
            "shifted",
            """
            uniform float shift;
            void main() { gl_Position = viewProjection_ * vec4(position_ + vec3(shift, 0, 0), 1); }
            #pragma fragment
            vec4 shade() { return vec4(0, 1, 0, 1); }
            """
        );
        var material = new Material { Shader = shader };
        material.Set("shift", 100);
        var mesh = new Mesh
        {
            Vertices = [.. new Vector3[unusedVertices], new(-30, -30, 0), new(0, 30, 0), new(30, -30, 0)],
            Triangles = [unusedVertices, unusedVertices + 1, unusedVertices + 2],
        };
        _world.Add(
            new SceneObject
            {
                new MeshRenderer { Mesh = mesh, Material = material },
            }
        );

        Assert.Equal("0 0 10", At(0, 0));
        Assert.Equal("0 10 0", At(100, 0));
        Assert.Empty(_log);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void An_antialiased_camera_blends_slanted_edges_and_later_cameras_stay_sharp(bool software, bool withEffect)
    {
        _world.Rendering.IsSoftware = software;
        if (withEffect)
            _camera.PostEffects.Add(new PostEffect(Material.Default));
        Show(_red).LocalAngleZ = 20;
        Show(_green, new Vector3(5200, 0, 0)).LocalAngleZ = 20;
        _world.Add(
            new SceneObject(at: new(5000, 0, -100))
            {
                new Camera { Order = 1, ClearMode = ClearMode.Depth },
            }
        );
        int BlendedPixels(int channel)
        {
            _world.Step();
            return _world.RenderBackend!.Capture().Pixels!.Chunk(4).Count(pixel => pixel[channel] is > 20 and < 235);
        }
        Assert.Equal(0, BlendedPixels(0));

        _camera.Antialiased = true;

        Assert.InRange(BlendedPixels(0), 100, 1500);
        Assert.Equal(0, BlendedPixels(1));
        Assert.Equal(["10 0 0", "0 10 0", "0 0 10"], [At(0, 0), At(200, 0), At(-200, 0)]);
        Assert.Empty(_log);
    }

    [Fact]
    public void Every_shipped_shader_compiles()
    {
        var files = Directory.GetFiles(
            Path.Combine(TestPaths.Repository, "assets"),
            "*.glsl",
            SearchOption.AllDirectories
        );
        Assert.NotEmpty(files);
        foreach (var file in files)
            Show(_red, material: new Material { Shader = Shader.Parse(file, File.ReadAllText(file)) });
        _world.Step();
        Assert.Empty(_log);
    }

    [Fact]
    public void A_render_texture_can_be_drawn_captured_and_passed_through_a_shader()
    {
        var image = new RenderTexture(64, 64);
        var camera = new Camera
        {
            Target = image,
            Background = new Color(0, 0, 0, 0),
            HalfHeight = 50,
        };
        _world.Add(new SceneObject(at: new Vector3(5000, 0, -100)) { camera });
        Show(_green.WithAlpha(0.5f), new Vector3(5025, 0, 0));
        _world.Add(new SceneObject { new SpriteRenderer { Sprite = Sprite.FromTexture(image, 0.64f) } });
        Assert.Equal("0 0 10", At(-40, 0));
        Assert.Equal("0 5 5", At(25, 0));

        var captured = _world.RenderBackend!.Capture(image).Pixels!;
        Assert.Equal([0, 255, 0, 128], captured.Skip((32 * 64 + 48) * 4).Take(4));

        _camera.PostEffects.Add(
            new PostEffect(new Material { Shader = new Shader("swap", "vec4 shade() { return sampleMain(uv).brga; }") })
        );
        Assert.Equal("10 0 0", At(-40, 0));
    }

    [Theory]
    [InlineData(480, 480, false)]
    [InlineData(480, 480, true)]
    [InlineData(960, 300, false)]
    [InlineData(960, 300, true)]
    public void A_letterboxed_frame_is_centred_between_black_bars(int width, int height, bool withPostEffect)
    {
        _window.Dispose();
        _window = new Window(_world, "Test", width, height);
        if (withPostEffect)
            _camera.PostEffects.Add(new PostEffect(Material.Default));
        Show(_red);
        var edge = _world.Display.Size / Display.PointsPerUnit / 2;
        var towardsBar = width > height ? Vector2.UnitX : Vector2.UnitY;
        foreach (var side in (int[])[-1, 1])
        {
            var (inside, outside) = (
                side * towardsBar * (edge - new Vector2(4)),
                side * towardsBar * (edge + new Vector2(4))
            );
            Assert.Equal("10 0 0", At(side * 45, side * 45));
            Assert.Equal("0 0 10", At(inside.X, inside.Y));
            Assert.Equal("0 0 0", At(outside.X, outside.Y));
        }
    }

    [Fact]
    public void Released_textures_are_not_drawn_and_changed_ones_are_uploaded_again()
    {
        var square = Show(_red);
        var texture = square.Get<SpriteRenderer>()!.Sprite!.Texture;
        Assert.Equal("10 0 0", At(0, 0));
        for (var i = 0; i < 4; i++)
            BitConverter.TryWriteBytes(texture.Pixels.AsSpan(i * 4), _green.Packed);
        texture.MarkChanged();
        Assert.Equal("0 10 0", At(0, 0));
        texture.Release();
        Assert.Equal("0 0 10", At(0, 0));
    }
}
