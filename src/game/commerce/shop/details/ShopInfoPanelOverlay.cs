/*
 * Shows one shop item in a panel that fades and scales in and out. Template builds the object tree
 * and binds the fields, Setup sets the values that the show motion starts from, and SetPackData
 * fills the texts and starts the picture viewer. OnHideStart stops the viewer and plays the
 * closing motion, whose end leads to OnHideComplete.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The details of a shop item: its title, its description, and its pictures and film.</summary>
public sealed class ShopInfoPanelOverlay : AbstractView
{
    static readonly Motion _motion = new(0.3f, Ease.InOutQuad);

    [Authored]
    CanvasGroup _canvas = null!;

    [Authored]
    SceneObject _panel = null!;

    [Authored]
    HeaderText _titleText = null!;

    [Authored]
    Text _descriptionText = null!;

    [Authored]
    ShopImageViewer _shopImageViewer = null!;

    /// <summary>Called when the overlay starts to hide.</summary>
    [NotAuthored]
    public Action? Closed { get; set; }

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    internal static SceneObject Template()
    {
        var view = new ShopInfoPanelOverlay();
        var panel = PopupTemplate.Panel(
            "Panel",
            610,
            284,
            ShopImageViewer.Template(UiRect.Box(-100, -6, 352, 198)).Bind(out view._shopImageViewer),
            view.Description(UiRect.Box(188, -6, 186, 198)),
            MenuParts.PanelHeader("", width: 380).Bind(out view._titleText),
            MenuParts.Sprigs(),
            MenuParts.CloseButton()
        );
        var popup = PopupTemplate.Create("UICanvas", view, panel.Bind(out view._panel));
        popup.Require("UICanvas").With(new CanvasGroup()).Bind(out view._canvas);
        return popup;
    }

    /// <summary>Builds a text that can be scrolled if it is too long, and is centred otherwise.</summary>
    SceneObject Description(UiRect rect)
    {
        // Anchored to the viewport's top edge at full width, so the content grows downwards. The
        // scroll view and the content object share this rect, so scrolling moves the text.
        var content = new UiRect
        {
            AnchorMin = Vector2.UnitY,
            AnchorMax = Vector2.One,
            Pivot = new Vector2(0.5f, 1),
            SizeDelta = Vector2.Zero,
        };
        var text = PopupTemplate.Message("Text", new UiRect()).Bind(out _descriptionText);
        (_descriptionText.Size, _descriptionText.MinSize) = (16, 16);
        // The content is at least as high as the viewport and centres its text. At a height of
        // 198, a text of 60 sits in the middle, while one of 300 makes the content 300 high, which
        // scrolls over 102.
        return new SceneObject("Scroll View")
        {
            rect,
            new TouchArea(),
            new ScrollView { Content = content, Horizontal = false },
            new SceneObject("Viewport")
            {
                UiRect.Fill(),
                new Mask(),
                new SceneObject("Content")
                {
                    content,
                    new LayoutElement { MinHeight = rect.SizeDelta.Y },
                    new VerticalLayout
                    {
                        Vertical = VerticalAlign.Middle,
                        SetsWidths = true,
                        SetsHeights = true,
                        FillsWidth = true,
                    },
                    new ContentFitter { Height = true },
                    text,
                },
            },
        };
    }

    public override void Setup(ViewManagerBase manager)
    {
        // Transparent and a tenth too large, so that OnShowStart has a way to animate to 1.
        _canvas.Alpha = 0;
        _panel.LocalScale = new Vector3(1.1f);
        base.Setup(manager);
    }

    public void SetPackData(ShopIAPMenuItemData itemData)
    {
        // Call this once per overlay: SetupImages adds to the viewer's pictures and starts a
        // routine without ending an earlier one.
        var item = itemData.iapData;
        _titleText.SetText(item.storeTitle);
        _descriptionText.Value = item.storeDescription;
        _shopImageViewer.SetupImages(item.storeFolder, item.storeImages, item.storeVideo);
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _canvas.FadeTo(1, _motion);
        _panel.ScaleTo(1, _motion);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<ShopInfoPanelOverlay>);
    }

    public override void OnHideStart()
    {
        DisableAllInputs();
        _shopImageViewer.Stop();
        Closed?.Invoke();
        // The show motion may still be running, and would pull alpha and scale back towards 1
        // during the hide.
        World.Tweens.Stop(_canvas);
        World.Tweens.Stop(_panel);
        _canvas.FadeTo(0, _motion);
        // Of the two motions only the panel's carries the callback, so the hide is completed once.
        _panel.ScaleTo(0.9f, _motion with { Done = IfStillOpen(OnHideComplete) });
    }
}
