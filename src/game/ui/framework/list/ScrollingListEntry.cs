using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// Shows one item of a <see cref="ScrollingList"/>, which reuses it for other items as it scrolls. A copy of it follows
/// the finger that pulls an item out. Its drop animations use real time, so that they also finish in a paused game.
/// </summary>
public class ScrollingListEntry : Component, IControl
{
    const float SelectedHeight = 5;
    const float UnavailableAlpha = 0.2f;
    const float DropSeconds = 0.06f;

    static readonly (float Degrees, float Seconds)[] _shake = [(8, 0.1f), (-8, 0.2f), (8, 0.2f), (-8, 0.2f), (0, 0.1f)];

    protected bool _selected;
    protected bool _highlightInCarousel;

    public UiRect Rect => Object.Rect!;

    /// <summary>True while the entry is in view, if <see cref="ScrollingList.CanRemoveUnseenItems"/> is set.</summary>
    public bool Visible { get; private set; }

    public ScrollingListItem? Data { get; private set; }

    public bool IsBeingPutBack { get; private set; }

    public virtual void SetData(ScrollingListItem dataItem, int index)
    {
        Data = dataItem;
        Visible = false;
        UpdateItemInCarouselCount(dataItem);
    }

    public bool DoesDataMatch(ScrollingListItem item) => item == Data;

    public virtual void SetSelected(bool selected)
    {
        if (selected == _selected)
            return;
        AnimateSelection(selected);
        _selected = selected;
    }

    /// <summary>Called every frame in a horizontal list: 1 at the list's centre, and 0.25 less for each world unit.</summary>
    public virtual void SetHighlight(float t) { }

    public virtual void AnimateSelection(bool selected)
    {
        World.Tweens.Stop(Rect, complete: true);
        Rect.MoveTo(new Vector2(0, selected ? SelectedHeight : 0), new Motion(selected ? 0.2f : 0.1f, Ease.InOutQuad));
    }

    public virtual void DraggedOutOfList()
    {
        Object.LocalScale = Vector3.One;
        Object.ScaleTo(1.3f, new Motion(0.3f, Ease.OutBack));
    }

    /// <summary>Does nothing during a put-back, so that an owner's refusal wins over the list's drop.</summary>
    public virtual void DroppedItem(Action completed)
    {
        if (IsBeingPutBack)
            return;
        World.Tweens.Stop(Object);
        Object.ScaleTo(1, new Motion(DropSeconds, Ease.InQuad) { RealTime = true, Done = completed });
    }

    public virtual void ItemPutBack(Vector3 targetPosition, Action completed) => FlyBack(targetPosition, 0, completed);

    /// <summary>Shakes, and then flies back.</summary>
    public virtual void ItemPutBackError(Vector3 targetPosition, Action completed)
    {
        FlyBack(targetPosition, _shake.Sum(swing => swing.Seconds), completed);
        var sequence = World.Tweens.Sequence(Object, realTime: true);
        foreach (var (degrees, seconds) in _shake)
            sequence.Then(() =>
                Object.TurnTo(new Vector3(0, 0, degrees), new Motion(seconds, Ease.InOutQuad) { RealTime = true })
            );
    }

    public virtual void UpdateItemInCarouselCount(ScrollingListItem dataItem) =>
        ToggleAvailable(dataItem.AmountInCarousel != 0);

    public virtual void ToggleAvailable(bool available)
    {
        if (Object.Get<AtlasedImage>() is { } image)
            image.Color = image.Color.WithAlpha(available ? 1 : UnavailableAlpha);
    }

    public virtual void VisibleInList() => Visible = true;

    public virtual void NotVisibleInList() => Visible = false;

    public virtual void HighlightInCarousel() => _highlightInCarousel = true;

    public virtual void UnHighlightInCarousel() => _highlightInCarousel = false;

    void FlyBack(Vector3 position, float delay, Action completed)
    {
        IsBeingPutBack = true;
        World.Tweens.Stop(Object);
        Object.MoveTo(
            position,
            new Motion(DropSeconds, Ease.InQuad)
            {
                Delay = delay,
                RealTime = true,
                Done = () =>
                {
                    IsBeingPutBack = false;
                    completed();
                },
            }
        );
    }
}
