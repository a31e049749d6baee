/*
 * Takes one level through its whole life: drawn in the editor, test played, saved, reloaded,
 * packed, installed into a copy of the shipped files and solved from the game's menu. The steps
 * build on each other through the files Walk.json, MyPack.json and MyPack.zip in the editor's
 * folder, so their order matters. A second, separate test opens the editor scene directly.
 */
using System.IO.Compression;
using System.Numerics;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>Follows docs/editor.md from an empty level to a pack that is played in the game.</summary>
public sealed class EditorWalkthroughTests
{
    [Fact]
    public void A_level_is_made_tested_saved_packed_installed_and_played()
    {
        using var shipped = new TemporaryFolder();
        // The editor's world is disposed before PlayFromTheMenu starts another one, while the
        // shipped folder outlives both.
        using (var editor = new EditorScreen())
        {
            MakeLevel(editor);
            TestPlay(editor);

            var saved = File.ReadAllText(editor.Save("Walk"));
            editor.Click("MenuButton", "Reset", "OK");
            // The screen before the reset is an EditorView too, so UntilScreen alone could return
            // before the reset has begun.
            editor.Game.Until(() => EditorScreen.IsShowing<EditorOnBoardingPopup>());
            editor.UntilScreen<EditorView>();
            editor.Click("StartPanel/Load");
            editor.ChooseFile("Walk");
            // The first text was read before this save overwrites the file, so loading and saving
            // must leave it unchanged.
            Assert.Equal(saved, File.ReadAllText(editor.Save("Walk")));

            editor.Click("MenuButton", "CreatePack", "AddPack");
            editor.ChooseFile("Walk");
            PackCreatorTests.Describe(editor, "MyPack");
            editor.Click("SavePack", "OK");
            Install(editor, shipped.Path);
        }
        PlayFromTheMenu(shipped.Path);
    }

    [Fact]
    public void The_editor_opens_directly_with_all_services()
    {
        using var data = new TemporaryFolder();
        using var test = new TestWorld(new Device { Development = true, KilobytesASecond = 0 });
        test.World.Files = new GameFiles(TestPaths.Baked, data.Path);
        Assert.True(Game.Begin(test.World, scene: "Editor"));
        test.Frames(60);

        // The store can't be reached, so only the packs that ship with the game are offered.
        var packs = Services.View.GetOverlay<EditorOnBoardingPopup>()!.Dropdown.Options.ConvertAll(pack => pack.Name);
        // Only these two names are compared, so other shipped packs don't matter: meadow must be
        // offered and orchard must not.
        Assert.Equal(["meadow"], packs.Intersect(["meadow", "orchard"]));
    }

    static void MakeLevel(EditorScreen editor)
    {
        // Section 1: a loop of three passes walks to the exit.
        LaySection(editor, exit: 6);
        editor.Place("Star", 3, 1);
        Program(editor, "Forward", "LoopStart", "Forward", "LoopEnd", "Forward", "Forward");
        // This second LoopEnd raises the count in slot 3 to 2, which makes three passes. The hero
        // then takes 1 + 3 + 2 = 6 steps, from column 0 to the exit in column 6.
        editor.DropTile("LoopEnd", 3);
        editor.Click("BackgroundButton", "MeadowDay", "OK", "EditBackgroundButton", "AddItem", "Content/Tree");
        // The background has a camera of its own, so its points can't be converted with the main
        // one.
        Vector2 At(float x, float y) => editor.PointOf(new Vector3(x, y, 0), "BGEditingCamera");
        editor.Drag(At(0, 20), At(150, 14));
        editor.Click("ExitBackgroundButton", "AddSection");

        // Section 2: a block that moves sideways, out of the hero's way.
        editor.ShowLastSection();
        LaySection(editor, exit: 2);
        editor.ChooseItem("MagnetBlock");
        editor.ClickCell(6, 3);
        // The first click places the block, and the second opens its settings.
        editor.ClickCell(6, 3);
        editor.Type("MoveY/Data", "0");
        editor.Type("MoveX/Data", "2");
        editor.Click("CloseButton");
        Program(editor, "Forward", "Forward");

        // Copies the finished layout to both other difficulties. Hard stays selected for TestPlay,
        // and PlayFromTheMenu later plays Medium, so both copies are used.
        editor.Click("CloneButton", "To/Medium", "OK", "OK", "CloneButton", "To/Hard", "OK", "OK", "Hard");
    }

