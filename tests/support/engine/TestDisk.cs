namespace Engine.Tests;

/// <summary>A world's files on a disk that a test can fill.</summary>
public sealed class TestDisk(string shippedFolder, string dataFolder) : GameFiles(shippedFolder, dataFolder)
{
    /// <summary>The reason that a full disk gives.</summary>
    public const string Refusal = "No space left on device";

    public bool IsFull { get; set; }

    protected override void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        if (IsFull)
            throw new IOException($"{path} can't be written: {Refusal}");
        base.Replace(path, bytes);
    }
}
