namespace Engine.Tests;

public sealed class DisplayTests
{
    [Theory]
    [InlineData(1024, 768, 0, 0, 1024, 768)]
    [InlineData(2400, 1080, 0, 0, 2400, 1080)]
    [InlineData(2560, 1080, 0, 0, 2560, 1080)]
    [InlineData(3440, 1440, 0, 0, 3440, 1440)]
    [InlineData(700, 900, 0, 187, 700, 525)]
    [InlineData(1280, 1024, 0, 32, 1280, 960)]
    [InlineData(3840, 1080, 624, 0, 2592, 1080)]
    [InlineData(0, 0, 0, 0, 1, 1)]
    public void Only_windows_outside_the_landscape_shapes_are_letterboxed(
        int windowWidth,
        int windowHeight,
        int x,
        int y,
        int width,
        int height
    )
    {
        var display = new Display();
        display.FitWindow(windowWidth, windowHeight);
        Assert.Equal(new Rect(x, y, width, height), display.Viewport);
    }
}
