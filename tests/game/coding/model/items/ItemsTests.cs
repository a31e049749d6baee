/*
 * Runs small maps drawn as rows of characters and checks how tanks, zappers, markers and scenery
 * respond. A test builds a stage or a bare game world, acts through an instruction or a direct
 * call on an item, and advances game time by frames or seconds where an effect or animation has to
 * play out before the result is read. Rows are listed from top to bottom while cells count y from
 * the bottom, so the last of four rows is y = 0. Tests that use PlayedLevel run a whole program
 * and wait for a named end state instead.
 */
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Tanks, zappers and markers, and the behaviour that all items share.</summary>
public class ItemsTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// Letters that these maps can use besides the stage's own, such as H and #. The marker carries
    /// a cell variable, which is the instruction that the hero must end up with.
    /// </summary>
    static readonly Dictionary<char, Stage.Item> _items = new()
    {
        ['z'] = new("shared", "Zapper"),
        ['t'] = new("shared", "Tank2"),
        ['x'] = new("shared", "Mixer2"),
        ['!'] = new("shared", "Marker", new GridCellVariable("InstructionRequired", "JumpInstruction")),
    };

    static Stage Stage(params string[] rows) => new(_items, "Rennic", rows);

    /// <summary>
    /// Each case gives the fills added to a two-fill item, its resulting level, and whether it has failed.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 1, true)]
    [InlineData(2, 2, false)]
    [InlineData(3, 0, true)]
    [InlineData(4, 1, true)]
    [InlineData(5, 2, false)]
    public void TanksAndMixersMustBeExactlyFull(int fills, int level, bool failed)
    {
        // The level runs 0, 1, 2 and then back to 0, so four fills leave it at 1. Being empty
        // counts as a failure only after an overfill: no fills pass, three fail.
        using var stage = Stage(Air, ".t.x......", Air, Ground);
        var (tank, mixer) = (stage.At<Fillable>(1, 2), stage.At<FillableFromInstruction>(3, 2));
        for (var fill = 0; fill < fills; fill++)
        {
            tank.Fill();
            mixer.Execute();
            stage.Game.Frames(2);
            // The third fill, index 2, is the one that overflows, so it shows the overfill effect
            // in place of the normal one. The 0.6 s that follow let an effect end before the next
            // fill is checked.
            Assert.Equal((fill != 2, fill == 2), (mixer.FillFX[0].Object.Active, mixer.OverfillFX!.Object.Active));
            stage.Game.Seconds(0.6);
        }
        Check(tank, tank.ObjectsToEnable, tank.MaterialToAnimate!);
        Check(mixer, mixer.ObjectsToEnable, mixer.MaterialToAnimate!);

        void Check(PlayStateItem item, List<SceneObject> lights, Material material)
        {
            Assert.Equal((failed, false), (item.HasFailed(), item.HasFailedDuringLoop()));
            // One light is on for each fill, and a fill is worth half of the material's amount:
            // level 1 gives one light and 0.5.
            Assert.Equal((level, level / 2f), (lights.Count(light => light.Active), material.GetFloat("_FillAmount")));
            // Deactivation both empties the item and clears its failure, so nothing carries over
            // into a later run.
            item.SetInActive();
            Assert.False(item.HasFailed());
            Assert.Equal((0, 0), (lights.Count(light => light.Active), material.GetFloat("_FillAmount")));
        }
    }

    /// <summary>A run fails only if a loop ends while the tank isn't full.</summary>
    [Theory]
    [InlineData("LoopStart Zapping LoopEnd2", "GameCelebrate")]
    [InlineData("LoopStart Zapping LoopEnd3", "Rewinding")]
    [InlineData("LoopStart Zapping LoopEnd4", "Rewinding")]
    [InlineData("LoopStart Zapping LoopEnd5", "GameCelebrate")]
    [InlineData("Forward Zapping", "GameCelebrate")]
    public void ALoopEndsWithAFullTank(string program, string end)
    {
        // PlayedLevel resolves the map's letters itself; _items has no k. Two zaps fill the tank
        // and a third overfills it back to empty, so loops of two and five succeed while three and
        // four rewind. The last case has no loop end to check the tank, so a single zap still lets
        // the run finish.
        using var level = new PlayedLevel(
            Difficulty.Hard,
            new Section("Forward Forward Forward", ".z........", ".k........", "H........E", Ground)
        );
        level.Play(program);
        level.Until(end);
    }

    [Fact]
    public void AZapFillsTheTankBelow()
    {
        // The hero zaps from x = 0 and again from x = 1. Two of the three tanks get one of their
        // two fills, which reads as 0.5, and the other stays empty.
        using var stage = Stage("z.zz......", "t.tt......", "H.........", Ground);
        stage.Do("ZappingInstruction");
        stage.Do("ForwardInstruction");
        stage.Do("ZappingInstruction");
        // Copies of one template each have their own fill level.
        var levels = stage.Grid.GetAllItemsOfType<Fillable>().Select(Level);
        Assert.Equal([0.5f, 0.5f, 0], levels);

        static float Level(Fillable tank) => tank.MaterialToAnimate!.GetFloat("_FillAmount");
    }

    [Fact]
    public void AMarkerSetsTheRequiredInstruction()
    {
        using var stage = Stage(Air, Air, "H!........", Ground);
        // The marker's child stays inactive in play; the requirement reaches the hero through the
        // cell he steps into.
        Assert.False(stage.At<RequireInstructionOnEnter>(1, 1).Object.Require("Object").Active);
        stage.Do("ForwardInstruction");
        Assert.Equal("JumpInstruction", stage.Hero.InstructionRequired);
    }

    /// <summary>Records the calls that it receives.</summary>
    sealed class RecordingItem : ExecutableItem
    {
        public readonly List<string> Calls = [];

        public override void Reset() => Calls.Add("reset");

        public override void UpdateLoop() => Calls.Add("frame");
    }

    [Fact]
    public void ItemsUpdateOnlyWhileActive()
    {
        using var game = new GameWorld();
        var item = new RecordingItem();
        World.Current.Add(new SceneObject { item });
        game.Seconds(1);
        Assert.Empty(item.Calls);
        // Activation resets the item before its first frame, so the reset must head the list.
        item.SetActive();
        game.Seconds(0.2);
        Assert.Equal("reset", item.Calls[0]);
        Assert.Equal("frame", item.Calls[^1]);
        item.SetInActive();
        // Cleared after the deactivation, so that only calls made to an inactive item would count.
        item.Calls.Clear();
        game.Seconds(1);
        Assert.Empty(item.Calls);
        Assert.NotNull(item.CameraFollowTarget);
    }

    [Fact]
    public void ResetRestoresABlocksParts()
    {
        using var game = new GameWorld();
        var (block, part) = (new Collidable(), new SceneObject("part", at: new(1, 2, 3), angle: 30));
        World.Current.Add(new SceneObject { block, part });
        // Created after the block joined the world, so Reset leaves it at (5, 5, 5), while the
        // part that was there from the start returns to (1, 2, 3) and 30 degrees.
        var late = World.Current.Create("late", part);
        (part.LocalPosition, part.LocalAngleZ, late.LocalPosition) = (default, 0, new(5, 5, 5));
        block.Reset();
        Assert.Equal((new(1, 2, 3), 30), (part.LocalPosition, MathF.Round(part.LocalAngleZ)));
        Assert.Equal(new(5, 5, 5), late.LocalPosition);
    }

    /// <summary>Random rotation uses the configured axis and snaps to 90 degrees only when asked to.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void ItemsCanBeRotatedAtRandom(bool snaps, bool topDown)
    {
        using var game = new GameWorld();
        var angles = new HashSet<float>();
        for (var i = 0; i < 20; i++)
        {
            var picture = new SceneObject("picture", angle: 0);
            World.Current.Add(
                new SceneObject
                {
                    new GameItem
                    {
                        RandomlyRotate = true,
                        SnapRotationsTo90Degrees = snaps,
                        RotateTopDown = topDown,
                    },
                    picture,
                }
            );
            // The item turns its picture while it is being added, so no frames have to pass. The
            // axis that isn't configured must stay at 0: Y when top-down, Z otherwise.
            Assert.Equal(0, topDown ? picture.LocalAngles.Y : picture.LocalAngles.Z);
            angles.Add(topDown ? picture.LocalAngles.Z : picture.LocalAngles.Y);
        }
        Assert.Equal(snaps, angles.All(angle => angle % 90 == 0));
        // For snapped items this takes at least four different quarter turns among the 20 items.
        Assert.True(angles.Count > 3);
    }

    /// <summary>
    /// Builds an animator that begins in "rest" and enters a named state from any other when the
    /// trigger of the same name is set, so a test can read State to see which trigger took effect.
    /// </summary>
    static Animator Animator(params string[] states) =>
        new()
        {
            Graph = new AnimationGraph([
                new AnimationState("rest"),
                .. states.Select(state => new AnimationState(state)),
            ])
            {
                AnyStateTransitions = [.. states.Select(state => new AnimationTransition(state, When: state))],
            },
            Clips = [],
        };

    [Fact]
    public void BrokenPartsWithAnAnimatorAreTriggeredInsteadOfHidden()
    {
        using var game = new GameWorld();
        var (animator, block) = (Animator("Destroy", "Idle", "Wobble"), new Destructable());
        block.IdleAnimationToPlayRandomly = "Wobble";
        World.Current.Add(
            new SceneObject
            {
                new BoxCollider(),
                block,
                new SceneObject("crate") { animator },
            }
        );
        block.Reset();
        game.Seconds(1);
        Assert.Equal("Idle", animator.State);
        game.Seconds(5);
        Assert.Equal("Wobble", animator.State);
        block.Destroy();
        // Ten seconds is longer than the wobble took to turn up, so this also shows that a broken
        // block plays no further idle animation.
        game.Seconds(10);
        Assert.Equal((true, "Destroy"), (animator.Object.Active, animator.State));
    }

    [Fact]
    public void AZapTriggersZappableScenery()
    {
        using var stage = Stage("z.........", Air, Air, Ground);
        var animator = Animator("Flicker");
        // The scenery is added to the world without a grid cell, so the zap has to find it by
        // other means than its place on the map.
        stage.World.Add(
            new SceneObject
            {
                animator,
                new ZappableBackgroundItem { AnimationTriggerToPlay = "Flicker" },
            }
        );
        stage.Game.Frames(2);
        Assert.Equal("rest", animator.State);
        stage.At<Zapper>(0, 3).Execute();
        stage.Game.Frames(2);
        Assert.Equal("Flicker", animator.State);
    }
}
