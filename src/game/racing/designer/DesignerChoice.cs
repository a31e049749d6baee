using System.Globalization;

namespace Zorvane.Racing;

/// <summary>A track to design as the command line names it, which takes the place of the menus.</summary>
/// <param name="Track">
/// A pack and level such as "RacingTutorialPack/Level1", the number of a slot of My Tracks, or null for the test track.
/// </param>
public sealed record DesignerChoice(string? Track)
{
    /// <summary>Null keeps the player's own.</summary>
    public Difficulty? Difficulty { get; init; }

    /// <summary>Selects the track. Returns null, or what is wrong with the choice.</summary>
    public string? Select()
    {
        var progress = GameService.Data.ZVData;
        if (Difficulty is { } difficulty)
            progress.SetDifficulty(difficulty, track: false, manual: false);
        progress.Racing.SelectTrack(ZVRacingData.TUTORIAL_PACK, file: null);
        var fault =
            Track is null ? null
            : int.TryParse(Track, CultureInfo.InvariantCulture, out var slot) ? SelectSlot(slot - 1)
            : new RaceChoice(Track).Select();
        progress.Racing.CurrentTrack = "";
        return fault;
    }

    static string? SelectSlot(int index)
    {
        GameService.FileManager.LoadMyTracksManifestData();
        var slots = GameService.FileManager.GetMyTracksManifest();
        if (slots.Pack.ElementAtOrDefault(index) is not { } file)
            return $"My Tracks has the slots 1 to {slots.Pack.Count}.";
        GameService.Data.ZVData.Racing.SelectTrack(slots.PackName, file);
        return null;
    }
}
