/*
 * Runs short lists of actions on small maps and compares the ticks they take and the cell where
 * the hero ends. Each row of Ways gives the map, top row first, the actions and the expected
 * result. The test queues one action at a time and steps through frames until the hero rests, so
 * that a fall counts towards the action that caused it.
 */
using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

/// <summary>How long the hero takes for what it does, and where it ends up. A tick is half a second.</summary>
public class HeroMoveTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// The numbers at the end are ticks, column and row, with row 0 at the bottom. Falling costs
    /// one tick a row: off the ledge, one tick across and three down make 4. Over the block, the
    /// jump takes 2, the move 1 and the fall 1.
    /// </summary>
    public static readonly TheoryData<string, string[], string, int, int, int> Ways = new()
    {
        { "forward", [Air, Air, "H.........", Ground], "move 1 0", 1, 1, 1 },
        { "waiting", [Air, Air, "H.........", Ground], "wait 2", 2, 0, 1 },
        { "up a block", [Air, Air, "H#........", Ground], "jump 1 1", 2, 1, 2 },
        { "up and down again", [Air, Air, "H.........", Ground], "jump 1 1", 3, 1, 1 },
        { "up two blocks", [Air, ".#........", "H#........", Ground], "jump 1 2", 3, 1, 3 },
        { "over a block", [Air, Air, "H#........", Ground], "jump 1 1, move 1 0", 4, 2, 1 },
        { "off a ledge of three rows", ["H.........", "#.........", "#.........", "#........."], "move 1 0", 4, 1, 0 },
        { "an attack", [Air, Air, "H.........", Ground], "attack", 2, 0, 1 },
    };

    [Theory, MemberData(nameof(Ways))]
    public void EachActionTakesItsTicks(string what, string[] rows, string actions, int ticks, int x, int y)
    {
        using var stage = new Stage(rows);
        var hero = stage.Hero;
        stage.Tick();
        // Taken after a first tick, so that the difference holds nothing but the actions.
        var before = stage.Ticks;
        foreach (var action in actions.Split(", "))
        {
            switch (action.Split(' '))
            {
                case ["move", var across, var up]:
                    hero.AddMoveToQueue(hero.Move, int.Parse(across), int.Parse(up));
                    break;
                case ["jump", var across, var up]:
                    hero.AddMoveToQueue(hero.Jump, int.Parse(across), int.Parse(up));
                    break;
                case ["wait", var steps]:
                    hero.AddMoveToQueue(hero.Wait, int.Parse(steps));
                    break;
                case ["attack"]:
                    hero.AddMoveToQueue(hero.Attack);
                    break;
            }
            hero.ExecuteMove();
            // The next action may start only when this one has ended, since it sets out from where
            // the hero has landed.
            while (hero.Animating)
                stage.Frame();
        }
        // The name stands on both sides only to show in the message which case has failed.
        Assert.Equal((what, false, ticks, x, y), (what, hero.Failed, stage.Ticks - before, hero.X, hero.Y));
        TestWorld.Near(stage.Grid.GetCellPosition(x, y), hero.Object.Position);
    }
}
