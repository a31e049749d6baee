using SkiaSharp;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class MyTracksSavingTests : IDisposable
{
    readonly DesignerPlayer _player = new("2");

    string Document => Path.Combine(_player.Game.Data, "Racing", "MyTracks", "0", "MyTracks2.json");

    string Thumbnail => Path.ChangeExtension(Document, "jpg");

    public MyTracksSavingTests() => _player.World.RenderBackend = new BlankScreen();

    [Theory]
    [InlineData("back")]
    [InlineData("back key with a piece put back")]
    [InlineData("test drive")]
    [InlineData("home")]
    [InlineData("quit")]
    public void Every_way_out_saves_the_track(string way)
    {
        _player.LayStraight(4);
        if (way == "back")
            _player.GoBack();
        else if (way == "test drive")
            Assert.True(_player.TestDrive());
        else if (way == "quit")
            _player.World.Quit();
        else if (way == "home")
        {
            _player.Menus.Press("PauseButton");
            _player.Menus.Press("HomeButton");
        }
        else
        {
            _player.Tap(_player.Cell(2, 3));
            _player.Hold(_player.Cell(0, 3), _player.Cell(0, 0));
            _player.Menus.Key(Key.Escape);
            _player.Menus.Key(Key.Escape);
        }
        _player.Menus.UntilSettled();

        var track = SerializedRacingGrid.Parse(File.ReadAllText(Document))!;
        Assert.Equal(
            [3, 9, 15, 21, 27],
            track.Tiles!.Index().Where(tile => !tile.Item.IsNull()).Select(tile => tile.Index)
        );
        using var picture = SKBitmap.Decode(Thumbnail);
        Assert.Equal((1024, 512), (picture.Width, picture.Height));
    }

    [Fact]
    public void A_track_is_saved_while_it_is_built_but_never_without_the_piece_in_hand()
    {
        _player.LayStraight(2);
        _player.Game.Seconds(12);
        Assert.Equal(3, SavedPieces());

        File.SetLastWriteTimeUtc(Document, DateTime.UnixEpoch);
        _player.Hold(_player.Cell(2, 3), _player.Cell(5, 1));
        _player.Game.Seconds(12);
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(Document));
        _player.Release();
        _player.Game.Seconds(12);
        Assert.NotEqual(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(Document));
        Assert.Equal(3, SavedPieces());

        Assert.False(File.Exists(Thumbnail));
        _player.GoBack();
        Assert.True(File.Exists(Thumbnail));
    }

    [Fact]
    public void A_track_that_was_saved_while_it_was_built_is_gone_once_it_has_been_taken_apart()
    {
        var racing = MenuPlayer.Progress.Racing;
        _player.LayStraight(1);
        _player.Game.Seconds(12);
        racing.LevelCompleted(MenuPlayer.Progress.SelectedLevel, 40, 3, 20, (_, _) => { });
        _player.Drag(_player.Cell(1, 3), _player.Outside);
        _player.Game.Seconds(12);
        Assert.Equal((true, 40), (File.Exists(Document), racing.GetHighScore()));
        _player.GoBack();
        Assert.Equal((false, 0), (File.Exists(Document), racing.GetHighScore()));
    }

    [Fact]
    public void A_slot_is_written_only_after_a_change_and_freed_by_clearing()
    {
        _player.GoBack();
        Assert.False(File.Exists(Document));
        _player.Open("2");
        _player.LayStraight(2);
        _player.GoBack();
        File.SetLastWriteTimeUtc(Document, DateTime.UnixEpoch);

        _player.Open("2");
        _player.Menus.Press("ResetButton");
        _player.Drag(_player.Cell(1, 3), _player.Outside);
        _player.Menus.Press("NoButton");
        _player.GoBack();
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(Document));

        _player.Open("2");
        Assert.True(_player.Grid.HasTileBeenPlaced(1, 3));
        _player.Menus.Press("ResetButton");
        _player.AgreeToClear();
        Assert.Equal((true, false), (_player.Grid.StartTilePlaced(), _player.Grid.HasTileBeenPlaced(1, 3)));
        _player.GoBack();
        Assert.False(File.Exists(Document) || File.Exists(Thumbnail));
    }

    [Theory]
    [InlineData("{ \"Tiles\": [")]
    [InlineData("{ \"Tiles\": [{ \"AssetBundle\": \"shared\", \"TileDataName\": \"Unknown\" }] }")]
    public void A_damaged_slot_is_left_alone_until_the_child_builds_in_it(string damaged)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Document)!);
        File.WriteAllText(Document, damaged);
        _player.Open("2");
        _player.Game.TakeError();
        _player.Tap(_player.Cell(0, 3));
        _player.GoBack();
        Assert.Equal(damaged, File.ReadAllText(Document));

        _player.Open("2");
        _player.LayStraight(1);
        _player.GoBack();
        _player.Game.Errors.Clear();
        Assert.Equal(2, SavedPieces());
    }

    [Fact]
    public void A_damaged_slot_can_be_cleared()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Document)!);
        File.WriteAllText(Document, "damaged");
        _player.Open("2");
        _player.Game.TakeError();
        _player.Menus.Press("ResetButton");
        _player.AgreeToClear();
        _player.GoBack();
        Assert.False(File.Exists(Document));
    }

    [Fact]
    public void A_piece_that_is_laid_again_after_a_save_without_it_is_saved()
    {
        _player.Place("Cross", 8, 0);
        _player.LayStraight(1);
        Minimise();
        _player.Drag(_player.Cell(8, 0), _player.Outside);
        Minimise();
        Assert.Equal(2, SavedPieces());
        _player.Place("Cross", 8, 0);
        _player.GoBack();
        Assert.Equal(3, SavedPieces());
    }

    [Fact]
    public void A_track_that_does_not_fit_on_the_disk_is_not_lost_on_leaving_the_designer()
    {
        _player.Game.Disk.IsFull = true;
        _player.LayStraight(2);
        _player.GoBack();
        Assert.All(_player.Game.Errors, error => Assert.Contains("can't be written", error, StringComparison.Ordinal));
        _player.Game.Errors.Clear();
        Assert.False(File.Exists(Document));

        _player.Game.Disk.IsFull = false;
        _player.Open("2");
        Assert.True(_player.Grid.HasTileBeenPlaced(2, 3));
        Minimise();
        Assert.Equal((3, true), (SavedPieces(), File.Exists(Thumbnail)));
    }

    [Theory]
    [InlineData("document", 2)]
    [InlineData("picture", 5)]
    public void Killed_in_the_middle_of_a_save_the_game_finds_the_old_track_or_the_new_one(string killedIn, int pieces)
    {
        _player.Open("3");
        _player.LayStraight(4);
        var next = _player.Engine.SaveCurrentTrackLayout();
        _player.Open("2");
        _player.LayStraight(1);
        _player.GoBack();
        var toSave = Path.Combine(_player.Game.Data, PlayingProcess.TrackToSave);
        File.WriteAllText(toSave, next.PadLeft(killedIn == "document" ? 40_000 : 0));

        // The system kills the process at the byte at which a file grows beyond the limit, even if the tests run with
        // that signal ignored.
        using var saving = new PlayingProcess(
            _player.Game.Data,
            "ulimit -c 0; ulimit -f 32; exec env --default-signal=XFSZ DOTNET_EnableWriteXorExecute=0 \"$0\"; "
        );
        Assert.Equal("saving\n", saving.ReadToEnd());

        Assert.Equal(pieces, SavedPieces());
        using var picture = SKBitmap.Decode(Thumbnail);
        Assert.Equal(1024, picture.Width);
    }

    int SavedPieces() => SerializedRacingGrid.Parse(File.ReadAllText(Document))!.Tiles!.Count(tile => !tile.IsNull());

    void Minimise()
    {
        _player.World.SetPaused(true);
        _player.World.SetPaused(false);
        _player.Game.Seconds(0.6);
    }

    public void Dispose() => _player.Dispose();

    sealed class BlankScreen : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source = null) =>
            new(source!.Width, source.Height, new byte[source.Width * source.Height * 4]);
    }
}
