using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

/// <summary>The five displays of an actor that moves without gravity.</summary>
public class VehicleDisplayTests
{
    const string Open = "..........";
    const string Engine = Sounds.GenericEngine;

    public static readonly TheoryData<string> Kinds = ["Maze", "Walker", "SideOn", "TopDown", "Hidden"];

    static Stage Build(string kind, params string[] rows) =>
        new(
            world =>
            {
                world.Templates.Add("meadow", kind, () => Actor(kind));
                world.Templates.Add(
                    "meadow",
                    "Rock",
                    () => new() { VehicleActors.ObstacleCollider(), new Collidable() }
                );
            },
            new() { ['#'] = new("meadow", "Rock"), ['c'] = new("shared", "Crate") },
            kind,
            rows
        );

    static SceneObject Actor(string kind) =>
        VehicleActors.Template(
            Hero.Tavish,
            kind switch
            {
                "Maze" => new SideOnMazeCharacterDisplay(),
                "Walker" => new TopDownCharacterDisplay(),
                "SideOn" => new SideOnVehicleDisplay(),
                "TopDown" => new TopDownVehicleDisplay(),
                _ => new HiddenCharacterDisplay(),
            },
            new()
            {
                SFXData =
                [
                    new(ActorState.Move, [Engine, Sounds.TavishMobile]),
                    new(ActorState.Attack, [Sounds.SndPunch1]),
                ],
            },
            kind == "Hidden" ? null : Heroes.Model(Hero.Tavish, VehicleActors.Rider, feet: -0.5f)
        );

    static bool IsMoveSoundPlaying =>
        Services.Sound.SFXChannel.IsPlaying(Engine) || Services.Sound.SFXChannel.IsPlaying(Sounds.TavishMobile);

