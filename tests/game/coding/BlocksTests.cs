/*
 * Checks crates and lifts on small maps whose rows are written top first, so that the last row is
 * y = 0. Each test works the thing directly, compares its picture with what a physics ray meets,
 * and then calls Begin, which must bring back the first state.
 */
using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>What stands in cells and is in somebody's way, or carries him.</summary>
public class BlocksTests
{
    static readonly Dictionary<char, Stage.Thing> _things = new()
    {
        ['c'] = new("shared", "Crate"),
        ['l'] = new("shared", "Lift1"),
        ['m'] = new("shared", "Lift2"),
    };

    static Stage Stage(params string[] rows) => new(_things, "Rennic", rows);

    [Fact]
    public void ABrokenCrateIsGoneUntilTheRunBeginsAnew()
    {
        using var stage = Stage("..........", "..........", "..c.......", "##########");
        var crate = stage.At<Destructable>(2, 1);
        var picture = crate.Object.Find("crate")!;
        // The second round proves that Begin has restored the crate for the ray as well as for its
        // own state.
        for (var run = 0; run < 2; run++)
        {
            Assert.True(crate.Enabled());
            Assert.NotNull(RightFrom(stage, 1, 1));
            Assert.True(crate.Destroy());
            // Only the first blow counts: a crate that is already broken answers false.
            Assert.False(crate.Destroy());
            Assert.False(crate.Enabled());
            Assert.False(picture.Active);
            Assert.Null(RightFrom(stage, 1, 1));
            stage.Begin();
        }
        Assert.True(picture.Active);
    }

    /// <summary>What a ray from the middle of a cell meets to its right.</summary>
    static Hit? RightFrom(Stage stage, int x, int y) =>
        stage.World.Physics.Ray(stage.Grid.GetCellPosition(x, y), Vector3.UnitX, length: 54);

    /// <summary>
    /// A lift starts at height 1 and ends at 3. A third step up leaves it at 3 and fails only the
    /// loop, while a step down from 1 sets both failures. Later moves don't clear them: "v^" does
    /// reach height 2, but still reports both.
    /// </summary>
    [Theory]
    [InlineData("", 1, false, false)]
    [InlineData("^^", 3, false, false)]
    [InlineData("^^v", 2, false, false)]
    [InlineData("^^^", 3, true, false)]
    [InlineData("v", 1, true, true)]
    [InlineData("v^", 2, true, true)]
    public void ALiftGoesUpAndDownBetweenItsEnds(string moves, int height, bool failed, bool tooLow)
    {
        using var stage = Stage("..........", "..........", "..........", "####l#####");
        var lift = stage.At<ExtendablePlatform>(4, 0);
        foreach (var move in moves)
        {
            lift.Execute(move == '^' ? 1 : -1);
            stage.Tick();
        }
        Assert.Equal((failed, tooLow), (lift.HasFailedDuringLoop(), lift.HasFailed()));
        // The plate starts at 0, so height 3 means 2.
        Assert.Equal(height - 1, lift.Object.Find("plate")!.LocalPosition.Y);
        // One can stand on it.
        var above = stage.Grid.GetCellPosition(4, 3) + new Vector3(0, 54, 0);
        // The ray falls from above the top row onto the lift. Its top rises by 54 with each step:
        // -6 at height 1, 102 at height 3.
        Assert.Equal(-60 + height * 54, stage.World.Physics.Ray(above, -Vector3.UnitY)!.Value.Point.Y);

        stage.Begin();
        Assert.Equal((false, false), (lift.HasFailedDuringLoop(), lift.HasFailed()));
        Assert.Equal(0, lift.Object.Find("plate")!.LocalPosition.Y);
        // The collider must shrink back too, to the height of one cell.
        Assert.Equal(54, lift.Object.Get<BoxCollider>()!.Bounds.Size.Y);
    }
}
