/*
 * Checks the instructions as objects made by name, and then by their effect on small grids. For
 * the first part, All attaches the whole manifest to one slot object in a TestWorld, and Names
 * shortens the result to a string that can be compared with a literal. For the second, a Stage is
 * built from rows of characters, StartRun begins a run with an optional loop, and Do carries out
 * one instruction. Calls on a Stage build on each other, so their order matters there.
 */
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Tests;

public class InstructionTests
{
    /// <summary>All instructions in palette order.</summary>
    const string ByWeight =
        "LoopEnd BuilderStep4 BuilderStep2 BuilderStep1 DropCake Up Down IceCake BuilderStep3 DecorateCake "
        + "MovePlatformDown MovePlatformUp Zapping AddCandles Forward LoopStart Attack Jump SuperJump Clone Grow Shrink "
        + "Default Wait";

    [Fact]
    public void EachIsMadeByItsName()
    {
        using var test = new TestWorld();
        var all = All(test);
        Assert.Equal(24, all.Length);
        // Each instruction must report the name it was made by, in the order of the manifest.
        Assert.Equal(InstructionManifest.AllInstructions, all.Select(one => one.Name()));
        // An unknown name yields null and no exception, which is why All needs its null-forgiving
        // operator.
        Assert.Null(InstructionManifest.Attach("DanceInstruction", test.World.Create("slot")));
        // The heaviest comes first. The sort is stable, so instructions of equal weight would stay
        // in the order of the manifest.
        Assert.Equal(ByWeight, Names(all.OrderByDescending(one => one.Weight())));
        Assert.Equal(
            "Clone Grow LoopEnd LoopStart MovePlatformDown MovePlatformUp Shrink Zapping",
            Names(all.Where(one => one.AppVersionCreatedWith() == "1.5"))
        );
    }

    /// <summary>
    /// The names expected for all three actor types below; each case adds its own to them.
    /// </summary>
    const string ForAnybody = "Down Forward LoopEnd LoopStart Up Zapping";

    [Theory]
    [InlineData(
        typeof(CharacterActor),
        "Attack Default Grow Jump MovePlatformDown MovePlatformUp Shrink SuperJump Wait"
    )]
    [InlineData(typeof(VehicleActor), "Attack Clone Wait")]
    [InlineData(
        typeof(BuildableActor),
        "AddCandles BuilderStep1 BuilderStep2 BuilderStep3 BuilderStep4 DecorateCake DropCake IceCake"
    )]
    public void AnActorIsOfferedWhatItCanDo(Type actor, string own)
    {
        using var test = new TestWorld();
        var offered = Names(All(test).Where(one => one.CheckIfImplementedByActor(actor)));
        // Only the expected names are sorted. The offered ones come in manifest order, so the test
        // also relies on the manifest being sorted by name. For the vehicle both sides read
        // Attack, Clone, Down, Forward, LoopEnd, LoopStart, Up, Wait, Zapping.
        Assert.Equal($"{ForAnybody} {own}".Split(' ').Order(), offered.Split(' '));
    }

    [Fact]
    public void OnlySomeInstructionsTriggerItemsInTheirColumn()
    {
        using var test = new TestWorld();
        var item = new Machine();
        test.World.Add(new SceneObject { item });
        foreach (var instruction in All(test))
        {
            // The one item is renamed before each instruction, and Machine notes its current name
            // when it is executed. The list therefore tells which instructions set it off.
            item.Name = instruction.Name();
            instruction.Execute(item);
        }
        Assert.Equal(["DownInstruction", "UpInstruction", "ZappingInstruction"], item.Worked);
    }

    sealed class Machine : ExecutableItem
    {
        public List<string> Worked { get; } = [];

        public override void Execute() => Worked.Add(Name);
    }

    [Theory]
    [InlineData("ForwardInstruction", "Tavish", "Skate")]
    [InlineData("ForwardInstruction", "Sorvel", "ForwardInstruction")]
    [InlineData("JumpInstruction", "Tavish", "Hop")]
    [InlineData("UpInstruction", "Tavish", "UpInstruction")]
    public void SomeHeroesHaveIconsOfTheirOwn(string instruction, string hero, string icon)
    {
        // Two entries match Tavish and ForwardInstruction, and the first must win: Skate, not
        // Roll. Sorvel is in no entry and UpInstruction is never overridden, so both cases get
        // back the name they passed in.
        var map = Json.Read<InstructionOverrideMap>(
            """
            { "Instructions": [
              { "CharacterTemplateName": ["Rennic", "Tavish"], "InstructionToOverride": "ForwardInstruction", "OverrideInstruction": "Skate" },
              { "CharacterTemplateName": ["Tavish"], "InstructionToOverride": "JumpInstruction", "OverrideInstruction": "Hop" },
              { "CharacterTemplateName": ["Tavish"], "InstructionToOverride": "ForwardInstruction", "OverrideInstruction": "Roll" } ] }
            """
        )!;
        Assert.Equal(icon, map.Override(instruction, hero));
    }

    static IInstruction[] All(TestWorld test)
    {
        var slot = test.World.Create("slot");
        return [.. InstructionManifest.AllInstructions.Select(name => InstructionManifest.Attach(name, slot)!)];
    }

    /// <summary>
    /// Keeps the order it is given and cuts the suffix, so ForwardInstruction is listed as Forward.
    /// </summary>
    static string Names(IEnumerable<IInstruction> instructions) =>
        string.Join(" ", instructions.Select(one => one.Name().Replace("Instruction", "")));

