using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Plays a bare carousel with a finger. Positions are in UI units from the centre of the screen.</summary>
public sealed class CarouselTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly BaseScrollMenuData _data = new();
    readonly List<string> _answers = [];
    BaseScrollMenu _menu = null!;

    public void Dispose() => _game.Dispose();

    /// <summary>Builds an item for each letter: "o" is open, "c" completed and "x" locked.</summary>
    void Build(string items, int start = 0)
    {
        _game.World.Add(GameScenes.Cameras());
        var item = new SceneObject("Item") { new UiRect(), new Item(), MenuArt.Picture("Icon", "level-tile") };
        _menu = new BaseScrollMenu { ItemTemplate = item };
        _game.World.Add(MenuArt.ScreenCanvas(BaseScrollMenu.Template("Menu", _menu, 0, ItemFrame.Template())));
        _data.DataItems.AddRange(
            items.Select(
                static (kind, i) =>
                    new BaseScrollMenuDataItem
                    {
                        ItemName = $"{i}",
                        LocalisedName = $"{kind}",
                        Completed = kind == 'c',
                    }
            )
        );
        _menu.OnContinuePressed(entry => _answers.Add(entry.ItemName));
        _menu.OnLockedItemPressed(() => _answers.Add("locked"));
        _menu.SetupItems(_data);
        _menu.SetupItems(() =>
        {
            _menu.UpdateItems();
            _menu.AnimateItems(true, 0, 0);
            _menu.MoveToStart(start, animate: false);
        });
        _game.Seconds(1);
    }

    sealed class Item : HQScreenScrollMenuItem
    {
        public override void SetData(BaseScrollMenuDataItem data)
        {
            base.SetData(data);
            Toggle(data.LocalisedName != "x");
        }
    }

    Vector2 Point(float x) => _game.World.Display.Size / 2 + new Vector2(x * Display.PointsPerUnit, 0);

    void Drag(float from, float to, int frames, int holdFrames = 0)
    {
        _game.World.Input.Press(0, Point(from));
        _game.Frames(1);
        for (var frame = 1; frame <= frames; frame++)
        {
            _game.World.Input.Move(0, Point(float.Lerp(from, to, (float)frame / frames)));
            _game.Frames(1);
        }
        _game.Frames(holdFrames);
        _game.World.Input.Release(0, Point(to));
        _game.Frames(1);
    }

    void AssertRestsOn(int index)
    {
        _game.Seconds(2.5);
        Assert.Equal(index, _menu.SelectedIndex);
        for (var i = 0; i < _menu.Count; i++)
        {
            Assert.Equal((i - index) * 185, _menu.GetItem(i).Object.Position.X, 0.2f);
            Assert.Equal(i == index ? 1 : 0.7f, _menu.GetItem(i).Object.LocalScale.X, 0.01f);
        }
    }

    [Theory]
    [InlineData(0, 150, -50, 10, 0, 2)] // a fling coasts on
    [InlineData(0, 300, -300, 4, 0, 4)] // past the end
    [InlineData(2, -200, 300, 4, 0, 0)]
    [InlineData(0, 0, -150, 60, 30, 1)] // a finger that stops before it lets go
    [InlineData(2, 0, -60, 60, 30, 2)]
    [InlineData(0, 0, 200, 20, 30, 0)] // pulled beyond the first item
    public void A_drag_ends_with_an_item_in_the_centre(int start, int from, int to, int frames, int hold, int expected)
    {
        Build("ooooo", start);
        Drag(from, to, frames, hold);
        AssertRestsOn(expected);
        Assert.Empty(_answers);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void A_tap_may_travel_less_than_50_points_in_any_window(int width, int height)
    {
        Build("ooooo", start: 3);
        _game.World.Display.Resize(width, height);
        AssertRestsOn(3);
        Drag(0, 30, frames: 20, holdFrames: 20);
        AssertRestsOn(3);
        Assert.Empty(_answers);
        Drag(0, 20, frames: 20);
        AssertRestsOn(3);
        Assert.Equal(["3"], _answers);
    }

    [Theory]
    [InlineData("ooo", 1, 185, 0, 2, "")]
    [InlineData("ooo", 1, -100, 0, 0, "")]
    [InlineData("ooo", 2, 185, 0, 2, "")]
    [InlineData("ooo", 1, 60, -99, 1, "1")] // on the item's plaque
    [InlineData("o", 0, 185, 0, 0, "")]
    [InlineData("cooxx", 4, 0, 0, 2, "locked")]
    [InlineData("ccx", 2, 0, 0, 2, "locked")]
    public void A_tap_chooses_steps_or_leads_to_a_playable_item(
        string items,
        int start,
        int x,
        int y,
        int end,
        string answer
    )
    {
        Build(items, start);
        _game.Tap(x, y);
        AssertRestsOn(end);
        Assert.Equal(answer, string.Join(" ", _answers));
    }

    [Fact]
    public void A_tap_that_catches_a_fling_only_stops_it()
    {
        Build("ooooooooo");
        Drag(200, -100, frames: 6);
        _game.Frames(5);
        var passing = _menu.SelectedIndex;
        _game.Tap(0, 0);
        AssertRestsOn(passing);
        Assert.Empty(_answers);
    }

    [Fact]
    public void The_player_is_ignored_until_an_animated_move_has_ended()
    {
        Build("ooooooo");
        Assert.False(_menu.ScrollToItem("no such item"));
        Assert.True(_menu.ScrollToItem("3"));
        _game.Tap(0, 0);
        Drag(200, -200, frames: 10);
        _game.World.Display.Resize(2400, 1080);
        AssertRestsOn(3);
        _game.Tap(0, 0);
        Assert.Equal(["3"], _answers);
    }

    [Fact]
    public void Items_can_be_removed_and_added_around_the_centred_one()
    {
        Build("oooo", start: 3);
        _data.DataItems.RemoveAt(0);
        _menu.UpdateItemList();
        AssertRestsOn(2);
        _data.DataItems.RemoveAt(2);
        _menu.UpdateItemList();
        AssertRestsOn(1);
        _data.DataItems.Add(new BaseScrollMenuDataItem { ItemName = "new" });
        _menu.SetupLastItem(_menu.UpdateItems);
        AssertRestsOn(1);
        _game.Tap(185, 0);
        AssertRestsOn(2);
        Assert.Equal("new", _menu.GetSelected()!.ItemName);
    }

    [Fact]
    public void An_empty_carousel_ignores_everything()
    {
        Build("");
        _game.Tap(0, 0);
        Drag(100, -100, frames: 5);
        _game.Seconds(1);
        Assert.Null(_menu.GetSelected());
        Assert.Empty(_answers);
    }

    [Fact]
    public void Items_fade_in_one_after_another_and_out_together_after_one_fade_length()
    {
        Build("oo");
        _menu.AnimateItems(false, 0.6f, 0);
        _game.Seconds(0.28);
        Assert.Equal([1, 1], Alphas());
        _game.Seconds(0.35);
        Assert.Equal([0, 0], Alphas());
        _menu.AnimateItems(true, 0.6f, 0, () => _answers.Add("shown"));
        _game.Seconds(0.3);
        Assert.Equal([1, 0], Alphas());
        Assert.Empty(_answers);
        _game.Seconds(0.35);
        Assert.Equal([1, 1], Alphas());
        Assert.Equal(["shown"], _answers);

        float[] Alphas() =>
            [
                .. Enumerable
                    .Range(0, 2)
                    .Select(i => MathF.Round(_menu.GetItem(i).Object.Require<Image>("Icon").Color.A, 2)),
            ];
    }
}
