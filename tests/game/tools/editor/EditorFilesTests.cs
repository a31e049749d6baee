using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Instructions;
using Zorvane.LevelEditor;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>Saving, loading, resetting and test-playing a level.</summary>
public sealed class EditorFilesTests
{
    internal static List<string> ShippedLevels() =>
        [
            .. GameService
                .FileManager.InstalledPacks.Select(id => GameService.FileManager.GetPackDataManifest(id)!)
                .Where(pack => !pack.IsRacingPack)
                .SelectMany(pack =>
                    pack.Pack.Concat(pack.EasterEggLevels)
                        .Select(level => EditorScreen.ShippedLevel(pack.PackName, level))
                ),
        ];

    [Fact]
    public void Every_shipped_level_plays_the_same_after_it_was_looked_through_and_saved()
    {
        using var editor = new EditorScreen();
        var (view, slider) = (editor.World.Require<EditorView>(), editor.Find("SectionBar").Require<Slider>());
        foreach (var path in ShippedLevels())
        {
            editor.Grid.LoadFromJSON(File.ReadAllText(path), () => { });
            view.HandleOnboardingClosed();
            foreach (var difficulty in Enum.GetNames<Difficulty>())
            {
                editor.Find("SideBar/" + difficulty).Require<Toggle>().Value ^= true;
                while (slider.Value < slider.Max)
                    slider.Value++;
                editor.Game.Frames(1);
            }
            Assert.Equal(
                LevelContent.Describe(File.ReadAllText(path), editor.World),
                LevelContent.Describe(editor.Grid.GetJSON(), editor.World)
            );
        }
    }

