using System.Globalization;
using System.Reflection;
using Engine;

namespace Zorvane.Play;

/// <summary>What can be said on the command line.</summary>
sealed record Options
{
    public const string Help = """
        ./play                    starts the game
          --dev                   development form: full log, everything unlocked
          --data DIR              keeps what the game writes there instead of in your own folder
          --template NAME         shows one template alone
          --scene NAME            begins with that scene
          --size 1280x720         the window's first size
          --touch                 takes the mouse for a finger
          --check-levels          plays every level without a window, and says what is wrong with them
            PACK/LEVEL            only this one, and also tells which programs lead to its exit
          --device NAME=VALUE     another fact of the device: Locale, Platform, Model, Store,
                                  MemoryMegabytes, GraphicsMegabytes, KilobytesASecond
        """;

    /// <summary>No screen is larger, and the window system gives up on windows that are much larger.</summary>
    const int LongestSide = 16384;

    public bool ShowsHelp { get; private set; }
    public bool ChecksLevels { get; private set; }
    public string? LevelToCheck { get; private set; }
    public string? Data { get; private set; }
    public string? Files { get; private set; }
    public string? Template { get; private set; }
    public string? Scene { get; private set; }
    public (int Width, int Height) Size { get; private set; } = (1280, 720);
    public Device Device { get; private set; } = new();

    /// <summary>Throws an <see cref="ArgumentException"/> that says what is wrong.</summary>
    public static Options Read(IReadOnlyList<string> words)
    {
        var options = new Options();
        for (var i = 0; i < words.Count; i++)
        {
            var word = words[i];
            string Value() =>
                ++i < words.Count ? words[i] : throw new ArgumentException($"{word} needs a value after it.");
            switch (word)
            {
                case "--help" or "-h":
                    options.ShowsHelp = true;
                    break;
                case "--check-levels":
                    options.ChecksLevels = true;
                    if (i + 1 < words.Count && !words[i + 1].StartsWith('-'))
                        options.LevelToCheck = words[++i];
                    break;
                case "--dev":
                    options.Device = options.Device with { Development = true };
                    break;
                case "--touch":
                    options.Device = options.Device with { Touch = true };
                    break;
                case "--data":
                    options.Data = Value();
                    break;
                case "--files":
                    options.Files = Value();
                    break;
                case "--template":
                    options.Template = Value();
                    break;
                case "--scene":
                    options.Scene = Value();
                    break;
                case "--size":
                    options.Size = ReadSize(Value());
                    break;
                case "--device":
                    options.Device = Set(options.Device, Value());
                    break;
                default:
                    throw new ArgumentException($"There is no option {word}.");
            }
        }
        return options;
    }

    static (int, int) ReadSize(string text) =>
        text.Split('x') is [var width, var height]
        && (int.TryParse(width, out var w), int.TryParse(height, out var h)) is (true, true)
        && (w, h) is (> 0 and <= LongestSide, > 0 and <= LongestSide)
            ? (w, h)
            : throw new ArgumentException($"\"{text}\" is no size such as 1280x720.");

    static Device Set(Device device, string fact)
    {
        var (name, value) = fact.Split('=', 2) is [var left, var right] ? (left, right) : (fact, "");
        if (
            typeof(Device).GetProperty(name, BindingFlags.Public | BindingFlags.Instance)
            is not { CanWrite: true } property
        )
            throw new ArgumentException($"The device has no \"{name}\".");
        try
        {
            var changed = device with { };
            property.SetValue(changed, Convert.ChangeType(value, property.PropertyType, CultureInfo.InvariantCulture));
            return changed;
        }
        catch (Exception failure) when (failure is FormatException or InvalidCastException or OverflowException)
        {
            throw new ArgumentException($"\"{value}\" is no {name}.");
        }
    }
}
