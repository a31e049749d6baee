/*
 * Moves the hero through things that react to touch and checks what is counted, set or stopped.
 * Stars, emblems and the egg are drawn in the level, while the marker and the bullet are scene
 * objects with a trigger collider, added to the world at a cell's position. Contact counts on the
 * way and not just where a move ends, so the egg test looks at the hero between ticks. StartRun
 * begins another run in the same stage and clears part of the hero's state.
 */
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Contacts of the hero with collectables, markers and bullets.</summary>
public class HeroContactTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// The single move of four cells crosses the star in column 2 and the emblem in column 3, and
    /// ends beyond both.
    /// </summary>
    [Fact]
    public void AHeroCollectsTreasuresButAGhostDoesnt()
    {
        using var stage = new Stage(Air, Air, "H.*@......", Ground);
        var hero = stage.Hero;
        stage.Grid.PlaceEmblems(hero.Character);
        hero.CreateGhost(onlyGhost: false);
        stage.Act("move 4 0");
        Assert.Equal((0, 0), (hero.StarsCollected, hero.EmblemsCollected));

        hero.RemoveGhost();
        stage.StartRun();
        stage.Act("move 4 0");
        Assert.Equal((1, 1), (hero.StarsCollected, hero.EmblemsCollected));
        // A reset clears only the star count.
        stage.StartRun();
        Assert.Equal((0, 1), (hero.StarsCollected, hero.EmblemsCollected));
    }

    /// <summary>Touching an egg always adds four ticks; a cell with the egg subtype adds two more.</summary>
    [Theory]
    [InlineData(ItemType.None, 5)]
    [InlineData(ItemType.EasterEgg, 7)]
    public void AnEggIsCelebratedInTheMiddleOfTheMove(ItemType subType, int ticks)
    {
        using var stage = new Stage(Air, Air, "HK........", Ground);
        var hero = stage.Hero;
        stage.Grid.GetCell(1, 1).Data!.SubType = subType;
        var collected = 0;
        hero.OnCollectEasterEgg.Add(_ => collected++);
        stage.Start("move 1 0");
        stage.Tick();
        // The hero halts partway through the move. The exact comparison three ticks later shows
        // that it doesn't drift, and after the pause it still has to reach its cell.
        var held = hero.Object.Position;
        Assert.True(hero.CameraZoomIn);
        Assert.Equal("cheer", hero.Object.GetInChildren<Animator>()!.State);
        stage.Tick(3);
        Assert.Equal(held, hero.Object.Position);
        while (hero.Animating)
            stage.Frame();
        // The egg counts once, even if the cell's subtype marks it as well.
        Assert.Equal((ticks, 1, 1), (stage.Ticks, collected, hero.EasterEggsCollected));
        TestWorld.AssertNear(stage.Grid.GetCellPosition(1, 1), hero.Object.Position);
    }

    [Fact]
    public void AMarkerSetsTheRequiredInstruction()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        // The box is one cell wide, so a hero standing in column 1 doesn't touch it yet.
        stage.World.Add(
            new SceneObject(at: stage.Grid.GetCellPosition(2, 1), scale: 54)
            {
                new BoxCollider { IsTrigger = true },
                new RequireInstructionOnEnter { InstructionRequired = "JumpInstruction" },
            }
        );
        stage.Act("move 1 0");
        Assert.Equal("", stage.Hero.InstructionRequired);
        stage.Act("move 1 0");
        Assert.Equal("JumpInstruction", stage.Hero.InstructionRequired);
    }

    [Fact]
    public void ABulletFailsTheHeroAndBouncesItBack()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        stage.World.Add(
            new SceneObject(at: stage.Grid.GetCellPosition(2, 1), scale: 20)
            {
                new BoxCollider { IsTrigger = true },
                new Bullet(),
            }
        );
        stage.Act("move 1 0, move 1 0");
        Assert.True(hero.Failed);
        // The cell is at once the one where the second move began, while the hero's object gets
        // two ticks to return there.
        Assert.Equal((1, 1), stage.HeroCell);
        stage.Tick(2);
        TestWorld.AssertNear(stage.Grid.GetCellPosition(1, 1), hero.Object.Position);
        // The hero stays stopped until the next run.
        Assert.False(hero.Animating);
        stage.StartRun();
        stage.Act("wait 1");
        Assert.False(hero.Failed);
    }
}