    /// <summary>
    /// The columns and rows that an actor moves: outside a loop, inside one, and in a loop's last column.
    /// </summary>
    [Theory]
    [InlineData("Rennic", "Forward", "1 0", "1 0", "0 0", 1)]
    [InlineData("Rennic", "Up", "1 0", "1 0", "0 0", 2)]
    [InlineData("Rennic", "Down", "1 0", "1 0", "0 0", 2)]
    [InlineData("Rennic", "Jump", "1 0", "1 0", "0 1", 3)]
    [InlineData("Rennic", "SuperJump", "1 0", "1 0", "0 0", 5)]
    [InlineData("Rennic", "Wait", "1 0", "1 0", "0 0", 2)]
    [InlineData("Rennic", "Zapping", "1 0", "1 0", "0 0", 2)]
    [InlineData("Rennic", "Attack", "1 0", "0 0", "0 0", 3)]
    [InlineData("Rennic", "Grow", "0 0", "0 0", "0 0", 1)]
    [InlineData("Rennic", "Shrink", "0 0", "0 0", "0 0", 1)]
    [InlineData("Vehicle", "Forward", "1 0", "1 0", "0 0", 1)]
    [InlineData("Vehicle", "Up", "1 1", "1 1", "0 1", 2)]
    [InlineData("Vehicle", "Down", "1 -1", "1 -1", "0 -1", 2)]
    [InlineData("Vehicle", "Wait", "1 0", "1 0", "0 0", 2)]
    [InlineData("Vehicle", "Zapping", "1 0", "1 0", "0 0", 2)]
    [InlineData("Vehicle", "Attack", "1 0", "0 0", "0 0", VehicleDisplay.AttackLength + 1)]
    [InlineData("Vehicle", "Clone", "0 0", "0 0", "0 0", 1)]
    [InlineData("Machine", "DropCake", "1 0", "1 0", "1 0", 2)]
    [InlineData("Machine", "IceCake", "1 0", "1 0", "1 0", 4)]
    public void MovesTheActor(string hero, string name, string alone, string inLoop, string atLoopEnd, int ticks)
    {
        // Only Rennic gets solid ground under his row; the other heroes are tested above empty
        // cells. Rows are listed from the top, so H is in column 0, row 1.
        var ground = hero == "Rennic" ? "##########" : "..........";
        using var stage = new Stage([], hero, "..........", "..........", "H.........", ground);
        name += "Instruction";

        // Returns the columns and rows covered by the tested instruction alone. The cell is read
        // after LoopStartInstruction, so a step made by that one doesn't count. A vehicle going Up
        // from (0, 1) to (1, 2) gives "1 1".
        string Displacement(params string[] loop)
        {
            stage.StartRun(loop);
            if (loop.Length > 0)
                stage.Do("LoopStartInstruction");
            var (x, y) = stage.HeroCell;
            stage.Do(name);
            return $"{stage.Hero.X - x} {stage.Hero.Y - y}";
        }

        Assert.Equal(alone, Displacement());
        // Ticks is checked before the loop runs below, so that it belongs to the instruction
        // outside a loop.
        Assert.Equal(ticks, stage.Ticks);
        // The name stands twice, so that the first one, which is carried out, isn't in the loop's
        // last column. In the next program it stands once and is.
        Assert.Equal(inLoop, Displacement("LoopStartInstruction", name, name, "LoopEndInstruction"));
        Assert.Equal(atLoopEnd, Displacement("LoopStartInstruction", name, "LoopEndInstruction"));
        // The object must also stand where the grid places its cell; the displacements alone
        // wouldn't show a drift between the two.
        TestWorld.AssertNear(stage.Grid.GetCellPosition(stage.Hero.X, stage.Hero.Y), stage.Hero.Object.Position);
    }

    /// <summary>The hero rides the lift up or down, then steps off. Inside a loop the hero stays on it.</summary>
    [Theory]
    [InlineData("Up", 3)]
    [InlineData("Down", 1)]
    public void MovesTheLiftBelowTheHero(string direction, int top)
    {
        var things = new Dictionary<char, Stage.Item> { ['l'] = new("shared", "Lift2") };
        using var stage = new Stage(things, "Rennic", "..........", "H.........", "#.........", "#l########");
        var ride = $"MovePlatform{direction}Instruction";
        stage.Do("ForwardInstruction");
        stage.Do(ride);
        // The ground beyond the lift is one row high, so the hero ends in row 1 either way: he
        // comes down two rows from a lift of height 3, and walks off level from one of height 1.
        Assert.Equal((2, 1), stage.HeroCell);
        Assert.Equal(top, stage.At<ExtendablePlatform>(1, 0).Object.Require<BoxCollider>().Size.Y);

        // The hero is expected in column 1 again, so this part relies on StartRun to bring him
        // back from column 2. He then stands in the row equal to the lift's height.
        stage.StartRun("LoopStartInstruction", ride, "LoopEndInstruction");
        stage.Do("LoopStartInstruction");
        stage.Do(ride);
        Assert.Equal((1, top), stage.HeroCell);
        Assert.False(stage.Hero.Failed);
    }

    /// <summary>An empty slot's instruction starts nothing; the actor fails with the next instruction.</summary>
    [Fact]
    public void TheDefaultInstructionFailsWithTheNextInstruction()
    {
        using var stage = new Stage("..........", "..........", "H.........", "##########");
        stage.Do("DefaultInstruction");
        Assert.Equal((false, false), (stage.Hero.Animating, stage.Hero.Failed));
        // The failure shows only here, and in place: the hero stays at (0, 1) although the cell
        // ahead is free.
        stage.Do("ForwardInstruction");
        Assert.True(stage.Hero.Failed);
        Assert.Equal((0, 1), stage.HeroCell);
    }
}
