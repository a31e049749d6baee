/*
 * Turns the error code in the show data into a text key and shows that key's text, or a generic
 * one if the text catalogue lacks the key.
 */
namespace Zorvane;

/// <summary>Shows the text of an error code, with a close button.</summary>
public sealed class ShopRetryPopup : BaseZVPopup
{
    /// <summary>Data key of the error code.</summary>
    public const string ErrorMsg = nameof(ErrorMsg);

    [Authored]
    Text _errorText = null!;

    internal static SceneObject Template()
    {
        var view = new ShopRetryPopup();
        var panel = PopupTemplate.Panel(
            "Panel",
            420,
            230,
            MenuArt.Picture("Icon", Widgets.GetSprite("unplugged"), 0, 42),
            PopupTemplate.Message(ErrorMsg, UiRect.Box(0, -46, 350, 76)).Bind(out view._errorText),
            MenuParts.Sprigs(),
            MenuParts.CloseButton()
        );
        return PopupTemplate.Create(view, panel);
    }

    public override void OnShowStart(SObject? data)
    {
        // A code of "12" looks up "error_code_12". Null data, or data without the entry, leaves
        // just the prefix as the key, so a caller need not pass a code.
        var key = "error_code_" + (data?.HasKey(ErrorMsg) == true ? data.GetString(ErrorMsg) : "");
        _errorText.Value = Services.CMS.GetText(Services.CMS.HasKey(key) ? key : Strings.error_code_generic);
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<ShopRetryPopup>);
        base.OnShowComplete();
    }
}
