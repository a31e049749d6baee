/*
 * Turns the command line into one Options object, whose properties only this type can set. Parse
 * walks the arguments once from left to right; each case sets a property, and an option with a
 * value moves the shared index past it. Options that refine a choice, such as --vehicle or
 * --difficulty, copy the record made by an earlier option with one field changed, so they must
 * come after it. Override does the same for the properties of the device, by name. A rejected
 * argument throws, so the caller never gets a half-filled object.
 */
using System.Diagnostics;
using System.Globalization;
using Engine;
using Tarnwick;
using Tarnwick.debug.server;
using Zorvane.Racing;

namespace Zorvane.Play;

/// <summary>The parsed command line.</summary>
sealed record Options
{
    /// <summary>
    /// The cases in Parse don't read this text, so a change to an option has to be made in both
    /// places.
    /// </summary>
    public const string Help = """
        ./play                    starts the game
          LINK                    follows a deep link, also in a running game:
                                  'zorvane://targetScene=GameMenu&packType=Coding&packID=OrchardPack'
          --level PACK/LEVEL      opens a coding level without the menus, such as OrchardPack/Level3
            --difficulty NAME     ... on Easy, Medium or Hard
          --dev                   development build: verbose log, debug console, all packs unlocked; "Unlock all" on
                                  the title does the same for their levels
          --data DIR              stores profiles and other data in DIR instead of your own data folder
          --template NAME         shows a single template
          --scene NAME            starts in that scene
          --race PACK/LEVEL       starts a race, such as RacingTutorialPack/Level1
            --vehicle NAME        ... in this vehicle, such as RacingSorvelMarrow
            --driver NAME         ... with this driver, such as RacingTavish
            --powerup NAME        ... and this power-up, such as SpeedBoost
            --show-room           ... after choosing them in the show room
          --designer PACK/LEVEL   opens the track designer on a pack's track; with a number from 1 to 10 on that
                                  slot of My Tracks; with neither on the test track, which --dev lets you edit
            --difficulty NAME     ... on Easy, Medium or Hard
          --record DIR SECONDS    saves 15 pictures a second in DIR, and the sound with a list of what started when;
                                  a --level or --race plays itself meanwhile, on an empty data folder unless
                                  --data names one
          --more-games ADDRESS    takes the page of more games from the site at ADDRESS
          --size 1280x720         sets the window's initial size
          --touch                 treats the mouse as a touch screen
          --check-levels          plays every level without a window and reports faults
            PACK/LEVEL            checks only this level, and lists the programs that reach its exit
          --device NAME=VALUE     overrides a property of the device: Locale, Platform, Model, Store, Now, IsOnline,
                                  AppVersion, MemoryMegabytes, GraphicsMegabytes, KilobytesASecond, DebugPort
        """;

    /// <summary>Larger than any screen. The window system fails to create much larger windows.</summary>
    const int MaxWindowSide = 16384;

    public bool ShowsHelp { get; private set; }
    public bool ChecksLevels { get; private set; }
    /// <summary>
    /// Null also when --check-levels came without a level, so ChecksLevels has to be tested first;
    /// null then stands for every level.
    /// </summary>
    public string? LevelToCheck { get; private set; }
    /// <summary>
    /// Here and in the nullable properties below, null means that the option wasn't given.
    /// </summary>
    public string? Data { get; private set; }
    public string? Files { get; private set; }
    public string? Template { get; private set; }
    public LevelChoice? Level { get; private set; }
    public string? Link { get; private set; }
    public string? Scene { get; private set; }
    public RaceChoice? Race { get; private set; }
    public DesignerChoice? Designer { get; private set; }
    public (string Folder, float Seconds)? Record { get; private set; }

    /// <summary>True for a recording of a level or race that plays itself.</summary>
    public bool PlaysItself => Record is not null && (Level is not null || Race is not null);

    public (int Width, int Height) Size { get; private set; } = (1280, 720);
    public string? MoreGames { get; private set; }
    /// <summary>
    /// Starts with the defaults of Device. --dev, --touch and each --device replace it with a
    /// changed copy, so their effects add up.
    /// </summary>
    public Device Device { get; private set; } = new();

