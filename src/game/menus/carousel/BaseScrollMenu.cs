using System.Numerics;

namespace Zorvane;

/// <summary>
/// The horizontal carousel on which the player picks a mode, a pack or a level. It shows one item for each entry of
/// <see cref="DataToLoad"/>, and always comes to rest with an item in the centre. This file builds and fades the items.
/// </summary>
public partial class BaseScrollMenu : Component
{
    readonly List<BaseScrollMenuItem> _itemsInList = [];
    readonly List<IHQScreenMenuItem> _menuItems = [];
    ScrollView _scroll = null!;
    UiRect _content = null!;
    HorizontalLayout _layout = null!;
    float _viewportWidth;

    [NotAuthored]
    public BaseScrollMenuData? DataToLoad { get; set; }

    /// <summary>The template that is copied for each entry. It carries a <see cref="HQScreenScrollMenuItem"/>.</summary>
    public SceneObject? ItemTemplate { get; set; }

    public int Count => _itemsInList.Count;

    List<BaseScrollMenuDataItem> Entries =>
        DataToLoad?.DataItems ?? throw new InvalidOperationException($"{this} has no data to load.");

    protected override void OnCreated() => FindParts();

    void FindParts()
    {
        if (_scroll is not null)
            return;
        _scroll = Object.Require<ScrollView>();
        _content = Object.Require<UiRect>("Viewport/Content");
        _layout = _content.Object.Require<HorizontalLayout>();
        _scroll.Enabled = false;
        _scroll.Moved.Add(HandleScrolled);
    }

    public BaseScrollMenuItem GetItem(int index) => _itemsInList[index];

    public void SetupItems(BaseScrollMenuData pData) => DataToLoad = pData;

    /// <summary>
    /// Creates the items, one every two frames, and calls back. They stay inactive until <see cref="UpdateItems"/> and
    /// invisible until <see cref="AnimateItems"/>.
    /// </summary>
    public void SetupItems(Action complete) => Run(CreateItemsOverFrames(complete));

    /// <summary>Creates one more item, for an entry that was appended to the data.</summary>
    public void SetupLastItem(Action complete) => Run(CreateLastItem(complete));

    protected virtual IEnumerator<Wait> CreateItemsOverFrames(Action complete)
    {
        while (Count > 0)
            RemoveItem(0);
        while (Count < Entries.Count)
            yield return Run(CreateItem(ItemTemplate));
        FitContent();
        complete();
    }

    protected virtual IEnumerator<Wait> CreateLastItem(Action complete)
    {
        yield return Run(CreateItem(ItemTemplate));
        FitContent();
        complete();
    }

    /// <summary>Appends a copy of a template. It runs unseen for a frame, so that its parts can load.</summary>
    protected IEnumerator<Wait> CreateItem(SceneObject? template)
    {
        var copy = (template ?? throw new InvalidOperationException($"{this} has no item template.")).Copy(
            _content.Object
        );
        var item = copy.Require<HQScreenScrollMenuItem>();
        copy.Require<UiRect>().Size = new Vector2(item.ItemWidth, _content.Size.Y);
        copy.LocalScale = Vector3.Zero;
        _itemsInList.Add(item);
        _menuItems.Add(item);
        item.Setup();
        yield return Wait.Frame;
        if (!item.Exists())
            yield break;
        copy.Active = false;
        copy.LocalScale = Vector3.One;
        yield return Wait.Frame;
        if (item.Exists())
            item.InitAnimation();
    }

    /// <summary>
    /// Sizes and pads the content so that the first and the last item can stand in the centre, and keeps the selected
    /// item there.
    /// </summary>
    protected void FitContent()
    {
        _viewportWidth = _scroll.Viewport!.Size.X;
        if (Count == 0)
            return;
        var left = (_viewportWidth - _itemsInList[0].ItemWidth) / 2;
        var right = (_viewportWidth - _itemsInList[^1].ItemWidth) / 2;
        var items = _itemsInList.Sum(static item => item.ItemWidth) + _layout.Spacing * (Count - 1);
        _layout.Padding = new Padding(left, right, 0, 0);
        _content.SizeDelta = _content.SizeDelta with { X = left + items + right };
        // A running scroll aims at a position that may now belong to another item.
        var index = Math.Min(IsScrolling ? _targetIndex : SelectedIndex, Count - 1);
        _scrollTween?.Stop(complete: true);
        SetPosition(PositionOf(index));
    }

    /// <summary>Activates all items and gives each its entry.</summary>
    public virtual void UpdateItems()
    {
        for (var i = 0; i < Count; i++)
            UpdateItem(i);
    }

    public void UpdateItem(int id)
    {
        if (id < 0 || id >= Count || id >= Entries.Count)
            return;
        _itemsInList[id].Object.Active = true;
        _itemsInList[id].SetData(Entries[id]);
    }

    /// <summary>Removes the items whose entries are no longer in the data, and updates the titles of the others.</summary>
    public virtual void UpdateItemList()
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            var shown = _itemsInList[i].GetData();
            if (Entries.Find(entry => entry.ItemName == shown?.ItemName) is { } entry)
                shown!.LocalisedName = entry.LocalisedName;
            else
                RemoveItem(i);
        }
        FitContent();
    }

    void RemoveItem(int index)
    {
        _itemsInList[index].Object.Destroy(immediately: true);
        _itemsInList.RemoveAt(index);
        _menuItems.RemoveAt(index);
        if (index < SelectedIndex)
            SelectedIndex--;
    }

    /// <summary>Unlocks a tile of a coding level carousel, with its animation.</summary>
    public void UnlockItem(int index) =>
        ((LevelSelectScrollMenuItem)_itemsInList[index]).ToggleUnlockState(
            LevelSelectScrollMenuData.LockDefinition.JustUnlocked
        );

    /// <summary>Fades the items in, one after another, or out. A fade-out calls back without waiting for them.</summary>
    public void AnimateItems(bool toggleOn, float time, float delay, Action? callback = null) =>
        this.CallAfter(_menuItems.Stagger(toggleOn, time, delay), callback);

    /// <summary>Fades the last item over its share of <paramref name="time"/>, and calls back after the delay.</summary>
    public void AnimateLastItem(bool toggleOn, float time, float delay, Action? callback = null)
    {
        if (Count > 0)
            _menuItems[^1].AnimateItem(toggleOn, time / Count, delay, null);
        this.CallAfter(delay, callback);
    }
}
