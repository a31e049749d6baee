/*
 * Checks the quads that images and texts leave in the paint list: their place, their part of the
 * texture, their number and their colour. Show puts an image on the stage and runs one frame;
 * Quads paints the world and turns each four vertices into a pair of rectangles. Quads paints anew
 * at each call, so a test can change an image's property and look again without running a frame.
 */
using System.Numerics;

namespace Engine.Tests.Interfaces;

public sealed class PictureTests : IDisposable
{
    readonly Stage _stage = new();

    // 40 x 20 units in a texture of 100 x 100 pixels, with rims of 5, 2, 15 and 8.
    readonly Sprite _sprite = new()
    {
        Name = "sprite",
        Texture = new Texture(100, 100),
        Region = new Rect(0, 0, 80, 40),
        Size = new Vector2(40, 20),
    };

    public void Dispose() => _stage.Dispose();

    Sprite Bordered =>
        new()
        {
            Texture = _sprite.Texture,
            Region = _sprite.Region,
            Size = _sprite.Size,
            Border = new Vector4(5, 2, 15, 8),
        };

    /// <summary>Place and texture place of each quad: left, bottom, right, top.</summary>
    List<(Vector4 Place, Vector4 Part)> Quads()
    {
        var list = _stage.World.Drawing.Paint();
        var quads = new List<(Vector4, Vector4)>();
        for (var i = 0; i < list.VertexCount; i += 4)
        {
            // The first and third vertex are opposite corners, taken as lower left and upper
            // right.
            var (min, max) = (list.Vertices[i], list.Vertices[i + 2]);
            quads.Add(
                (
                    new Vector4(min.Position.X, min.Position.Y, max.Position.X, max.Position.Y),
                    new Vector4(min.TexturePlace, max.TexturePlace.X, max.TexturePlace.Y)
                )
            );
        }
        return quads;
    }

    Image Show(float width, float height, Sprite? sprite)
    {
        var image = _stage.Add("image", 0, 0, width, height).Get<Image>()!;
        image.Sprite = sprite;
        _stage.Test.Frames(1);
        return image;
    }

    static void Near(Vector4 expected, Vector4 actual) =>
        Assert.True(Vector4.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");

    /// <summary>
    /// The rims take 20 in width and 10 in height. At 100 x 50 all nine parts show; at a width of
    /// 20 the middle column has no room, which leaves six. At a width of 10 or a height of 5 the
    /// rims shrink by half in both directions, so 5, 2, 15, 8 become 2.5, 1, 7.5, 4.
    /// </summary>
    [Theory]
    [InlineData(100, 50, 9, 5, 2, 15, 8)]
    [InlineData(20, 50, 6, 5, 2, 15, 8)]
    [InlineData(10, 50, 6, 2.5f, 1, 7.5f, 4)]
    [InlineData(100, 5, 6, 2.5f, 1, 7.5f, 4)]
    public void The_rim_of_a_sliced_image_keeps_its_shape(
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
        Near(new Vector4(-x, -y, left - x, bottom - y), quads[0].Place);
        // The region has two pixels to a unit and lies at the texture's top, from 0.6 to 1. The
        // left rim of 5 units is 10 pixels or 0.1, the bottom one of 2 units is 4 pixels or 0.04.
        Near(new Vector4(0, 0.6f, 0.1f, 0.64f), quads[0].Part);
        Near(new Vector4(x - right, y - top, x, y), quads[^1].Place);
        Near(new Vector4(0.5f, 0.84f, 0.8f, 1), quads[^1].Part);
    }

    [Fact]
    public void A_filled_image_shows_its_share()
    {
        var image = Show(100, 50, Bordered);
        image.Amount = 0.25f;
        image.Filling = Filling.Horizontal;
        // A quarter of the width of 100 is 25, and a quarter of the region's 0.8 is 0.2. The
        // border plays no part: there is a single quad.
        Near(new Vector4(-50, -25, -25, 25), Assert.Single(Quads()).Place);
        Near(new Vector4(0, 0.6f, 0.2f, 1), Quads()[0].Part);
        image.Filling = Filling.Vertical;
        Near(new Vector4(-50, -25, 50, -12.5f), Assert.Single(Quads()).Place);
        image.Amount = 0;
        Assert.Empty(Quads());
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1f, 1)]
    [InlineData(0.125f, 1)]
    [InlineData(0.6f, 3)]
    [InlineData(1, 1)]
    public void A_radial_image_grows_clockwise_from_the_top(float amount, int quads)
    {
        var image = Show(100, 100, _sprite);
        image.Filling = Filling.Radial;
        image.Amount = amount;
        Assert.Equal(quads, Quads().Count);

        var list = _stage.World.Drawing.Paint();
        var area = 0f;
        for (var i = 0; i < list.VertexCount; i += 4)
        for (var corner = 1; corner < 3; corner++)
        {
            // Splits the quad into two triangles that share its first corner, to sum the area
            // covered.
            var (a, b, c) = (
                list.Vertices[i].Position,
                list.Vertices[i + corner].Position,
                list.Vertices[i + corner + 1].Position
            );
            // Clockwise corners count.
            area -= Vector3.Cross(b - a, c - a).Z / 2;
        }
        // A full quarter of the image covers 2500. A slice of up to an eighth of a turn is a
        // triangle with sides of 50 and 50 * tan, so 1250 * tan: 0.6 gives 2 * 2500 + 1250 *
        // tan(0.628), about 5908. Only the row of 0.125 passes 0.7, and it covers half a quarter.
        var slice = amount % 0.25f * MathF.Tau;
        var expected = MathF.Floor(amount * 4) * 2500 + (slice < 0.7f ? MathF.Tan(slice) * 1250 : 1250);
        Assert.Equal(expected, area, 1f);
    }

