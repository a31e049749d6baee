using System.Numerics;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

/// <summary>The frozen hero and the machine, which both need an exact number of zaps.</summary>
public sealed class ZappedDisplayTests
{
    const string Air = "..........";
    const string ZapperAbove = ".z........";

    /// <summary>Each case gives the zaps in the loop and the slots that are played, or blamed as the run ends.</summary>
    [Theory]
    [InlineData(ZapperAbove, 1, "Incorrect", "0 1 2")]
    [InlineData(ZapperAbove, 2, "GameCelebrate", "0 1 2 1 2 3 4 5 6 7 8 9")]
    [InlineData(ZapperAbove, 3, "Incorrect", "0 1 2 1 2 1 2")]
    [InlineData(Air, 2, "Incorrect", "0 1 2 1 2")]
    [InlineData(".c........", 2, "Incorrect", "0 1 2 1 2")]
    public void OnlyTwoZapsFromAZapperFreeAHeroWhoNeedsTwo(string topRow, int zaps, string end, string slots)
    {
        using var level = Level(() => new FrozenSideOnCharacterDisplay { FrozenAmount = 2 }, topRow);
        level.Play($"LoopStart Zapping LoopEnd{zaps}");
        level.Until(end);
        Assert.Equal(slots, string.Join(" ", level.TakeSteps().Split(' ').Select(step => step.Split('@')[0])));
        Assert.Equal(end == "GameCelebrate" ? 1 : 0, level.Hero.Object.GetInChildren<Animator>()!.Speed);
    }

    [Theory]
    [InlineData(2, "Incorrect", "on on off", "off off on on")]
    [InlineData(3, "GameCelebrate", "on on on", "off off off on")]
    [InlineData(4, "Incorrect", "off off off", "on on on on")]
    public void AMachineSwitchesOnePartForEachZapAndAllOffAfterTooMany(
        int zaps,
        string end,
        string shown,
        string hidden
    )
    {
        using var level = Level(Machine, Air);
        var machine = level.Hero.Object.Require<ZappableSideOnMachineCharacterDisplay>();
        (string, string) Parts() => (States(machine.ItemsToEnableWhenZapped), States(machine.ItemsToDisableWhenZapped));

        level.Play($"LoopStart Zapping LoopEnd{zaps}");
        level.Until(end);
        Assert.Equal((shown, hidden), Parts());

        level.Engine.ManualStopAndRewind();
        level.Until("Stopped");
        Assert.Equal(("off off off", "on on on on"), Parts());
        Assert.Equal(5, level.Hero.Object.GetInChildren<Animator>()!.Object.LocalAngleZ, 0.01f);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0.5f)]
    public void AGhostIgnoresZapsAndHasItsDisplaysOpacity(bool isFrozen, float opacity)
    {
        using var level = Level(
            () => isFrozen ? new FrozenSideOnCharacterDisplay { FrozenAmount = 2 } : Machine(),
            Air
        );
        level.Hero.CreateGhost(onlyGhost: false);
        level.Hero.Zap(1);
        level.Game.Seconds(1.5);
        Assert.False(level.Hero.FailedInLoop);
        var ghost = level.Hero.Object.Require("Ghost");
        Assert.Equal(opacity, ghost.Require<Drawable>().OwnMaterial.GetFloat("_Alpha"), 0.001f);
        Assert.Equal(isFrozen ? 0 : 1, ghost.Require<Animator>().Speed);
    }

    [Fact]
    public void AGhostUnderAZapperThawsAsTheHeroWillAndLeavesHimFrozen()
    {
        using var level = Level(() => new FrozenSideOnCharacterDisplay { FrozenAmount = 2 }, "z.........");
        var model = level.Hero.Object.GetInChildren<Animator>()!;
        level.Hero.CreateGhost(onlyGhost: false);
        var ghost = level.Hero.Object.Require<Animator>("Ghost");
        foreach (var speed in (ReadOnlySpan<float>)[0, 1, 1])
        {
            level.Hero.Zap(1);
            level.Game.Seconds(1);
            Assert.Equal((speed, 0, false), (ghost.Speed, model.Speed, level.Hero.FailedInLoop));
        }
    }

    [Fact]
    public void AFailedRunFreezesTheCubeAgainAndLeavesNoSadnessForTheNext()
    {
        using var screen = new GameScreen("SnowPack/Level3.json");
        var hero = screen.Engine.Actors[0].Object;
        var (figure, cube) = (hero.GetInChildren<Animator>()!, hero.Require<FrozenSideOnCharacterDisplay>().IceCube!);
        string Ice() => cube.Children[0].Children.SingleOrDefault(stage => stage.Active)?.Name ?? "";

        screen.PlaceSolution();
        screen.Slot(3).SetInstruction("LoopEndInstruction", 1, noisy: true);
        screen.Engine.PlayLevel();
        screen.Until(() => Ice() == "Ice1");
        screen.Until(() => screen.Engine.CanExitLevel() && Ice() == "Ice3");

        screen.Slot(3).SetInstruction("LoopEndInstruction", 2, noisy: true);
        screen.Engine.PlayLevel();
        screen.Until(() => Ice() == "");
        screen.Game.Seconds(0.2);
        Assert.Equal("idle", figure.State);
    }

    [Fact]
    public void AfterOneZapTooManyTheHeroStandsStillAtTheStart()
    {
        using var level = Level(() => new FrozenSideOnCharacterDisplay { FrozenAmount = 1 }, "zzzzzzzzzz");
        var figure = level.Hero.Object.GetInChildren<Animator>()!;
        var pose = Pose(figure.Object);
        level.Play("Zapping Forward Zapping");
        level.Until("Failed");
        Assert.Equal("walk", figure.State);
        level.Until("Stopped");
        Assert.Equal(("idle", 0), (figure.State, figure.Speed));
        Assert.All(pose.Zip(Pose(figure.Object)), static part => Assert.Equal(part.First, part.Second, 1f));
    }

    /// <summary>Returns the angles of an object and all its parts.</summary>
    static List<float> Pose(SceneObject part) => [part.LocalAngleZ, .. part.Children.SelectMany(Pose)];

    static string States(List<SceneObject> parts) => string.Join(" ", parts.Select(part => part.Active ? "on" : "off"));

    static ZappableSideOnMachineCharacterDisplay Machine() =>
        new()
        {
            ZapAmount = 3,
            GhostAlphaAmount = 0.5f,
            ItemsToEnableWhenZapped = [new("a"), new("b"), new("c")],
            ItemsToDisableWhenZapped = [new("d"), new("e"), new("f"), new("g")],
            LocalRotationPerSection = [new Vector3(0, 0, 5)],
        };

    static PlayedLevel Level(Func<SideOnPlatformerCharacterDisplay> create, string topRow)
    {
        return new PlayedLevel(
            Difficulty.Hard,
            (_, level) =>
            {
                World.Current.Templates.Add("meadow", "Zapped", Template);
                level.SelectedCharacter = "Zapped";
            },
            new Section("LoopStart Zapping LoopEnd2", topRow, Air, "H........E", "##########")
        );

        SceneObject Template()
        {
            var display = create();
            var actor = Heroes.Template(Character.Rennic, display);
            if (display is ZappableSideOnMachineCharacterDisplay machine)
                foreach (var part in machine.ItemsToEnableWhenZapped.Concat(machine.ItemsToDisableWhenZapped))
                    actor.Add(part);
            return actor;
        }
    }
}
