namespace Zorvane;

/// <summary>What the whole game shares: settings, the game mode, and the progress of the one who plays.</summary>
public sealed class GameData : AbstractService
{
    public enum GameModes
    {
        Coding = 0,
        Racing = 1,
    }

    public SharedUIConfigData UIConfig { get; private set; } = new();

    public ZVData ZVData { get; private set; } = null!;

    public GameModes CurrentGameMode { get; set; }

    public override void Setup() => ZVData = Object.Add<ZVData>();

    public void Save() { }
}
