using System.Numerics;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>What an author has made but not saved is there at the next start.</summary>
public sealed class UnsavedLevelTests : IDisposable
{
    const string Copy = EditorView.UnsavedLevel;

    readonly TemporaryFolder _data = new();

    public void Dispose() => _data.Dispose();

    EditorScreen Open(Action<World>? prepare = null) => new(newLevel: false, prepare, _data.Path);

    /// <summary>Opens a level of the orchard, whose pictures come from the store.</summary>
    EditorScreen OpenWithLevel()
    {
        var editor = Open();
        editor.Click("Load");
        editor.ChooseFile(EditorScreen.ShippedLevel("OrchardPack", "Level3.json"));
        return editor;
    }

    static bool IsRestored => !EditorScreen.IsShowing<EditorOnBoardingPopup>();

    [Theory]
    [InlineData("closed")]
    [InlineData("power cut")]
    [InlineData("closed during a test play")]
    [InlineData("closed while a tile is dragged")]
    [InlineData("closed while scenery is dragged")]
    public void Changes_come_back_at_every_start_until_they_are_saved(string ending)
    {
        string level;
        using (var editor = OpenWithLevel())
        {
            editor.Place("Star", 3, 1);
            if (ending == "closed while scenery is dragged")
            {
                editor.Click("EditBackgroundButton", "AddItem", "Content/Bush");
                editor.World.Input.Press(0, editor.PointOf(new Vector3(0, 10, 0), "BGEditingCamera"));
                editor.Game.Frames(2);
                editor.World.Input.Move(0, editor.PointOf(new Vector3(80, 60, 0), "BGEditingCamera"));
                editor.Game.Frames(2);
            }
            level = editor.Grid.GetJSON();
            if (ending == "closed while a tile is dragged")
            {
                editor.World.Input.Press(0, editor.PointOf("Slot0"));
                editor.Game.Frames(2);
                editor.World.Input.Move(0, editor.PointOf("Slot0") + new Vector2(0, 200));
                editor.Game.Frames(2);
            }
            if (ending == "power cut")
                editor.Game.Seconds(21);
            else if (ending == "closed during a test play")
                editor.Click("PlayButton");
            if (ending != "power cut")
                editor.World.Quit();
        }
        for (var start = 0; start < 2; start++)
            using (var editor = Open())
            {
                Assert.True(IsRestored);
                Assert.Equal("Level3", editor.Find("LevelName").Require<Text>().Value);
                if (ending == "closed while scenery is dragged")
                    Assert.Equal(
                        new Vector3(80, 50, 0),
                        editor.Level.BackgroundsForSections![0].BackgroundItemData![^1].ItemPosition
                    );
                else
                    Assert.Equal(level, editor.Grid.GetJSON());
                editor.World.Quit();
            }
        using (var editor = Open())
        {
            editor.Save(editor.PathOf("Mine"));
            editor.World.Quit();
        }
        using (Open())
            Assert.False(IsRestored);
    }

    [Fact]
    public void Looking_at_a_level_or_taking_a_change_back_leaves_nothing_to_restore()
    {
        using (var editor = OpenWithLevel())
        {
            editor.Click("Medium");
            editor.ShowLastSection();
            editor.Click("EditBackgroundButton");
            editor.Game.Seconds(21);
            editor.Click("ExitBackgroundButton", "Hard");
            Assert.False(editor.World.Files.Has(Copy));

            editor.Click("TopDown");
            editor.Game.Seconds(21);
            Assert.True(editor.World.Files.Has(Copy));
            editor.Click("SideOn");
            editor.World.Quit();
        }
        using (Open())
            Assert.False(IsRestored);
    }

    [Fact]
    public void Without_its_pack_an_unsaved_level_becomes_a_file_and_replaces_none()
    {
        string level;
        using (var editor = OpenWithLevel())
        {
            editor.Place("Star", 3, 1);
            level = editor.Grid.GetJSON();
            File.WriteAllText(editor.PathOf("Level3.json"), "older");
            editor.World.Quit();
        }
        Directory.Delete(Path.Combine(_data.Path, "delivered"), recursive: true);
        using (var editor = Open(static world => world.Singleton<AssetPacks>().KilobytesASecond = 0))
        {
            Assert.False(IsRestored);
            Assert.Contains("Level3 2.json", editor.Banner, StringComparison.Ordinal);
            editor.Click("New", "Close");
            editor.World.Quit();
            Assert.Equal("older", File.ReadAllText(editor.PathOf("Level3.json")));
        }
        using (var editor = Open())
        {
            Assert.False(IsRestored);
            editor.Click("Load", "Level3 2.json", "Level3 2.json");
            Assert.Equal(level, editor.Grid.GetJSON());
        }
    }

    [Fact]
    public void On_a_full_disk_changes_outlive_the_editor_and_are_written_once_there_is_space()
    {
        string level;
        using (var editor = OpenWithLevel())
        {
            editor.Place("Star", 3, 1);
            editor.Game.Seconds(21);
            editor.Place("Star", 4, 1);
            level = editor.Grid.GetJSON();

            editor.Game.Disk.IsFull = true;
            editor.Click("PlayButton");
            editor.UntilScreen<GameEngineView>();
            Services.Scene.MoveToScene(TWScene.MainApp, immediateLoad: false, manuallyHideLoadingOverlay: false);
            editor.Game.Until(() => !Services.View.IsChangingScene);
            Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: false, manuallyHideLoadingOverlay: false);
            editor.UntilScreen<EditorView>();
            Assert.Equal(level, editor.Grid.GetJSON());

            editor.Game.Disk.IsFull = false;
            editor.World.Quit();
            editor.Game.Errors.RemoveAll(static error => error.Contains(TestDisk.Refusal));
        }
        using (var editor = Open())
            Assert.Equal(level, editor.Grid.GetJSON());
    }
}
