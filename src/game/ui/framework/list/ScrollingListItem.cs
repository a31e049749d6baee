namespace Tarnwick.UI;

/// <summary>The data of one entry of a <see cref="ScrollingList"/>.</summary>
public class ScrollingListItem
{
    public const int Unlimited = -1;

    /// <summary>How many units can still be pulled out, or <see cref="Unlimited"/>.</summary>
    public int AmountInCarousel;

    /// <summary>The most units that the entry holds after some have been put back.</summary>
    public int MaxAmount;

    /// <summary>The entry's width in slots.</summary>
    public float CarouselItemWidthModifier;

    internal int SlotWidth => (int)MathF.Round(CarouselItemWidthModifier);
}

/// <summary>Items with which a <see cref="ScrollingList"/> fills itself.</summary>
public sealed class ScrollingListData
{
    public List<ScrollingListItem> Items = [];
}
