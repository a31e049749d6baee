using System.IO.Compression;

namespace Zorvane.Tests;

public static class VoiceBundle
{
    /// <summary>Overrides the English voice bundle with a downloaded one that lists only some of its clips.</summary>
    public static void Replace(World world, Func<string, bool> keep)
    {
        const string Name = "voiceover.en";
        var folder = Path.Combine(
            world.Files.DataFolder,
            GameResources.ASSET_BUNDLE_DIRECTORY,
            GameResources.Platform()
        );
        var path = Path.Combine(Directory.CreateDirectory(folder).FullName, Name);
        File.Copy(Path.Combine(TestPaths.Baked, Name), path);
        using var zip = ZipFile.Open(path, ZipArchiveMode.Update);
        using var stream = zip.GetEntry(BundleIndex.File)!.Open();
        using var reader = new StreamReader(stream);
        var index = Json.Read<BundleIndex>(reader.ReadToEnd())!;
        stream.SetLength(0);
        stream.Write(
            System.Text.Encoding.UTF8.GetBytes(
                Json.Write(index with { Assets = [.. index.Assets.Where(asset => keep(asset.Name))] })
            )
        );
        GameService.Resources.Unload(Name);
    }
}
