using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class DesignerHelpTests
{
    [Theory]
    [InlineData("RacingTutorialPack/Level2", true)]
    [InlineData("RacingTutorialPack/Level5", true)]
    [InlineData("RacingTutorialPack/Level1", false)]
    public void A_child_who_only_copies_the_guide_reaches_the_show_room(string level, bool hasVoice)
    {
        using var player = new DesignerPlayer(
            level,
            Difficulty.Easy,
            prepare: menus => VoiceBundle.Replace(menus.World, _ => hasVoice)
        );
        var (hints, isReady) = (new List<TrackHelpUI>(), false);
        player.View.OnUIHelp.Add(hints.Add);
        player.View.OnReadyToPlay.Add(() => isReady = true);
        var carried = DesignerPlayer.Guide.Object.Require("Canvas/CarriedPicture");
        while (!player.CanPlay)
        {
            // She waits for the way of placing that she knows.
            player.Menus.Until(() => carried.Active);
            var from = PointOfCarried();
            var to = from;
            for (; carried.Active; player.Game.Frames(1))
                to = PointOfCarried();
            var placed = player.Grid.PrePlacedTiles.Count;
            player.Drag(from, to);
            Assert.NotEqual(placed, player.Grid.PrePlacedTiles.Count);
        }
        Assert.Equal([TrackHelpUI.DragAndDrop, TrackHelpUI.ClickAndStick, TrackHelpUI.DragAndDrop], hints.Take(3));
        player.Menus.Until(() => isReady);
        Assert.True(player.TestDrive());

        Vector2 PointOfCarried() => DesignerPlayer.Guide.ZVRenderCamera.WorldToScreen(carried.Position).AsVector2();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_show_room_waits_for_the_success_line_unless_it_is_stopped(bool isStopped)
    {
        using var player = new DesignerPlayer("RacingTutorialPack/Level1");
        player.Solve();
        player.Menus.Tap("PlayButton");
        player.Menus.Until(() => player.Menus.Said.Contains("TestSuccess"));
        player.Game.Seconds(0.5);
        Assert.Equal(TWScene.TrackDesigner, Services.Scene.PreviousScene);
        if (isStopped)
            VoiceOver.StopAll();
        player.Game.Seconds(isStopped ? 0.1 : 4);
        Assert.Equal(TWScene.VehicleSelector, Services.Scene.PreviousScene);
    }

    [Fact]
    public void Hints_go_on_after_a_test_drive_that_cut_the_introduction_short()
    {
        using var player = new DesignerPlayer("RacingTutorialPack/Level1");
        Assert.Equal(["TutorialLevel1Intro"], player.Menus.Said.Where(list => list.StartsWith('T')).Distinct());
        Assert.False(player.TestDrive());
        player.Menus.Until(() => player.Menus.Said.Contains("DragDropHelp"));
    }

    [Fact]
    public void The_sandbox_starts_with_dragging_and_then_takes_turns()
    {
        using var player = new DesignerPlayer("1", Difficulty.Easy);
        var hints = new List<TrackHelpUI>();
        player.View.OnUIHelp.Add(hints.Add);
        player.Hold(player.Outside, player.Outside);
        player.Game.Seconds(8);
        player.Release();
        Assert.Empty(hints);
        for (var count = 1; count <= 4; count++)
            player.Menus.Until(() => hints.Count == count);
        Assert.Equal(
            [TrackHelpUI.DragAndDrop, TrackHelpUI.CarouselTab, TrackHelpUI.SceneryTiles, TrackHelpUI.ClickAndStick],
            hints
        );

        hints.Clear();
        player.LayStraight(6);
        player.Place("Cross", 9, 2);
        player.Menus.Until(() => hints.Count == 2);
        Assert.Equal([TrackHelpUI.TestTrack, TrackHelpUI.ConnectTrack], hints);
    }

    [Theory]
    [InlineData("RoadH RoadH", 1)]
    [InlineData("RoadH RoadV RoadH", 2)]
    public void Praise_rests_unless_a_mistake_came_between(string pieces, int praises)
    {
        using var player = new DesignerPlayer("RacingTutorialPack/Level1");
        foreach (var piece in pieces.Split(' '))
        {
            player.Place(piece, 3, 3);
            player.Game.Seconds(1);
        }
        Assert.Equal(praises, player.Menus.Said.Count(list => list == "CorrectPlacementVO"));
    }
}
