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
    public void The_bin_asks_its_question_even_while_the_guide_speaks_and_only_until_the_answer()
    {
        using var player = new DesignerPlayer("1");
        player.LayStraight(1);
        player.Menus.Until(static () => Services.Sound.VoiceIsPlaying);
        player.Menus.Press("ResetButton");
        Assert.Equal("ClearTrackConfirm", player.Menus.Said[^1]);
        Assert.True(VoiceOver.IsBusy);
        player.Menus.Press("NoButton");
        Assert.False(VoiceOver.IsBusy);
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
        player.LayStraight(9);
        player.Place("Cross", 9, 2);
        player.Menus.Until(() => hints.Count == 3);
        Assert.Equal([TrackHelpUI.TestTrack, TrackHelpUI.ConnectTrack, TrackHelpUI.TestTrack], hints);
    }

    [Trait("Trial", "Long")]
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_child_who_copies_the_guide_drives_a_track_of_her_own(bool beginsAtRandom)
    {
        const int Tracks = 3;
        const int MaxHints = 30;
        using var player = new DesignerPlayer("1", Difficulty.Easy);
        var sounds = new List<string>();
        Services.Sound.UIChannel.OnAudioStarted.Add(sounds.Add);
        for (var track = 0; track < Tracks; track++)
        {
            GameService.FileManager.DeleteCustomTrack(
                Path.GetFileNameWithoutExtension(MenuPlayer.Progress.SelectedLevel!)
            );
            player.Open("1", Difficulty.Easy);
            if (beginsAtRandom)
                LayAnything(player, new Random(track));
            sounds.Clear();
            for (var hints = 0; player.Engine.IsEditing; hints++)
            {
                Assert.True(hints < MaxHints, $"The guide leads nowhere on track {track}.");
                CopyGuide(player);
            }
            Assert.DoesNotContain(Sounds.UI_Drop_Error, sounds);
            player.Menus.Until(() => Services.Scene.PreviousScene == TWScene.VehicleSelector);
            player.Menus.UntilSettled();
        }
    }

    static void LayAnything(DesignerPlayer player, Random random)
    {
        player.Drag(player.Cell(0, 3), RandomCell());
        for (var count = random.Next(12); count > 0; count--)
            player.Drag(player.Entry(player.Items[random.Next(player.Items.Count)].Data.Name), RandomCell());

        Vector2 RandomCell() =>
            player.Cell(random.Next(GridGeometry.MAX_X_TILES), random.Next(GridGeometry.MAX_Y_TILES));
    }

    /// <summary>Watches the guide show one thing, and then taps and drags where his hand has done so.</summary>
    static void CopyGuide(DesignerPlayer player)
    {
        const float Wobble = 20;
        const float ButtonRadius = 90;
        var guide = DesignerPlayer.Guide;
        var moves = new List<(Vector2 From, Vector2 To)>();
        player.Menus.Until(() => guide.ZVRobot.Active);
        for (var isTouching = false; guide.ZVRobot.Active; player.Game.Frames(1))
        {
            TargetController[] hands = [guide.LeftArmTargetController, guide.RightArmTargetController];
            var hand = Array.Find(hands, hand => hand.Shape != TargetController.Hand.Open);
            if (hand is not null)
            {
                var point = guide.ZVRenderCamera.WorldToScreen(hand.TargetToPointAt).AsVector2();
                if (isTouching)
                    moves[^1] = moves[^1] with { To = point };
                else
                    moves.Add((point, point));
            }
            isTouching = hand is not null;
        }
        foreach (var (from, to) in moves)
        {
            if (Vector2.Distance(from, to) < Wobble)
                player.Tap(AimAt(from));
            else
                player.Swipe(from, to);
            player.Game.Seconds(0.5);
        }
        if (Services.View.TopPopup is TrackDesignerAreYouSurePopup)
            player.AgreeToClear();

        // He touches the edge of a button, so as not to hide it.
        Vector2 AimAt(Vector2 point) =>
            player
                .World.FindAll<LattixUGUIButton>()
                .Select(button => ZVRobotController.ScreenPointOf(button.Object).AsVector2())
                .Where(centre => Vector2.Distance(centre, point) < ButtonRadius)
                .Append(point)
                .First();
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
