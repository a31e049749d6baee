/*
 * Every page change goes through SwitchToPanel: showing the popup calls it for page 0 without
 * animation, and the arrows, dots and pictures call it with animation. It sets the header, scales,
 * dots and arrows at once, while the FadeToPage routine swaps the body texts between two fades.
 * _index holds the current page and _textChange the latest fade. Data must have at least one page
 * by the time the popup shows, and PaginationDots needs a dot at each index of Data.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The pages that tell grown-ups what the game teaches. Arrows, dots and pictures choose the page.</summary>
public sealed partial class AppInfoPopup : BaseHalvernPopup
{
    const float SelectedPictureScale = 1.3f;

    static readonly Motion _switchMotion = new(0.3f, Ease.InOutQuad);

    public List<AppInfoData> Data = [];
    public List<PaginationDot> PaginationDots = [];

    [Authored]
    HeaderText _header = null!;

    [Authored]
    Text _quoteText = null!;

    [Authored]
    Text _bulletPointText1 = null!;

    [Authored]
    Text _bulletPointText2 = null!;

    [Authored]
    Text _descriptionText = null!;

    [Authored]
    CanvasGroup _bulletPointCanvasGroup = null!;

    Routine? _textChange;
    /// <summary>
    /// -1 matches no page, so the first SwitchToPanel(0) gets past the check for an unchanged index
    /// and fills the popup.
    /// </summary>
    int _index = -1;

    public override void OnShowStart(SObject? data)
    {
        Services.Tracking.TrackEvent(ZorvaneTrackingEvents.EVENT_APP_INFO_POPUP_OPENED, []);
        base.OnShowStart(data);
        SwitchToPanel(0, animate: false);
    }

    public override void OnShowComplete()
    {
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<AppInfoPopup>);
        AddButtonPressedHandler("Overlay", RequestOverlayClose<AppInfoPopup>);
        AddButtonPressedHandler("LeftArrow", MoveLeft);
        AddButtonPressedHandler("RightArrow", MoveRight);
        foreach (var (index, page) in Data.Index())
        {
            // Each pass of the loop has its own index, so each handler keeps the number of its own
            // page.
            void Select() => SwitchToPanel(index, animate: true);
            page.ImageButton?.AddButtonPressedHandlerNoButton(Select);
            page.PaginationButtton.AddButtonPressedHandlerNoButton(Select);
        }
        base.OnShowComplete();
    }

    /// <summary>
    /// On page 0 this asks for Max(-1, 0) = 0, the current page, and SwitchToPanel returns without
    /// doing anything. MoveRight stops at the last page in the same way.
    /// </summary>
    public void MoveLeft() => SwitchToPanel(Math.Max(_index - 1, 0), animate: true);

    public void MoveRight() => SwitchToPanel(Math.Min(_index + 1, Data.Count - 1), animate: true);

    public void SwitchToPanel(int index, bool animate)
    {
        if (index == _index)
            return;
        _index = index;
        _header.SetText(Services.CMS.GetText(Data[index].Title));
        // A fade that is still waiting would otherwise go on and write its older page's texts over
        // the new ones.
        _textChange?.Stop();
        if (animate)
            _textChange = Run(FadeToPage(Data[index]));
        else
        {
            SetTexts(Data[index]);
            FadeTexts(1, 0);
        }
        for (var i = 0; i < Data.Count; i++)
        {
            ScalePicture(Data[i].ImageButtonSprite, i == index ? SelectedPictureScale : 1, animate);
            PaginationDots[i].Off();
        }
        PaginationDots[index].On();
        ShowArrow("LeftArrow", index > 0);
        ShowArrow("RightArrow", index < Data.Count - 1);
    }

    /// <summary>
    /// Waits out the 0.3 seconds of the fade-out before it swaps the texts, so the change happens
    /// while they are transparent. The whole turn takes about 0.6 seconds.
    /// </summary>
    IEnumerator<Wait> FadeToPage(AppInfoData page)
    {
        FadeTexts(0, _switchMotion);
        yield return Wait.Seconds(_switchMotion.Seconds);
        SetTexts(page);
        FadeTexts(1, _switchMotion);
    }

    void SetTexts(AppInfoData page)
    {
        // A page shows either the description alone or the quote with two bullet points, so the
        // two sets of objects get opposite states.
        _descriptionText.Object.Active = page.DescriptionOnly;
        _quoteText.Object.Active = _bulletPointCanvasGroup.Object.Active = !page.DescriptionOnly;
        if (page.DescriptionOnly)
        {
            _descriptionText.Value = Services.CMS.GetText(page.Description);
            return;
        }
        _quoteText.Value = Services.CMS.GetText(page.Quote);
        _bulletPointText1.Value = Services.CMS.GetText(page.BulletPointLine1);
        _bulletPointText2.Value = Services.CMS.GetText(page.BulletPointLine2);
    }

    void FadeTexts(float alpha, Motion motion)
    {
        foreach (var text in (Text[])[_descriptionText, _quoteText])
        {
            // Ends the previous fade first, so that two tweens don't pull the same alpha in
            // different directions on a quick page change.
            World.Tweens.Stop(text);
            text.FadeTo(alpha, motion);
        }
        World.Tweens.Stop(_bulletPointCanvasGroup);
        _bulletPointCanvasGroup.FadeTo(alpha, motion);
    }

    void ScalePicture(SceneObject? picture, float scale, bool animate)
    {
        if (picture is null)
            return;
        World.Tweens.Stop(picture);
        picture.ScaleTo(new Vector3(scale), animate ? _switchMotion : 0);
    }

    void ShowArrow(string name, bool visible)
    {
        var arrow = RequireButton(name);
        arrow.Object.Active = visible;
        arrow.ToggleEnabledInput(visible);
    }
}
