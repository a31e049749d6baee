using System.Numerics;

namespace Zorvane;

// A market stall: the banner hangs from an awning, and the carousel is a smaller copy of the pack screen's.
partial class ShopView
{
    const float ItemScale = 0.72f;

    /// <summary>Builds the scene. The view is part of it, because only such a view receives data from another scene.</summary>
    internal static IEnumerable<SceneObject> Scene() => [GameScenes.Cameras(), Template()];

    internal static SceneObject Template()
    {
        var view = new ShopView
        {
            _menu = new ShopIAPMenu
            {
                ItemTemplate = ShopPackMenuItem.Template(),
                MaxScale = ItemScale,
                MinScale = 0.56f,
            },
        };
        var flower = ItemFrame.Template();
        flower.LocalScale = new Vector3(ItemScale);
        var shelf = UiRect.Fill();
        shelf.AnchoredPosition = new Vector2(0, -CentredCarouselY);

        var canvas = MenuArt.ScreenCanvas(
            new SceneObject("Shelf") { shelf, BaseScrollMenu.Template("ShopMenu", view._menu, 0, flower) },
            ShopIAPFeaturedBanner.Template(HiddenBannerY).Bind(out view._banner)
        );
        var top = new Vector2(0.5f, 1);
        canvas.Add(
            MenuParts.Group("Awning", 0, 0, [.. Enumerable.Range(-9, 19).Select(Flap)]).AnchoredAt(top.X, top.Y)
        );
        canvas.Add(Widgets.Header("ShopTitleArea", UiRect.At(top, 0, -26, 340, 46)));
        canvas.Add(
            new SceneObject("Buttons")
            {
                UiRect.Fill(),
                new CanvasSafeArea(),
                Widgets.Button("InfoButton", UiRect.At(Vector2.One, -30, -30, 45, 45), "info"),
                MenuParts.PrivacyButton(UiRect.At(Vector2.Zero, 74, 24, 132, 38)),
            }
        );
        return new SceneObject(nameof(ShopView)) { view, canvas };
    }

    /// <summary>Builds one stripe of the awning. A ripple runs along them.</summary>
    static SceneObject Flap(int index) =>
        MenuArt
            .Picture(
                "Flap",
                ShopParts.GetSprite(index % 2 == 0 ? "shop-awning-coral" : "shop-awning-cream"),
                index * 50
            )
            .With(
                new Swaying
                {
                    Swell = new Vector2(0, 0.04f),
                    Seconds = 2.6f,
                    Phase = index / -7f,
                }
            );
}
