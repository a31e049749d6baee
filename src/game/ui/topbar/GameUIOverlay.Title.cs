using System.Numerics;

namespace Zorvane;

// The title banner between the two button rows.
public sealed partial class GameUIOverlay
{
    /// <summary>The position at which the title's text is off the top of the screen.</summary>
    static readonly Vector2 _offScreenPosition = new(0, 80);

    HeaderText _headerText = null!;
    UiRect _headerTextHolder = null!;
    Vector2 _titlePosition;
    string _previousTitle = "";

    void SetupTitle()
    {
        _headerText = Object.Require<HeaderText>("UICanvas/SafeArea/Header");
        _headerTextHolder = _headerText.Object.Require<UiRect>("TextHolder");
        _titlePosition = _headerTextHolder.AnchoredPosition;
        HideTitle();
    }

    /// <summary>Shows a translated title, and remembers the current one for <see cref="SetPreviousTitle"/>.</summary>
    /// <param name="titleText">The title's text key.</param>
    /// <param name="animate">True to slide the text in from the top.</param>
    public void SetTitle(string titleText, bool animate)
    {
        _previousTitle = _headerText.GetText();
        ShowTitle(Services.CMS.GetText(titleText));
        if (animate)
            AnimateInTitle();
    }

    /// <summary>
    /// Restores the title from before the last <see cref="SetTitle"/>, or hides the banner if there was none.
    /// </summary>
    public void SetPreviousTitle()
    {
        ShowTitle(_previousTitle);
        if (_previousTitle == "")
            HideTitle();
        else
            AnimateInTitle();
    }

    public void HideTitle() => _headerText.Object.Active = false;

    public void AnimateInTitle()
    {
        World.Tweens.Stop(_headerTextHolder);
        _headerTextHolder.AnchoredPosition = _offScreenPosition;
        _headerTextHolder.MoveTo(_titlePosition, new Motion(0.3f) { RealTime = true });
    }

    public void AnimateOutTitle(Action? onComplete) =>
        _headerTextHolder.MoveTo(_offScreenPosition, new Motion(0.3f, Ease.InQuad) { Done = onComplete });

    void ShowTitle(string text)
    {
        World.Tweens.Stop(_headerTextHolder);
        _headerTextHolder.AnchoredPosition = _titlePosition;
        _headerText.Object.Active = true;
        _headerText.SetText(text);
    }
}
