/*
 * Checks where layout groups and content fitters put their children, and when they do so. Build
 * makes a group under the canvas and lays it out directly; Spans turns the result into short text
 * that the tests compare. Later tests change the tree and then either step a frame or ask for a
 * layout update. The last one checks that an unchanged UI costs neither a layout nor an
 * allocation.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly UiFixture _ui = new();

    public void Dispose() => _ui.Dispose();

    World World => _ui.World;

    /// <summary>
    /// Builds a group with one child per width. Each child is 20 high and prefers 10 more in both directions.
    /// </summary>
    SceneObject Build(LayoutGroup group, float width, float height, params float[] lengths)
    {
        // Children start at 7, 7, where no layout would put them, so an untouched child shows up
        // in the result. Their minimum width is half their length and their preferred width 10
        // more than it, which keeps the three sizes apart.
        var root = new SceneObject("group") { UiRect.Box(0, 0, width, height), group };
        foreach (var length in lengths)
            root.Add(
                new SceneObject("item")
                {
                    UiRect.Box(7, 7, length, 20),
                    new LayoutElement
                    {
                        MinWidth = length / 2,
                        PreferredWidth = length + 10,
                        PreferredHeight = 30,
                    },
                }
            );
        _ui.Canvas.Add(root);
        World.Ui.UpdateLayout();
        return root;
    }

    /// <summary>
    /// Returns "offset+length" for each active child, measured from the group's left edge (or top, for a column).
    /// </summary>
    static string Spans(SceneObject group, bool column = false)
    {
        // Child positions are relative to the group, as is its rectangle. Y points up, so a column
        // is measured from the group's top edge down to the child's top edge. Numbers are rounded
        // to one decimal.
        var edges = group.Rect!.Rect;
        return string.Join(
            " ",
            group
                .Children.Where(child => child.Active)
                .Select(child =>
                {
                    var (position, rect) = (child.LocalPosition, child.Rect!.Rect);
                    return column
                        ? $"{edges.Max.Y - position.Y - rect.Max.Y:0.#}+{rect.Height:0.#}"
                        : $"{position.X + rect.X - edges.X:0.#}+{rect.Width:0.#}";
                })
        );
    }

    /// <summary>
    /// Padding and spacing take 40. At 200 wide, children of 120 leave 40 spare, so centring adds
    /// 20 and right alignment 40; at 50 they overflow and start at the left padding whatever the
    /// alignment. Filling 220 shares the 30 beyond the preferred widths equally. At 145, 105
    /// remains for widths between 60 (minimum) and 150 (preferred), so each child gets half of its
    /// range: 20, 35, 50. Without setting widths, filling widens only the slots, by 20 each.
    /// </summary>
    [Theory]
    [InlineData(200, HorizontalAlign.Left, false, false, "5+20 35+40 85+60")]
    [InlineData(200, HorizontalAlign.Center, false, false, "25+20 55+40 105+60")]
    [InlineData(200, HorizontalAlign.Right, false, false, "45+20 75+40 125+60")]
    [InlineData(50, HorizontalAlign.Right, false, false, "5+20 35+40 85+60")]
    [InlineData(200, HorizontalAlign.Left, true, false, "5+30 45+50 105+70")]
    [InlineData(220, HorizontalAlign.Left, true, true, "5+40 55+60 125+80")]
    [InlineData(145, HorizontalAlign.Left, true, true, "5+20 35+35 80+50")]
    [InlineData(220, HorizontalAlign.Left, false, true, "5+20 55+40 125+60")]
    public void A_row_arranges_its_children(float width, HorizontalAlign align, bool sets, bool fills, string expected)
    {
        var row = new HorizontalLayout
        {
            Padding = new Padding(5, 15, 0, 0),
            Spacing = 10,
            Horizontal = align,
            SetsWidths = sets,
            FillsWidth = fills,
        };
        Assert.Equal(expected, Spans(Build(row, width, 50, 20, 40, 60)));
    }

    /// <summary>
    /// Of the 100 in height, 2 is top padding and 3 spacing. Two children of 20 take 43, so bottom
    /// alignment starts at 57. Setting heights uses the preferred 30, and filling splits the
    /// remaining 95 into 47.5 each.
    /// </summary>
    [Theory]
    [InlineData(VerticalAlign.Top, false, false, "2+20 25+20")]
    [InlineData(VerticalAlign.Bottom, false, false, "57+20 80+20")]
    [InlineData(VerticalAlign.Top, true, false, "2+30 35+30")]
    [InlineData(VerticalAlign.Top, true, true, "2+47.5 52.5+47.5")]
    public void A_column_arranges_its_children(VerticalAlign align, bool sets, bool fills, string expected)
    {
        var column = new VerticalLayout
        {
            Padding = new Padding(0, 0, 2, 0),
            Spacing = 3,
            Vertical = align,
            SetsHeights = sets,
            FillsHeight = fills,
            SetsWidths = true,
            FillsWidth = true,
        };
        var group = Build(column, 90, 100, 20, 40);
        Assert.Equal(expected, Spans(group, column: true));
        // The original widths of 20 and 40 must both give way to the full 90.
        Assert.Equal("0+90 0+90", Spans(group));
    }

    [Fact]
    public void A_row_is_rearranged_by_the_end_of_the_frame_after_any_change()
    {
        var group = Build(new HorizontalLayout(), 200, 50, 20, 40, 60);
        var row = group.Require<HorizontalLayout>();
        // Changes build on each other, so indices refer to the tree as the previous steps left it,
        // and one step can't be moved or removed alone.
        string After(Action change)
        {
            change();
            _ui.Test.Frames(1);
            return Spans(group);
        }

        Assert.Equal("0+20 20+40 60+60", After(() => { }));
        Assert.Equal("0+20 20+60", After(() => group.Children[1].Active = false));
        // The 60 goes to the front; the inactive 40 is now last, which is why it is Children[1]
        // once the 60 is destroyed.
        Assert.Equal("0+60 60+20", After(() => group.Children[2].SiblingIndex = 0));
        Assert.Equal("0+60 60+50", After(() => group.Children[1].Rect!.Size = new Vector2(50, 20)));
        Assert.Equal("0+50", After(() => group.Children[0].Destroy()));
        Assert.Equal("0+50 50+40", After(() => group.Children[1].Active = true));
        Assert.Equal("0+50 55+40", After(() => row.Spacing = 5));
        // Scale doesn't count: the child keeps its full 50 in the row.
        Assert.Equal("0+50 55+40", After(() => group.Children[0].LocalScale = new Vector3(0.5f)));
        Assert.Equal("0+40", After(() => group.Children[0].SetParent(_ui.Canvas)));
        // Moving a child by hand doesn't cause a new arrangement, so the offset stays until the
        // row is switched off and on.
        Assert.Equal("7+40", After(() => group.Children[0].Rect!.AnchoredPosition += new Vector2(7, 0)));
        Assert.Equal("0+40", After(() => (row.Enabled, row.Enabled) = (false, true)));
        // An ignored child stays where it was. This holds only while its LayoutElement is enabled,
        // so disabling that brings the child back into the row, now aligned right: 200 - 40 = 160.
        Assert.Equal("0+40", After(() => group.Children[0].Require<LayoutElement>().Ignored = true));
        row.Horizontal = HorizontalAlign.Right;
        Assert.Equal("160+40", After(() => group.Children[0].Require<LayoutElement>().Enabled = false));
        Assert.Equal("260+40", After(() => group.Rect!.Size = new Vector2(300, 50)));
    }

    [Fact]
    public void Nested_fitters_settle_in_one_layout_update()
    {
        var outer = new SceneObject("outer")
        {
            UiRect.Box(0, 0, 1, 1),
            new VerticalLayout { Spacing = 4 },
            new ContentFitter { Width = true, Height = true },
        };
        // The items prefer 20 and 50; with 3 of padding on each side the rows become 26 and 56.
        // The outer group takes the wider row, 56, and a height of 10 + 4 + 10 = 24. Inner widths
        // must settle before the outer one can.
        for (var i = 0; i < 2; i++)
            outer.Add(
                new SceneObject("row")
                {
                    UiRect.Box(0, 0, 1, 10),
                    new HorizontalLayout { Padding = new Padding(3), SetsWidths = true },
                    new ContentFitter { Width = true },
                    new SceneObject("item")
                    {
                        UiRect.Box(0, 0, 1, 1),
                        new LayoutElement { PreferredWidth = 20 + 30 * i },
                    },
                }
            );
        _ui.Canvas.Add(outer);
        World.Ui.UpdateLayout();
        Assert.Equal(new Vector2(56, 24), outer.Rect!.Size);
        Assert.Equal("0+26 0+56", Spans(outer));

        // A change two levels down has to reach the outer fitter in a single update: 94 + 6 = 100.
        outer.Children[0].Children[0].Require<LayoutElement>().PreferredWidth = 94;
        World.Ui.UpdateLayout();
        Assert.Equal(new Vector2(100, 24), outer.Rect.Size);
    }

    [Fact]
    public void Inactive_elements_can_be_laid_out_on_request()
    {
        var panel = new SceneObject("panel", active: false)
        {
            UiRect.Fill(),
            new SceneObject("row")
            {
                UiRect.Fill(),
                new HorizontalLayout { FillsWidth = true, SetsWidths = true },
                new SceneObject("a") { UiRect.Box(0, 0, 1, 1) },
                new SceneObject("b") { UiRect.Box(0, 0, 1, 1) },
            },
        };
        _ui.Canvas.Add(panel);
        // The panel is passed explicitly, since it is inactive. Both children start equally wide,
        // so each gets half of the row.
        World.Ui.UpdateLayout(panel.Rect!);
        Assert.Equal("0+337.8 337.8+337.8", Spans(panel.Children[0]));
    }

    [Fact]
    public void An_idle_UI_allocates_nothing_and_lays_out_nothing()
    {
        var group = Build(new HorizontalLayout(), 200, 50, 20, 40, 60);
        _ui.Add("button", 0, 0, 50, 50, new Button());
        var content = UiRect.Box(0, 0, 500, 50);
        _ui.Add("view", 0, 0, 100, 50, new ScrollView { Content = content })
            .Add(new SceneObject("content") { content });
        World.Ui.Fonts[""] = Fonts.Andika();
        _ui.Canvas.Add(
            new SceneObject("text")
            {
                UiRect.Box(0, 0, 100, 50),
                new Text { Value = "idle" },
            }
        );
        // Leaves the pointer resting over the UI, so the idle frames include hit testing under it.
        _ui.Move(0, 0);
        // Lets layouts settle and one-time allocations happen before the measurement.
        Run(100);
        // If the group were arranged again, this offset would be undone.
        group.Children[0].Rect!.AnchoredPosition += new Vector2(7, 0);

        Assert.Equal(0, Allocations.Measure(() => Run(100)));
        Assert.Equal("7+20 20+40 60+60", Spans(group));

        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // Building the draw list is part of the measured work, along with the step.
                World.Step();
                World.Rendering.BuildDrawList();
            }
        }
    }
}
