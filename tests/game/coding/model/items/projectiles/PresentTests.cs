/*
 * Checks how racks drop presents, how a missed one ends the run or goes into a vacuum, and how
 * tree fruits and collectables disappear. Make builds a stage from text rows, the top row first,
 * so that row 3 is the top and row 0 the ground. A test looks up the dropper or the active
 * presents, advances the stage by frames, ticks or hero moves, and compares the state reached.
 * Calling StartRun again on the same stage shows whether anything is left over from the run
 * before.
 */
using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using ItemMap = System.Collections.Generic.Dictionary<char, Zorvane.Tests.Stage.Item>;

namespace Zorvane.Tests;

/// <summary>Falling presents, and the vacuum that takes the missed ones.</summary>
public class PresentTests
{
    /// <param name="before">The tick in which the first present is dropped.</param>
    /// <param name="between">Ticks skipped between two drops.</param>
    /// <param name="rows">The map: 'p' is a rack of three presents, 'o' a rack of one, 'v' a vacuum.</param>
    static Stage Make(int before, int between, params string[] rows)
    {
        // Both kinds of rack share these settings. A first value of 3 drops a present as the third
        // tick begins, and 0 drops one as soon as the run starts.
        GridCellVariable[] pace = [new("TicksBeforeStarting", before), new("TicksBetweenDrops", between)];
        return new Stage(
            new ItemMap
            {
                ['p'] = new("shared", "PresentDropper", pace),
                ['o'] = new("shared", "PresentDropper1", pace),
                ['v'] = new("shared", "Vacuum"),
            },
            "Rennic",
            rows
        );
    }

    static List<CollectablePresent> Presents(Stage stage) => stage.World.FindAll<CollectablePresent>();

    /// <summary>
    /// Both runs must give the same strings. With a start at 3 and one tick skipped, presents drop
    /// in ticks 3, 5 and 7, the hanging ones count down 3 3 2 2 1 1 0 0, and the rack announces
    /// each drop a tick ahead.
    /// </summary>
    [Fact]
    public void PresentsFallOneAfterTheOtherAndHangAgainAfterTheRun()
    {
        using var stage = Make(3, 1, "....p.....", "..........", "..........", "########.#");
        var dropper = stage.At<ItemDropper>(4, 3);
        for (var run = 0; run < 2; run++)
        {
            var (drops, hanging, announced) = ("", "", "");
            for (var tick = 1; tick <= 8; tick++)
            {
                // A present counts as dropped in the tick that begins with it exactly at the rack,
                // so this is read before the first frame can move it.
                if (Presents(stage).Exists(present => present.Object.Position == dropper.Object.Position))
                    drops += $"{tick} ";
                hanging += dropper.ItemsToDisableWhenDropping.Count(static parcel => parcel.Active);
                stage.Frame();
                // The state is read after the tick's first frame; the 29 frames below complete a
                // tick of 30.
                if (dropper.Object.Require<Animator>().State == "Ready")
                    announced += $"{tick} ";
                for (var frame = 1; frame < 30; frame++)
                    stage.Frame();
            }
            Assert.Equal(("3 5 7 ", "33221100", "2 4 6 "), (drops, hanging, announced));
            // Ending the run has to remove the presents at once and give the camera target back to
            // the rack.
            dropper.SetInActive();
            Assert.Empty(Presents(stage));
            Assert.Equal(dropper.Object, dropper.CameraFollowTarget!.Parent);
            stage.StartRun();
        }
    }