    [Fact]
    public void An_image_can_keep_its_shape_or_take_its_native_size()
    {
        var image = Show(100, 100, _sprite);
        image.KeepsShape = true;
        // 40 x 20 fits into 100 x 100 at 2.5 times its size, as 100 x 50.
        Near(new Vector4(-50, -25, 50, 25), Assert.Single(Quads()).Place);
        image.SetNativeSize();
        Assert.Equal(new Vector2(40, 20), image.Object.Rect!.Size);
    }

    [Fact]
    public void What_is_clear_or_gone_is_not_drawn()
    {
        var image = Show(100, 100, _sprite);
        var group = new CanvasGroup { Alpha = 0 };
        _stage.Canvas.Add(group);
        Assert.Empty(Quads());
        group.Alpha = 0.5f;
        Assert.Single(Quads());
        // The top eight bits hold the alpha: 0.5 * 255 rounds to 128.
        Assert.Equal(128u, _stage.World.Drawing.Paint().Vertices[0].Color >> 24);

        _sprite.Texture.Release();
        Assert.Empty(Quads());
        // An image without a sprite still draws a quad, unlike one whose texture was released.
        image.Sprite = null;
        Assert.Single(Quads());
    }

    [Fact]
    public void Each_camera_keeps_its_own_window_of_a_mask()
    {
        var second = _stage.World.Create("Second").Add<Camera>();
        second.HalfHeight = 95;
        var box = new SceneObject("box") { UiRect.Box(0, 0, 190, 95), new Mask() };
        box.Add(new SceneObject("inner") { UiRect.Box(0, 0, 50, 50), new Image() });
        _stage.World.Add(box);

        var views = _stage.World.Drawing.Paint().Calls.Select(call => call.Clip!.View.Height).ToArray();
        // The mask is 95 high and the second camera sees 2 * 95 = 190, which makes 0.5. The box
        // stands outside the stage's canvas, so it is drawn for both cameras.
        Assert.Equal([0.25f, 0.5f], views.Select(height => MathF.Round(height, 3)));
    }

    [Fact]
    public void A_text_is_measured_for_its_layout_and_drawn_in_its_place()
    {
        _stage.World.Interface.Fonts[""] = Fonts.Andika();
        var text = new Text { Value = "two words", Size = 20 };
        var label = new SceneObject("label")
        {
            UiRect.Box(0, 0, 1, 1),
            text,
            new ContentFitter { Width = true, Height = true },
        };
        _stage.Canvas.Add(label);
        _stage.Test.Frames(1);
        var oneLine = label.Rect!.Size;
        Assert.InRange(oneLine.X, 60, 120);

        text.Value = "two words more";
        label.Get<ContentFitter>()!.Width = false;
        _stage.Test.Frames(1);
        Assert.Equal(oneLine.X, label.Rect.Size.X);
        // The kept width is too narrow for the longer text, which breaks into a second line and
        // about doubles the height.
        Assert.InRange(label.Rect.Size.Y, oneLine.Y * 1.8f, oneLine.Y * 2.2f);

        _stage.World.Drawing.Paint();
        var quads = Quads();
        // One quad for each letter, 3 + 5 + 4, and none for the spaces. The outline adds a second
        // to each, hence 24 below.
        Assert.Equal(12, quads.Count);
        Assert.All(quads, quad => Assert.InRange(quad.Place.X, -oneLine.X / 2 - 2, oneLine.X / 2));
        text.Outline = 0.1f;
        Assert.Equal(24, Quads().Count);

        text.Font = "unknown";
        Assert.Empty(Quads());
        Assert.Empty(Quads());
        Assert.Contains("unknown", _stage.Test.TakeError());
    }
}