    static void AssertAt(Stage stage, int x, int y)
    {
        Assert.Equal(0, Vector3.Distance(stage.Grid.GetCellPosition(x, y), stage.Hero.Object.Position), 0.01f);
        Assert.Equal(1, MathF.Abs(stage.Hero.Object.LocalRotation.W), 0.0001f);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void A_change_of_row_meets_only_what_is_in_the_cell_where_it_ends(string kind)
    {
        using (var stage = Build(kind, Open, "#.#.......", "H#.#......", "..#......."))
        {
            stage.Do("UpInstruction");
            AssertAt(stage, 1, 2);
            stage.Do("DownInstruction");
            AssertAt(stage, 2, 1);
            Assert.False(stage.Hero.Failed);
        }
        using (var stage = Build(kind, Open, "*.*.......", "H*........", Open))
        {
            stage.Do("UpInstruction");
            stage.Do("DownInstruction");
            Assert.Equal(0, stage.Hero.StarsCollected);
        }
    }

    [Theory]
    [InlineData("UpInstruction")]
    [InlineData("ForwardInstruction")]
    [InlineData("DownInstruction")]
    public void A_collision_bounces_back_upright_and_the_failure_ends_after_a_second(string instruction)
    {
        using var stage = Build("TopDown", Open, ".#........", "H#........", ".#........");
        stage.Game.Seconds(0.2);
        stage.Do(instruction);
        Assert.True(stage.Hero.HitObjectWhileMoving);
        var isDone = false;
        stage.Hero.PlayFailAnimation("", () => isDone = true);
        stage.Game.Seconds(0.95);
        AssertAt(stage, 0, 1);
        Assert.False(isDone || IsMoveSoundPlaying);
        Assert.Equal([HapticImpact.Heavy], ((RecordingHaptics)Services.NativeUtils.Haptics).Impacts);
        stage.Game.Seconds(0.1);
        Assert.True(isDone);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_move_straight_up_or_down_as_in_a_loop_collides_too(int rows)
    {
        using var stage = Build("Walker", Open, "#.........", "H.........", "#.........");
        stage.Game.Seconds(0.2);
        stage.Act($"move 0 {rows}");
        Assert.True(stage.Hero.HitObjectWhileMoving);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void An_attack_breaks_the_block_unless_a_ghost_makes_it_or_a_reset_comes_first(string kind)
    {
        using var stage = Build(kind, Open, Open, "Hc........", Open);
        var crate = stage.At<Destructable>(1, 1);
        stage.Hero.CreateGhost(onlyGhost: false);
        stage.Do("AttackInstruction");
        Assert.True(crate.Enabled());
        stage.Hero.RemoveGhost();

        stage.StartRun();
        stage.Hero.Attack();
        stage.StartRun();
        stage.Tick();
        Assert.True(crate.Enabled());

        stage.StartRun();
        stage.Do("AttackInstruction");
        Assert.False(crate.Enabled());
        AssertAt(stage, 1, 1);
    }

    [Theory]
    [InlineData("Maze", false)]
    [InlineData("Walker", true)]
    [InlineData("TopDown", false)]
    public void Only_the_top_down_character_is_heard_as_a_ghost(string kind, bool isHeard)
    {
        using var stage = Build(kind, Open, Open, "H.........", Open);
        stage.Hero.CreateGhost(onlyGhost: false);
        stage.Hero.Move(1, 0);
        stage.Frame();
        Assert.Equal(isHeard, IsMoveSoundPlaying);
    }

    [Fact]
    public void A_vehicle_steers_with_its_climb_and_every_engine_sound_stops_at_a_reset()
    {
        using var stage = Build("SideOn", Open, Open, "H.........", Open);
        var animator = stage.Hero.Object.GetInChildren<Animator>()!;
        stage.Tick();
        foreach (var rows in (int[])[1, -1, 0, 0, 0, 0, 0, 0])
        {
            stage.Hero.Move(1, rows);
            stage.Game.Seconds(0.25);
            Assert.Equal(rows, MathF.Sign(MathF.Round(animator.GetNumber(AbstractRideDisplay.SteerAmount))));
            stage.Game.Seconds(0.5);
        }
        stage.Hero.Stop();
        stage.Game.Seconds(5);
        Assert.True(IsMoveSoundPlaying);
        stage.StartRun();
        stage.Tick();
        Assert.False(IsMoveSoundPlaying);
    }

    [Theory]
    [InlineData("Maze", 0)]
    [InlineData("TopDown", 3)]
    [InlineData("Hidden", 3)]
    public void A_boost_covers_three_cells_in_one_tick_except_on_foot(string kind, int column)
    {
        using var stage = Build(kind, Open, Open, "H.........", Open);
        stage.Hero.Boost(3, 0);
        stage.Tick();
        AssertAt(stage, column, 1);
    }

    /// <summary>Each case gives the column in which the actor is in the middle of the teleport, and if it shows.</summary>
    [Theory]
    [InlineData("Maze", 2, false)]
    [InlineData("Walker", 1, true)]
    [InlineData("SideOn", 1, false)]
    [InlineData("TopDown", 2, false)]
    public void A_loop_teleports_the_actor_back(string kind, int column, bool isShown)
    {
        using var stage = Build(kind, Open, Open, "H.........", Open);
        var model = stage.Hero.Object.GetInChildren<Animator>()!.Object;
        stage.Do("LoopStartInstruction");
        stage.Hero.Move(1, 0);
        stage.Game.Seconds(0.5);
        stage.Hero.RestartLoop(1);
        stage.Game.Seconds(0.3);
        AssertAt(stage, column, 1);
        Assert.Equal(isShown, model.Active);
        stage.Game.Seconds(0.2);
        AssertAt(stage, 1, 1);
        Assert.True(model.Active);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void A_clone_reaches_full_size_and_a_ghost_clone_vanishes_with_its_ghost(string kind)
    {
        using var stage = Build(kind, Open, Open, "H.........", Open);
        stage.Hero.Clone();
        var clone = stage.At<VehicleActor>(0, 2);
        clone.CreateGhost(onlyGhost: true);
        stage.Tick();
        Assert.Equal(54, clone.Object.LocalScale.X, 0.01f);
        clone.RemoveGhost();
        stage.Tick();
        Assert.False(clone.Exists());
    }

    [Fact]
    public void A_key_interrupts_the_move_for_four_ticks()
    {
        using var stage = Build("TopDown", Open, Open, "HK........", Open);
        stage.Hero.Move(1, 0);
        stage.Game.Seconds(2);
        Assert.True(stage.Hero.Object.Position.X < stage.Grid.GetCellPosition(1, 1).X - 10);
        stage.Game.Seconds(0.6);
        AssertAt(stage, 1, 1);
    }

    [Fact]
    public void The_camera_does_not_follow_a_hidden_actor()
    {
        using var stage = Build("Hidden", Open, Open, "H.........", Open);
        stage.Do("UpInstruction");
        Assert.Equal(new Vector3(0, 100, -700), stage.Hero.CameraFollowTarget!.Position);
    }
}
