/*
 * Lays out an offer and fits it to what is known about it. Template builds the tree with room for
 * a description, and Fill then crops the picture, sets the texts and hides the parts that have no
 * content. MonetisationPopup copies the template, calls Fill, attaches its own handlers to the
 * three buttons and slides the root. The picture's texture is released when the panel is
 * destroyed.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The look of an offer: a picture, a description, a price and the buttons. It owns its picture.</summary>
public sealed class UpsellPanel : Component
{
    /// <summary>The picture's whole size. With a description, the mask crops it to make room.</summary>
    static readonly Vector2 _pictureSize = new(420, 210);

    /// <summary>
    /// Bound by Template and left without handlers here: the owner decides what a press does.
    /// </summary>
    public SceneObject BuyButton = null!;
    public SceneObject CloseButton = null!;
    public SceneObject PrivacyButton = null!;

    [Authored]
    RawImage _popupImage = null!;

    [Authored]
    Mask _imageMask = null!;

    [Authored]
    UiRect _frame = null!;

    [Authored]
    Text _descriptionText = null!;

    [Authored]
    Text _priceText = null!;

    [Authored]
    SceneObject _priceBox = null!;

    internal static SceneObject Template()
    {
        var view = new UpsellPanel();
        var price = new SceneObject("PriceBox")
        {
            UiRect.Box(-68, -118, 96, 34),
            new Image { Sprite = ShopParts.GetSprite("shop-tag"), BlocksPointers = false },
        };
        price.Add(PopupTemplate.Title("Label", UiRect.Fill(8)).Bind(out view._priceText));
        (view._priceText.Size, view._priceText.MinSize) = (18, 10);
        // The mask is 162 high and the picture 210, both centred on the same point, so 24 is cut
        // from the top and the bottom while the mask is enabled.
        var panel = PopupTemplate.Panel(
            "PopupPanel",
            480,
            330,
            new SceneObject("Mask")
            {
                UiRect.Box(0, 55, _pictureSize.X, 162),
                new Mask(),
                new SceneObject("AdvertImage")
                {
                    UiRect.Box(0, 0, _pictureSize.X, _pictureSize.Y),
                    new RawImage(),
                }.Bind(out view._popupImage),
            }.Bind(out view._imageMask),
            MenuParts.PictureFrame(UiRect.Box(0, 55, _pictureSize.X, 162)).Bind(out view._frame),
            PopupTemplate.Message("TextPanel", UiRect.Box(0, -61, 430, 56)).Bind(out view._descriptionText),
            price.Bind(out view._priceBox),
            Widgets
                .Button("BuyButton", UiRect.Box(92, -118, 196, 50), "shop", text: "", color: "sun")
                .Bind(out view.BuyButton),
            Widgets.Button("PrivacyButton", UiRect.Box(-164, -118, 42, 42), "parents").Bind(out view.PrivacyButton),
            MenuParts.Sprigs(),
            MenuParts.CloseButton().Bind(out view.CloseButton)
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -4);
        // The empty root is what the owner moves, which leaves the panel's own offset of -4
        // untouched by the slide.
        return new SceneObject { UiRect.Box(0, 0, 0, 0), view, panel };
    }

    /// <param name="image">The picture, which is cropped to the frame's shape.</param>
    /// <param name="description">Null gives the picture the description's room.</param>
    /// <param name="price">Without one, neither the price nor the buy button is shown.</param>
    /// <param name="buyLabel">The text on the buy button.</param>
    public void Fill(Texture image, string? description, string price, string buyLabel)
    {
        _popupImage.Texture = image;
        // Finds the largest centred part of the image with the frame's 2:1 shape. An image of 800
        // by 600 gives scales 0.525 and 0.35, so visible is (1, 0.667) and the rectangle runs from
        // 0.167 to 0.833 in height: a sixth is lost at the top and at the bottom, and nothing is
        // stretched.
        var scale = _pictureSize / new Vector2(image.Width, image.Height);
        var visible = scale / MathF.Max(scale.X, scale.Y);
        _popupImage.UvRect = Rect.FromMinMax((Vector2.One - visible) / 2, (Vector2.One + visible) / 2);
        _priceText.Value = price;
        BuyButton.Require<LattixUGUIButton>().Label.Value = buyLabel;
        // MonetisationPopup passes an empty price when offline or when the product has none, and
        // the offer then can't be bought from this panel.
        _priceBox.Active = BuyButton.Active = price != "";
        _descriptionText.Value = description ?? "";
        _descriptionText.Object.Active = _imageMask.Enabled = description is not null;
        if (description is not null)
            return;
        var mask = _imageMask.Object.Require<UiRect>();
        // Growth is 210 - 162 = 48. The frame becomes 210 high and both centres drop by 24, from
        // 55 to 31, so the top edge stays at 136 and the picture spreads down into the
        // description's room. The mask keeps its size, as it is disabled. These are changes to the
        // present layout, so call Fill once for each copy.
        var growth = new Vector2(0, _pictureSize.Y - mask.Size.Y);
        _frame.Size += growth;
        _frame.AnchoredPosition = mask.AnchoredPosition -= growth / 2;
    }

    /// <summary>
    /// The texture is null if Fill was never called, as on the template itself.
    /// </summary>
    protected override void OnDestroyed() => _popupImage.Texture?.Release();
}
