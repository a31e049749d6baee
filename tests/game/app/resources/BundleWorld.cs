/*
 * Lets a test decide which bundles a game finds, and where. The constructor points the world's
 * files at a new temporary folder; Ship, Download and Sell then copy bundles into separate places
 * and return the same object, so that calls can be chained. Finish runs the game until a pack
 * request is done.
 */
namespace Zorvane.Tests;

/// <summary>A running game whose only bundles are the <see cref="SmallBundles"/> that a test installs.</summary>
sealed class BundleWorld : IDisposable
{
    readonly SmallBundles _bundles;
    readonly string _program = Directory.CreateTempSubdirectory("zorvane-program-").FullName;
    readonly string _shipped;

    public BundleWorld(SmallBundles bundles)
    {
        _bundles = bundles;
        _shipped = Directory.CreateDirectory(Path.Combine(_program, "baked")).FullName;
        World.Files = new GameFiles(_shipped, Game.Data);
    }

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public GameResources Resources => GameService.Resources;

    public AssetPacks Packs => World.Singleton<AssetPacks>();

    /// <summary>Adds a bundle to the shipped files.</summary>
    public BundleWorld Ship(string bundle, string? name = null) => Put(bundle, _shipped, name);

    /// <summary>Adds a bundle to the downloaded bundles in the data folder.</summary>
    public BundleWorld Download(string bundle, string? name = null) =>
        Put(bundle, Path.Combine(Game.Data, "AssetBundles", GameResources.Platform()), name);

    /// <summary>
    /// The pack lies beside the shipped bundles in a subfolder, so its bundle isn't found until the
    /// pack is retrieved.
    /// </summary>
    public BundleWorld Sell(string bundle, string? name = null) =>
        Put(bundle, Path.Combine(_shipped, "AssetPacks"), name);

    public AssetPackRequest Finish(AssetPackRequest request)
    {
        Game.Until(() => request.IsDone);
        return request;
    }

    BundleWorld Put(string bundle, string folder, string? name)
    {
        Directory.CreateDirectory(folder);
        // With a name, one bundle's content can stand under another's, such as "packed" as
        // "meadow".
        File.Copy(_bundles[bundle], Path.Combine(folder, name ?? bundle), overwrite: true);
        return this;
    }

    public void Dispose()
    {
        // The game ends first, so that it no longer uses the folder when it is deleted.
        Game.Dispose();
        Directory.Delete(_program, recursive: true);
    }
}
