using Desktop;
using Engine;
using Tarnwick;
using Zorvane;
using Zorvane.Core;
using Zorvane.Play;
using Zorvane.Racing;

Options options;
try
{
    options = Options.Parse(args);
}
catch (ArgumentException failure)
{
    Console.Error.WriteLine($"{failure.Message} \"./play --help\" lists the options.");
    return 2;
}
if (options.ShowsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (options.ChecksLevels)
{
    var shipped = options.Files ?? GameFiles.ForCurrentUser().ShippedFolder;
    var (faults, speed) = LevelCheck.Run(
        shipped,
        options.LevelToCheck,
        report: options.LevelToCheck is null ? null : Console.WriteLine
    );
    faults.AddRange(TrackCheck.Run(shipped, options.LevelToCheck));
    foreach (var fault in faults)
        Console.WriteLine(fault);
    // A track alone simulates no coding level, which is what the speed is about.
    Console.WriteLine($"{faults.Count} faults" + (speed >= 1 ? $"; {speed:0} game seconds per second" : ""));
    return faults.Count == 0 ? 0 : 1;
}

// The stars of a recording belong to no player.
using var ownData = options is { PlaysItself: true, Data: null } ? new TemporaryDataFolder() : null;
using var world = new World { Device = options.Device };
world.Log.Output = Console.Out;
var defaults = world.Files;
world.Files = new GameFiles(
    options.Files ?? defaults.ShippedFolder,
    options.Data ?? ownData?.Path ?? defaults.DataFolder
);

using var folder = DataFolderLock.TryAcquire(world.Files.DataFolder);
if (folder is null)
{
    Console.WriteLine("The game is running already; showing its window.");
    DataFolderLock.NotifyOwner(world.Files.DataFolder, options.Link);
    return 0;
}

using var window = OpenWindow();
if (window is null)
    return 1;
if (!Game.Begin(world, options.Scene, options.Template))
    return 2;
var exitCode = 0;
if (options.MoreGames is { } site)
    CrossPromotionalToolManager.Instance!.BaseServerURL = site;
if (options.Level is { } level)
    SceneShortcut.Install(world, TWScene.GameScene, level.Select, Refuse);
if (options.Race is { } race)
    SceneShortcut.Install(world, race.Scene, race.Select, Refuse);
if (options.Designer is { } designer)
    SceneShortcut.Install(world, TWScene.TrackDesigner, designer.Select, Refuse);
if (options.Record is var (pictures, seconds))
    world.Add(new SceneObject(nameof(Recorder)) { new Recorder(pictures, seconds, options.PlaysItself) });
if (options.Link is { } first)
    DeepLinkService.Deliver(world, first);
folder.ListenForSecondStart(link =>
{
    window.BringToFront();
    if (link != "")
        world.Post(() => DeepLinkService.Deliver(world, link));
});
window.Run();
return exitCode;

Window? OpenWindow()
{
    try
    {
        return new Window(world, TW_Globals.PRODUCT_NAME, options.Size.Width, options.Size.Height);
    }
    catch (PlatformNotSupportedException failure)
    {
        Console.Error.WriteLine(failure.Message);
        return null;
    }
}

void Refuse()
{
    exitCode = 2;
    world.Close();
}
