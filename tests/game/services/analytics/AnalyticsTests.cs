/*
 * Runs the game in a temporary data folder and checks what its tracking service writes to
 * events.jsonl, one JSON object per line. The folder outlives each GameWorld, so a second run
 * finds the data of the first; Dispose deletes it at the end. The last test replaces the file
 * backend with one that counts calls and throws.
 */
using Newtonsoft.Json.Linq;

namespace Zorvane.Tests;

public sealed class AnalyticsTests : IDisposable
{
    readonly string _data = Directory.CreateTempSubdirectory("zorvane-").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    /// <summary>Returns the event name and parameters of each line in the log.</summary>
    List<(string Event, string Parameters)> Events() =>
        [
            .. File.ReadLines(Path.Combine(_data, "events.jsonl"))
                .Select(JObject.Parse)
                .Select(line =>
                    ((string)line["Event"]!, line["Parameters"]!.ToString(Newtonsoft.Json.Formatting.None))
                ),
        ];

    [Fact]
    public void Each_event_is_logged_as_one_line_once_the_backend_is_ready()
    {
        using (var game = new GameWorld(_data, new Device { Locale = "en_AU" }))
        {
            // The backend isn't ready before time has passed, so this event is dropped rather than
            // kept for later.
            Services.Tracking.TrackEvent("Early", "", "");
            game.Seconds(1);
            // Pausing ends the first session and quitting ends the second, which lasts the 2
            // seconds in between.
            game.World.SetPaused(true);
            game.World.SetPaused(false);
            game.Seconds(2);
            game.World.Quit();
        }
        var events = Events();
        Assert.Equal(("AppOpen", """{"NativeLanguage":"en_AU","UsedLanguage":"en_GB"}"""), events[0]);
        Assert.Equal(["AppOpen", "SessionEnded", "SessionEnded"], events.Select(line => line.Event));
        Assert.Equal(2, (double)JObject.Parse(events[2].Parameters)["SessionDuration"]!, 0.05);

        // A second run in the same folder adds no line: AppOpen belongs to the first run, and this
        // one isn't quit.
        using (var game = new GameWorld(_data))
            game.Seconds(1);
        Assert.Equal(3, Events().Count);
    }

    /// <summary>
    /// Order is kept and empty texts are left out. The constructor decides which value is sent, so
    /// 0.5 wins over the fields set afterwards, and of two equal names the later value wins.
    /// </summary>
    public static TheoryData<TrackingParams[], string> Parameters =>
        new()
        {
            { [], "{}" },
            { [new("a", "text \"quoted\"\nin two lines")], """{"a":"text \"quoted\"\nin two lines"}""" },
            { [new("b", 3), new("a", 0.5f), new("c", "")], """{"b":3,"a":0.5}""" },
            { [new("a", 0.5f) { intValue = 3, stringValue = "x" }], """{"a":0.5}""" },
            { [new("a", 1), new("a", 2)], """{"a":2}""" },
        };

    [Theory]
    [MemberData(nameof(Parameters))]
    public void Events_carry_texts_and_numbers(TrackingParams[] parameters, string expected)
    {
        using var game = new GameWorld(_data);
        game.Seconds(1);
        Services.Tracking.TrackEvent("It", parameters);
        Assert.Equal(("It", expected), Events()[^1]);
    }

    sealed class Broken(AnalyticsStatus status) : IAnalytics
    {
        public int Asked { get; private set; }

        public Task<AnalyticsStatus> CheckAsync() => Task.FromResult(status);

        public void Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters)
        {
            // Counting comes before the exception, so a failed attempt still counts.
            Asked++;
            throw new InvalidOperationException("broken");
        }
    }

    /// <summary>
    /// Four attempts are the three events below and the game's own AppOpen; an unavailable backend
    /// isn't asked at all.
    /// </summary>
    [Theory]
    [InlineData(AnalyticsStatus.Available, 4)]
    [InlineData(AnalyticsStatus.Unavailable, 0)]
    public void A_backend_failure_never_reaches_the_caller(AnalyticsStatus status, int asked)
    {
        using var game = new GameWorld(_data);
        var broken = new Broken(status);
        Services.Tracking.Analytics = broken;
        game.Seconds(1);
        Services.Tracking.TrackEvent("It", "a", "b");
        Services.Tracking.TrackEvent("It", "a", 1);
        Services.Tracking.TrackEvent("It", "a", 1f);
        // The first-run flag is cleared only once the backend is available.
        Assert.Equal(
            (asked, status != AnalyticsStatus.Available),
            (broken.Asked, GameService.Data.ZVData.IsFirstRun())
        );
        if (status == AnalyticsStatus.Unavailable)
            Assert.Contains("Unavailable", game.TakeError());
    }
}
