namespace Zorvane.Play;

/// <summary>A new, empty data folder that is deleted on disposal.</summary>
sealed class TemporaryDataFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("zorvane-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
