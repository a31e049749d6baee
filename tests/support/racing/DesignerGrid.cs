using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>The designer's grid alone in a started game, with a camera like the designer's.</summary>
public sealed class DesignerGrid : IDisposable
{
    public const string MeadowBundle = "racing_track_meadow";

    public DesignerGrid(RacingEngineMode mode = RacingEngineMode.Sandbox, Difficulty difficulty = Difficulty.Hard)
    {
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        (Progress.Racing.CurrentMode, Progress.SelectedPack, Progress.SelectedLevel) = (
            mode,
            ZVRacingData.TUTORIAL_PACK,
            "Level1.json"
        );
        Game.World.Add(GameScenes.Cameras());
        Camera.HalfHeight = 2;
        Grid = Game.World.Add(TrackDesignerGridManager.Template()).Require<TrackDesignerGridManager>();
        Grid.Setup(Grid.Object.Add<TrackDesignerEngine>());
    }

    public GameWorld Game { get; } = new();

    public TrackDesignerGridManager Grid { get; }

    public Camera Camera => Game.World.FindTagged("MainCamera")!.Require<Camera>();

    public static ZVData Progress => GameService.Data.ZVData;

    public static TrackPieceData Piece(string name) => GameService.Resources.Load<TrackPieceData>(MeadowBundle, name)!;

    /// <summary>Drops a piece as the designer does, and returns where it landed, or null if it was refused.</summary>
    public (int X, int Y)? Drop(string name, int x, int y)
    {
        if (!Grid.DroppedTileOnGrid(x, y, Piece(name), out var target, out _))
            return null;
        Grid.PostProcessTrack(target.X, target.Y, Piece(name), null);
        return target;
    }

    /// <summary>Drops pieces written as "Start 0 3, RoadH 1 3".</summary>
    public void Lay(string pieces)
    {
        foreach (var words in pieces.Split(", ").Select(piece => piece.Split(' ')))
            Assert.NotNull(Drop(words[0], Number(words[1]), Number(words[2])));

        static int Number(string text) => int.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>Returns the position in the UI camera's world that covers a point of the grid's world.</summary>
    public Vector3 HeldOver(Vector3 point) =>
        Game
            .World.FindTagged("UICamera")!
            .Require<Camera>()
            .ScreenToWorld(Camera.WorldToScreen(point) with { Z = 100 });

    /// <summary>
    /// Returns the cells in which a mark, such as "Hover/HoverSprite", shows once the fades have ended.
    /// </summary>
    public List<(int X, int Y)> Marked(string mark)
    {
        Game.Seconds(0.3);
        return [.. GridGeometry.Cells.Where(cell => Grid[cell.X, cell.Y].Object.Require(mark).Active)];
    }

    public void Dispose() => Game.Dispose();
}
