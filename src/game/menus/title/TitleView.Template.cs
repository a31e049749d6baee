using System.Numerics;
using static Zorvane.TitleScenery;

namespace Zorvane;

// Places are fractions of the canvas, so that the figures spread out over a window of any shape.
partial class TitleView
{
    static readonly string[] _subtitleTiles = ["tile-forward", "tile-jump", "tile-loop", "tile-flag"];

    internal static SceneObject Template()
    {
        var view = new TitleView();
        var canvas = Widgets.Canvas("Canvas");
        canvas.Add(TitleScenery.Template());
        canvas.Add(
            new SceneObject("Holder")
            {
                UiRect.Fill(),
                TitleFigures.Sorvel().AnchoredAt(0.885f, 0.22f).Bind(out view._sorvel),
                TitleFigures.Rennic().AnchoredAt(0.315f, 0.215f).Bind(out view._rennic),
                TitleFigures.Tavish().AnchoredAt(0.155f, 0.06f).Bind(out view._tavish),
                TitleFigures.Zivvet().AnchoredAt(0.685f, 0.15f).Bind(out view._robot),
                PeekingRivals.Template(),
                Leaves(),
                MenuParts.Group("TitleHolder", 0, 0, view.Title()).AnchoredAt(0.5f, 0.8f),
                Stars().AnchoredAt(0.5f, 0.43f),
                view.PlayButton().AnchoredAt(0.5f, 0.215f),
            }
        );
        canvas.Add(view.CornerButtons());
        return new SceneObject
        {
            view,
            new SceneObject("TitleHolder") { canvas },
        };
    }

    SceneObject Title()
    {
        var logo = Picture("logo").Bind(out _logo);
        logo.Name = "Sprite";
        var subtitle = MenuParts.Group("Subtitle", 0, -57, [Picture("subtitle"), .. _subtitleTiles.Select(Tile)]);
        // It is narrow enough for Rennic to hop beside it.
        subtitle.Add(Widgets.Label(Strings.gameSubTitle, UiRect.Box(0, -33, 160, 24), size: 16));
        return MenuParts
            .Group("Title", 0, 0, logo, subtitle.Bind(out _subtitle))
            .With(new Swaying { Rock = 1, Seconds = 5 });
    }

    /// <summary>The tiles swell one after another, like a program that runs.</summary>
    static SceneObject Tile(string sprite, int index) =>
        MenuArt
            .Picture(sprite, MenuArt.GetSprite(sprite, "popups"), (index - 1.5f) * 33, 0, scale: 0.5f)
            .With(new Swaying { Swell = new Vector2(0.05f), Phase = index / -4f });

    static SceneObject Stars() =>
        MenuParts.Group("Stars", 0, 0, Star(-32, -6, 26, 0), Star(0, 12, 35, 0.33f), Star(32, -6, 26, 0.66f));

    static SceneObject Star(float x, float y, float size, float phase) =>
        PopupTemplate
            .Image("Star", UiRect.Box(x, y, size, size), "star")
            .With(new Floating { Height = 2.5f, Phase = phase })
            .With(new Swaying { Rock = 10, Phase = phase });

    SceneObject PlayButton()
    {
        var button = Widgets.Button("PlayButton", UiRect.Box(0, 0, 96, 96), "play", color: "leaf", shape: "dome");
        // Within the button, so that both appear together.
        button.Add(Widgets.Label(Strings.titleText, UiRect.Box(0, -62, 180, 22), size: 16));
        return MenuParts
            .Group("Play", 0, 0, button.Bind(out _playButton))
            .With(new Swaying { Swell = new Vector2(0.03f), Seconds = 1.6f })
            .Bind(out _playButtonAnimator);
    }

    SceneObject CornerButtons()
    {
        var (topLeft, topRight) = (new Vector2(0, 1), Vector2.One);
        var area = new SceneObject("SafeArea")
        {
            UiRect.Fill(),
            new CanvasSafeArea(),
            Widgets.Button("InfoButton", UiRect.At(topLeft, 30, -30, 45, 45), "info"),
            CrossPromotionalButton.Template(),
            // Below the top bar's buttons.
            Widgets.Button("ShopButton", UiRect.At(topRight, -30, -90, 45, 45), "shop"),
            Widgets.Button("AutoTest", UiRect.At(topLeft, 54, -90, 100, 36), text: "AutoTest: off"),
            Widgets.Button("UnlockAllLevels", UiRect.At(topRight, -54, -150, 100, 36), text: "Unlock all"),
        };
        area.Add(ShopSignPostBanner.Template().Bind(out Banner));
        return area;
    }
}