    /// <summary>Parses the arguments, or throws an <see cref="ArgumentException"/> with a one-line message.</summary>
    public static Options Parse(IReadOnlyList<string> arguments)
    {
        var options = new Options();
        for (var i = 0; i < arguments.Count; i++)
        {
            var option = arguments[i];
            // Moves the loop's own index, so the loop doesn't see the value as an option. A
            // missing or blank argument throws, and so does one that starts with two dashes:
            // "--data --dev" reports that --data needs a value. A single dash passes, as in "-5".
            string Value() =>
                ++i < arguments.Count
                && !string.IsNullOrWhiteSpace(arguments[i])
                && !arguments[i].StartsWith("--", StringComparison.Ordinal)
                    ? arguments[i]
                    : throw new ArgumentException($"{option} needs a value after it.");
            // Gives the race to refine, or throws if no --race came before. A later --race starts
            // a new choice and drops the vehicle, driver and power-up set so far.
            RaceChoice Race() => options.Race ?? throw new ArgumentException($"{option} belongs after --race.");
            switch (option)
            {
                case "--help" or "-h":
                    options.ShowsHelp = true;
                    break;
                case "--check-levels":
                    options.ChecksLevels = true;
                    // The level is optional, so this looks ahead instead of calling Value, which
                    // would throw. The next argument is taken unless it starts with a dash.
                    if (i + 1 < arguments.Count && !arguments[i + 1].StartsWith('-'))
                        options.LevelToCheck = arguments[++i];
                    break;
                case "--dev":
                    // A port above 0 from an earlier --device is kept: "--device DebugPort=9000
                    // --dev" leaves 9000. Otherwise the server's default port is used. A --device
                    // after --dev overwrites either.
                    options.Device = options.Device with
                    {
                        Development = true,
                        DebugPort = options.Device.DebugPort is > 0 and var port ? port : Server.Port,
                    };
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
                case "--level":
                    options.Level = new LevelChoice(Value());
                    break;
                case "--record":
                    // Tuple elements are evaluated in order, so the first call takes the folder
                    // and the second the seconds: "--record out 10" gives ("out", 10). Swapping
                    // them would swap the arguments.
                    options.Record = (
                        Value(),
                        GameCulture.ParseNumber(Value())
                            ?? throw new ArgumentException($"{option} needs a folder and a number of seconds.")
                    );
                    break;
                case "--race":
                    options.Race = new RaceChoice(Value());
                    break;
                case "--show-room":
                    options.Race = Race() with { Scene = TWScene.VehicleSelector };
                    break;
                case "--vehicle":
                    // Race() runs before Value(), so a missing --race is reported ahead of a
                    // missing name.
                    options.Race = Race() with { Vehicle = Value() };
                    break;
                case "--driver":
                    options.Race = Race() with { Driver = Value() };
                    break;
                case "--powerup":
                    options.Race = Race() with { Powerup = Value() };
                    break;
                case "--designer":
                    // The track is optional, as the level is for --check-levels. Without one the
                    // choice is made with null, and Designer is still set.
                    var hasTrack = i + 1 < arguments.Count && !arguments[i + 1].StartsWith('-');
                    options.Designer = new DesignerChoice(hasTrack ? arguments[++i] : null);
                    break;
                case "--difficulty":
                    // TryParse also accepts numbers, even ones that no member has, so IsDefined is
                    // needed to turn those away.
                    var difficulty =
                        Enum.TryParse<Difficulty>(Value(), ignoreCase: true, out var named) && Enum.IsDefined(named)
                            ? named
                            : throw new ArgumentException($"{option} is Easy, Medium or Hard.");
                    // If both --designer and --level came before, the difficulty goes to the
                    // designer, whichever of them was first.
                    if (options.Designer is { } designer)
                        options.Designer = designer with { Difficulty = difficulty };
                    else if (options.Level is { } level)
                        options.Level = level with { Difficulty = difficulty };
                    else
                        throw new ArgumentException($"{option} belongs after --level or --designer.");
                    break;
                case "--more-games":
                    options.MoreGames = Value();
                    break;
                case "--size":
                    options.Size = ParseSize(Value());
                    break;
                case "--device":
                    options.Device = Override(options.Device, Value());
                    break;
                // A deep link has no option name in front; it is known by its prefix, in exact
                // case. If there are several, the last one counts.
                case var _ when option.StartsWith(DeepLinkService.deepLinkPrefix + "://", StringComparison.Ordinal):
                    options.Link = option;
                    break;
                default:
                    throw new ArgumentException($"There is no option {option}.");
            }
        }
        return options;
    }

