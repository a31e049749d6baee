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
        _player.Menus.Press("YesButton");
        Assert.Equal((true, false), (_player.Grid.StartTilePlaced(), _player.Grid.HasTileBeenPlaced(1, 3)));
        _player.GoBack();
        Assert.False(File.Exists(Document) || File.Exists(Thumbnail));
    }

    [Fact]
    public void A_damaged_slot_is_left_alone_until_the_child_builds_in_it()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Document)!);
        File.WriteAllText(Document, "{ \"Tiles\": [");
        _player.Open("2");
        _player.Game.TakeError();
        _player.GoBack();
        Assert.Equal("{ \"Tiles\": [", File.ReadAllText(Document));

        _player.Open("2");
        _player.LayStraight(1);
        _player.GoBack();
        _player.Game.Errors.Clear();
        Assert.NotNull(SerializedRacingGrid.Parse(File.ReadAllText(Document)));
    }

    public void Dispose() => _player.Dispose();

    sealed class BlankScreen : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source = null) =>
            new(source!.Width, source.Height, new byte[source.Width * source.Height * 4]);
    }
}
