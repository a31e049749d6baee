/*
 * Plays instructions on small stages drawn as text and checks how the hero and the item react.
 * Build registers one actor and one item template for such a stage, Do carries out an instruction,
 * and Failed or InstructionRequired on the hero gives the outcome. The last test opens a real
 * level instead and follows the onlooker through result and replay.
 */
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

/// <summary>The rules that the clock's levels rely on, which come from the shapes and timings of its templates.</summary>
public sealed class ClockworkTests
{
    /// <summary>
    /// Takes factories because the templates are registered only once the stage has a world. The
    /// hash sign is the only item in the legend, so a stage has one kind of item.
    /// </summary>
    static Stage Build(Func<SceneObject> actor, Func<SceneObject> item, params string[] rows) =>
        new(
            world =>
            {
                world.Templates.Add("meadow", "Actor", actor);
                world.Templates.Add("meadow", "Item", item);
            },
            new() { ['#'] = new("meadow", "Item") },
            "Actor",
            rows
        );

    /// <summary>
    /// In the first case a block stands right beside the hero, so stepping before climbing would
    /// bump. In the second the ladder's cell is blocked, in the third the cell beside its top. The
    /// last three mirror this downwards.
    /// </summary>
    [Theory]
    [InlineData("UpInstruction", "..", "H#", "##", false)]
    [InlineData("UpInstruction", "#.", "H.", "..", true)]
    [InlineData("UpInstruction", ".#", "H.", "..", true)]
    [InlineData("DownInstruction", "##", "H#", "..", false)]
    [InlineData("DownInstruction", "..", "H.", "#.", true)]
    [InlineData("DownInstruction", "..", "H.", ".#", true)]
    public void A_climber_takes_the_ladder_first_and_then_steps(
        string instruction,
        string top,
        string middle,
        string bottom,
        bool bumps
    )
    {
        // Adds an empty row on top and fills each row with dots to ten columns, so the cases need
        // to show only the two columns that matter.
        string[] rows = [.. ((string[])["", top, middle, bottom]).Select(static row => row.PadRight(10, '.'))];
        using var stage = Build(static () => ClockItems.Climber(Hero.Sorvel), ClockItems.Block, rows);
        stage.Do(instruction);
        Assert.Equal(bumps, stage.Hero.Failed);
    }

    [Fact]
    public void A_covered_station_requires_its_step_and_shows_itself_when_the_product_arrives()
    {
        using var stage = Build(
            static () => Products.Cake(Hero.Rennic),
            static () => Station.Template("IceCake", isCovered: true),
            "..#.......",
            "..........",
            "H........E",
            ".........."
        );
        // Rows are counted from the bottom, so the item in column 2 of the first of four rows is
        // at (2, 3).
        var cover = stage.At<Station>(2, 3).Cover!.Object.GetInChildren<CanvasGroup>()!;
        stage.Do("ForwardInstruction");
        Assert.Equal(("", 1), (stage.Hero.InstructionRequired, cover.Alpha));
        stage.Do("ForwardInstruction");
        stage.Game.Seconds(0.2);
        Assert.Equal(("IceCakeInstruction", 0), (stage.Hero.InstructionRequired, cover.Alpha));
        stage.StartRun();
        stage.Game.Seconds(0.5);
        Assert.Equal(1, cover.Alpha);
    }

    [Fact]
    public void A_tank_cannot_be_passed_over()
    {
        // The tank lies three rows below the hero, yet one step into its column is enough to
        // require the zap.
        using var stage = Build(
            static () => ClockItems.Spark(Hero.Rennic),
            static () => ClockItems.Tank("Zap", "ZappingInstruction", bulbs: 2),
            "H.........",
            "..........",
            "..........",
            ".#.......E"
        );
        stage.Do("ForwardInstruction");
        Assert.Equal("ZappingInstruction", stage.Hero.InstructionRequired);
        stage.Do("ZappingInstruction");
        Assert.Equal([true, false], stage.At<FillableFromInstruction>(1, 0).ObjectsToEnable.Select(oil => oil.Active));
    }

    [Fact]
    public void The_watching_hero_is_hidden_during_the_result_and_returns_for_a_replay()
    {
        using var screen = new GameScreen("ClockworkPack/Level2.json");
        screen.SolveLevel();
        Assert.Equal(0, Alpha());
        screen.Tap("ReplayButton");
        screen.Game.Seconds(2);
        Assert.Equal(1, Alpha());

        // Looks the onlooker up again on each call, and counts a missing CanvasGroup as fully
        // visible.
        float Alpha() => screen.World.Find<Onlooker>()!.Object.Get<CanvasGroup>()?.Alpha ?? 1;
    }
}
