namespace Zorvane;

/// <summary>A coding level as the command line names it, which takes the place of the menus.</summary>
/// <param name="Level">The pack and level, such as "OrchardPack/Level3". The extension ".json" is optional.</param>
public sealed record LevelChoice(string Level)
{
    /// <summary>Null keeps the player's own.</summary>
    public Difficulty? Difficulty { get; init; }

    /// <summary>Selects the level. Returns null, or what is wrong with the choice.</summary>
    public string? Select()
    {
        var packName = Path.GetDirectoryName(Level);
        var name = Path.ChangeExtension(Path.GetFileName(Level), ".json");
        var pack = GameService.FileManager.GetPackDataManifest(packName);
        if (pack is not { IsRacingPack: false } || !pack.Pack.Concat(pack.EasterEggLevels).Contains(name))
            return $"There is no coding level \"{Level}\". Name one like TutorialPack/Level2.";
        var progress = GameService.Data.ZVData;
        if (Difficulty is { } difficulty)
            progress.SetDifficulty(difficulty, track: false, manual: false);
        progress.SelectLevel(packName, name);
        return null;
    }
}
