using System.Globalization;

namespace Zorvane.Racing;

/// <summary>A kind of piece in the designer's carousel. Unless an amount is set, there is no end to it.</summary>
public sealed class TrackDesignerScrollingListItem : ScrollingListItem
{
    public TrackDesignerScrollingListItem(TrackPieceData piece) =>
        (Data, AmountInCarousel, CarouselItemWidthModifier) = (piece, Unlimited, piece.CarouselIconWidthMultiplier);

    public TrackPieceData Data { get; }

    /// <summary>True for the level's usable pieces and decoys, while a developer edits it.</summary>
    public bool UsedInLevel { get; set; }

    /// <summary>True for a reward that the carousel hadn't shown before it was last filled.</summary>
    public bool Unseen { get; init; }

    /// <summary>True if the piece would continue the sandbox's road.</summary>
    public bool Suggested { get; set; }
}

/// <summary>Shows a piece in the carousel, or under the finger.</summary>
public sealed class TrackDesignerScrollingListEntry : ScrollingListEntry
{
    const float HeldScale = 1.15f;
    const float HeldTilt = -7;

    /// <summary>The scale over the grid, at which the mark on the cell shows all round the piece.</summary>
    const float OverGridScale = 0.74f;

    [Authored]
    AtlasedImage _atlasedImage = null!;

    [Authored]
    SceneObject _highlight = null!;

    [Authored]
    SceneObject _suggestedHighlight = null!;

    [Authored]
    SceneObject _unseenNotification = null!;

    [Authored]
    SceneObject _shadow = null!;

    [Authored]
    Text _count = null!;

    [Authored]
    Toggle _useTileInLevel = null!;

    public Sprite? Icon => _atlasedImage.Sprite;

    /// <summary>True while the finger holds this copy over the grid.</summary>
    [NotAuthored]
    public bool IsOverGrid
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            World.Tweens.Stop(Object);
            Object.ScaleTo(value ? OverGridScale : HeldScale, 0.12f);
        }
    }

    TrackDesignerScrollingListItem Item => (TrackDesignerScrollingListItem)Data!;

    internal static SceneObject Template()
    {
        var entry = new TrackDesignerScrollingListEntry
        {
            _atlasedImage = new AtlasedImage { DelayRegisteringAtlas = true, BlocksPointers = false },
        };
        var tick = PopupTemplate.Image("Tick", UiRect.Fill(), "icon-tick");
        var toggle = DesignerArt.Image("Toggle", UiRect.Box(-18, 18, 20, 20), "count", blocksPointers: true);
        toggle.Add(tick);
        var count = DesignerArt.Image("Count", UiRect.Box(19, -18, 21, 21), "count");
        count.Add(
            new SceneObject("Text")
            {
                UiRect.Fill(),
                new Text
                {
                    Font = "Title",
                    Size = 14,
                    Color = Widgets.Ink,
                    BlocksPointers = false,
                },
            }.Bind(out entry._count)
        );
        return new SceneObject("Piece")
        {
            UiRect.Box(0, 0, 50, 50),
            entry,
            DesignerArt.Image("Shadow", UiRect.Box(3, -6, 50, 50), "piece_shadow").Bind(out entry._shadow),
            DesignerArt
                .Image("SuggestedHighlight", UiRect.Box(0, 0, 56, 56), "rim_suggested")
                .Bind(out entry._suggestedHighlight),
            DesignerArt.Image("Highlight", UiRect.Box(0, 0, 60, 60), "rim_selected").Bind(out entry._highlight),
            new SceneObject("Icon") { UiRect.Box(0, 0, 50, 50), entry._atlasedImage },
            PopupTemplate
                .Image("UnseenNotification", UiRect.Box(19, 20, 24, 24), "star")
                .With(new Swaying { Rock = 12, Seconds = 1.2f })
                .Bind(out entry._unseenNotification),
            count,
            toggle.With(new Toggle { Checkmark = tick }).Bind(out entry._useTileInLevel),
        };
    }

    protected override void OnCreated() => _useTileInLevel.Changed.Add(isOn => Item.UsedInLevel = isOn);

    public override void SetData(ScrollingListItem dataItem, int index)
    {
        base.SetData(dataItem, index);
        var (selection, piece) = (GameService.Data.ZVData, Item.Data);
        var prefix =
            selection.Racing.CurrentMode == RacingEngineMode.Premade ? TrackDesignerTileDisplay.HoloPrefix : "";
        _atlasedImage.SetSprite(prefix + piece.CarouselIconSprite, piece.AtlasName, piece.AssetBundle);
        _highlight.Active = _shadow.Active = false;
        _unseenNotification.Active = Item.Unseen;
        _useTileInLevel.Object.Active = World.Device.Development && string.IsNullOrEmpty(selection.SelectedLevel);
        _useTileInLevel.SetSilently(Item.UsedInLevel);
        ShowSuggestion();
        if (Object.Parent is { Name: ScrollingList.HolderName, Rect: { } holder })
            holder.SizeDelta = holder.SizeDelta with { X = holder.SizeDelta.Y * dataItem.CarouselItemWidthModifier };
    }

    /// <summary>Shows or hides the rim, as the item says.</summary>
    public void ShowSuggestion()
    {
        if (Item.Suggested)
            HighlightInCarousel();
        else
            UnHighlightInCarousel();
    }

    public override void HighlightInCarousel()
    {
        base.HighlightInCarousel();
        _suggestedHighlight.Active = true;
    }

    public override void UnHighlightInCarousel()
    {
        base.UnHighlightInCarousel();
        _suggestedHighlight.Active = false;
    }

    public override void AnimateSelection(bool selected)
    {
        _highlight.Active = selected;
        base.AnimateSelection(selected);
    }

    public override void DraggedOutOfList()
    {
        _unseenNotification.Active = _suggestedHighlight.Active = false;
        _count.Object.Parent!.Active = _useTileInLevel.Object.Active = false;
        _shadow.Active = true;
        ToggleAvailable(true);
        Object.LocalAngleZ = HeldTilt;
        Object.ScaleTo(HeldScale, new Motion(0.3f, Ease.OutBack));
    }

    /// <summary>Vanishes at once, because the piece on the grid takes over.</summary>
    public override void DroppedItem(Action completed)
    {
        if (!IsBeingPutBack)
            completed();
    }

    public override void UpdateItemInCarouselCount(ScrollingListItem dataItem)
    {
        base.UpdateItemInCarouselCount(dataItem);
        _count.Object.Parent!.Active = dataItem.AmountInCarousel > 1;
        _count.Value = dataItem.AmountInCarousel.ToString(CultureInfo.InvariantCulture);
    }

    public override void ToggleAvailable(bool available) =>
        _atlasedImage.Color = Color.White.WithAlpha(available ? 1 : 0.35f);

    public override void VisibleInList()
    {
        if (Item.Unseen)
            GameService.Data.ZVData.Racing.RemoveUnseenTile(Item.Data);
        base.VisibleInList();
    }
}
