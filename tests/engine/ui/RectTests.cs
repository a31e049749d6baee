/*
 * Checks how a rectangle gets its size and place from its anchors, keeps its world position when
 * they change, fills a camera's view as a canvas, and maps screen positions to its own space.
 * xUnit creates a new instance of the class for each test case, so the cases share no fixture, and
 * Dispose tears it down afterwards. The tests build elements through the fixture, change a parent,
 * a display or a transform, and compare the result.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class RectTests : IDisposable
{
    readonly UiFixture _ui = new();

    public void Dispose() => _ui.Dispose();

    /// <summary>
    /// The parent ends up 200 x 100 around its centre. Where the anchors coincide, the size is
    /// SizeDelta; where they are apart, their span is added, so 200 + 30 = 230. The last case spans
    /// the right half of the parent: it is 100 + 30 = 130 wide, and its pivot lies at the span's
    /// bottom left corner, (0, -50).
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 10, 20, 10, 20, 30, 40)]
    [InlineData(0, 0, 0, 0, 0, 10, 20, -90, -30, 30, 40)]
    [InlineData(1, 1, 1, 1, 1, -10, -20, 90, 30, 30, 40)]
    [InlineData(0, 0, 1, 1, 0.5f, 0, 0, 0, 0, 230, 140)]
    [InlineData(0.5f, 0, 1, 1, 0, 0, 0, 0, -50, 130, 140)]
    public void Anchors_position_and_stretch_an_element_in_its_parent(
        float minX,
        float minY,
        float maxX,
        float maxY,
        float pivot,
        float x,
        float y,
        float localX,
        float localY,
        float width,
        float height
    )
    {
        var parent = _ui.Add("parent", 0, 0, 50, 50);
        var rect = new UiRect
        {
            AnchorMin = new Vector2(minX, minY),
            AnchorMax = new Vector2(maxX, maxY),
            Pivot = new Vector2(pivot),
            AnchoredPosition = new Vector2(x, y),
            SizeDelta = new Vector2(30, 40),
        };
        parent.Add(new SceneObject("child") { rect });
        // Read once before the parent changes, to catch a stale cached value.
        _ = (rect.Size, rect.Object.Position);
        parent.Rect!.Size = new Vector2(200, 100);

        Assert.Equal(new Vector2(width, height), rect.Size);
        Assert.Equal(new Vector3(localX, localY, 0), rect.Object.LocalPosition);
    }

    [Fact]
    public void An_element_keeps_its_world_position_when_reanchored_or_reparented()
    {
        var left = _ui.Add("left", -100, 0, 100, 100);
        var right = _ui.Add("right", 100, 50, 300, 200);
        right.LocalScale = new Vector3(2);
        var child = new SceneObject("child") { UiRect.Fill(10) };
        left.Add(child);
        var position = child.Position;

        child.Rect!.Reanchor(Vector2.One, Vector2.One);
        Assert.Equal(new Vector2(80), child.Rect.Size);
        TestWorld.AssertNear(position, child.Position);
        child.SetParent(right);
        TestWorld.AssertNear(position, child.Position);
        // The child has left this parent, so resizing it must not move the child any more.
        left.Rect!.Size = new Vector2(10);
        TestWorld.AssertNear(position, child.Position);
    }

    /// <summary>
    /// Without a match, the canvas is at least 675 x 380 and grows along one axis to the aspect
    /// ratio of the display: 1024 x 768 gives a height of 675 * 3 / 4 = 506.25. A match of 1 holds
    /// the height at 380, and 0 holds the width at 675.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, null, 675.56f, 380, 2)]
    [InlineData(1024, 768, null, 675, 506.25f, 2)]
    [InlineData(2400, 1080, null, 844.44f, 380, 2)]
    [InlineData(1024, 768, 1f, 506.67f, 380, 2.664f)]
    [InlineData(2400, 1080, 0f, 675, 303.75f, 2.502f)]
    public void A_canvas_fills_its_camera_s_view(
        int pixelsX,
        int pixelsY,
        float? match,
        float width,
        float height,
        float factor
    )
    {
        var canvas = _ui.Canvas.Require<Canvas>();
        canvas.MatchHeight = match;
        _ui.Camera.Orthographic = false;
        _ui.Camera.Object.Position = new Vector3(100, 50, -2000);
        _ui.World.Display.Resize(pixelsX, pixelsY);
        _ui.World.Ui.UpdateLayout();

        var rect = _ui.Canvas.Rect!;
        Assert.Equal(width, rect.Size.X, 0.01f);
        Assert.Equal(height, rect.Size.Y, 0.01f);
        Assert.Equal(factor, canvas.ScaleFactor, 0.001f);
        var corner = _ui.Camera.WorldToViewport(_ui.Canvas.PointToWorld(new Vector3(rect.Rect.Max, 0)));
        TestWorld.AssertNear(new Vector3(1, 1, canvas.Distance), corner);
    }

    [Fact]
    public void A_screen_position_is_projected_onto_a_rotated_and_scaled_element()
    {
        var box = _ui.Add("box", 100, 20, 40, 10);
        box.LocalScale = new Vector3(2, 1, 1);
        box.LocalAngleZ = 90;
        // Relative to the box, the point is at (-3, 30). Undoing the quarter turn gives (30, 3),
        // and dividing X by the scale of 2 gives (15, 3).
        var point = box.Rect!.ScreenToLocal(_ui.Point(97, 50), _ui.Camera);
        Assert.Equal(15, point!.Value.X, 0.01f);
        Assert.Equal(3, point.Value.Y, 0.01f);

        // The bounds check also works while the object is inactive.
        box.Active = false;
        // Turned and scaled, the box covers X from 95 to 105 and Y from -20 to 60.
        Assert.True(box.Rect.Contains(_ui.Point(100, 59.9f), _ui.Camera));
        Assert.False(box.Rect.Contains(_ui.Point(100, 60.1f), _ui.Camera));
        Assert.False(box.Rect.Contains(_ui.Point(105.1f, 20), _ui.Camera));
    }
}