    /// <summary>
    /// Lays ground in row 0 from column 0 up to and including the exit, with the flags one row
    /// above, so the hero needs as many steps as the exit's column number.
    /// </summary>
    static void LaySection(EditorScreen editor, int exit)
    {
        editor.ChooseItem("Ground");
        for (var x = 0; x <= exit; x++)
            editor.ClickCell(x, 0);
        editor.Place("StartFlag", 0, 1);
        editor.Place("EndFlag", exit, 1);
    }

    static void Program(EditorScreen editor, params string[] tiles)
    {
        // A tile in the palette is no longer on offer, so each kind is added just once.
        foreach (var tile in tiles.Distinct())
            editor.AddTile(tile);
        foreach (var (slot, tile) in tiles.Index())
            editor.DropTile(tile, slot);
        // Fills the slots after the solution with Forward and closes them. The toggle only flips a
        // slot, so these must be open before, and Forward must be among the tiles.
        for (var slot = tiles.Length; slot < editor.Grid.Collumns; slot++)
        {
            editor.DropTile("Forward", slot);
            editor.Click($"Slot{slot}/Toggle");
        }
    }

    static void TestPlay(EditorScreen editor)
    {
        // The player shares the editor's world, and the JSON is taken before play can change the
        // grid.
        var (player, before) = (new GameScreen(editor.Game), editor.Grid.GetJSON());
        editor.Click("PlayButton");
        editor.UntilScreen<GameEngineView>();
        player.GoToLastSection();
        Assert.Equal(2, editor.Grid.GetComponentForCell<Core.Items.Magnetic>(6, 3)!.MoveX);
        player.PlaceSolution();
        player.Tap("PlayButton");
        // Solving the last section leads back to the editor, where the level must be as it was.
        editor.UntilScreen<EditorView>();
        Assert.Equal(before, editor.Grid.GetJSON());
    }

    /// <summary>Makes a copy of the shipped files, and adds the pack to it.</summary>
    static void Install(EditorScreen editor, string shipped)
    {
        var (pack, model) = (Path.Combine(shipped, "Packs", "MyPack"), Path.Combine(shipped, "Packs", "OrchardPack"));
        // Has to come first, because the model pack is read from this copy.
        Copy(TestPaths.Baked, "*", shipped);
        // Borrows the pictures of a shipped pack under the new name: OrchardPack.png would become
        // MyPack.png. This also creates the pack's folder, which the next copy needs.
        Copy(model, "*.png", pack, static name => name.Replace("OrchardPack", "MyPack"));
        File.Copy(editor.PathOf("MyPack.json"), Path.Combine(pack, "MyPack.json"));
        ZipFile.ExtractToDirectory(editor.PathOf("MyPack.zip"), Path.Combine(pack, "MyPack"));

        var list = Path.Combine(shipped, "Data", "installedPacks.json");
        File.WriteAllText(list, Json.Write(Json.Read<List<string>>(File.ReadAllText(list))!.Append("MyPack")));
    }

    /// <summary>
    /// Keeps the folder structure below the source. The rename gets the whole relative path,
    /// folders included, and an existing target file makes the copy throw.
    /// </summary>
    static void Copy(string from, string pattern, string to, Func<string, string>? rename = null)
    {
        foreach (var file in Directory.GetFiles(from, pattern, SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(from, file);
            var copy = Path.Combine(to, rename?.Invoke(name) ?? name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    static void PlayFromTheMenu(string shipped)
    {
        using var player = new GameScreen(new GameWorld(shipped: shipped));
        Services.View.RequestOverlay<StateCompleteTransitionOverlay>();
        player.Game.Seconds(0.5);
        GameScreen.Progress.SetDifficulty(Difficulty.Medium, track: false, manual: false);
        // Has to be set before the scene change, so that the menu opens with the pack list used
        // below.
        GameScreen.Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilUncovered();

        var packs = player.World.Require<PackSelectMenu>();
        // The menu first scrolls to a pack of its own choice.
        player.Game.Seconds(3);
        // The scroll request is itself the condition, so it is repeated each time until the menu
        // accepts it.
        player.Game.Until(() => packs.ScrollToItem("MyPack"));
        player.Game.Seconds(3);
        player.Tap(packs.GetItem(packs.SelectedIndex).Object);
        player.PlayOnFromTheList();
        player.SolveLevel();
        Assert.Equal("MyPack", GameScreen.Progress.SelectedPack);
        // The level has two sections but leaves a single save entry, under its file name.
        var saved = Assert.Single(GameScreen.Progress.GetLevelSaveDataForPack("MyPack")!);
        Assert.Equal(("Walk.json", true), (saved.LevelName, saved.Completed));
    }
}