    /// <summary>
    /// A present falls one cell per tick. From row 3 it is in row 1 after two ticks and meets the
    /// ground in the third; a block in row 1 or a start in row 2 saves a tick. An expected 0 means
    /// no failure within the five ticks.
    /// </summary>
    [Theory]
    // An uncaught present is missed when it lands or reaches the bottom row.
    [InlineData("....o.....", "..........", "..........", "##########", 3)]
    [InlineData("....o.....", "..........", "....#.....", "##########", 2)]
    [InlineData("....o.....", "..........", "..........", "####.#####", 3)]
    [InlineData("..........", "....o.....", "..........", "####.#####", 2)]
    // A present dropped in the bottom row stays there.
    [InlineData("..........", "..........", "..........", "####o#####", 0)]
    public void ALostPresentFailsTheRun(string top, string high, string low, string ground, int ticks)
    {
        using var stage = Make(0, 0, top, high, low, ground);
        var dropper = stage.Grid.GetAllItemsOfType<ItemDropper>()[0];
        var present = Assert.Single(Presents(stage));
        var failed = 0;
        for (var tick = 1; tick <= 5; tick++)
        {
            stage.Tick();
            // Keeps the first tick that reports a failure.
            if (failed == 0 && dropper.HasFailedDuringLoop())
                failed = tick;
        }
        Assert.Equal((ticks, ticks > 0), (failed, present.Disabled()));
        Assert.Equal(present.Object, dropper.CameraFollowTarget!.Parent);
        stage.StartRun();
        Assert.False(dropper.HasFailedDuringLoop());
    }

    [Fact]
    public void ASlowPresentIsNotLostBeforeItLands()
    {
        using var stage = Make(0, 0, "....o.....", "..........", "..........", "####.#####");
        stage.At<ItemDropper>(4, 3).FireSpeed = 0.8f;
        // The stage made its first drop before the speed was changed, so a new run is needed to
        // test the slow one.
        stage.StartRun();
        var present = Assert.Single(Presents(stage));
        // Stepping by single frames stops at the very frame of the failure, when the present must
        // already be in cell (4, 0).
        while (!stage.At<ItemDropper>(4, 3).HasFailedDuringLoop())
            stage.Frame();
        TestWorld.AssertNear(stage.Grid.GetCellPosition(4, 0), present.Object.Position);
    }

    /// <summary>
    /// One number serves as the rack's column, the ticks before the drop and the moves the hero
    /// needs from column 0. With 4, the lamps read 4, 3, 2, 1 before the moves and 0 after the
    /// last.
    /// </summary>
    [Theory]
    [InlineData("....o.....", 4)]
    [InlineData("......o...", 6)]
    public void TheLampsOnARackCountTheStepsToItsPresent(string top, int steps)
    {
        using var stage = Make(steps, 0, top, "..........", "H.........", "##########");
        var dropper = stage.At<ItemDropper>(steps, 3);
        int Lit() => dropper.Object.Require("rack").Children.Count(part => part is { Name: "light", Active: true });

        for (var left = steps; left > 0; left--)
        {
            Assert.Equal(left, Lit());
            stage.Do(nameof(ForwardInstruction));
        }
        Assert.Equal(0, Lit());
        // The hero now stands under the rack, so the present is caught within these ticks.
        stage.Tick(3);
        Assert.False(dropper.HasFailedDuringLoop());
        stage.StartRun();
        Assert.Equal(steps, Lit());
    }

    /// <summary>
    /// The present is in row 1 after two ticks. The hero waits for one and moves in the other, so
    /// from column 3 it arrives in time, while from column 2 it only gets to column 3.
    /// </summary>
    [Theory]
    // The hero catches the present only if it is under it in time.
    [InlineData("....H.....", true)]
    [InlineData("...H......", true)]
    [InlineData("..H.......", false)]
    public void TheHeroCatchesAPresentOnItsLastMove(string low, bool caught)
    {
        using var stage = Make(0, 0, "....o.....", "..........", low, "##########");
        var dropper = stage.At<ItemDropper>(4, 3);
        var present = Assert.Single(Presents(stage));
        if (low[4] != 'H')
        {
            stage.Tick();
            stage.Do(InstructionManifest.ForwardInstruction);
        }
        // These ticks outlast the fall, so the present is gone either way; a miss fails the
        // dropper, not the hero.
        stage.Tick(4);
        Assert.Equal(!caught, dropper.HasFailedDuringLoop());
        Assert.True(present.Disabled());
        Assert.False(stage.Hero.Failed);
    }

