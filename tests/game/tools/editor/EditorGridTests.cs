using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>The editor's tools, pickers, sections and item values.</summary>
public sealed class EditorGridTests
{
    static string Cells(EditorScreen editor) => Cells(editor.Section);

    static string Cells(Core.Data.SectionData section) =>
        string.Join(
            " ",
            section
                .Data!.Where(cell => (cell.Type, cell.SubType) != default)
                .Select(cell =>
                    $"{cell.X},{cell.Y}:{(cell.Type == ItemType.Item ? $"{cell.AssetBundleName}/{cell.AssetName}" : cell.Type)}"
                    + (cell.SubType == ItemType.EndFlag ? "+Exit" : "")
                )
        );

    [Fact]
    public void The_first_popup_fetches_store_bundles_and_starts_with_the_chosen_pack_and_hero()
    {
        using var editor = new EditorScreen(newLevel: false);
        editor.Click("New");
        editor.Choose("Dropdown", "orchard");
        editor.Click("Content/Tavish", "Close");
        editor.ClickCell(0, 0);
        editor.Place("StartFlag", 0, 1);
        Assert.Equal("0,0:orchard/Ground 0,1:StartFlag", Cells(editor));
        Assert.Equal(("orchard", "Tavish"), (editor.Level.SelectedPack, editor.Level.SelectedCharacter));

        editor.Click("ChosenCharacter", "Content/Sorvel", "Close");
        Assert.Equal(Core.Data.Character.Sorvel, editor.Level.CharacterType);
        Assert.Single(editor.Grid.GetAllItemsOfType<BaseActor>());
    }

    static EditorScreen OpenItemList(string pack)
    {
        var editor = new EditorScreen(newLevel: false);
        editor.Click("New");
        editor.Choose("Dropdown", pack);
        editor.Click("Close", "ItemCategoryButton");
        return editor;
    }

    [Fact]
    public void A_preview_shows_an_items_body_and_not_the_rope_that_it_hangs_on()
    {
        using var editor = OpenItemList("snow");
        var camera = editor.World.FindAll<Camera>().Single(camera => camera.Object.Parent?.Name == "Zapper2");
        Assert.InRange(camera.HalfHeight!.Value, 0.3f, 1);
    }

    [Fact]
    public void The_longest_names_in_the_item_list_stay_readable()
    {
        using var editor = OpenItemList("clockwork");
        foreach (var item in EditorScreen.Entries())
            Assert.InRange(editor.Find("Content/" + item).Require<ItemCategoryButton>().Label.FittedSize, 9.5f, 13);
    }

    [Fact]
    public void Tools_place_move_and_erase_within_the_levels_limits()
    {
        using var editor = new EditorScreen();
        editor.ChooseItem("Stone");
        editor.ClickCell(9, 0);
        editor.Place("EndFlag", 9, 0);
        editor.Place("StartFlag", 0, 1);
        editor.ClickCell(1, 1);
        editor.Place("Emblem", 2, 2);
        editor.ClickCell(2, 3);
        editor.Place("Star", 3, 1);
        foreach (var x in (int[])[4, 5, 5, 6])
            editor.ClickCell(x, 1);
        Assert.Equal("1,1:StartFlag 2,3:Emblem 4,1:Star 5,1:Star 6,1:Star 9,0:meadow/Stone+Exit", Cells(editor));

        // An erased or overwritten star no longer counts towards the three.
        editor.Holding(Key.LeftControl, () => editor.ClickCell(6, 1));
        editor.Place("EasterEgg", 5, 1);
        editor.Place("Star", 7, 1);
        editor.ClickCell(8, 1);
        editor.Place("Erase", 9, 0);
        Assert.Equal("1,1:StartFlag 2,3:Emblem 4,1:Star 5,1:EasterEgg 7,1:Star 8,1:Star", Cells(editor));
    }

