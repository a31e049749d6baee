/*
 * Checks how GridManager turns level data into cells and items, moves between sections, and
 * answers questions about positions, landings and instructions. Tests draw a section as four
 * strings of ten characters, top row first, and load it through GridWorld, which counts builds and
 * failures. Sections are switched by setting CurrentSection and then calling SetupGrid, and a
 * frame must run before replaced objects are really gone. Cells are 54 units wide, cell (0, 0) is
 * centred on (-243, -33), and records are stored column by column from the bottom.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using static Zorvane.Tests.GridWorld;

namespace Zorvane.Tests;

/// <summary>Building and activating sections, and the grid's queries.</summary>
public class GridTests
{
    const string Air = "..........";
    const string Ground = "##########";

    static readonly Dictionary<char, Stage.Item> _items = new()
    {
        ['c'] = new("shared", "Crate"),
        ['b'] = new("shared", "Bench"),
        ['l'] = new("shared", "Low"),
        ['m'] = new("shared", "Mover"),
        ['r'] = new("shared", "Ring"),
    };

    /// <summary>
    /// The templates differ in what matters to the ground queries. Bench has a second collider one
    /// cell to the right, Low fills just the lower half of its cell, Mover is magnetic and so may
    /// leave its cell, and Ring is only a trigger.
    /// </summary>
    static GridWorld World(params string[] rows) =>
        new GridWorld()
            .AddTemplate("Bench", () => [new GameItem(), new BoxCollider(), new BoxCollider { Center = Vector3.UnitX }])
            .AddTemplate("Low", () => [new BoxCollider { Size = new(1, 0.5f, 1), Center = new(0, -0.25f, 0) }])
            .AddTemplate("Mover", () => [new BoxCollider(), new Magnetic()])
            .AddTemplate("Ring", () => [new BoxCollider { IsTrigger = true }])
            .Load(Level(Section(rows, _items)));

    static (int, int) Place(GridCell? cell) => cell is null ? (-1, -1) : (cell.X, cell.Y);

    [Fact]
    public void PositionsConvertToCellsAndBack()
    {
        using var world = World("H.........", Air, Air, Ground);
        var grid = world.Grid;
        // Column 3 is at -243 + 3 * 54 = -81 and row 1 at -33 + 54 = 21.
        TestWorld.AssertNear(new Vector3(-81, 21, 0), grid.GetCellPosition(3, 1));
        // The border between columns 3 and 4 is at -54 and the one between rows 0 and 1 at -6. A
        // point just short of them belongs to the lower cell, while a point exactly on a border
        // belongs to the higher one. Depth is ignored, and points far outside go to the nearest
        // cell.
        Assert.Equal((3, 0), Place(grid.GetCellForPosition(new Vector3(-54.1f, -6.1f, 100))));
        Assert.Equal((4, 2), Place(grid.GetCellForPosition(new Vector3(-54, 48, 0))));
        Assert.Equal((0, 3), Place(grid.GetCellForPosition(new Vector3(-5000, 5000, 0))));
        // Indexes outside the grid are clamped too, so (10, -1) means (9, 0) and (-1, 4) means the
        // hero's cell (0, 3).
        Assert.Equal((9, 0), Place(grid.GetCell(10, -1)));
        Assert.Equal(ItemType.StartFlag, grid.GetCellItemType(-1, 4));
        // The row above the grid isn't a full cell higher: it lies 21 units above the top row's
        // centre, which is at 129.
        Assert.Equal(129 + 21, grid.GetOutOfBoundsCellPosition(3, 4).Y);
        Assert.NotNull(grid.GetComponentForCell<Collidable>(9, 0));
        // Unlike GetCell, this lookup doesn't clamp and gives null outside the grid.
        Assert.Null(grid.GetComponentForCell<Collidable>(10, 0));
    }

    [Fact]
    public void AFallEndsAboveTheFirstSolidCell()
    {
        using var world = World("....#.....", "H.........", ".*cmcc.b..", "......K...");
        var grid = world.Grid;
        // The mover is lifted out of its cell and a crate is destroyed, so the records of both
        // cells name items that no longer stand there.
        grid.GetComponentForCell<Magnetic>(3, 1)!.Object.Position += new Vector3(0, 54, 0);
        grid.GetComponentForCell<Destructable>(5, 1)!.Destroy();
        int[] rows = [.. Enumerable.Range(0, 10).Select(x => grid.GetLastEmptyCellInCollumn(x, 3).Y)];
        // Flags, stars and keys don't stop a fall, so columns 0, 1 and 6 reach the bottom. The
        // crate stops it at row 2, and so do both cells of the bench in columns 7 and 8. The
        // displaced mover and the destroyed crate stop nothing. In column 4 the start cell itself
        // is solid, and its own row is returned.
        Assert.Equal([0, 0, 2, 0, 3, 0, 0, 2, 2, 0], rows);
    }

    [Theory]
    [InlineData('#', false, 48, 2)]
    [InlineData('#', true, 75, 2)]
    [InlineData('l', false, 21, 2)]
    [InlineData('l', true, 21, 2)]
    [InlineData('m', false, 75, 2)]
    [InlineData('r', false, -33, 0)]
    [InlineData('.', true, -33, 0)]
    public void ALandingIsOnTopOfAnItemOrAtACellsCentre(char thing, bool whileMoving, float height, int row)
    {
        using var world = World(Air, Air, $".{thing}........", Air);
        var middle = world.Grid.GetCellPosition(1, 3);
        var side = new Vector3(13, 0, 0);
        // The item is in cell (1, 1), centred on height 21, and the probe starts in row 3 above
        // it. A resting object lands on the block's top at 21 + 27 = 48, but a moving one gets the
        // centre of the cell above, 75. A low item gives its real top, 21, in both cases, and a
        // movable one gives 75 even at rest. Triggers don't count, so the fall goes on to the
        // lowest cell's centre, -33.
        var landing = world.Grid.GetCollisionUnderPosition(
            middle - side,
            middle + side,
            middle,
            1,
            3,
            whileMoving,
            out var ground,
            out var cell
        );
        Assert.Equal(middle.X, landing.X);
        Assert.Equal(height, landing.Y);
        Assert.Equal((1, row), Place(cell));
        // With no item below, the ground reported is the lowest cell's own object.
        Assert.Equal(row == 0, ground == cell!.Object);
    }

    [Theory]
    [InlineData('#')]
    [InlineData('m')]
    public void AHeroStandsAtTheSameHeightOnStaticAndMovingBlocks(char ground)
    {
        var things = new Dictionary<char, Stage.Item> { ['m'] = new("shared", "MagnetBlock") };
        using var stage = new Stage(things, "Rennic", Air, Air, "H.........", $"#{ground}########");
        stage.Do(InstructionManifest.ForwardInstruction);
        Assert.Equal((1, 1), stage.HeroCell);
        // The hero stands at the centre of row 1, -33 + 54 = 21, whichever way the ground query
        // treated the block beneath.
        Assert.Equal(21, stage.Hero.Object.Position.Y, 0.01f);
    }

    [Fact]
    public void GroundQueriesDontAllocate()
    {
        using var world = World("H.........", "....c.....", Air, Ground);
        var grid = world.Grid;
        var middle = grid.GetCellPosition(4, 3);
        void Look()
        {
            // Alternating the flag measures both the resting and the moving path.
            for (var i = 0; i < 10; i++)
                grid.GetCollisionUnderPosition(middle, middle, middle, 4, 3, i % 2 == 0, out _, out _);
            grid.GetCellItemSubType(4, 2);
            grid.GetOutOfBoundsCellPosition(4, 5);
        }

        // The first call does any work that is done only once, such as filling caches, so that the
        // measured call shows the steady cost.
        Look();
        Assert.Equal(0, Allocations.Measure(Look));
    }

    [Fact]
    public void AMultiCellItemIsLinkedOnlyToFreeCells()
    {
        using var world = World(Air, ".b..bEb#..", Air, Ground);
        var grid = world.Grid;
        var (bench, covered) = (grid.GetCell(1, 2), grid.GetCell(2, 2));
        // The second collider reaches into cell (2, 2), which is free and therefore shares the
        // bench's item and record. A covering cell is its own parent.
        Assert.Equal([covered], bench.LinkedCells);
        Assert.Equal((bench, bench), (bench.ParentCell, covered.ParentCell));
        Assert.Equal((bench.Child, bench.Data), (covered.Child, covered.Data));
        // The benches in columns 4 and 6 reach into cells that hold an exit and a block. Those
        // cells must keep their own contents and not be linked.
        Assert.Equal(ItemType.EndFlag, grid.GetCellItemSubType(5, 2));
        Assert.NotNull(grid.GetComponentForCell<Collidable>(7, 2));
    }

    public sealed class Adjustable : Component
    {
        [LevelEditorVariable]
        public float Rate = 0.5f;

        [LevelEditorVariable]
        public int Rows = 3;

        [LevelEditorVariable]
        public bool Fast;

        [LevelEditorVariable]
        public string Text = "none";

        /// <summary>
        /// Without the attribute a field can't be set from a level, even when a record names it.
        /// </summary>
        public int Own = 1;

        [NotAuthored]
        public float RateWhenCreated;

        /// <summary>
        /// Captures the rate at creation, which shows whether the cell's values are applied before
        /// this hook runs or only afterwards.
        /// </summary>
        protected override void OnCreated() => RateWhenCreated = Rate;
    }

    [Fact]
    public void EachCellHasValuesOfItsOwn()
    {
        static GridCellVariable Value(string key, object value) => new(key, value);
        // The values cover each kind of mismatch: a whole number for a float, a field that isn't
        // open to levels, a name without a field, text for a number, a number too large for an
        // int, and a number for text.
        var things = new Dictionary<char, Stage.Item>
        {
            ['a'] = new("shared", "A", Value("Rate", 2L), Value("Fast", true), Value("Own", 7L), Value("Gone", 1L)),
            ['b'] = new("shared", "A", Value("Rate", "much"), Value("Rows", 1e99), Value("Text", 1.5)),
        };
        using var world = new GridWorld().AddTemplate("A", () => [new Adjustable()]);
        world.Load(Level(Section(["a.b.......", Air, Air, Ground], things)));
        Adjustable At(int x) => world.Grid.GetComponentForCell<Adjustable>(x, 3)!;
        var (first, second) = (At(0), At(2));
        Assert.Equal((2, 2, true, 1), (first.Rate, first.RateWhenCreated, first.Fast, first.Own));
        Assert.Equal((0.5f, 3, "1.5"), (second.Rate, second.Rows, second.Text));
        // The text for Rate and the oversized Rows are the two values refused. Each is logged
        // once, and the field keeps its default.
        Assert.Equal(2, world.Game.Log.Count(line => line.Contains("can't be")));

        // The record now holds all fields, and applies them to the next object built from it.
        var record = world.Grid.GetCell(0, 3).Data!;
        // Stored keys keep their order, even those that match no open field, and the missing
        // fields are appended. RateWhenCreated isn't among them.
        Assert.Equal(["Rate", "Fast", "Own", "Gone", "Rows", "Text"], record.Variables!.Select(value => value.Key));
        first.Rows = 9;
        // Copies the component's current fields into the record, so the rows set to 9 reach the
        // object that the next build creates.
        world.Grid.GetCell(0, 3).SetVariables();
        world.Grid.SetupGrid();
        Assert.Equal((2, 9), (At(0).Rate, At(0).Rows));
    }

    /// <summary>Records its cell's name when its OnCreated hook runs.</summary>
    public sealed class CreationRecorder : Component
    {
        protected override void OnCreated() =>
            World.Singleton<List<string>>().Add(Object.GetInParents<GridCell>()!.Name);
    }

    [Fact]
    public void SectionsStayInactiveUntilTheyAreSetUp()
    {
        var things = new Dictionary<char, Stage.Item> { ['s'] = new("shared", "Sleeper") };
        // Puts the sleeper in a different column of the top row for each section, so that the
        // recorded cell name tells which section created it.
        SectionData Only(int x) => Section([Air.Remove(x, 1).Insert(x, "s"), Air, Air, "H########E"], things);
        using var world = new GridWorld().AddTemplate("Sleeper", () => [new CreationRecorder(), new BoxCollider()]);
        world.Load(Level(Only(1), Only(2), Only(3)));
        var created = world.World.Singleton<List<string>>();
        var grid = world.Grid;

        // The cells of all three sections exist at once, but only the first section's items have
        // had their OnCreated hook run.
        Assert.Equal(120, world.Cells.Count);
        Assert.Equal(["Cell x:1-y:3"], created);
        var hero = Assert.Single(grid.PlaceCharacters());
        // GetTotalSections returns the last index, so three sections give 2.
        Assert.Equal((2, false), (grid.GetTotalSections(), grid.IsLastStage()));

        grid.CurrentSection = 2;
        grid.SetupGrid();
        Assert.Equal((2, true), (world.Builds, grid.IsLastStage()));
        // The ray goes from height 300 to 100 through column 1, where the first section's sleeper
        // was. It must miss at once, before the frame that destroys the old section.
        Assert.Null(world.World.Physics.Raycast(new Vector3(-189, 300, 0), -Vector3.UnitY, 200));
        world.Game.Frames(1);
        Assert.False(hero.Exists());
        // The first section's 40 cells are gone. The skipped second section still waits without
        // having been activated, so only two names are recorded.
        Assert.Equal((80, 2), (world.Cells.Count, created.Count));

        // Returning to a destroyed section rebuilds it.
        grid.CurrentSection = 0;
        grid.SetupGrid();
        Assert.NotEqual(hero, Assert.Single(grid.PlaceCharacters()));
        // The first section's name appears again because new objects were built, and the second
        // section's x:2 never appears.
        Assert.Equal(["Cell x:1-y:3", "Cell x:3-y:3", "Cell x:1-y:3"], created);
    }

    [Fact]
    public void ExtraHeroesAndCollectablesAreRemoved()
    {
        using var world = new GridWorld().Load(
            Level(
                Section("*.......H.", "..*......E", Air, "H###@####K"),
                Section("*....@...*", Air, Air, "H########E"),
                Section("K.........", Air, Air, "H########E")
            )
        );
        var grid = world.Grid;
        // Of the two heroes, the one in the later record stays. Records run by column, so (8, 3)
        // comes after (0, 0).
        Assert.Equal(8, Assert.Single(grid.PlaceCharacters()).X);
        Assert.Equal((ItemType.None, null), (grid.GetCellItemType(0, 0), grid.GetCell(0, 0).Child));
        // The last two stars replaced the first two; the second emblem and key replaced the first.
        Assert.Equal((1, 0, 0), Collectables());
        grid.CurrentSection++;
        grid.SetupGrid();
        // The limits hold for the whole level, not for each section: three stars, one emblem and
        // one key remain across the three sections.
        Assert.Equal((2, 1, 0), Collectables());
        grid.CurrentSection++;
        grid.SetupGrid();
        Assert.Equal((0, 0, 1), Collectables());

        (int, int, int) Collectables() =>
            (grid.PlaceStars().Count, grid.PlaceEmblems(default).Count, grid.PlaceEasterEgg().Count);
    }

    [Fact]
    public void AnObjectCanBeDisabledAfterItsStart()
    {
        using var world = new GridWorld();
        var item = world.World.Create("Item");
        world.Grid.Run(GridManager.DisableGO(item));
        world.Game.Frames(1);
        // The routine waits for one frame, so the item is still active after the first and
        // inactive after the second.
        Assert.True(item.Active);
        world.Game.Frames(1);
        Assert.False(item.Active);
    }

    [Fact]
    public void RemovingAnExtraStarKeepsTheExitInItsCell()
    {
        var section = Section("****......", Air, Air, "H#########");
        // Record 3 is the top cell of column 0, the first of four stars. The level keeps three, so
        // this star is removed, but the exit given as the same cell's subtype must stay.
        section.Data![3].SubType = ItemType.EndFlag;
        using var world = new GridWorld().Load(Level(section));
        Assert.Equal(
            (ItemType.None, ItemType.EndFlag),
            (world.Grid.GetCellItemType(0, 3), world.Grid.GetCellItemSubType(0, 3))
        );
        Assert.NotNull(world.Grid.GetCell(0, 3).Object.GetInChildren<ExitFlag>());
    }

    [Fact]
    public void ASecondLevelLeavesNothingOfTheFirst()
    {
        var level = Level(Section("*.........", Air, Air, Ground), Section("**........", Air, Air, Ground));
        level.BackgroundsForSections = [new() { SelectedBackground = "MeadowDay" }];
        using var world = new GridWorld().Load(level);
        var backdrop = world.Grid.GameBackground;
        Assert.NotNull(backdrop);
        world.Game.Frames(3);
        world.Load(Level(Section("**........", "*.........", Air, Ground)));
        world.Game.Frames(1);
        // The second level has exactly three stars, the most that are kept. If the first level's
        // stars were still counted, some of these would be removed.
        Assert.Equal((40, 3), (world.Cells.Count, world.Grid.PlaceStars().Count));
        Assert.False(backdrop.Exists());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void RestartingALevelLeavesNoOldObjects(int from)
    {
        var section = Section("*.........", Air, Air, "H########E");
        // The sections are cloned so that each has records of its own, because building a level
        // can change them.
        using var world = new GridWorld().Load(Level(section, section.Clone(), section.Clone()));
        var grid = world.Grid;
        // From 0 the restart happens while every section still exists, and from 2 after the
        // earlier ones were left and destroyed.
        while (grid.CurrentSection < from)
        {
            grid.CurrentSection++;
            grid.SetupGrid();
        }
        world.Game.Frames(1);
        grid.CurrentSection = 0;
        // Preloading comes after the index is reset and before the setup. It must replace the
        // sections that remain and not add to them, so 3 * 40 = 120 cells are expected afterwards.
        grid.PreloadAllGridStages();
        grid.SetupGrid();
        world.Game.Frames(1);
        Assert.Equal(120, world.Cells.Count);
        Assert.Single(grid.PlaceStars());
    }

    [Fact]
    public void RecordsFindTheirCellsWhateverTheirOrder()
    {
        var section = Section("*.........", Air, "...#......", "H########E");
        var records = section.Data!;
        // Reversing shows that a record is placed by its coordinates and not by its index, and
        // removing column 5 leaves four cells without a record.
        records.Reverse();
        records.RemoveAll(record => record is { X: 5 });
        records.Add(
            new GridCellData
            {
                X = 3,
                Y = 1,
                Type = ItemType.Star,
            }
        );
        records.Add(
            new GridCellData
            {
                X = 0,
                Y = 4,
                Type = ItemType.Star,
            }
        );
        records.Add(
            new GridCellData
            {
                X = -1,
                Y = 0,
                Type = ItemType.StartFlag,
            }
        );
        using var world = new GridWorld().Load(Level(section));
        // Cell (3, 1) now has two records. The first one wins, so the block stays and the added
        // star is dropped.
        Assert.NotNull(world.Grid.GetComponentForCell<Collidable>(3, 1));
        Assert.Single(world.Grid.PlaceStars());
        Assert.Equal(0, Assert.Single(world.Grid.PlaceCharacters()).X);
        // A cell without a record gets a new one that carries its own coordinates.
        Assert.All(world.Grid.GetCellsForCollumn(5), cell => Assert.Equal((5, cell.Y), (cell.Data!.X, cell.Data.Y)));
        // The three are the duplicate and the two outside the grid, at row 4 and column -1. They
        // are left out and reported, not moved to the nearest cell.
        Assert.Contains(world.Game.Log, line => line.Contains("Section 0: 3 records"));
    }

    /// <summary>Such a level was saved before its item became one of every world.</summary>
    [Fact]
    public void AnItemThatItsBundleNoLongerHasComesFromTheSharedOne()
    {
        var items = new Dictionary<char, Stage.Item> { ['z'] = new("orchard", "ZapSpot") };
        using var world = new GridWorld().Load(Level(Section([Air, Air, Air, "H..z.....E"], items)));
        Assert.NotNull(world.Grid.GetComponentForCell<RequireInstructionOnEnter>(3, 0));
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{}")]
    [InlineData("""{"DifficultyLayout":[{"Sections":[""")]
    [InlineData("""{"DifficultyLayout":[{"Sections":[]},{"Sections":[{}]}]}""")]
    [InlineData(null)]
    public void ALevelThatCantBePlayedIsRefused(string? text)
    {
        using var world = new GridWorld();
        // The null case takes the route through a file that doesn't exist. It must end in the same
        // refusal as bad text.
        if (text is null)
            world.Grid.LoadFromFile(GameService.FileManager.GetPathToLevelData("TutorialPack", "None.json"), () => { });
        else
            world.Load(text);
        // A refusal counts as one failure, builds nothing and leaves no cells behind.
        Assert.Equal((0, 1), (world.Builds, world.Failures));
        Assert.StartsWith("The level can't be played: ", world.Game.TakeError());
        Assert.Empty(world.Cells);
    }

    [Fact]
    public void ThePaletteIncludesTheInstructionsOfOpenSlots()
    {
        var section = Section(Air, Air, Air, "H########E");
        InstructionData Slot(string name, bool open) =>
            new()
            {
                Instruction = name,
                Count = 1,
                Enabled = open,
            };
        section.Instructions =
        [
            Slot(InstructionManifest.ForwardInstruction, true),
            Slot(InstructionManifest.WaitInstruction, true),
            Slot(InstructionManifest.JumpInstruction, false),
        ];
        // Wait is both in an open slot and listed as unavailable. The open slot wins: it joins the
        // palette and leaves the unavailable list. Jump's slot is closed, so it adds nothing, but
        // the slot still reports its state.
        section.UnavailableInstructions = [InstructionManifest.WaitInstruction];
        using var world = new GridWorld().Load(Level(section));
        Assert.Equal(
            [InstructionManifest.ForwardInstruction, InstructionManifest.WaitInstruction],
            world.Grid.GetAvailableInstructions()
        );
        Assert.Empty(world.Grid.GetUnAvailableInstructions());
        Assert.Equal([true, true, false], world.Grid.GetSlotsActiveStates());
    }
}
