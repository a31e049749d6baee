using Zorvane.Racing;
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

public sealed class MyTracksTests
{
    static SceneObject Slot(int index) => Carousel.GetItem(index).Object;

    /// <summary>Returns what each of the first slots shows on its easel.</summary>
    static string Faces(int count) =>
        string.Join(
            " ",
            Enumerable
                .Range(0, count)
                .Select(static i =>
                    ((string[])["Plus", "Road", "ThumbnailMask"]).Single(face => Slot(i).Require(face).Active)
                )
        );

    static void SaveTrack(int slot)
    {
        var picture = new Texture(64, 32, new byte[64 * 32 * 4]);
        GameService.FileManager.SaveCustomTrack($"MyTracks{slot}", "{}", picture);
    }

    [Fact]
    public void A_new_player_has_ten_free_slots_and_a_tap_opens_one_in_the_designer()
    {
        using var player = new MenuPlayer(
            TWScene.SandboxMenu,
            prepare: static _ =>
            {
                AddPlayer(0, "avatar-cat");
                SaveTrack(1);
                AddPlayer(1, "avatar-owl");
                Progress.Racing.CurrentTrack = "an earlier track";
            }
        );
        player.StepTo("MyTracks3.json");
        Assert.Equal((10, "Plus Plus Plus"), (Carousel.Count, Faces(3)));
        Assert.Equal("10", Slot(9).Require<Text>("TrackNumber/Number").Value);
        Assert.Equal(["SandboxTrackSelectIntro"], player.Said);
        player.Until(() => player.Said.Contains("SandboxTrackSelectIdle"));
        Assert.True(ZVRobotController.InScene().ZVRobot.Active);

        player.Game.Tap(0, 0);
        var racing = Progress.Racing;
        Assert.Equal((TWScene.TrackDesigner, ""), (Services.Scene.PreviousScene, racing.CurrentTrack));
        Assert.Equal(
            ("MyTracks", "MyTracks3.json", 2, 2),
            (Progress.SelectedPack, Progress.SelectedLevel, Progress.SelectedLevelIndex, racing.LastEditedTrackIndex)
        );
    }

    [Theory]
    [InlineData(0, 6)]
    [InlineData(1, 0)]
    public void The_list_returns_to_the_slot_that_the_same_player_chose_last(int next, int slot)
    {
        using var player = new MenuPlayer(
            TWScene.SandboxMenu,
            prepare: _ =>
            {
                AddPlayer(0, "avatar-cat");
                Progress.Racing.SelectTrack(ZVData.MY_TRACKS_PACK_NAME, "MyTracks7.json");
                GameService.Data.SwitchProfile(next);
            }
        );
        player.UntilCarouselRests();
        Assert.Equal(slot, Carousel.SelectedIndex);
    }

    [Fact]
    public void Saved_tracks_show_their_pictures_or_else_a_plain_road()
    {
        using var player = new MenuPlayer(
            TWScene.SandboxMenu,
            prepare: static player =>
            {
                AddPlayer(0, "avatar-cat");
                foreach (var slot in (int[])[2, 3, 4, 5])
                    SaveTrack(slot);
                var folder = Path.Combine(player.Game.Data, "Racing", "MyTracks", "0");
                File.Delete(Path.Combine(folder, "MyTracks2.jpg"));
                File.WriteAllText(Path.Combine(folder, "MyTracks4.jpg"), "damaged");
                File.Delete(Path.Combine(folder, "MyTracks5.json"));
                GameService.FileManager.LoadSaveData();
                Progress.SelectedPack = ZVData.MY_TRACKS_PACK_NAME;
                Progress.Racing.LevelCompleted("MyTracks3.json", 57, 0, 30, static (_, _) => { });
                Progress.Racing.LastEditedTrackIndex = 2;
            }
        );
        player.UntilCarouselRests();
        Assert.Equal(("Plus Road ThumbnailMask Road Plus", 2), (Faces(5), Carousel.SelectedIndex));
        Assert.Equal("57", Slot(2).Require<Text>("ScoreBox/Score").Value);
        Assert.Contains("MyTracks4.jpg", player.Game.TakeError(), StringComparison.Ordinal);
        var picture = Slot(2).Require<RawImage>("ThumbnailMask/Thumbnail").Texture!;
        Assert.Equal(64, picture.Width);
        player.BackKey();
        player.UntilShown<RacingPackSelectView>();
        Assert.False(picture.Exists());
    }
}
