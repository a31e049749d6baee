namespace Zorvane;

partial class EasterEggUnlockedPopup
{
    /// <summary>The key's size while it is shown off, against the one on a level tile.</summary>
    const float KeyScale = 2.5f;

    /// <summary>The angle that stands the key upright. On tiles and in its frame it lies diagonally.</summary>
    const float UprightAngle = 45.7f;

    internal static SceneObject Template()
    {
        var picture = MenuArt.Picture("Picture", "key-large");
        picture.LocalAngleZ = UprightAngle;
        var rays = MenuArt.Picture("Rays", MenuArt.GetSprite("menu-rays", "backdrop"), scale: 2.2f);
        rays.Require<Image>().Color = Color.Hex("#FFEB94");
        rays.Add(new Turning { DegreesPerSecond = -20 });
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Popup);
        canvas.Add(
            new SceneObject("Overlay")
            {
                UiRect.Fill(),
                new CanvasGroup(),
                new Image { Color = Widgets.Ink.WithAlpha(0.72f) },
                rays,
                MenuArt.Picture("Glow", "level-glow", scale: 2.2f),
            }
        );
        canvas.Add(
            new SceneObject("SafeArea")
            {
                UiRect.Fill(),
                new CanvasSafeArea(),
                MenuParts.Group("key", 0, 0, picture),
                Confetti.Template(below: 150, aside: 190),
            }
        );
        return new SceneObject { new EasterEggUnlockedPopup(), canvas };
    }
}
