/*
 * Checks when shooters fire, which way they face, what their lamps and trail show, and how seeds
 * fly, hit and are reused. Shooter describes an item whose MoveX counts to the left and MoveY
 * downwards, and Stage places it on a map of text rows, row 3 first. Tests advance the stage and
 * read the active seeds through Seeds, which Shots turns into tick numbers. The first tick of a
 * run passes without a shot, so several tests wait one tick before they look for a seed.
 */
using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using ItemMap = System.Collections.Generic.Dictionary<char, Zorvane.Tests.Stage.Item>;

namespace Zorvane.Tests;

/// <summary>Shooters and their seeds.</summary>
public class ShooterTests
{
    /// <summary>
    /// Extra values come after MoveX and MoveY, so a caller can name one of these again; the lamp
    /// test with MoveY -1 relies on the later value.
    /// </summary>
    static Stage.Item Shooter(int left, int down, params GridCellVariable[] values) =>
        new("shared", "Shooter", [new("MoveX", left), new("MoveY", down), .. values]);

    /// <summary>Returns the active bullets.</summary>
    static Bullet[] Seeds(Stage stage) => [.. stage.World.FindAll<Bullet>()];

    /// <summary>
    /// A rate of 0.5 fires in each tick from 2 on, 1 in every second, 2 in every third and 0 in
    /// none. A pause of 2 with a resume of 3 gives two ticks of firing and three of rest: shots may
    /// come in 1 and 2, 6 and 7, 11 and 12. With a resume of 0 firing does not return.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, 0, "2 3 4 5 6 7 8 9 10 11 12")]
    [InlineData(1, 0, 0, "2 4 6 8 10 12")]
    [InlineData(2, 0, 0, "2 5 8 11")]
    [InlineData(0, 0, 0, "")]
    [InlineData(0.5, 2, 3, "2 6 7 11 12")]
    [InlineData(0.5, 2, 0, "2")]
    public void AShooterFiresAtItsConfiguredRate(double rate, int pause, int resume, string ticks)
    {
        var shooter = Shooter(
            1,
            0,
            new("FireRate", rate),
            new("PauseFiringAfterTicks", pause),
            new("ResumeFiringAfterTicks", resume)
        );
        // A second shooter from the same template keeps its own rate.
        var other = Shooter(1, 0, new GridCellVariable("FireRate", 2.0));
        using var stage = new Stage(
            new ItemMap { ['s'] = shooter, ['o'] = other },
            "Rennic",
            ".........o",
            "..........",
            ".........s",
            "##########"
        );
        // The first run is cut short, as when the player stops it; the second must start afresh.
        foreach (var run in (ReadOnlySpan<int>)[5, 12])
        {
            stage.StartRun();
            // Read before the first tick as well, so that a shot in tick 1 would show up.
            var (own, others) = (Shots(stage, 1), Shots(stage, 3));
            for (var tick = 2; tick <= run; tick++)
            {
                stage.Tick();
                own += Shots(stage, 1);
                others += Shots(stage, 3);
            }
            // The run of 5 ticks is not compared; it only leaves a half-finished firing cycle
            // behind for the next one.
            if (run < 12)
                continue;
            Assert.Equal(ticks, own.TrimEnd());
            Assert.Equal("2 5 8 11", others.TrimEnd());
        }
    }

    /// <summary>
    /// Counted from 0, the first seed is fired as tick 1 begins, reaches row 2 at its end and row 1
    /// at the end of tick 2. The lamps must be dark in just these arrival ticks: 2, 5, 8 and 11.
    /// </summary>
    [Fact]
    public void ItsLampsAreOutWhileASeedComesDownToTheHeroesRow()
    {
        var shooter = Shooter(0, 1, new GridCellVariable("FireRate", 2.0));
        using var stage = new Stage(
            new ItemMap { ['s'] = shooter },
            "Rennic",
            "....s.....",
            "..........",
            "H.........",
            "##########"
        );
        var lamps = stage.At<CountdownLamps>(4, 3);
        var target = stage.Grid.GetCellPosition(4, 1);
        var (dark, hits) = (new List<int>(), new List<int>());
        for (var tick = 0; tick < 12; tick++)
        {
            if (!lamps.Lights.Exists(static light => light.Active))
                dark.Add(tick);
            // The seed is looked for one frame before the tick ends, when it is almost at the
            // target; hence the tolerance of 5.
            for (var frame = 0; frame < 29; frame++)
                stage.Frame();
            if (Seeds(stage).Any(seed => Vector3.Distance(seed.Object.Position, target) < 5))
                hits.Add(tick);
            stage.Frame();
        }
        Assert.Equal([2, 5, 8, 11], hits);
        Assert.Equal(hits, dark);
    }

