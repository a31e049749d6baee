using System.Numerics;

namespace Zorvane;

// The plank between the buttons.
public sealed partial class GameUIOverlay
{
    /// <summary>Where its text is out of sight.</summary>
    static readonly Vector2 _above = new(0, 80);

    HeaderText _headerText = null!;
    UiRect _headerTextHolder = null!;
    Vector2 _titlePlace;
    string _previousTitle = "";

    void SetupTitle()
    {
        _headerText = Object.Require<HeaderText>("UICanvas/SafeArea/Header");
        _headerTextHolder = _headerText.Object.Require<UiRect>("TextHolder");
        _titlePlace = _headerTextHolder.AnchoredPosition;
        HideTitle();
    }

    /// <param name="titleText">A text's key.</param>
    /// <param name="animate">It slides in from above.</param>
    public void SetTitle(string titleText, bool animate)
    {
        _previousTitle = _headerText.GetText();
        ShowTitle(Services.CMS.GetText(titleText));
        if (animate)
            AnimateInTitle();
    }

    /// <summary>The one before the last <see cref="SetTitle"/>, if there was one.</summary>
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
        _headerTextHolder.AnchoredPosition = _above;
        _headerTextHolder.MoveTo(_titlePlace, new Motion(0.3f) { RealTime = true });
    }

    public void AnimateOutTitle(Action? onComplete) =>
        _headerTextHolder.MoveTo(_above, new Motion(0.3f, Ease.InQuad) { Done = onComplete });

    void ShowTitle(string text)
    {
        World.Tweens.Stop(_headerTextHolder);
        _headerTextHolder.AnchoredPosition = _titlePlace;
        _headerText.Object.Active = true;
        _headerText.SetText(text);
    }
}
