/*
 * Opens the page of more games from a screen and covers the button with a spinner while that page
 * is being fetched. Template binds the view's fields, OnStarted takes icon and label from
 * CrossPromotionalToolManager, and a press goes to its OpenWebview. The opened callback fades the
 * spinner out, and PromoToolClosed lets the button take presses again.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The button that opens the page of more games. It shows a spinner until the page is up.</summary>
public sealed class CrossPromotionalButton : Component
{
    public CanvasGroup LoadingItem = null!;

    [Authored]
    Text _text = null!;

    [Authored]
    RawImage _promotedIcon = null!;

    Tween? _fade;
    bool _isPageOpen;

    static CrossPromotionalToolManager Tool => CrossPromotionalToolManager.Instance!;

    /// <summary>Builds the button, to the right of the one in a screen's upper left corner.</summary>
    internal static SceneObject Template()
    {
        var view = new CrossPromotionalButton();
        var button = Widgets.Button(nameof(CrossPromotionalButton), UiRect.At(new Vector2(0, 1), 85, -30, 45, 45));
        var icon = new SceneObject("PromotedIcon", active: false)
        {
            UiRect.Box(0, 0, 34, 34),
            new RawImage { BlocksPointers = false },
        };
        button.Require("Look/Face").Add(icon.Bind(out view._promotedIcon));
        button.Add(Widgets.Label(key: null, UiRect.Box(0, -41, 66, 34), size: 13).Bind(out view._text));
        var loading = PopupTemplate.Image("Loading", UiRect.Box(0, 2, 44, 42), "round-cream");
        loading.Add(LoadingSpinner.Template(0, 0));
        loading.Require("Spinner").LocalScale = new Vector3(0.55f);
        button.Add(loading.With(new CanvasGroup { Alpha = 0 }).Bind(out view.LoadingItem));
        return button.With(view);
    }

    protected override void OnCreated() => Object.Require<Button>().Clicked.Add(HandlePressed);

    protected override void OnStarted()
    {
        LoadingItem.Object.Active = false;
        Tool.GetPromotedIcon(ShowIcon);
        _text.Value = Tool.MoreAppsText;
    }

    /// <summary>
    /// The icon's object is built inactive, so the button shows no picture if the tool finds none
    /// and doesn't call back.
    /// </summary>
    void ShowIcon(Texture icon) => (_promotedIcon.Texture, _promotedIcon.Object.Active) = (icon, true);

    void HandlePressed()
    {
        if (_isPageOpen)
            return;
        _isPageOpen = LoadingItem.Object.Active = true;
        FadeLoadingItem(1, 0.3f);
        Tool.PromoToolClosed.Add(HandlePageClosed);
        Tool.OpenWebview(() => FadeLoadingItem(0, 0.5f));
    }

    void HandlePageClosed()
    {
        _isPageOpen = false;
        FadeLoadingItem(0, 0.3f);
    }

    void FadeLoadingItem(float alpha, float seconds)
    {
        // The tool's callbacks may come after the button was destroyed.
        if (!this.Exists())
            return;
        // A fade-out left running would switch the spinner off at its end, even if a new press had
        // just begun to show it.
        _fade?.Stop();
        _fade = LoadingItem.FadeTo(
            alpha,
            new Motion(seconds, Ease.Linear) { Done = () => LoadingItem.Object.Active = alpha > 0 }
        );
    }

    /// <summary>
    /// GetPromotedIcon hands over a new texture, so this button owns it and has to release it.
    /// </summary>
    protected override void OnDestroyed() => _promotedIcon.Texture?.Release();
}
