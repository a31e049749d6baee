using System.Globalization;
using Bake;
using Bake.Sounds;

if (args is ["film", var pictures, var film, .. { Length: <= 2 } how])
{
    try
    {
        var frameRate = double.Parse(how.ElementAtOrDefault(0) ?? "30", CultureInfo.InvariantCulture);
        var quality = int.Parse(how.ElementAtOrDefault(1) ?? "80", CultureInfo.InvariantCulture);
        FilmMaker.Make(pictures, film, frameRate, quality);
        return 0;
    }
    catch (Exception failure) when (failure is InvalidDataException or IOException or FormatException)
    {
        Console.Error.WriteLine(failure.Message);
        return 1;
    }
}
if (args is ["sounds", .. var names])
{
    try
    {
        SoundMaker.Make("assets/bundles/resources/sounds", names);
        return 0;
    }
    catch (Exception failure) when (failure is InvalidDataException or IOException)
    {
        Console.Error.WriteLine(failure.Message);
        return 1;
    }
}
if (args is ["wipe", var wipe])
{
    FilmMaker.Make(WipeFilm.Draw(), wipe, frameRate: 30, quality: 88);
    return 0;
}
if (args is [var assets, var output] && Directory.Exists(assets))
    return new Baker(assets, output, Console.Out).Run() ? 0 : 1;

Console.Error.WriteLine(
    """
    bake ASSETS OUT: turns a folder of assets into the files that the game loads
    bake sounds [NAME ...]: makes all sounds or those named, from their recipes, into assets/
    bake film PICTURES OUT.mp4 [FRAMES A SECOND] [QUALITY]: makes a film from a folder of numbered PNG files
    bake wipe OUT.mp4: draws the film that covers the screen while the scene changes
    """
);
return 2;
