using System.Numerics;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>A player who has never seen the game: she only watches the screen, and copies what the guide does.</summary>
sealed class WatchingChild
{
    readonly GameScreen _screen;

    public WatchingChild(GameScreen screen)
    {
        _screen = screen;
        Robot = ZVRobotController.InScene();
        Services.Sound.VOChannel.OnAudioStarted.Add(clip => Heard.Add(VoiceLines.ListOf(clip)));
    }

    public ZVRobotController Robot { get; }

    /// <summary>The lists of the lines that have started since she began to watch.</summary>
    public List<string> Heard { get; } = [];

    public bool SeesTileCarried => Tile.IsInHand;

    DraggableInstruction Tile => Robot.ZVRobotDraggableInstruction;

    bool SeesPlayPulse => _screen.Button("PlayButton")!.Object.LocalScale.X > 1.05f;

    /// <summary>
    /// Waits for the guide to carry a tile. Returns the palette tile and the slot that it really travels between.
    /// </summary>
    public (string Tile, int Slot) WatchDrag()
    {
        _screen.Until(() => SeesTileCarried);
        var item = _screen
            .Palette.Object.GetAllInChildren<InstructionBarItem>()
            .Single(each => IsTileOver(each.Object));
        Assert.Equal(item.GetInstruction(), Tile.CarriedInstruction);
        Assert.Equal(Math.Max(1, item.RepetitionNumber), Math.Max(1, Tile.RepetitionNumber));
        while (SeesTileCarried)
        {
            var hands = new[] { Robot.LeftArmTargetController, Robot.RightArmTargetController };
            Assert.InRange(hands.Min(arm => Vector3.Distance(arm.IK.TipPosition, Tile.Object.Position)), 0, 27);
            _screen.Game.Frames(1);
        }
        var slot = Enumerable.Range(0, _screen.Bar.Collumns).Single(each => IsTileOver(_screen.Slot(each).Object));
        return (GameScreen.Name(item.GetInstruction(), item.RepetitionNumber), slot);
    }

    bool IsTileOver(SceneObject target) =>
        Vector2.Distance(
            Robot.ZVRenderCamera.WorldToScreen(Tile.Object.Position).AsVector2(),
            _screen.ScreenPointOf(target)
        ) < 20;

    /// <summary>Lays each tile that the guide carries, presses play when it pulses, and waits for the result.</summary>
    public void SolveSection()
    {
        var play = _screen.Button("PlayButton")!.Object;
        for (var tiles = 0; tiles <= _screen.Bar.Collumns; tiles++)
        {
            _screen.Until(() => SeesTileCarried || play.LocalScale.X > 1.05f);
            if (SeesPlayPulse)
                break;
            var (tile, slot) = WatchDrag();
            _screen.Until(() => !VoiceOver.IsBusy);
            _screen.Drag(tile, slot);
        }
        _screen.Tap("PlayButton");
        _screen.Until(() =>
            GameScreen.IsShowing<StageCompleteOverlay>() || GameScreen.IsShowing<LevelCompleteOverlay>()
        );
        _screen.Until(() => _screen.Button("ContinueButton") is { _enabled: true });
        _screen.Game.Seconds(0.4);
    }
}
