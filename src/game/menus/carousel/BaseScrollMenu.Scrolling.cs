using System.Numerics;

namespace Zorvane;

// Scrolling, snapping and the items' scales.
public partial class BaseScrollMenu
{
    /// <summary>The speed, in UI units per second, below which a coasting carousel snaps.</summary>
    const float MIN_VEL = 300;

    /// <summary>How close to the centre an item counts as at rest, in UI units.</summary>
    const float RestDistance = 0.05f;

    const float PressedScale = 1.05f;
    const float PressSpeed = 10;

    Tween? _scrollTween;
    int _targetIndex;
    float _scaleT;

    /// <summary>The scale of an item in the centre.</summary>
    public float MaxScale { get; set; } = 1;

    /// <summary>The scale of an item at <see cref="CenterScaleDistance"/> from the centre, or farther.</summary>
    public float MinScale { get; set; } = 0.7f;

    public float CenterScaleDistance { get; set; } = 80;

    /// <summary>The seconds that an animated <see cref="MoveToStart"/> takes.</summary>
    public float IntroTime { get; set; } = 1.5f;

    /// <summary>The seconds that a snap or a step takes.</summary>
    public float RecenterTime { get; set; } = 0.45f;

    public Ease RecenterEase { get; set; } = Ease.InOutQuint;

    /// <summary>The index of the item that is nearest to the centre.</summary>
    public int SelectedIndex { get; private set; }

    /// <summary>Raised when a scroll has brought an item to the centre.</summary>
    public Signal Settled { get; } = new();

    bool IsScrolling => _scrollTween is { IsRunning: true };

    BaseScrollMenuItem? Selection => SelectedIndex < Count ? _itemsInList[SelectedIndex] : null;

    public BaseScrollMenuDataItem? GetSelected() => Selection?.GetData();

    /// <summary>Moves an item to the centre. The carousel ignores the player until it is there.</summary>
    /// <param name="startPos">The item's index.</param>
    /// <param name="animate">False to move at once, without the delay.</param>
    /// <param name="delay">Seconds before the scroll starts.</param>
    public virtual void MoveToStart(int startPos, bool animate, float delay = 0)
    {
        FindParts();
        _scroll.Enabled = false;
        SelectedIndex = Math.Clamp(startPos, 0, Math.Max(0, Count - 1));
        ScrollTo(SelectedIndex, animate ? IntroTime : 0, animate ? delay : 0);
    }

    /// <summary>Scrolls back to the first item after a second.</summary>
    public virtual void Reset() => MoveToStart(0, animate: true, delay: 1);

    /// <summary>Scrolls to the entry with this name. Returns false, and does nothing, if there is none.</summary>
    public bool ScrollToItem(string itemName)
    {
        var index = Entries.FindIndex(entry => entry.ItemName == itemName);
        if (index >= 0)
            MoveToStart(index, animate: true);
        return index >= 0;
    }

    void ScrollTo(int index, float seconds, float delay = 0)
    {
        _scrollTween?.Stop();
        _scroll.Velocity = Vector2.Zero;
        _targetIndex = Math.Clamp(index, 0, Math.Max(0, Count - 1));
        _scrollTween = World.Tweens.Start(
            this,
            static menu => menu._scroll.Position.X,
            static (menu, position) => menu.SetPosition(position),
            PositionOf(_targetIndex),
            new Motion(seconds, RecenterEase) { Delay = delay, Done = Arrive }
        );
    }

    void Arrive()
    {
        _scroll.Enabled = true;
        Settled.Raise();
    }

    float PositionOf(int index) => Count > 1 ? index / (Count - 1f) : 0;

    void SetPosition(float position) => _scroll.Position = new Vector2(position, 1);

    void HandleScrolled(Vector2 position)
    {
        if (Count == 0 || _scroll.Viewport!.Size.X != _viewportWidth)
            return;
        var nearest = (int)MathF.Round(Math.Clamp(position.X, 0, 1) * (Count - 1));
        if (nearest != SelectedIndex && _scroll.Enabled)
            Services.Sound.SFXChannel.Play(Sounds.UI_Tick);
        SelectedIndex = nearest;
    }

    protected override void OnLate()
    {
        if (_scroll.Viewport!.Size.X != _viewportWidth)
            FitContent();
        SnapWhenSlow();
        ScaleItems();
    }

    void SnapWhenSlow()
    {
        if (!_scroll.Enabled || _finger is not null || IsScrolling || MathF.Abs(_scroll.Velocity.X) >= MIN_VEL)
            return;
        // Beyond either end the scroll view springs back by itself.
        var position = _scroll.Position.X;
        var distance = MathF.Abs(position - PositionOf(SelectedIndex)) * (_content.Size.X - _viewportWidth);
        if (position is > 0 and < 1 && distance > RestDistance)
            ScrollTo(SelectedIndex, RecenterTime);
    }

    void ScaleItems()
    {
        for (var i = 0; i < Count; i++)
        {
            var item = _itemsInList[i];
            if (item.GetData() is null)
                continue;
            var distance = MathF.Min(1, MathF.Abs(OffsetFromCentre(item)) / CenterScaleDistance);
            var scale = float.Lerp(MaxScale, MinScale, distance);
            if (i == _pressedIndex)
                scale = float.Lerp(scale, PressedScale * MaxScale, _scaleT);
            if (item.Object.LocalScale.X != scale)
                item.Object.LocalScale = new Vector3(scale);
        }
        var change = PressSpeed * World.Time.FrameTime;
        _scaleT = Math.Clamp(_scaleT + (_mouseDownOnSelected ? change : -change), 0, 1);
    }

    float OffsetFromCentre(BaseScrollMenuItem item) => _content.Object.LocalPosition.X + item.Object.LocalPosition.X;
}