    [Fact]
    public void A_level_saved_under_a_new_name_keeps_it()
    {
        using var editor = new EditorScreen();
        editor.Load(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        editor.World.Preferences.Set("EditorFolder", editor.PathOf(""));
        editor.Save("Mine.v2");
        Assert.Equal("Mine.v2", editor.Find("LevelName").Require<Text>().Value);
        editor.Click("MenuButton", "Save");
        Assert.Equal("Mine.v2", editor.Find("FileName").Require<TextField>().Value);
    }

    [Fact]
    public void The_editor_offers_every_item_decoration_and_tile_that_a_shipped_level_uses()
    {
        using var editor = new EditorScreen();
        var missing = new SortedSet<string>();
        var levels = ShippedLevels().Select(path => (Path: path, Data: LevelFile.Read(File.ReadAllText(path), out _)!));
        foreach (var bundle in levels.GroupBy(level => level.Data.SelectedPack!))
        {
            editor.Load(bundle.First().Path);
            editor.Click("ItemCategoryButton");
            var items = EditorScreen.Entries();
            editor.Click("Close");
            foreach (var (_, level) in bundle)
            {
                var sections = level.DifficultyLayout!.SelectMany(layout => layout.Sections!).ToList();
                var placed = sections.SelectMany(section => section.Data!).Where(cell => cell.Type == ItemType.Item);
                var scenery = (level.BackgroundsForSections ?? []).SelectMany(each => each.BackgroundItemData ?? []);
                var used = placed.Select(cell => cell.AssetName).Concat(scenery.Select(item => item.ItemName));
                var hero = editor.World.Templates.Find(bundle.Key, level.SelectedCharacter!)!.Require<BaseActor>();
                var refusedTiles = sections
                    .SelectMany(section => section.Instructions!)
                    .Select(slot => slot.Instruction!)
                    .Where(tile => tile != InstructionManifest.DefaultInstruction)
                    .Where(tile =>
                        !InstructionManifest.Attach(tile, new SceneObject())!.CheckIfImplementedByActor(hero.GetType())
                    );
                missing.UnionWith(used.Except(items).Select(item => $"{bundle.Key}/{item}"));
                missing.UnionWith(refusedTiles.Select(tile => $"{hero.Name}/{tile}"));
            }
        }
        Assert.True(missing.Count == 0, string.Join(", ", missing));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"DifficultyLayout\": [{\"Sections\": [")]
    [InlineData("{\"DifficultyLayout\": [{\"Sections\": 7}], \"SelectedPack\": \"meadow\"}")]
    [InlineData("{\"PackName\": \"Mine\", \"Pack\": []}")]
    [InlineData("{\"DifficultyLayout\": [], \"SelectedPack\": \"../nowhere\"}")]
    public void A_file_that_is_damaged_or_no_level_leaves_the_open_level_whole(string text)
    {
        using var editor = new EditorScreen(newLevel: false);
        editor.Click("Load");
        editor.ChooseFile(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        Assert.Equal("LOADED: Level has been loaded", editor.Banner);
        editor.ShowLastSection();
        var (before, section) = (editor.Grid.GetJSON(), editor.Grid.CurrentSection);

        File.WriteAllText(editor.PathOf("Bad.json"), text);
        editor.Load(editor.PathOf("Bad.json"));
        Assert.StartsWith("Error: ", editor.Banner, StringComparison.Ordinal);
        Assert.Equal((before, section), (editor.Grid.GetJSON(), editor.Grid.CurrentSection));
        Assert.Equal("Level3", GameService.Data.ZVData.LevelName);
    }

    [Fact]
    public void A_save_that_fails_says_so_and_leaves_the_old_file()
    {
        using var editor = new EditorScreen();
        File.WriteAllText(editor.PathOf("Blocker"), "");
        var shipped = EditorScreen.ShippedLevel("TutorialPack", "Level1.json");
        var before = File.ReadAllText(shipped);
        foreach (var path in (string[])["Blocker/Level", shipped])
        {
            editor.Save("Good");
            Assert.Equal("SAVED: Level has been saved to disk", editor.Banner);
            editor.Save(path);
            Assert.StartsWith("ERROR: Please try saving again. ", editor.Banner, StringComparison.Ordinal);
            Assert.Equal("Good", editor.Find("LevelName").Require<Text>().Value);
            editor.World.Preferences.Set("EditorFolder", editor.PathOf(""));
        }
        Assert.Equal(before, File.ReadAllText(shipped));
    }

    [Fact]
    public void The_browser_walks_through_folders_and_remembers_the_last_one()
    {
        using var editor = new EditorScreen();
        Directory.CreateDirectory(editor.PathOf("Mine"));
        foreach (var name in (string[])["Level10.json", "Level2.json", "Notes.txt"])
            File.Copy(EditorScreen.ShippedLevel("TutorialPack", "Level2.json"), editor.PathOf("Mine/" + name));

        editor.Click("MenuButton", "Load", "OK");
        editor.ChooseFile("Missing");
        editor.Click("Content/Mine");
        Assert.Equal(["Level2.json", "Level10.json"], EditorScreen.Entries());
        editor.Click("Level10.json", "Level10.json");
        Assert.Equal("Level10", GameService.Data.ZVData.LevelName);

        // The proposed name exists, and the question about replacing it is declined.
        var before = File.GetLastWriteTimeUtc(editor.PathOf("Mine/Level10.json"));
        editor.Click("MenuButton", "Save", "OK", "Close", "Up");
        Assert.Equal(["Mine"], EditorScreen.Entries());
        editor.Click("Cancel");
        Assert.Equal(before, File.GetLastWriteTimeUtc(editor.PathOf("Mine/Level10.json")));
    }

    [Theory]
    [InlineData("Mine/")]
    [InlineData(".json")]
    [InlineData("Mine/...")]
    public void A_level_is_not_saved_where_the_browser_hides_it(string path)
    {
        using var editor = new EditorScreen();
        editor.Save(path);
        Assert.Equal("Type a file name. It can't start with a dot.", editor.Find("Problem").Require<Text>().Value);
        editor.ChooseFile("Mine/Level");
        Assert.Equal("Level", editor.Find("LevelName").Require<Text>().Value);
        Assert.Equal(
            [editor.PathOf("Mine/Level.json")],
            Directory.GetFiles(editor.PathOf(""), "*", SearchOption.AllDirectories)
        );
    }

    [Fact]
    public void Another_name_can_be_typed_at_once_after_a_refusal()
    {
        using var editor = new EditorScreen();
        editor.Click("MenuButton", "Save");
        editor.Type("FileName", "Mine/");
        editor.Holding(Key.Enter, () => editor.Game.Frames(1));
        editor.World.Input.Type("Level");
        editor.Holding(Key.Enter, () => editor.Game.Seconds(1));
        Assert.True(File.Exists(editor.PathOf("Level.json")));
    }

    [Fact]
    public void Without_its_own_folder_the_browser_starts_in_the_users()
    {
        using var editor = new EditorScreen();
        File.WriteAllText(Path.Combine(editor.Game.Data, "Editor"), "");
        editor.Click("MenuButton", "Save");
        Assert.Equal(
            Environment.GetFolderPath(Environment.SpecialFolder.UserProfile),
            editor.Find("Folder").Require<Text>().Value
        );
    }

    [Fact]
    public void A_test_play_uses_the_editors_difficulty_and_returns_to_the_level()
    {
        using var editor = new EditorScreen();
        var (progress, player) = (GameService.Data.ZVData, new GameScreen(editor.Game));
        editor.Load(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        editor.Click("Medium", "AddSection", "PlayButton");
        Assert.Equal("Error: You MUST place a start and end point", editor.Banner);
        editor.Click("RemoveSection", "OK");

        progress.SetDifficulty(Difficulty.Easy, track: false, manual: false);
        var before = editor.Grid.GetJSON();
        editor.Click("PlayButton");
        editor.UntilScreen<GameEngineView>();
        Assert.Equal((1, "orchard"), (editor.Grid.CurrentDifficulty, editor.Grid.CurrentAssetBundle));
        Assert.Equal("square", editor.World.Require<InstructionBGManager>().GetInstructionBG("JumpInstruction"));

        player.Until(player.Engine.CanExitLevel);
        player.Tap("BackButton");
        editor.UntilScreen<EditorView>();
        Assert.Empty(Services.View.GetCurrentOverlays());
        Assert.Equal((before, "Level3"), (editor.Grid.GetJSON(), editor.Find("LevelName").Require<Text>().Value));
        Assert.True(editor.Find("SideBar/Medium").Require<Toggle>().Value);

        editor.Click("MenuButton", "Reset", "OK");
        editor.Game.Until(() => EditorScreen.IsShowing<EditorOnBoardingPopup>());
        Assert.Equal("", progress.LevelName);
        Assert.All(editor.Section.Data!, cell => Assert.Equal(ItemType.None, cell.Type));
    }

    [Fact]
    public void A_test_play_that_is_left_for_the_menu_does_not_replace_the_next_level()
    {
        using var editor = new EditorScreen();
        editor.Load(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        editor.Click("PlayButton");
        editor.UntilScreen<GameEngineView>();
        Assert.NotEmpty(GameService.Data.ZVData.levelEditorTestJSON!);

        var player = new GameScreen(editor.Game);
        player.Tap("PauseButton");
        editor.Game.Seconds(1);
        player.Tap("HomeButton");
        player.UntilUncovered();
        Assert.Null(GameService.Data.ZVData.levelEditorTestJSON);

        Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: false, manuallyHideLoadingOverlay: false);
        editor.Game.Until(() => EditorScreen.IsShowing<EditorOnBoardingPopup>());
        editor.Game.Seconds(2);
        editor.Click("New", "Close", "MenuButton", "Save");
        Assert.Equal("", editor.Find("FileName").Require<TextField>().Value);
    }
}
