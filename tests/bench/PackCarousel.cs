using System.Diagnostics;
using System.Numerics;
using Engine;
using Tarnwick;
using Zorvane;
using static Bench.FreshGame;

namespace Bench;

/// <summary>Measures a frame of the pack screen with 20 packs, up to the finished draw list, while it is dragged.</summary>
static class PackCarousel
{
    const int Packs = 20;

    /// <summary>Short enough that no idle prompt falls into a run.</summary>
    const int Frames = 300;

    public static (double Milliseconds, double Bytes) Measure() =>
        FreshGame.Measure(static world =>
        {
            var data = new DirectoryInfo(world.Files.DataFolder);
            world.Files = new GameFiles(ShipPacks(data.CreateSubdirectory("shipped")), data.FullName);
            OpenPackScreen(world);
            var milliseconds = Enumerable.Range(0, 5).Select(_ => Drag(world, distance: 600).Milliseconds).Min();
            // Passing an item plays a sound, so only a drag within one item is steady.
            return (milliseconds, Enumerable.Range(0, 2).Select(_ => Drag(world, distance: 100).Bytes).Min());
        });

    /// <summary>Fills a folder with links to the baked files, but with its own packs. Returns its path.</summary>
    static string ShipPacks(DirectoryInfo shipped)
    {
        foreach (var entry in new DirectoryInfo("baked").EnumerateFileSystemInfos())
            if (entry.Name is not ("Packs" or "Data"))
                File.CreateSymbolicLink(Path.Combine(shipped.FullName, entry.Name), entry.FullName);
        string[] names = [ZVData.TUTORIAL_PACK_NAME, .. Enumerable.Range(2, Packs - 1).Select(i => $"Pack{i}")];
        var data = shipped.CreateSubdirectory("Data").FullName;
        File.WriteAllText(Path.Combine(data, "installedPacks.json"), Json.Write(names));
        File.Copy("baked/Data/localisationManifest.json", Path.Combine(data, "localisationManifest.json"));
        foreach (var name in names)
        {
            var pack = shipped.CreateSubdirectory($"Packs/{name}").FullName;
            File.WriteAllText(
                Path.Combine(pack, name + ".json"),
                Json.Write(new PackData { PackName = name, Pack = ["Level1.json"] })
            );
            File.Copy("baked/Packs/OrchardPack/icon.png", Path.Combine(pack, "icon.png"));
        }
        return shipped.FullName;
    }

    static void OpenPackScreen(World world)
    {
        Game.Begin(world);
        Until(world, () => world.Find<TitleView>() is not null);
        Wait(world, Frames);
        GameService.Data.ZVData.LoadPackSelect = true;
        GameService.Data.ZVData.PackToSelectFromDeeplink = $"Pack{Packs / 2}";
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        Until(world, () => world.Find<PackSelectMenu>() is { Count: >= Packs });
        Wait(world, Frames);
    }

    /// <summary>Drags to and fro by a distance in points. Returns the time and the allocations per frame.</summary>
    static (double Milliseconds, double Bytes) Drag(World world, float distance)
    {
        var centre = world.Display.Size / 2;
        world.Input.Press(0, centre);
        Wait(world, 10);
        var (start, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        for (var frame = 0; frame <= Frames; frame++)
        {
            world.Input.Move(0, centre + new Vector2(distance * MathF.Sin(MathF.Tau * frame / Frames), 0));
            Frame(world);
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        var elapsed = Stopwatch.GetElapsedTime(start);
        // The finger rests before it lets go, so that the next run starts on an item and not in a fling.
        Wait(world, 40);
        world.Input.Release(0, centre);
        VoiceOver.StopAll();
        Wait(world, 60);
        return (elapsed.TotalMilliseconds / Frames, (double)bytes / Frames);
    }
}
