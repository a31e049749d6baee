namespace Zorvane.Racing;

partial class SelectorCarousel
{
    /// <summary>Builds the carousel. Its models stand at its origin, on top of the stage's podium.</summary>
    /// <param name="portraitCamera">The disabled camera that takes the pictures of the chosen models.</param>
    internal static SceneObject Template(Camera portraitCamera)
    {
        var carousel = new SelectorCarousel
        {
            _portraitCamera = portraitCamera,
            _turntable = new SceneObject("Turntable") { ShowRoomStage.Turning() },
        };
        var canvas = Widgets.Canvas("Canvas");
        canvas.Add(
            new SceneObject("BadgeSprite", angle: 8)
            {
                new UiRect(),
                new RawImage { BlocksPointers = false },
            }.Bind(out carousel._badge)
        );
        carousel._container = new SceneObject("Container") { carousel._turntable };
        return new SceneObject("Carousel") { carousel, carousel._container, canvas };
    }
}