    /// <summary>
    /// Each case breaks one condition: a rate above 0, firing without a pause, or a shot downwards.
    /// The lamps themselves must then be inactive, not just their lights.
    /// </summary>
    [Theory]
    [InlineData("FireRate", 0)]
    [InlineData("FireRate", -1)]
    [InlineData("FireRate", -3.5)]
    [InlineData("PauseFiringAfterTicks", 2)]
    [InlineData("MoveY", -1)]
    public void AShooterWithoutARegularShotDownwardsHasNoLamps(string name, double value)
    {
        var shooter = Shooter(0, 1, new GridCellVariable(name, value));
        using var stage = new Stage(
            new ItemMap { ['s'] = shooter },
            "Rennic",
            "....s.....",
            "..........",
            "H.........",
            "##########"
        );
        stage.Tick();
        Assert.DoesNotContain(stage.At<CountdownLamps>(4, 3).Lamps, static lamp => lamp.Active);
    }

    /// <summary>Returns the tick number if the shooter at the end of the row has just fired, otherwise "".</summary>
    static string Shots(Stage stage, int row) =>
        Seeds(stage).Any(seed => seed.Object.Position == stage.Grid.GetCellPosition(9, row))
            ? $"{stage.Ticks + 1} "
            : "";

    /// <summary>
    /// The digits are column and row. From (4, 3) downwards the trail covers 42 and 41 and ends
    /// above the ground; a block in (4, 1) leaves only 42.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "....s.....", "..........", "H.........", "##########", "42 41")]
    [InlineData(0, 1, "....s.....", "..........", "H...#.....", "##########", "42")]
    [InlineData(1, 0, "..........", "..........", "H..#...s..", "##########", "61 51 41")]
    public void TheTrailShowsTheLineOfFire(int left, int down, string a, string b, string c, string d, string cells)
    {
        using var stage = new Stage(new ItemMap { ['s'] = Shooter(left, down) }, "Rennic", a, b, c, d);
        var trail = stage.Grid.GetAllItemsOfType<SeedTrail>()[0].Object.Require("trail");
        // Several trail seeds can lie in one cell, so repeats are dropped; what remains is
        // compared in the order of the children, outwards from the shooter.
        var shown = trail.Children.Select(seed => stage.Grid.GetCellForPosition(seed.Position)!).Distinct();
        Assert.Equal(cells, string.Join(" ", shown.Select(static cell => $"{cell.X}{cell.Y}")));
    }

    /// <summary>
    /// To the left the seed is seen in columns 3, 2 and 1 but not in edge column 0. With MoveX 2 it
    /// is seen in column 2, and its next cell is already the edge. The pause after two ticks leaves
    /// a single seed to follow.
    /// </summary>
    [Theory]
    // The cell of a seed fired from (4, 2) at each tick. It disappears as soon as it reaches the edge.
    [InlineData(1, 0, "32 22 12")]
    [InlineData(-1, 0, "52 62 72 82")]
    [InlineData(0, 1, "41")]
    [InlineData(0, -1, "")]
    [InlineData(1, 1, "31")]
    [InlineData(2, 0, "22")]
    public void SeedsFlyInTheirDirectionUntilTheGroundOrTheEdge(int left, int down, string way)
    {
        using var stage = new Stage(
            new ItemMap { ['s'] = Shooter(left, down, new GridCellVariable("PauseFiringAfterTicks", 2)) },
            "Rennic",
            "..........",
            "....s.....",
            "..........",
            "##########"
        );
        stage.Tick();
        var seed = Assert.Single(Seeds(stage));
        var cells = "";
        for (var tick = 0; tick < 8; tick++)
        {
            stage.Tick();
            if (!seed.Disabled() && stage.Grid.GetCellForPosition(seed.Object.Position) is { } cell)
                cells += $"{cell.X}{cell.Y} ";
        }
        Assert.Equal(way, cells.TrimEnd());
    }

