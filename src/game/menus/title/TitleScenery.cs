using System.Numerics;

namespace Zorvane;

/// <summary>Builds the title's meadow at sunrise, which fills any window. None of it takes a tap.</summary>
static class TitleScenery
{
    /// <summary>The atlas of the title's sprites.</summary>
    public const string Atlas = "title";

    public static SceneObject Picture(string sprite, float x = 0, float y = 0, float scale = 1) =>
        MenuArt.Picture(sprite, MenuArt.GetSprite(sprite, Atlas), x, y, scale);

    public static SceneObject Template()
    {
        // It grows from the bottom edge, so that the ground stays under the figures' feet.
        var area = UiRect.At(new Vector2(0.5f, 0), 0, 0, Display.ReferenceSize.X, Display.ReferenceSize.Y);
        area.Pivot = area.AnchorMin;
        return new SceneObject("Scenery")
        {
            area,
            new CoversParent(),
            Picture("title-sky", scale: 5.04f),
            new SceneObject("Rays")
            {
                UiRect.Box(0, -60, 860, 860),
                new RawImage { Texture = SplashScreenView.LoadTexture("rays"), BlocksPointers = false },
                new Turning { DegreesPerSecond = -2 },
            },
            Picture("title-sun", 0, -55, scale: 2.5f),
            Cloud(-290, 66, scale: 1),
            Cloud(250, 136, scale: 0.7f),
            Cloud(60, 50, scale: 0.45f),
            Picture("title-land", 0, -73.5f, scale: 1.005f),
            Picture("title-sails", -216.5f, -1.6f).With(new Turning { DegreesPerSecond = -30 }),
        };
    }

    /// <summary>Builds the leaves in the lower corners, which are drawn in front of the figures.</summary>
    public static SceneObject Leaves() =>
        new("Leaves")
        {
            UiRect.Fill(),
            Picture("title-leaves-left", 24, 21).AnchoredAt(0, 0),
            Picture("title-leaves-right", -24, 30).AnchoredAt(1, 0),
        };

    static SceneObject Cloud(float x, float y, float scale) =>
        Picture("title-cloud", x, y, scale).With(new Drifting { Speed = 4 * scale, Range = 400 });
}
