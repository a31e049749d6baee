using System.Numerics;

namespace Zorvane;

/// <summary>
/// The backdrop that the screens of the scene "GameMenu" share: a sky with the sun's rays (the "effect"), and two
/// panels of landscape that slide sideways.
/// </summary>
public sealed partial class MenuBackgroundOverlay : AbstractView
{
    const string Height = "_Height";
    const string Atlas = "backdrop";

    Material _material = null!;
    UiRect _bgHolder = null!;
    List<Image> _backgrounds = [];
    HQMenuBackgroundData _bgDefinitions = null!;
    float _offset;
    int _activeIdx;

    public override void Setup(ViewManagerBase manager)
    {
        _material = Object.Require<Image>("UICanvas/Effect").OwnMaterial;
        _bgHolder = Object.Require<UiRect>("UICanvas/Background");
        _backgrounds = _bgHolder.Object.GetAllInChildren<Image>();
        _offset = _backgrounds[1].Object.Require<UiRect>().AnchoredPosition.X;
        _bgDefinitions = World.Resource<HQMenuBackgroundData>("MenuBackgrounds") ?? new();
        ResetEffect();
        base.Setup(manager);
    }

    /// <summary>Shows a panel at once.</summary>
    /// <param name="idx">The panel's index.</param>
    /// <param name="animate">True to fade the effect on.</param>
    public void SetActiveBackground(int idx, bool animate)
    {
        ShowPanels(left: idx, right: _activeIdx, holderX: 0);
        _activeIdx = idx;
        if (animate)
            AnimateEffect(true, 1, null);
    }

    /// <summary>Slides to a panel, which comes from the right if its index is higher, otherwise from the left.</summary>
    public void AnimateToNextBackground(int idx, float time, Action? onAnimComplete)
    {
        var isForward = _activeIdx < idx;
        if (isForward)
            ShowPanels(left: _activeIdx, right: idx, holderX: 0);
        else
            ShowPanels(left: idx, right: _activeIdx, holderX: -_offset);
        _activeIdx = idx;
        _bgHolder.MoveTo(
            new Vector2(isForward ? -_offset : 0, 0),
            new Motion(time, Ease.InOutSine) { Done = () => AnimateEffect(true, 0, onAnimComplete) }
        );
    }

    public void AnimateEffect(bool toggleOn, float time, Action? onAnimComplete) =>
        World.Tweens.Start(
            this,
            static backdrop => backdrop._material.GetFloat(Height),
            static (backdrop, height) => backdrop._material.Set(Height, height),
            toggleOn ? 1f : 0f,
            new Motion(time, toggleOn ? Ease.InQuad : Ease.OutQuad) { Done = onAnimComplete }
        );

    /// <summary>Turns the effect off, at once or over a second, and then shows a panel.</summary>
    public void MoveToBackground(int idx, bool immediate) =>
        AnimateEffect(false, immediate ? 0 : 1, () => SetActiveBackground(idx, animate: false));

    public void ResetEffect() => _material.Set(Height, 0);

    void ShowPanels(int left, int right, float holderX)
    {
        _bgHolder.AnchoredPosition = new Vector2(holderX, 0);
        Show(_backgrounds[0], left);
        Show(_backgrounds[1], right);
    }

    void Show(Image panel, int idx)
    {
        if (_bgDefinitions.Backgrounds.ElementAtOrDefault(idx) is { } sprite)
            panel.Sprite = MenuArt.GetSprite(sprite, Atlas);
        else
            World.Log.Error($"The resource \"MenuBackgrounds\" has no panel {idx}.");
    }
}
