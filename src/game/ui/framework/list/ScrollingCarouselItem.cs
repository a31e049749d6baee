using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// An entry of a <see cref="ScrollingCarousel"/>: a picture with an optional shadow, which an optional highlight
/// replaces while it is selected. Both are tinted copies of the picture, on children that come before the picture's.
/// </summary>
public class ScrollingCarouselItem : ScrollingListEntry
{
    const float HighlightSize = 1.25f;

    public AtlasedImage Picture = null!;
    public AtlasedImage? DropShadow;
    public AtlasedImage? Highlight;

    public override void SetData(ScrollingListItem dataItem, int index)
    {
        base.SetData(dataItem, index);
        var name = ((ScrollingCarouselDataItem)dataItem).ImageName;
        Picture.SetSprite(name, trySetCarousel: true);
        DropShadow?.SetSprite(name, trySetCarousel: true);
        Highlight?.SetSprite(name, trySetCarousel: true);
        Highlight?.Object.Rect!.Size = Picture.Object.Rect!.Size * HighlightSize;
    }

    public override void AnimateSelection(bool selected)
    {
        ShowBehind(shadow: !selected, highlight: selected);
        base.AnimateSelection(selected);
    }

    public override void DraggedOutOfList()
    {
        ShowBehind(shadow: false, highlight: false);
        base.DraggedOutOfList();
    }

    public override void ItemPutBack(Vector3 targetPosition, Action completed)
    {
        ShowBehind(shadow: true, highlight: true);
        base.ItemPutBack(targetPosition, completed);
    }

    protected override void OnCreated() => ShowBehind(shadow: true, highlight: false);

    void ShowBehind(bool shadow, bool highlight)
    {
        DropShadow?.Enabled = shadow;
        Highlight?.Enabled = highlight;
    }
}