    [Theory]
    [InlineData("New")]
    [InlineData("Load")]
    public void A_difficulty_that_was_never_opened_is_as_good_as_a_new_level(string start)
    {
        using var editor = new EditorScreen(newLevel: start == "New");
        if (start == "Load")
        {
            File.WriteAllText(
                editor.PathOf("Easy.json"),
                """{"DifficultyLayout": [{"Sections": [{}]}], "SelectedPack": "meadow", "SelectedCharacter": "Rennic"}"""
            );
            editor.Click("Load", "Easy.json", "Easy.json");
        }
        foreach (var difficulty in (string[])["Medium", "Hard"])
        {
            editor.Click(difficulty);
            editor.Place("Star", 2, 2);
            editor.Place("StartFlag", 0, 1);
            Assert.Equal("0,1:StartFlag 2,2:Star", Cells(editor));
        }
    }

    [Fact]
    public void The_limits_count_sections_that_have_not_been_looked_at()
    {
        using var editor = new EditorScreen(newLevel: false);
        editor.Click("Load");
        editor.ChooseFile(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        int Stars() =>
            editor
                .Level.GetLayout(editor.Grid.CurrentDifficulty)
                .Sections!.Sum(section => section.Data!.Count(cell => cell.Type == ItemType.Star));

        foreach (var difficulty in (string[])["Easy", "Medium"])
        {
            if (difficulty == "Medium")
                editor.Click(difficulty);
            Assert.Equal(3, Stars());
            editor.ShowLastSection();
            editor.Place("Star", 9, 5);
            Assert.Equal(3, Stars());
        }
    }

    [Fact]
    public void Hidden_rows_and_columns_belong_to_the_section_and_to_its_file()
    {
        using var editor = new EditorScreen();
        editor.Place("StartFlag", 0, 3);
        editor.Place("Star", 9, 0);
        editor.ClickCell(2, 3);
        editor.ClickCell(1, 0);
        editor.Click("MenuButton", "GridSettings", "CollumnCount");
        editor.Click(editor.PointOf("RowCount") - new Vector2(60, 0));
        editor.Click("Close");
        Assert.Equal((6, 2), (editor.Grid.Collumns, editor.Grid.Rows));

        editor.ClickCell(3, 0);
        editor.Place("StartFlag", 0, 1);
        editor.Click("AddSection");
        editor.ShowLastSection();
        editor.Place("Star", 5, 1);
        var level = Core.Data.LevelFile.Read(File.ReadAllText(editor.Save("Small")), out _)!;
        Assert.Equal(
            "0,1:StartFlag 1,0:Star 3,0:Star | 5,1:Star",
            string.Join(" | ", level.GetEasyLayout().Sections!.Select(Cells))
        );
        var problems = LevelRules.Check(level, editor.World.Templates).Select(problem => problem.Text).ToList();
        Assert.Contains("the slot of column 10 is empty", problems);
        Assert.Contains("there is no backdrop", problems);
        Assert.DoesNotContain(problems, problem => problem.Contains("cover the grid"));
    }

    [Fact]
    public void A_wide_item_needs_all_its_cells_and_is_erased_from_any_of_them()
    {
        using var editor = new EditorScreen(prepare: world =>
            world.Templates.Add(
                "meadow",
                "Beam",
                () =>
                    new()
                    {
                        new GameItem(),
                        new BoxCollider { Size = new(3, 1, 1) },
                    }
            )
        );
        editor.Place("Star", 6, 1);
        editor.ChooseItem("Beam");
        Color Highlight(int x) => editor.Grid.GetCell(x, 1).Object.GetInChildren<SpriteRenderer>()!.Color;

        editor.ClickCell(5, 1);
        Assert.Equal("6,1:Star", Cells(editor));
        Assert.Equal((new Color(1, 0, 0, 0.5f), 0), (Highlight(4), Highlight(3).A));

        editor.ClickCell(4, 1);
        editor.Place("Erase", 3, 1);
        Assert.Equal("6,1:Star", Cells(editor));
        Assert.All([3, 4, 5], x => Assert.Null(editor.Grid.GetCell(x, 1).Child));
    }

    [Fact]
    public void Every_template_that_a_shipped_level_uses_is_offered_with_a_picture_of_its_own()
    {
        using var editor = new EditorScreen();
        var levels = EditorFilesTests
            .ShippedLevels()
            .Select(path => Core.Data.LevelFile.Read(File.ReadAllText(path), out _)!);
        var drawn = new List<string?>();
        foreach (var world in levels.GroupBy(level => level.SelectedPack))
        {
            editor.Grid.CurrentAssetBundle = world.Key;
            editor.Click("ItemCategoryButton");
            var items = world
                .SelectMany(level => level.DifficultyLayout!.SelectMany(layout => layout.Sections!))
                .SelectMany(section => section.Data!.Where(cell => cell.Type == ItemType.Item))
                .Select(cell => cell.AssetName);
            var decorations = world
                .SelectMany(level => level.BackgroundsForSections!.SelectMany(each => each.BackgroundItemData ?? []))
                .Select(item => item.ItemName);
            Assert.Empty(items.Concat(decorations).Except(EditorScreen.Entries()));

            var list = editor.World.Rendering.BuildDrawList();
            drawn.AddRange(
                list.Passes.Where(pass => FillsItsView(list, pass)).Select(pass => pass.Camera.Target?.Name)
            );
            Assert.Empty(EditorScreen.Entries().Except(drawn));
            editor.Click("Close");
        }
        // Nothing of the previews stays in the scene once they are rendered.
        Assert.DoesNotContain(editor.World.Rendering.Cameras, camera => camera.Target is not null);
    }

    /// <summary>Returns true if what a pass draws within its camera's view spans at least half of that view.</summary>
    static bool FillsItsView(DrawList list, DrawPass pass)
    {
        var seen = list
            .Calls.GetRange(pass.FirstCall, pass.CallCount)
            .SelectMany(call => list.Vertices.Skip(4 * call.FirstQuad).Take(4 * call.QuadCount))
            .Select(vertex => pass.Camera.WorldToViewport(vertex.Position).AsVector2())
            .Where(new Rect(-0.1f, -0.1f, 1.2f, 1.2f).Contains)
            .ToList();
        return seen.Count > 0
            && (seen.Aggregate(Vector2.Max) - seen.Aggregate(Vector2.Min)) is { X: > 0.5f } or { Y: > 0.5f };
    }

    [Fact]
    public void No_item_has_two_fields_for_one_value()
    {
        using var editor = new EditorScreen(newLevel: false);
        foreach (var pack in Services.View.GetOverlay<EditorOnBoardingPopup>()!.Dropdown.Options)
        foreach (var item in editor.World.Templates.InBundle(pack.Name))
            Assert.Distinct(
                item.GetAllInChildren<Component>(includeInactive: true)
                    .SelectMany(part => part.GetType().GetFields())
                    .Where(field => field.IsDefined(typeof(LevelEditorVariable), inherit: false))
                    .Select(field => field.Name)
            );
    }

    [Fact]
    public void An_items_values_are_edited_live_and_come_back_from_the_file()
    {
        using var editor = new EditorScreen();
        editor.ClickCell(8, 0);
        editor.ChooseItem("Shooter");
        editor.ClickCell(2, 1);
        editor.ClickCell(2, 1);
        List<string> Rows() => editor.World.FindAll<ItemPopupBaseVariable>().ConvertAll(row => row.Name);
        Assert.Equal(
            ["FireRate", "FireSpeed", "PauseFiringAfterTicks", "ResumeFiringAfterTicks", "MoveY", "MoveX"],
            Rows()[..6]
        );

        editor.Type("FireRate/Data", "2.5");
        string Shown(string row) => editor.Find(row + "/Data").Require<TextField>().Value;
        editor.Type("FireSpeed/Data", "");
        Assert.Equal("0", Shown("FireSpeed"));
        editor.Type("MoveX/Data", "");
        editor.World.Input.Type("-2");
        editor.Game.Frames(1);
        Assert.Equal("-2", Shown("MoveX"));

        // When editing ends, the item's value replaces a text that it can't hold.
        foreach (
            var (row, text, value) in ((string, string, string)[])
                [("MoveX", "-", "-2"), ("MoveY", "3000000000", "300000000")]
        )
        {
            editor.Type(row + "/Data", text);
            Assert.Equal(text, Shown(row));
            editor.Click("FireRate/Data");
            Assert.Equal(value, Shown(row));
        }
        editor.Click("Billboard/Toggle");

        // The panel stops at the window's edge, and follows a press on another item.
        editor.Drag(editor.PointOf("BG/Title"), new Vector2(1, 1));
        var panel = editor.Find("UICanvas/BG").Rect!;
        Assert.Equal(-640, panel.AnchoredPosition.X - panel.Size.X / 2, 0.01);
        editor.ClickCell(8, 0);
        Assert.DoesNotContain("FireRate", Rows());
        editor.Click("CloseButton");

        editor.Load(editor.Save("Values"));
        var shooter = editor.Grid.GetComponentForCell<Fireable>(2, 1)!;
        Assert.Equal((2.5f, 0, -2), (shooter.FireRate, shooter.FireSpeed, shooter.MoveX));
        Assert.True(shooter.Object.Require<GameItem>().Billboard);

        editor.Place("Star", 1, 3);
        editor.ChooseItem("Marker");
        editor.ClickCell(1, 3);
        editor.Type("Grows/Data", "1");
        editor.Click("CloseButton");
        Assert.Equal(1L, editor.Section.Data![1 * 4 + 3].GetVariable("Grows")!.Value);
        editor.ClickCell(5, 3);
        editor.ClickCell(5, 3);
        editor.Choose("InstructionRequired/Dropdown", "WaitInstruction");
        Assert.Equal("WaitInstruction", editor.Section.Data![5 * 4 + 3].GetVariable("InstructionRequired")!.Value);
    }

    [Fact]
    public void Sections_are_removed_from_the_end_and_a_background_stays_while_any_difficulty_has_its_section()
    {
        using var editor = new EditorScreen();
        Assert.False(editor.IsEnabled("RemoveSection"));
        editor.Click("AddSection");
        Assert.Equal(0, editor.Grid.CurrentSection);
        editor.ShowLastSection();
        editor.Click("BackgroundButton", "MeadowEvening", "OK");
        editor.Click("CloneButton", "To/Hard", "OK", "OK");
        Assert.False(editor.IsEnabled("EditBackgroundButton"));

        editor.ShowLastSection();
        Assert.True(editor.IsEnabled("EditBackgroundButton"));
        editor.Click("RemoveSection", "Close");
        Assert.Equal(1, editor.Grid.CurrentSection);
        editor.Click("RemoveSection", "OK");
        Assert.Equal((0, 0), (editor.Grid.CurrentSection, editor.Grid.GetTotalSections()));
        Assert.Equal("MeadowEvening", editor.Level.BackgroundsForSections![1].SelectedBackground);

        // A shorter difficulty is copied over the one whose second section is shown.
        editor.Click("Hard");
        Assert.Equal(Difficulty.Hard, GameService.Data.ZVData.SelectedDifficulty);
        editor.ShowLastSection();
        editor.Click("CloneButton", "To/Hard", "OK", "OK");
        Assert.Single(editor.Level.GetHardLayout().Sections!);
        Assert.Single(editor.Level.BackgroundsForSections!);
    }

    [Fact]
    public void The_levels_settings_reach_the_document_unless_they_are_cancelled()
    {
        using var editor = new EditorScreen();
        editor.Click("SelectLevelFailVFX");
        Assert.Equal(["None", "Glitch"], EditorScreen.Entries());
        editor.Click("Glitch", "Cancel");
        Assert.Equal(CameraFXType.None, editor.Level.FailedVFX);

        editor.Click("SelectLevelFailVFX", "Glitch", "OK", "TopDownDistant", "TopDownDistant");
        editor.Click("SelectLevelCompleteEnemyButton", "OK");
        Assert.True(editor.Level is { FailedVFX: CameraFXType.Glitch, IsSideOn: false, IsTopDownDistant: true });
        Assert.Empty(Services.View.GetCurrentOverlays());

        editor.Load(EditorScreen.ShippedLevel("HarbourPack", "Level1.json"));
        editor.Grid.SetEnemyName("");
        editor.Click("SelectLevelCompleteEnemyButton");
        var enemy = EditorScreen.Entries()[^1];
        editor.Click("Content/" + enemy, "OK");
        Assert.Equal(enemy, editor.Level.SelectedEnemy);
    }
}
