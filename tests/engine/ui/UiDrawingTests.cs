/*
 * Checks the geometry that images, masks and texts add to the world's draw list. The tests set up
 * an element, mostly through Show, then call Quads, which builds the list afresh and reduces it to
 * rectangles in world and texture space. Because of that, a changed property shows in the next
 * call. Show centres its image on the origin, so an element 100 wide spans -50 to 50.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class UiDrawingTests : IDisposable
{
    readonly UiFixture _ui = new();

    // 40 x 20 units in a texture of 100 x 100 pixels.
    readonly Sprite _sprite = new()
    {
        Name = "sprite",
        Texture = new Texture(100, 100),
        Region = new Rect(0, 0, 80, 40),
        Size = new Vector2(40, 20),
    };

    public void Dispose() => _ui.Dispose();

    /// <summary>
    /// Gives a new sprite on each read, with the shared texture and a border in the order left,
    /// bottom, right, top, measured in units and not in pixels.
    /// </summary>
    Sprite Bordered =>
        new()
        {
            Texture = _sprite.Texture,
            Region = _sprite.Region,
            Size = _sprite.Size,
            Border = new Vector4(5, 2, 15, 8),
        };

    /// <summary>Returns the world and UV rectangles of each drawn quad, as (left, bottom, right, top).</summary>
    List<(Vector4 Bounds, Vector4 Uvs)> Quads()
    {
        var list = _ui.World.Rendering.BuildDrawList();
        var quads = new List<(Vector4, Vector4)>();
        // A quad has four vertices, of which the first and the third are opposite corners. For a
        // radial fill these need not bound the shape, so there just the count is used.
        for (var i = 0; i < list.VertexCount; i += 4)
        {
            var (min, max) = (list.Vertices[i], list.Vertices[i + 2]);
            quads.Add(
                (
                    new Vector4(min.Position.X, min.Position.Y, max.Position.X, max.Position.Y),
                    new Vector4(min.Uv, max.Uv.X, max.Uv.Y)
                )
            );
        }
        return quads;
    }

    Image Show(float width, float height, Sprite? sprite)
    {
        var image = _ui.Add("image", 0, 0, width, height).Require<Image>();
        image.Sprite = sprite;
        _ui.Test.Frames(1);
        return image;
    }

    static void Near(Vector4 expected, Vector4 actual) =>
        Assert.True(Vector4.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");

    /// <summary>
    /// Wide and high enough, the image is cut into 3 x 3 quads. At a width of 20 the borders of 5
    /// and 15 leave no middle column, so 6 remain. At a width of 10, or a height of 5, all four
    /// borders shrink by the same factor of one half, which keeps the corners in proportion.
    /// </summary>
    [Theory]
    [InlineData(100, 50, 9, 5, 2, 15, 8)]
    [InlineData(20, 50, 6, 5, 2, 15, 8)]
    [InlineData(10, 50, 6, 2.5f, 1, 7.5f, 4)]
    [InlineData(100, 5, 6, 2.5f, 1, 7.5f, 4)]
    public void The_border_of_a_sliced_image_keeps_its_shape(
        float width,
        float height,
        int count,
        float left,
        float bottom,
        float right,
        float top
    )
    {
        Show(width, height, Bordered);
        var quads = Quads();
        Assert.Equal(count, quads.Count);
        var (x, y) = (width / 2, height / 2);
        Near(new Vector4(-x, -y, left - x, bottom - y), quads[0].Bounds);
        // The sprite has 2 pixels per unit, so the left border of 5 units is 10 of 100 pixels, or
        // 0.1. V runs upwards while the region is counted from the top, so its 40 pixels cover 0.6
        // to 1, and the bottom border of 4 pixels ends at 0.64.
        Near(new Vector4(0, 0.6f, 0.1f, 0.64f), quads[0].Uvs);
        Near(new Vector4(x - right, y - top, x, y), quads[^1].Bounds);
        Near(new Vector4(0.5f, 0.84f, 0.8f, 1), quads[^1].Uvs);
    }

    [Fact]
    public void A_filled_image_shows_its_fill_amount()
    {
        // In a fill mode the border is ignored, and one quad is cut in both spaces: a quarter of
        // the width of 100 is 25, and a quarter of the U range of 0.8 is 0.2.
        var image = Show(100, 50, Bordered);
        image.FillAmount = 0.25f;
        image.FillMode = FillMode.Horizontal;
        Near(new Vector4(-50, -25, -25, 25), Assert.Single(Quads()).Bounds);
        Near(new Vector4(0, 0.6f, 0.2f, 1), Quads()[0].Uvs);
        image.FillMode = FillMode.Vertical;
        Near(new Vector4(-50, -25, 50, -12.5f), Assert.Single(Quads()).Bounds);
        image.FillAmount = 0;
        Assert.Empty(Quads());
    }

    /// <summary>
    /// Each quarter turn that is begun takes a quad, so 0.6 needs two full ones and a partial one.
    /// A full image is a single quad again.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1f, 1)]
    [InlineData(0.125f, 1)]
    [InlineData(0.6f, 3)]
    [InlineData(1, 1)]
    public void A_radial_image_grows_clockwise_from_the_top(float amount, int quads)
    {
        var image = Show(100, 100, _sprite);
        image.FillMode = FillMode.Radial;
        image.FillAmount = amount;
        Assert.Equal(quads, Quads().Count);

        var list = _ui.World.Rendering.BuildDrawList();
        var area = 0f;
        // A quad is split into two triangles that share its first vertex. Summing signed areas
        // also checks the winding, since a triangle facing the wrong way would reduce the sum.
        for (var i = 0; i < list.VertexCount; i += 4)
        for (var vertex = 1; vertex < 3; vertex++)
        {
            var (a, b, c) = (
                list.Vertices[i].Position,
                list.Vertices[i + vertex].Position,
                list.Vertices[i + vertex + 1].Position
            );
            // Clockwise triangles count as positive.
            area -= Vector3.Cross(b - a, c - a).Z / 2;
        }
        var slice = amount % 0.25f * MathF.Tau;
        // A full quarter covers 50 * 50 = 2500. Up to 45 degrees, a partial one is a triangle with
        // an area of 50 * 50 * tan / 2. For 0.6 that is 5000 + 1250 * tan(36°), about 5908. The
        // cases include no slice beyond 45 degrees, where this formula would not hold.
        var expected = MathF.Floor(amount * 4) * 2500 + (slice < 0.7f ? MathF.Tan(slice) * 1250 : 1250);
        Assert.Equal(expected, area, 1f);
    }

    [Fact]
    public void An_image_can_keep_its_aspect_ratio_or_take_its_native_size()
    {
        var image = Show(100, 100, _sprite);
        image.KeepAspect = true;
        // The sprite is twice as wide as it is high, so the full width of 100 allows a height of
        // 50.
        Near(new Vector4(-50, -25, 50, 25), Assert.Single(Quads()).Bounds);
        image.SetNativeSize();
        Assert.Equal(new Vector2(40, 20), image.Object.Rect!.Size);
    }

    [Fact]
    public void Transparent_images_and_released_textures_are_not_drawn()
    {
        var image = Show(100, 100, _sprite);
        var group = new CanvasGroup { Alpha = 0 };
        _ui.Canvas.Add(group);
        Assert.Empty(Quads());
        group.Alpha = 0.5f;
        Assert.Single(Quads());
        // Alpha is in the highest byte of the colour, and half of 255 is rounded up to 128.
        Assert.Equal(128u, _ui.World.Rendering.BuildDrawList().Vertices[0].Color >> 24);

        _sprite.Texture.Release();
        Assert.Empty(Quads());
        // An image without a sprite is still drawn, unlike one whose texture has been released.
        image.Sprite = null;
        Assert.Single(Quads());
    }

    [Fact]
    public void A_mask_has_a_separate_clip_region_for_each_camera()
    {
        var second = _ui.World.Create("Second").Add<Camera>();
        second.HalfHeight = 95;
        var box = new SceneObject("box") { UiRect.Box(0, 0, 190, 95), new Mask() };
        box.Add(new SceneObject("inner") { UiRect.Box(0, 0, 50, 50), new Image() });
        _ui.World.Add(box);

        // Each camera draws the inner image in a call of its own. The mask is 95 high, which is
        // half of the second camera's view of 190 and a quarter of the first one's.
        var views = _ui.World.Rendering.BuildDrawList().Calls.Select(call => call.ClipRegion!.Scissor.Height).ToArray();
        Assert.Equal([0.25f, 0.5f], views.Select(height => MathF.Round(height, 3)));
    }

    [Fact]
    public void A_text_is_measured_for_layout_and_drawn_inside_its_rectangle()
    {
        _ui.World.Ui.Fonts[""] = Fonts.Andika();
        var text = new Text { Value = "two words", Size = 20 };
        var label = new SceneObject("label")
        {
            UiRect.Box(0, 0, 1, 1),
            text,
            new ContentFitter { Width = true, Height = true },
        };
        _ui.Canvas.Add(label);
        _ui.Test.Frames(1);
        var oneLine = label.Rect!.Size;
        Assert.InRange(oneLine.X, 60, 120);

        text.Value = "two words more";
        // The width stays as it was for two words, so the third must wrap and the height roughly
        // doubles.
        label.Require<ContentFitter>().Width = false;
        _ui.Test.Frames(1);
        Assert.Equal(oneLine.X, label.Rect.Size.X);
        Assert.InRange(label.Rect.Size.Y, oneLine.Y * 1.8f, oneLine.Y * 2.2f);

        _ui.World.Rendering.BuildDrawList();
        var quads = Quads();
        // The 12 letters give a quad each, and the spaces give none. An outline adds a second quad
        // per letter.
        Assert.Equal(12, quads.Count);
        Assert.All(quads, quad => Assert.InRange(quad.Bounds.X, -oneLine.X / 2 - 2, oneLine.X / 2));
        text.Outline = 0.1f;
        Assert.Equal(24, Quads().Count);

        text.Font = "unknown";
        // With an unknown font nothing is drawn, and the error names the font.
        Assert.Empty(Quads());
        Assert.Empty(Quads());
        Assert.Contains("unknown", _ui.Test.TakeError());
    }
}
