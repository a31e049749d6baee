using System.Globalization;
using Bake;
using Bake.Sounds;

if (args is ["film", var frames, var film, .. { Length: <= 2 } options])
{
    try
    {
        var frameRate = double.Parse(options.ElementAtOrDefault(0) ?? "30", CultureInfo.InvariantCulture);
        var quality = int.Parse(options.ElementAtOrDefault(1) ?? "80", CultureInfo.InvariantCulture);
        FilmMaker.Make(frames, film, frameRate, quality);
        return 0;
    }
    catch (Exception failure) when (failure is InvalidDataException or IOException or FormatException)
    {
        Console.Error.WriteLine(failure.Message);
        return 1;
    }
}
if (args is ["sounds" or "voices", .. var names])
{
    try
    {
        if (args[0] == "sounds")
            SoundMaker.Make("assets", names);
        else
            VoiceMaker.Make("assets", names.FirstOrDefault(), [.. names.Skip(1)]);
        return 0;
    }
    catch (Exception failure) when (Cause(failure) is InvalidDataException or IOException)
    {
        Console.Error.WriteLine(Cause(failure).Message);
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
    bake sounds [NAME ...]: renders all sounds, or the named ones, into assets/
    bake voices [LANGUAGE [NAME ...]]: renders the new and changed voice lines, or the named ones, into assets/
    bake film FOLDER OUT.mp4 [FPS] [QUALITY]: encodes a video from a folder of numbered PNG files
    bake wipe OUT.mp4: draws the video of the scene-change cover
    """
);
return 2;

// Lines are rendered in parallel, which wraps their failures in one exception.
static Exception Cause(Exception failure) => failure is AggregateException ? failure.InnerException! : failure;
