using System.Numerics;
using Zorvane.Core.Actors;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

/// <summary>The hero's animations, sounds and haptics.</summary>
public class HeroDisplayTests
{
    const string Air = "..........";
    const string Ground = "##########";

    public static readonly TheoryData<Character> Heroes = [.. Enum.GetValues<Character>()];

    [Theory, MemberData(nameof(Heroes))]
    public void EachHeroHasTheAnimationsAndSoundsInItsTables(Character hero)
    {
        using var stage = new Stage(
            new Dictionary<char, Stage.Item>(),
            hero.ToString(),
            Air,
            Air,
            "H.........",
            Ground
        );
        Assert.Equal(hero, stage.Hero.Character);
        var config = stage.Hero.Object.Require<SideOnPlatformerCharacterDisplay>().Config;
        var graph = stage.Hero.Object.GetInChildren<Animator>()!.Graph;
        var known = graph.AnyStateTransitions.Select(change => change.When);
        Assert.All(config.ActorAnimationStates, row => Assert.Contains(row.AnimationState, known));
        Assert.All(
            config.SFXData.SFXData.SelectMany(row => row.SFX),
            sound => Assert.Contains(sound, SoundPaths.Paths)
        );
        var clips = stage.Hero.Object.GetInChildren<Animator>()!.Clips.Select(clip => clip.Name);
        Assert.All(graph.States, state => Assert.Contains(state.Clip ?? state.Name, clips));
    }

    /// <summary>Each case gives the rows fallen, the seconds in the air and the haptic pulse on landing.</summary>
    [Theory]
    [InlineData(1, 0.5f, "")]
    [InlineData(2, 0.4f, "Heavy")]
    [InlineData(3, 0.6f, "Heavy")]
    public void LongFallsAreFastAndLandHard(int rows, float seconds, string haptics)
    {
        using var stage = new Stage(Enumerable.Range(0, 4).Select(row => Row(3 - row, rows)).ToArray());
        var hero = stage.Hero;
        stage.Start("move 1 0");
        stage.Tick();
        var frames = 0;
        for (; hero.Object.Position.Y > stage.Grid.GetCellPosition(1, 0).Y; frames++)
            stage.Frame();
        Assert.Equal(seconds, frames / 60f, 0.02f);
        Assert.Equal(haptics, string.Join(" ", ((RecordingHaptics)Services.NativeUtils.Haptics).Impacts));
    }

    static string Row(int y, int height) =>
        (
            y == height ? "H"
            : y < height ? "#"
            : "."
        ) + ".........";

    [Theory]
    [InlineData("resize 1", 2)]
    [InlineData("resize 1, resize 1, resize 1", 4)]
    [InlineData("resize -1, resize -1", 0.5f)]
    [InlineData("resize -1, resize -1, resize -1, resize -1, resize -1", 0.25f)]
    [InlineData("resize -1, resize -1, resize 1", 1.5f)]
    public void AResizedHeroStaysOnTheGround(string resizes, float size)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        var (position, model) = (hero.Object.Position, hero.Object.GetInChildren<Animator>()!.Object);
        stage.Act(resizes);
        Assert.False(hero.Failed);
        Assert.Equal(54 * size, hero.Object.LocalScale.Y, 0.01f);
        Assert.Equal(position.Y - 27, model.Position.Y, 0.01f);
        var bounds = hero.Object.Require<Collider>().Bounds;
        Assert.Equal((position.Y - 27, 54 * size), (bounds.Min.Y, bounds.Size.Y));
        Assert.Equal(position, hero.Object.Position);