    [Fact]
    public void AGhostNeedNotCatchAnything()
    {
        using var stage = Make(0, 0, "....o.....", "..........", "....H.....", "##########");
        stage.Hero.CreateGhost(onlyGhost: true);
        var present = Assert.Single(Presents(stage));
        stage.Tick(5);
        Assert.True(present.Disabled());
        Assert.False(stage.At<ItemDropper>(4, 3).HasFailedDuringLoop());
    }

    /// <summary>
    /// The sign of the turn gives the side: a vacuum to the right of the rack turns the present
    /// towards 90 degrees, one to the left towards -90.
    /// </summary>
    [Theory]
    [InlineData(".......v..", 90)]
    [InlineData(".v........", -90)]
    public void TheVacuumTakesAMissedPresent(string low, float turn)
    {
        using var stage = Make(0, 0, "....o.....", "..........", low, "##########");
        var present = Assert.Single(Presents(stage));
        var vacuum = stage.Grid.GetAllItemsOfType<Vacuum>()[0];
        var dropper = stage.At<ItemDropper>(4, 3);
        var animator = vacuum.Object.Require<Animator>();
        // The frames below are counted from the failure: the gulp shows after 10, the approach is
        // measured after 17, and the present is gone after 20.
        while (!dropper.HasFailedDuringLoop())
            stage.Frame();
        var position = present.Object.Position;
        stage.Game.Frames(10);
        Assert.Equal("Gulp", animator.State);
        stage.Game.Frames(7);
        Assert.True(
            Vector3.Distance(vacuum.Object.Position, present.Object.Position)
                < Vector3.Distance(vacuum.Object.Position, position) - 40
        );
        // Dividing by the expected turn checks size and direction together: -81 / -90 is 0.9 and
        // passes, while 81 / -90 is negative and fails.
        Assert.InRange(present.Object.LocalAngleZ / turn, 0.8f, 1);
        stage.Game.Frames(3);
        Assert.True(present.Disabled());
    }

    [Fact]
    public void PresentsAreDestroyedWithTheirSection()
    {
        using var stage = Make(0, 1, "....p.....", "..........", "..........", "##########");
        stage.Tick(2);
        Assert.NotEmpty(Presents(stage));
        // The removal is checked a frame later and includes inactive presents, as a disabled one
        // would otherwise go unnoticed.
        stage.Grid.Clear();
        stage.Game.Frames(1);
        Assert.Empty(stage.World.FindAll<Bullet>(includeInactive: true));
    }

    /// <summary>
    /// The tree is built by hand outside the grid's map, so the test ticks it itself. The second
    /// round shows that a swallowed fruit can fall again; the count then ends at 2 with a vacuum
    /// and 0 without.
    /// </summary>
    [Theory]
    [InlineData("v.........", 1)]
    [InlineData("..........", 0)]
    public void FruitsEndInTheVacuumAndGrowAgain(string low, int gulps)
    {
        using var stage = Make(0, 0, "..........", "..........", low, "##########");
        var fruit = new TreeBullet();
        var tree = new Fireable
        {
            ObjectToFire = fruit,
            PauseFiringAfterTicks = 2,
            ResumeFiringAfterTicks = 4,
        };
        var swallowed = 0;
        // The pattern matches only a list of exactly one vacuum, so the counter stays at 0 in the
        // case without one.
        if (stage.Grid.GetAllItemsOfType<Vacuum>() is [var vacuum])
            vacuum.VacuumUpVFX = Count(() => swallowed++);
        stage.World.Add(
            new SceneObject("tree", stage.Grid.GetCellPosition(4, 2), scale: 54)
            {
                tree,
                new SceneObject("fruit")
                {
                    new BoxCollider { Size = new Vector3(0.4f) },
                    fruit,
                },
            }
        );
        tree.SetGridManager(stage.Grid, stage.Hero);
        tree.SetActive();
        for (var time = 1; time <= 2; time++)
        {
            tree.Tick();
            tree.Tick();
            var fallen = Assert.Single(stage.World.FindAll<TreeBullet>());
            stage.Game.Seconds(0.5);
            // 54 is the tree's own scale. The fallen fruit must have it too, with no shrinking or
            // turning left from an earlier round.
            Assert.Equal((new Vector3(54), 0), (fallen.Object.WorldScale, fallen.Object.LocalAngleZ));
            // The next move hits the ground, and the run ends while the fruit is flying into the vacuum.
            tree.Tick();
            stage.Game.Seconds(0.4);
            tree.Reset();
            stage.Game.Seconds(0.5);
            Assert.Equal((true, time * gulps), (fallen.Disabled(), swallowed));
        }
    }

