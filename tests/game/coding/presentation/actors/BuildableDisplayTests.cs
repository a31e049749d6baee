using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

/// <summary>The display of a building machine, on the cake's own template.</summary>
public sealed class BuildableDisplayTests : IDisposable
{
    const string Fill = "_FillAmount";

    readonly Stage _stage = new(
        static world => world.Templates.Add("meadow", "Cake", static () => Products.Cake(Hero.Rennic)),
        null,
        "Cake",
        "..........",
        "..........",
        "..........",
        "H........E"
    );

    BuildableActor Actor => (BuildableActor)_stage.Hero;

    BuildableActorDisplay Display => Actor.Object.Require<BuildableActorDisplay>();

    /// <summary>The names of the pieces that can be seen on the plate.</summary>
    string Shown =>
        string.Join(
            " ",
            Actor.Object.Require("Model/Body").Children.Skip(1).Where(part => part.Active).Select(part => part.Name)
        );

    void Wait(double seconds) => _stage.Game.Seconds(seconds);

    Animator AddBelt()
    {
        var animator = new Animator { Graph = new(new AnimationState("Run")), Clips = [] };
        _stage.World.Add(new SceneObject("Belt") { new ConveyerBeltItem(), animator });
        return animator;
    }

    [Fact]
    public void A_step_plays_its_row_and_holds_the_actor_for_the_rows_ticks()
    {
        Assert.Equal("", Shown);
        var ticks = 0;
        Actor.OnCharacterGenericInstruction.Raise("AddCandles", count => ticks = count);
        Wait(0.1);
        Assert.Equal((2, "AddCandles", ""), (ticks, Display.AnimatorToUse.State, Shown));
        Wait(0.5);
        Assert.Equal("Candles", Shown);
        Assert.True(Actor.Object.Require("AddCandles").Active);

        _stage.Do("DropCakeInstruction");
        Assert.Equal((3, 1, "Sponge Candles"), (_stage.Ticks, Actor.X, Shown));
    }

    [Fact]
    public void Icing_flows_over_the_cake_after_its_delay()
    {
        Actor.AddItem("IceCake");
        Wait(0.15);
        Assert.Equal(0, Display.AnimatedMaterial!.GetFloat(Fill));
        Wait(0.35);
        Assert.InRange(Display.AnimatedMaterial.GetFloat(Fill), 0.3f, 0.7f);
        Wait(0.4);
        Assert.Equal(1, Display.AnimatedMaterial.GetFloat(Fill));
    }

    [Fact]
    public void A_step_without_a_row_reports_no_time()
    {
        Actor.OnCharacterGenericInstruction.Raise("BuilderStep1", _ => Assert.Fail("The cake has no such step."));
        Wait(1);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void The_belt_runs_for_nine_tenths_of_a_move_and_is_found_again_when_replaced()
    {
        var old = AddBelt();
        Actor.Reset();
        old.Object.Destroy(immediately: true);
        var belt = AddBelt();

        Actor.Move(2, 0);
        Wait(0.85);
        Assert.Equal(1, belt.GetNumber("Speed"));
        Wait(0.1);
        Assert.InRange(belt.GetNumber("Speed"), 0.01f, 0.99f);
        Wait(0.1);
        Assert.Equal(0, belt.GetNumber("Speed"));
        Assert.Equal(_stage.Grid.GetCellPosition(2, 0), Actor.Object.Position);
    }

    [Theory]
    [InlineData("IceCakeInstruction", "Sponge Icing Splat", true)]
    [InlineData("AddCandlesInstruction", "Sponge Icing", true)]
    [InlineData("ForwardInstruction", "Sponge Icing", false)]
    [InlineData("", "Sponge Icing", false)]
    public void A_failure_shows_the_required_steps_mishap_and_then_clears_the_plate(
        string required,
        string shown,
        bool hasCrumbs
    )
    {
        _stage.Do("DropCakeInstruction");
        _stage.Do("IceCakeInstruction");
        var objects = _stage.World.FindAll<SpriteAnimationVFX>(includeInactive: true).Count;
        var isDone = false;
        Actor.PlayFailAnimation(required, () => isDone = true);
        Wait(0.5);
        Assert.Equal(("Fail", shown), (Display.AnimatorToUse.State, Shown));
        Assert.Equal(hasCrumbs, Actor.Object.Require("Crumbs").Active);
        Wait(0.9);
        Assert.Equal((false, "", 0), (isDone, Shown, Display.AnimatedMaterial!.GetFloat(Fill)));
        Assert.Equal(objects + 1, _stage.World.FindAll<SpriteAnimationVFX>(includeInactive: true).Count);
        Wait(0.2);
        Assert.True(isDone);
        Wait(3);
        Assert.Equal(objects, _stage.World.FindAll<SpriteAnimationVFX>(includeInactive: true).Count);
    }

    [Fact]
    public void A_reset_cancels_a_step_and_a_move_that_have_just_begun()
    {
        Actor.AddItem("IceCake");
        Actor.Move(1, 0);
        Wait(0.1);
        Actor.Reset();
        Wait(1);
        Assert.Equal(("", 0), (Shown, Display.AnimatedMaterial!.GetFloat(Fill)));
        Assert.Equal(_stage.Grid.GetCellPosition(0, 0), Actor.Object.Position);
    }

    [Fact]
    public void A_row_with_missing_parts_and_delays_plays_the_rest()
    {
        Display.Config = new()
        {
            InstructionAnimations =
            [
                new("DropCake", 1)
                {
                    FailAnimation = "Celebrate",
                    ObjectToEnableOnFail = "Nothing",
                    FailVFXName = ["", "Nothing", "Crumbs"],
                },
            ],
        };
        Actor.PlayFailAnimation("DropCakeInstruction", () => { });
        Wait(0.1);
        Assert.Equal("Celebrate", Display.AnimatorToUse.State);
        Assert.True(Actor.Object.Require("Crumbs").Active);
    }

    public void Dispose() => _stage.Dispose();
}
