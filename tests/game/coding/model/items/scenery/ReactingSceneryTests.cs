using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using ItemMap = System.Collections.Generic.Dictionary<char, Zorvane.Tests.Stage.Item>;

namespace Zorvane.Tests;

public class ReactingSceneryTests
{
    /// <summary>Creates an animator in which each trigger leads to the state of the same name.</summary>
    static Animator Animator(params string[] states) =>
        new()
        {
            Graph = new AnimationGraph([.. states.Select(static name => new AnimationState(name))])
            {
                AnyStateTransitions = [.. states.Select(static name => new AnimationTransition(name, When: name))],
            },
            Clips = [],
        };

    [Fact]
    public void AFernUnrollsWhenTheHeroReachesItsColumn()
    {
        using var stage = new Stage(
            new ItemMap { ['f'] = new("shared", "Fern") },
            "Rennic",
            "..........",
            "..........",
            "f.Hf......",
            "##########"
        );
        var (passed, next) = (
            stage.At<ReactsToActorEnteringCollumn>(0, 1),
            stage.At<ReactsToActorEnteringCollumn>(3, 1)
        );
        for (var run = 0; run < 2; run++)
        {
            Assert.True(passed.ActiveObject!.Active && next.InActiveObject!.Active);
            stage.Do(InstructionManifest.ForwardInstruction);
            stage.Tick();
            Assert.True(next.ActiveObject!.Active && !next.InActiveObject.Active);
            stage.StartRun();
        }
    }

    [Fact]
    public void DaisiesNodWhileTheHeroWalks()
    {
        using var stage = new Stage(
            new ItemMap { ['d'] = new("shared", "Daisies") },
            "Rennic",
            "..........",
            "..........",
            "H..d......",
            "##########"
        );
        var animator = stage.At<Animator>(3, 1);
        // The daisies join the update loop shortly after they are activated.
        stage.Tick();
        Assert.Equal("Stand", animator.State);
        var instruction = InstructionManifest.Attach(
            InstructionManifest.ForwardInstruction,
            stage.World.Create("tile")
        )!;
        instruction.Execute(stage.Hero);
        var nods = 0f;
        for (var frame = 0; frame < 25; frame++)
        {
            stage.Game.Frames(1);
            nods = MathF.Max(nods, MathF.Abs(animator.Object.Require("middle").LocalAngleZ));
        }
        Assert.Equal("Nod", animator.State);
        Assert.InRange(nods, 8, 15);
        stage.Tick(2);
        Assert.Equal("Stand", animator.State);
    }

    [Theory]
    [InlineData(4, ReactsToActorFailing.LoopType.BackAndForth, 0.4, 0)]
    [InlineData(1, ReactsToActorFailing.LoopType.BackAndForth, 0.4, 1)]
    [InlineData(Motion.Forever, ReactsToActorFailing.LoopType.BackAndForth, 0.1, 1)]
    [InlineData(2, ReactsToActorFailing.LoopType.Restart, 0.4, 1)]
    [InlineData(2, ReactsToActorFailing.LoopType.Incremental, 0.4, 2)]
    public void SceneryChangesColourWhenARunFails(
        int transitions,
        ReactsToActorFailing.LoopType loopType,
        float seconds,
        float red
    )
    {
        using var game = new GameWorld();
        var sprite = new SpriteRenderer { Color = new Color(0, 1, 0) };
        var sign = new SceneObject("sign", active: false);
        var item = new ReactsToActorFailing
        {
            ErrorColor = new Color(1, 0, 0),
            ErrorAnimTime = 0.1f,
            ErrorAnimLoops = transitions,
            ErrorAnimLoopType = loopType,
            TargetSprites = [sprite],
            ObjectToEnableOnFailure = sign,
        };
        game.World.Add(new SceneObject("item") { item, sprite, sign });
        item.ActorFailed();
        game.Seconds(seconds);
        Assert.Equal((red, true), (sprite.Color.R, sign.Active));
        item.Reset();
        game.Frames(1);
        Assert.Equal((0, false), (sprite.Color.R, sign.Active));
    }

    [Fact]
    public void SceneryCelebratesUntilItIsReset()
    {
        using var game = new GameWorld();
        var engine = new GameEngine();
        game.World.Add(new SceneObject("GameEngine") { engine });
        var animator = Animator("Idle", "Dance");
        var item = new ReactsToActorCompletingLevel { AnimationTriggerToPlay = "Dance" };
        game.World.Add(new SceneObject("item") { item, animator });
        engine.GameCelebrate.Raise();
        game.Frames(1);
        Assert.Equal("Dance", animator.State);
        item.Reset();
        game.Frames(1);
        Assert.Equal("Idle", animator.State);
        // The engine outlives the section.
        item.Object.Destroy(immediately: true);
        engine.GameCelebrate.Raise();
    }

    [Fact]
    public void GroupedSceneryMovesWithTheBackdropAndReturnsOnRewind()
    {
        using var game = new GameWorld();
        var (grid, engine) = (new GridManager(), new GameEngine());
        game.World.Templates.Add("meadow", "Stage", () => new SceneObject { new GameBackground(), Group() });
        game.World.Templates.Add("meadow", "Lantern", () => new SceneObject { new GroupTogetherAndAnimate() });
        game.World.Add(new SceneObject("GameEngine") { grid, engine });
        grid.LoadFromJSON(LevelFile.Write(TwoSections()), static () => { });
        var lantern = Assert.Single(grid.GetAllItemsOfType<GroupTogetherAndAnimate>());
        var (cell, position) = (lantern.Object.Parent, lantern.Object.Position);
        lantern.SetActive();
        game.Frames(1);

        engine.GameCelebrate.Raise();
        var group = game.World.Find<AnimateGroup>()!;
        Assert.Equal((group.Object, position), (lantern.Object.Parent, lantern.Object.Position));
        group.Object.Position += new Vector3(0, 100, 0);
        game.Seconds(0.25);
        Assert.Equal(0.75f, game.World.Rendering.Globals.GetFloat("_Evening"), 2);
        engine.LevelRewinding.Raise();
        Assert.Equal((cell, position), (lantern.Object.Parent, lantern.Object.Position));
        Assert.Equal(0, game.World.Rendering.Globals.GetFloat("_Evening"));

        engine.GameCelebrate.Raise();
        engine.CallLater(
            () =>
            {
                grid.CurrentSection++;
                grid.SetupGrid();
            },
            0.25
        );
        game.Seconds(0.3);
        Assert.Equal((true, true), (lantern.IsDestroyed, group.IsDestroyed));
        Assert.Equal(0, game.World.Rendering.Globals.GetFloat("_Evening"));
        engine.GameCelebrate.Raise();
    }

    static AnimateGroup Group() =>
        new()
        {
            ShaderVariableToTween = "_Evening",
            ShaderVariableToTweenTarget = 1,
            ShaderVariableToTweenDuration = 0.5f,
        };

    static GridData TwoSections()
    {
        var lantern = new GridCellData
        {
            Type = ItemType.Item,
            AssetBundleName = "meadow",
            AssetName = "Lantern",
        };
        return new GridData
        {
            DifficultyLayout =
            [
                new() { Sections = [new SectionData { Data = [lantern] }, new SectionData()] },
                new() { Sections = [] },
                new() { Sections = [] },
            ],
            SelectedPack = "meadow",
            BackgroundsForSections = [new() { SelectedBackground = "Stage" }, new() { SelectedBackground = "Stage" }],
        };
    }
}