    /// <summary>Creates an effect that only invokes a callback when it is played.</summary>
    static BaseVFX Count(Action played) => new CountedVFX { Played = { played } };

    /// <summary>
    /// Both ways of playing raise the signal at once and ignore the delay, so a test can count the
    /// calls.
    /// </summary>
    sealed class CountedVFX : BaseVFX
    {
        /// <summary>
        /// Needs no setter, because the initializer in Count adds its callback to this existing
        /// signal.
        /// </summary>
        public Signal Played { get; } = new();

        public override void Play() => Played.Raise();

        public override void Play(float delay) => Played.Raise();

        public override void Stop() { }
    }

    /// <summary>
    /// One coin falls onto the hero in column 4, the other past it in column 6. Both end disabled,
    /// but only the first raises BulletResetFailed, which therefore serves as the catch counter.
    /// </summary>
    [Fact]
    public void ACollectableFadesAwayWhetherItIsCaughtOrNot()
    {
        using var stage = Make(0, 0, "..........", "..........", "....H.....", "##########");
        foreach (var collumn in (ReadOnlySpan<int>)[4, 6])
        {
            var coin = new Collectable
            {
                GridManager = stage.Grid,
                MoveY = 1,
                Speed = 0.5f,
            };
            stage.World.Add(
                new SceneObject("coin", stage.Grid.GetCellPosition(collumn, 2), scale: 54)
                {
                    new BoxCollider { Size = new Vector3(0.4f) },
                    coin,
                }
            );
            var caught = 0;
            coin.BulletResetFailed.Add(() => caught++);
            coin.Enable();
            for (var tick = 0; tick < 2; tick++)
            {
                coin.Tick();
                stage.Game.Seconds(0.5);
            }
            Assert.Equal((collumn == 4 ? 1 : 0, true), (caught, coin.Disabled()));
        }
        Assert.False(stage.Hero.Failed);
    }

    [Fact]
    public void TheVacuumHumsOnceWhileTheLevelIsPlayed()
    {
        using var stage = Make(0, 0, "..........", "..........", ".v........", "##########");
        var vacuum = stage.At<Vacuum>(1, 1);
        vacuum.VacuumIdleSFX = "marimba";
        stage.Grid.CurrentAssetBundle = "showcase";
        var channel = Services.Sound.SFXChannel;
        // Two starts without a stop in between must leave one voice playing, not two.
        for (var run = 0; run < 2; run++)
        {
            stage.StartRun();
            stage.Game.Seconds(0.2);
        }
        Assert.Equal(1, Humming());
        vacuum.SetInActive();
        Assert.Equal(0, Humming());
        // Stopping right after a start must also lead to silence; the wait would reveal a hum that
        // begins late.
        stage.StartRun();
        vacuum.SetInActive();
        stage.Game.Seconds(0.2);
        Assert.Equal(0, Humming());

        int Humming() => channel.Object.GetAllInChildren<AudioSource>().Count(static source => source.Voice.IsPlaying);
    }

    [Fact]
    public void ProjectilesDontAllocateBetweenTicks()
    {
        using var stage = Make(0, 1, "....p.....", "..........", "..........", "##########");
        // A present has to be out first, or measuring zero allocations would prove nothing. The
        // four frames measured are fewer than the 30 of a tick.
        stage.Tick(2);
        Assert.NotEmpty(Presents(stage));
        Assert.Equal(0, Allocations.Measure(() => stage.Game.Frames(4)));
    }
}
