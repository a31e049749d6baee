using System.Numerics;

namespace Tarnwick;

/// <summary>
/// A thumbnail that zooms to the centre of its parent when it is pressed, and back at the next press. Its child "Sprite"
/// is the frame; the frame and the picture in it fill the button, so they zoom with it.
/// </summary>
public sealed class ScreenshotButton : LattixUGUIButton
{
    const float StaggerSeconds = 0.08f;

    public Color EMPTY_COLOR = new(225 / 255f, 140 / 255f, 31 / 255f);

    Vector2 _restPosition;
    Vector2 _restSize;
    Vector2 _dimensions;
    bool _showing;

    Image Frame => Object.Require<Image>("Sprite");

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        (_restPosition, _restSize) = (Object.Rect!.AnchoredPosition, Object.Rect.Size);
        AddButtonPressedHandlerNoButton(Zoom);
    }

    /// <summary>Sets the area of which the zoomed button takes four fifths each way.</summary>
    public void SetDimensions(Vector2 size) => _dimensions = 0.8f * size;

    public void SetEmpty() => Frame.Color = EMPTY_COLOR;

    public void SetFull() => Frame.Color = Color.White;

    public void Hide() => Object.LocalScale = Vector3.Zero;

    /// <param name="index">The button's place in a row that hides one after the other.</param>
    public void Hide(int index, Action? callback) => Scale(0, Ease.InQuad, index, callback);

    public void Show(int index, Action? callback) => Scale(1, Ease.OutQuad, index, callback);

    void Scale(float scale, Ease ease, int index, Action? callback) =>
        Object.ScaleTo(scale, new Motion(0.3f, ease) { Delay = StaggerSeconds * index, Done = callback });

    void Zoom()
    {
        _showing = !_showing;
        var (rect, motion) = (Object.Rect!, new Motion(0.5f, Ease.InOutQuad));
        World.Tweens.Stop(rect);
        if (_showing)
            SetInFront(true);
        rect.MoveTo(_showing ? Vector2.Zero : _restPosition, motion);
        rect.SizeTo(_showing ? _dimensions : _restSize, motion with { Done = () => SetInFront(_showing) });
    }

    void SetInFront(bool inFront)
    {
        foreach (var drawable in Object.GetAllInChildren<Drawable>())
            drawable.SortingOrder = inFront ? 2 : 0;
    }
}