    /// <summary>
    /// The expected vector is (-left, -down) at length 1, so (-1, 1) becomes (0.707, -0.707).
    /// Horizontal shooters show the standing part, the others the turning one.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "standing", -1, 0)]
    [InlineData(-1, 0, "standing", 1, 0)]
    [InlineData(0, 1, "turning", 0, -1)]
    [InlineData(0, -1, "turning", 0, 1)]
    [InlineData(-1, 1, "turning", 0.707f, -0.707f)]
    public void AShooterFacesItsFiringDirection(int left, int down, string shown, float x, float y)
    {
        using var stage = new Stage(new ItemMap { ['s'] = Shooter(left, down) }, "Rennic", "s", ".", ".", ".");
        var shooter = stage.At<Fireable>(0, 3).Object;
        Assert.Equal([shown], ((string[])["standing", "turning"]).Where(part => shooter.Require(part).Active));
        foreach (var part in (string[])[shown, "seed/picture"])
        {
            // The shooter and seed sprites face left.
            var ahead = Vector3.TransformNormal(-Vector3.UnitX, shooter.Require(part).LocalToWorld);
            // Normalizing removes the object's scale, so that only the direction is compared.
            TestWorld.AssertNear(new Vector3(x, y, 0), Vector3.Normalize(ahead));
        }
    }

    /// <summary>
    /// The shooter in column 7 has rate 0 and is only there to be passed. The seed starts in column
    /// 9 and is in column 6 three ticks later, right before the wall in column 5.
    /// </summary>
    [Fact]
    public void ASeedThatHasHitAWallIsResetAndReused()
    {
        using var stage = new Stage(
            new ItemMap { ['s'] = Shooter(1, 0), ['o'] = Shooter(0, 1, new GridCellVariable("FireRate", 0.0)) },
            "Rennic",
            "..........",
            "..........",
            ".....#.o.s",
            "##########"
        );
        stage.Tick();
        var first = Assert.Single(Seeds(stage));
        // The seed passes the other shooter and hits the wall.
        stage.Tick(3);
        Assert.False(first.Disabled());
        TestWorld.AssertNear(stage.Grid.GetCellPosition(6, 1), first.Object.Position);
        Run(stage, frames: 25);
        Assert.True(first.Disabled());
        // The next tick reuses the seed.
        Run(stage, frames: 20);
        Assert.False(first.Disabled());
        // A reused seed must come back at full size, opaque and able to collide.
        Assert.Equal(new Vector3(54), first.Object.WorldScale);
        Assert.Equal(1, first.Object.Require<CanvasGroup>().Alpha);
        Assert.True(first.Object.Require<Collider>().Enabled);
        stage.Tick(20);
        // Inactive seeds are counted too. A total of at most 5 after twenty more ticks shows that
        // seeds are reused instead of piling up.
        Assert.InRange(stage.World.FindAll<Bullet>(includeInactive: true).Count, 4, 5);
    }

    static void Run(Stage stage, int frames)
    {
        for (var i = 0; i < frames; i++)
            stage.Frame();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHeroThatMeetsASeedFailsUnlessItIsAGhost(bool ghost)
    {
        using var stage = new Stage(
            new ItemMap { ['s'] = Shooter(1, 0) },
            "Rennic",
            "..........",
            "..........",
            ".H.s......",
            "##########"
        );
        if (ghost)
            stage.Hero.CreateGhost(onlyGhost: true);
        // The seed is fired in column 3 in the first tick and covers one cell in each of the other
        // two, which brings it to column 1 if nothing stops it.
        stage.Tick(3);
        // The seed reaches a ghost's position, but a real hero stops it earlier.
        var seed = Seeds(stage)[0].Object.Position.X;
        Assert.Equal((!ghost, ghost), (stage.Hero.Failed, seed == stage.Hero.Object.Position.X));
    }

    [Fact]
    public void SeedsAreDisabledAfterARunAndDestroyedWithTheirShooter()
    {
        using var stage = new Stage(
            new ItemMap { ['s'] = Shooter(1, 0) },
            "Rennic",
            "..........",
            "..........",
            ".........s",
            "##########"
        );
        stage.Tick(4);
        Assert.NotEmpty(Seeds(stage));
        // Ending the run only has to disable the seeds. Clearing the grid has to remove them
        // altogether, so the second search includes inactive ones.
        stage.At<Fireable>(9, 1).SetInActive();
        Assert.Empty(Seeds(stage));
        stage.Grid.Clear();
        stage.Game.Frames(1);
        Assert.Empty(stage.World.FindAll<Bullet>(includeInactive: true));
    }
}
