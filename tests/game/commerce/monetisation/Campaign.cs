using System.Text;

namespace Zorvane.Tests;

/// <summary>Runs the real monetisation layer with a campaign and a clock that the test sets.</summary>
public sealed class Campaign : IDisposable, IAnalytics
{
    public const string Product = "com.tarnwick.zorvane.everything";

    readonly List<string> _events = [];

    /// <param name="config">The stored campaign; null for a first run.</param>
    /// <param name="data">A data folder that outlives this game.</param>
    /// <param name="isOnline">Whether the device is online.</param>
    /// <param name="prepare">Runs before the layer starts.</param>
    public Campaign(
        MonetisationConfig? config,
        string? data = null,
        bool isOnline = true,
        Action<Campaign>? prepare = null
    )
    {
        Game = new GameWorld(data, MenuPlayer.Device with { IsOnline = isOnline, Now = () => Now });
        Game.AddCamera();
        Services.Tracking.Analytics = this;
        if (config is not null)
            Write(MonetisationManager.LOCAL_CONFIG_PATH, Json.WriteFields(config));
        Manager = World.Templates.Find("resources", nameof(MonetisationManager))!.Copy().Require<MonetisationManager>();
        prepare?.Invoke(this);
        var answers = 0;
        Manager.Init(MonetisationManager.PLATFORM_GOOGLE, () => answers++);
        Assert.Equal((1, true), (answers, Manager.IsReady()));
    }

    public Campaign(params MonetisationTrigger[] triggers)
        : this(new MonetisationConfig { Triggers = [.. triggers] }) { }

    public GameWorld Game { get; }
    public World World => Game.World;
    public MonetisationManager Manager { get; }
    public SampleAdNetwork Network => (SampleAdNetwork)((MM_KidsAdController)Manager.AdController).Network;
    public DateTimeOffset Now { get; set; } = new(2026, 6, 1, 14, 0, 0, TimeSpan.FromHours(2));

    /// <summary>What the callbacks of <see cref="Send"/> have received.</summary>
    public List<bool> Answers { get; } = [];

    public bool IsAdvertShowing => World.Find<SampleAdvert>() is not null;

    public MonetisationSettings StoredSettings =>
        Json.ReadFields<MonetisationSettings>(Read(MonetisationManager.LOCAL_SETTINGS_PATH));

    /// <summary>Builds a trigger for the event "Play" that passes every time.</summary>
    public static MonetisationTrigger Trigger(
        string kind,
        int placement = 0,
        Action<MonetisationTrigger>? change = null
    )
    {
        var trigger = new MonetisationTrigger
        {
            TriggerID = "Play",
            EventID = kind == "IAP" ? "IAP" : "Advert",
            SubEventID = kind == "IAP" ? "" : kind,
            IAPBundleID = Product,
            PopupImageUrl = "images/defaultPopupImage.png",
            AdPlacementID = placement,
            AdPlacementMobileID = placement,
            ShowAdCloseButton = true,
            TriggerGuid = $"{kind}{placement}",
            Frequency = 1,
        };
        change?.Invoke(trigger);
        return trigger;
    }

    public void Send(string subTrigger = "") => Manager.EventTrigger("Play", subTrigger, Answers.Add);

    /// <summary>Sends an event and closes whatever it shows. Returns the adverts' placements, joined by spaces.</summary>
    public string Shown(string subTrigger = "")
    {
        Network.Played.Clear();
        Send(subTrigger);
        CloseAll();
        return string.Join(" ", Network.Played);
    }

    /// <summary>Closes each item with the back key, or waits for its end.</summary>
    public void CloseAll()
    {
        for (var step = 0; step < 200 && (IsAdvertShowing || Manager.IsShowingPopup); step++)
        {
            World.Input.Press(Key.Escape);
            World.Input.Release(Key.Escape);
            Game.Seconds(0.35);
        }
    }

    /// <summary>Taps the newest active button of this name.</summary>
    public void Tap(string name) =>
        Game.Tap(World.FindAll<LattixUGUIButton>().FindLast(each => each.Name == name)!.Object);

    public void Write(string path, string text) => World.Files.Write(path, Encoding.UTF8.GetBytes(text));

    public string Read(string path) => Encoding.UTF8.GetString(World.Files.Read(path)!);

    /// <summary>Returns the layer's events since the last call whose names start like this, with their values.</summary>
    public string TakeEvents(string prefix)
    {
        var taken = string.Join(" ", _events.Where(each => each.StartsWith(prefix, StringComparison.Ordinal)));
        _events.Clear();
        return taken;
    }

    Task<AnalyticsStatus> IAnalytics.CheckAsync() => Task.FromResult(AnalyticsStatus.Available);

    void IAnalytics.Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
        _events.Add(
            $"{eventName}({string.Join(",", parameters.Select(static each => $"{each.Key}={each.Value}"))})".Replace(
                ",TestGroup=-1,AdsRemoved=0",
                "",
                StringComparison.Ordinal
            )
        );

    public void Dispose() => Game.Dispose();
}
