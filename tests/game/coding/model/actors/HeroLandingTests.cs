/*
 * Puts boxes of several heights and a moving item in the hero's way and checks where it comes to
 * rest and how long that takes. Place gives a cell an object made of the passed components, and
 * BoxOfHeight shapes its collider. Heights are given in cells and positions in units, 54 to a row.
 * The loop test takes ground away instead, and it passes a solution to StartRun before it enters
 * the loop.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>What the hero lands on, and at what height.</summary>
public class HeroLandingTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>The expected height is that of the hero's centre, in cells above its start position.</summary>
    [Theory]
    [InlineData("a full block", 1, "jump 1 1", 1, 2)]
    [InlineData("half a block", 0.5f, "jump 1 1", 0.5f, 3)]
    [InlineData("a thin plate", 0.1f, "jump 1 1", 0.1f, 3)]
    [InlineData("a tall block", 1.5f, "jump 1 2", 1.5f, 4)]
    [InlineData("a thin plate ahead", 0.1f, "wait 1, move 1 0", 0.1f, 2)]
    [InlineData("a thin plate ahead of the first step", 0.1f, "move 1 0", 0.1f, 2)]
    [InlineData("from one half to the next", 0.5f, "jump 1 1, move 1 0", 0.5f, 4)]
    public void AHeroLandsOnTopOfItems(string what, float height, string actions, float expectedHeight, int ticks)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        // The whole way from column 1 on is covered, so that a second step meets the same height
        // as the first.
        for (var x = 1; x < 10; x++)
            Place(stage, x, 1, BoxOfHeight(height), new Collidable());
        stage.Frame();
        // Height and ticks are read after the setup frame, so the results belong to the actions
        // alone.
        var start = stage.Hero.Object.Position.Y;
        var before = stage.Ticks;
        stage.Act(actions);
        Assert.False(stage.Hero.Failed, what);
        Assert.Equal(expectedHeight * 54, stage.Hero.Object.Position.Y - start, 0.01f);
        // On half a block the hero ends 27 units up. The jump goes to row 2 first, and sinking
        // onto the lower top costs a tick more than a full block does.
        Assert.Equal(ticks, stage.Ticks - before);
    }

    [Fact]
    public void OnAMovingItemAHeroLandsAboveItsRestingCell()
    {
        using var stage = new Stage("H.........", "#.........", "#.........", "#.........");
        // The lift is in row 0 but reports row 1 as its resting place, so the hero belongs in row
        // 2. Going by the lift's present position would put it in row 1.
        Place(stage, 1, 0, BoxOfHeight(1), new Lift());
        stage.Act("move 1 0");
        Assert.Equal((1, 2), stage.HeroCell);
        TestWorld.AssertNear(stage.Grid.GetCellPosition(1, 2), stage.Hero.Object.Position);
    }

    /// <summary>A moving item that reports its resting position as one row above its own.</summary>
    sealed class Lift : BaseMoveablePlayStateItem
    {
        protected override Vector3 GetTargetPosition() => Object.Position + new Vector3(0, 54, 0);
    }

    /// <summary>
    /// Normally the hero falls after the move; in a loop and right after one, it falls during the move.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 2)]
    [InlineData(3, 0, 2)]
    [InlineData(3, 5, 1)]
    [InlineData(3, 2, 1)]
    public void FallsInALoopTakeNoExtraTicks(int edge, int loopEnd, int ticks)
    {
        using var stage = new Stage("..........", "..........", "H.........", "##########");
        // With no ground from the edge on, the hero drops from row 1 to row 0 there.
        for (var x = edge; x < 10; x++)
            stage.Grid.GetCell(x, 0).Clear();
        stage.Frame();
        var solution = Enumerable.Repeat("ForwardInstruction", 10).ToArray();
        if (loopEnd > 0)
            solution[loopEnd] = "LoopEndInstruction";
        stage.StartRun(solution);
        if (loopEnd > 0)
            stage.Hero.SaveStartLoopPosition();
        stage.Act($"wait 1, move {edge - 1} 0");
        // With the end in slot 2 and the edge in column 3, the loop is behind the hero, which
        // leaves it before stepping off. With slot 5 it is still inside. Both falls fit into the
        // move's one tick; without a loop, given as 0, the fall adds a second.
        if (loopEnd < edge)
            stage.Hero.ExitLoop();
        var before = stage.Ticks;
        stage.Act("move 1 0");
        Assert.Equal((ticks, (edge, 0)), (stage.Ticks - before, stage.HeroCell));
        TestWorld.AssertNear(stage.Grid.GetCellPosition(edge, 0), stage.Hero.Object.Position);
    }

    /// <summary>
    /// The centre shifts so that the bottom stays at -0.5, the floor of the cell: a height of 0.5
    /// gives a centre of -0.25 and a top at 0, and 1.5 gives 0.25 and a top at 1.
    /// </summary>
    static BoxCollider BoxOfHeight(float height) =>
        new() { Size = new Vector3(1, height, 1), Center = new Vector3(0, (height - 1) / 2, 0) };

    /// <summary>
    /// The parts share one object, so the box is the shape of the Collidable or Lift beside it. The
    /// cell must have Data, because its type is set there.
    /// </summary>
    static void Place(Stage stage, int x, int y, params Component[] parts)
    {
        var template = new SceneObject();
        foreach (var part in parts)
            template.Add(part);
        var cell = stage.Grid.GetCell(x, y);
        cell.Data!.Type = ItemType.Item;
        cell.PlaceObject(template);
    }
}
