namespace Zorvane;

/// <summary>Knows the content packs that are here, and reads and writes their files.</summary>
public sealed class FileManager : AbstractService
{
    public override void Setup() { }

    public void LoadSaveData() { }

    /// <summary>Null when there is no such pack.</summary>
    public PackData? GetPackDataManifest(string? packName) =>
        World.Files.Read($"Packs/{packName}/{packName}.json") is { } bytes
            ? Json.Read<PackData>(System.Text.Encoding.ASCII.GetString(bytes))
            : null;

    public GridData? GetLevelData(string packName, string levelName) => null;

    public void DeleteAllCustomTracks(int profileID) { }
}
