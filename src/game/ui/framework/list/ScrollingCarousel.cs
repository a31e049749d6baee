using System.Numerics;

namespace Tarnwick.UI;

/// <summary>A picture of a <see cref="ScrollingCarousel"/>, which can be pulled out any number of times.</summary>
public sealed class ScrollingCarouselDataItem : ScrollingListItem
{
    public string ImageName = "";

    public ScrollingCarouselDataItem() => AmountInCarousel = Unlimited;
}

public class ScrollingCarouselData
{
    public ScrollingCarouselDataItem[] Items = [];

    public virtual ScrollingCarouselDataItem[] GetItems() => Items;
}

/// <summary>A strip of pictures that slides up into view and down out of it.</summary>
public class ScrollingCarousel : ScrollingList
{
    static readonly Vector2 _hiddenOffset = new(0, -300);

    public bool HideOnAwake = true;

    Vector2 _startPos;

    public virtual void SetData(ScrollingCarouselData data)
    {
        if (ItemCount > 0)
            RemoveAll();
        foreach (var item in data.GetItems())
            AddItemToList(item);
    }

    public virtual void Show(float time, Action? callback = null) =>
        Slide(_startPos, new Motion(time, Ease.OutQuad) { Done = callback });

    public virtual void Hide(float time) => Slide(_startPos + _hiddenOffset, new Motion(time, Ease.InQuad));

    protected override void OnCreated()
    {
        base.OnCreated();
        _startPos = Object.Rect!.AnchoredPosition;
        if (HideOnAwake)
            Hide(0);
    }

    void Slide(Vector2 position, Motion motion)
    {
        World.Tweens.Stop(Object.Rect!);
        Object.Rect!.MoveTo(position, motion);
    }
}