        // A reset in the middle of a resize also restores the size.
        stage.Start("resize 1");
        stage.Frame();
        stage.StartRun();
        stage.Tick();
        Assert.Equal((54, -0.5f), (hero.Object.LocalScale.Y, model.LocalPosition.Y));
    }

    [Fact]
    public void EachOfTwoSizeChangesInARowSparkles()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var display = stage.Hero.Object.Require<SideOnPlatformerCharacterDisplay>();
        stage.Act("resize 1");
        stage.Start("resize 1");
        stage.Game.Seconds(0.6);
        Assert.True(display.ResizeVFX!.Object.GetInChildren<ParticleEmitter>()!.IsPlaying);
    }

    [Fact]
    public void AFailedJumpOvershootsItsTargetAndThenSettlesOnIt()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = (CharacterActor)stage.Hero;
        var target = stage.Grid.GetCellPosition(1, 2);
        var way = target - hero.Object.Position;
        var hasSettled = false;
        hero.OnCharacterJumpFail.Raise(target, null, () => hasSettled = true);
        stage.Game.Seconds(0.2);
        TestWorld.AssertNear(target + new Vector3(-way.X / 2, way.Y / 4, 0), hero.Object.Position);
        Assert.False(hasSettled);
        stage.Game.Seconds(0.1);
        TestWorld.AssertNear(target, hero.Object.Position);
        Assert.True(hasSettled);
    }

    [Fact]
    public void SectionsCanBeginWithAnotherSize()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = (CharacterActor)stage.Hero;
        hero.ResizeAmountPerSection = [0, 2, -1];
        var sizes = new List<float>();
        for (var section = 0; section < 4; section++)
        {
            stage.Grid.CurrentSection = section;
            hero.Reset();
            sizes.Add(hero.Object.LocalScale.X / 54);
        }
        Assert.Equal([1, 3, 0.75f, 1], sizes);
    }

    /// <summary>Each case lists the expected sounds with their start times in seconds.</summary>
    [Theory]
    [InlineData("move 3 0", "Move 0, Move 0.5, Move 1")]
    // A large hero plays fewer footsteps, a very large one only every second move, and a small one more.
    [InlineData("resize 1, move 3 0", "Move 0.5, Move 1.1")]
    [InlineData("resize 1, resize 1, move 1 0, move 1 0, move 1 0", "Move 1, Move 2")]
    [InlineData("resize -1, move 3 0", "Move 0.5, Move 0.73, Move 0.95, Move 1.18")]
    [InlineData("jump 1 1", "Jump 0.5")]
    [InlineData("jump 1 2", "MoveSpecial 0.5, Jump 0.5, Land 1.9")]
    [InlineData("attack", "Attack 0.15")]
    public void ActionsPlayTheirSoundsOnTime(string actions, string expected)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var sounds = stage.Hero.Object.Require<SideOnPlatformerCharacterDisplay>().Config.SFXData.SFXData;
        stage.Tick();
        // The channel reports a sound 0.1 s after it starts.
        var begun = stage.World.Time.Now + 0.1;
        var notes = new List<string>();
        Services.Sound.SFXChannel.OnAudioStarted.Add(name =>
            notes.Add($"{sounds.Find(row => row.SFX.Contains(name))!.ActorState} {stage.World.Time.Now - begun:0.##}")
        );
        stage.Act(actions);
        Assert.Equal(expected, string.Join(", ", notes));
    }

    /// <summary>The model stays in place while the ghost executes the program.</summary>
    [Fact]
    public void AGhostMovesWhileTheModelStays()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        var model = hero.Object.GetInChildren<Animator>()!.Object;
        var position = model.Position;
        hero.CreateGhost(onlyGhost: false);
        hero.CreateGhost(onlyGhost: false);
        stage.Act("move 2 0");
        var ghost = hero.Object.Require("Ghost");
        Assert.Equal(position, model.Position);
        Assert.Equal(position.X + 108, ghost.Position.X, 0.01f);
        Assert.Equal(("walk", "idle"), (ghost.Require<Animator>().State, model.Require<Animator>().State));
        stage.Tick();
        Assert.Equal(1, ghost.Require<Drawable>().OwnMaterial.GetFloat("_Alpha"));

        hero.RemoveGhost();
        hero.RemoveGhost();
        hero.Reset();
        Assert.Equal((position, hero.Object), (model.Position, model.Parent));
        stage.Tick();
        Assert.False(ghost.Exists());
        Assert.True(hero.Exists());
    }

    [Fact]
    public void AGhostOnlyActorIsDestroyedWithItsGhost()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        var model = hero.Object.GetInChildren<Animator>()!.Object;
        hero.CreateGhost(onlyGhost: true);
        Assert.False(model.Active);
        hero.RemoveGhost();
        hero.Reset();
        Assert.False(model.Active);
        stage.Game.Seconds(0.25);
        Assert.False(hero.Exists());
    }

    /// <summary>The hero is hidden while teleporting back a cell or more; a shorter teleport is instant.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(1, false)]
    public void RestartingALoopTeleportsTheHero(int cells, bool vanishes)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        var model = hero.Object.GetInChildren<Drawable>()!;
        hero.SaveStartLoopPosition();
        stage.Act($"move {cells} 0");
        hero.AddMoveToQueue(hero.RestartLoop, 1);
        hero.ExecuteMove();
        var hidden = 0;
        while (hero.Animating)
        {
            stage.Frame();
            hidden += model.Enabled ? 0 : 1;
        }
        Assert.Equal(vanishes ? 24 : 0, hidden);
        TestWorld.AssertNear(stage.Grid.GetCellPosition(1, 1), hero.Object.Position);
    }

    [Fact]
    public void WalkingFramesDontAllocate()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        stage.Act("move 4 0");
        stage.Start("move 4 0");
        stage.Frame();
        Assert.Equal(
            0,
            Allocations.Measure(() =>
            {
                for (var i = 0; i < 5; i++)
                    stage.Frame();
            })
        );
    }
}