    /// <summary>
    /// Splits at a lower-case "x" and needs exactly two whole numbers from 1 to MaxWindowSide, so
    /// "1280", "1280X720" and "0x720" throw. Both numbers are parsed before the tuple is compared,
    /// which is why w and h are set in the range test.
    /// </summary>
    static (int, int) ParseSize(string text) =>
        text.Split('x') is [var width, var height]
        && (int.TryParse(width, out var w), int.TryParse(height, out var h)) is (true, true)
        && (w, h) is (> 0 and <= MaxWindowSide, > 0 and <= MaxWindowSide)
            ? (w, h)
            : throw new ArgumentException($"\"{text}\" is not a size such as 1280x720.");

    /// <summary>Returns the device with one property changed by an assignment such as "Locale=de_DE".</summary>
    static Device Override(Device device, string assignment)
    {
        // Splits only at the first "=", so "Model=a=b" gives the value "a=b". "Locale" and
        // "Locale=" are both refused, because a value can't be empty.
        if (assignment.Split('=', 2) is not [var name, { Length: > 0 } value])
            throw new ArgumentException($"--device needs NAME=VALUE, not \"{assignment}\".");
        // Names must match a property in exact case. The local functions below read the value and
        // throw if it doesn't fit, so each arm yields a complete copy or nothing.
        return name switch
        {
            nameof(Device.Locale) => device with
            {
                Locale = Device.ParseLocale(value) ?? throw Invalid("such as ko_KR or ko-KR"),
            },
            nameof(Device.Platform) => device with { Platform = Choice<DevicePlatform>() },
            nameof(Device.Store) => device with { Store = (int)Choice<TW_BuildPlatforms>() },
            nameof(Device.Model) => device with { Model = value },
            nameof(Device.AppVersion) => device with { AppVersion = value },
            nameof(Device.MemoryMegabytes) => device with { MemoryMegabytes = Amount() },
            nameof(Device.GraphicsMegabytes) => device with { GraphicsMegabytes = Amount() },
            nameof(Device.KilobytesASecond) => device with { KilobytesASecond = Amount() },
            nameof(Device.DebugPort) => device with { DebugPort = Amount() },
            nameof(Device.Now) => device with { Now = ClockStartingAt(Date()) },
            nameof(Device.IsOnline) => device with { IsOnline = Flag() },
            nameof(Device.Touch) => device with { Touch = Flag() },
            nameof(Device.Development) => device with { Development = Flag() },
            _ => throw new ArgumentException($"The device has no property \"{name}\"."),
        };

        // NumberStyles.None allows digits only, so "-1", "+5" and "1,000" are refused, as is a
        // number too large for an int.
        int Amount() =>
            int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var amount)
                ? amount
                : throw Invalid("a whole number, 0 or more");

        // A date without an offset is taken as local time, so "2030-12-24" is midnight in the
        // computer's time zone.
        DateTimeOffset Date() =>
            DateTimeOffset.TryParse(value, CultureInfo.InvariantCulture, out var date)
                ? date
                : throw Invalid("such as 2030-12-24 or 2030-12-24T18:00");

        // Ignores case, but takes only the words: "True" works, "1" doesn't.
        bool Flag() => bool.TryParse(value, out var flag) ? flag : throw Invalid("true or false");

        // Numbers parse too, so IsDefined limits them to values that the enum has. The error lists
        // the enum's names.
        T Choice<T>()
            where T : struct, Enum =>
            Enum.TryParse<T>(value, ignoreCase: true, out var choice) && Enum.IsDefined(choice)
                ? choice
                : throw Invalid("one of " + string.Join(", ", Enum.GetNames<T>()));

        // Returns the exception instead of throwing it, so that callers can write "throw" inside
        // an expression. "abc" for DebugPort gives: "abc" is not a valid DebugPort (a whole
        // number, 0 or more).
        ArgumentException Invalid(string expected) => new($"\"{value}\" is not a valid {name} ({expected}).");
    }

    /// <summary>
    /// The clock runs on from the start time instead of standing still: started at 18:00:00, it
    /// gives 18:01:30 after 90 seconds. The count begins when the option is parsed, and the
    /// stopwatch isn't affected if the system's clock is set.
    /// </summary>
    static Func<DateTimeOffset> ClockStartingAt(DateTimeOffset start)
    {
        var elapsed = Stopwatch.StartNew();
        return () => start + elapsed.Elapsed;
    }
}
