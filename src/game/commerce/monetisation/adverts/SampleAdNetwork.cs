namespace Zorvane;

/// <summary>What a placement of the <see cref="SampleAdNetwork"/> does.</summary>
public enum AdScript
{
    Plays,
    Empty,
    FailsToLoad,
    FailsToShow,

    /// <summary>The advert closes by itself before its end.</summary>
    ClosesEarly,
}

/// <summary>The stand-in for an advert service. It uses no network, and plays a <see cref="SampleAdvert"/>.</summary>
public sealed class SampleAdNetwork : IAdNetwork
{
    bool _logging;
    string _productName = "";

    public SampleAdNetwork() => (Video, Interstitial) = (new Format(this), new Format(this));

    /// <summary>What placements do. Without an entry a placement plays, except that 0 is empty.</summary>
    public Dictionary<int, AdScript> Script { get; } = [];

    /// <summary>The placements that were asked to play, in order.</summary>
    public List<int> Played { get; } = [];

    public IAdFormat Video { get; }

    public IAdFormat Interstitial { get; }

    public void Initialise(bool logging, string productName) => (_logging, _productName) = (logging, productName);

    AdScript ScriptOf(int placement) =>
        World.Current.Device.IsOnline
            ? Script.GetValueOrDefault(placement, placement == 0 ? AdScript.Empty : AdScript.Plays)
            : AdScript.FailsToLoad;

    sealed class Format(SampleAdNetwork network) : IAdFormat
    {
        /// <summary>A sample is never used up, so a placement stays available.</summary>
        readonly HashSet<int> _loaded = [];

        public AdOptions Options { get; set; } = new();

        public Signal<int, AdEvent> Events { get; } = new();

        public bool IsAvailable(int placement) => _loaded.Contains(placement);

        public void Load(int placement) =>
            Events.Raise(
                placement,
                FailureOf(placement) ?? (_loaded.Add(placement) ? AdEvent.Loaded : AdEvent.AlreadyLoaded)
            );

        public void Play(int placement)
        {
            if (network._logging)
                World.Current.Log.Info($"Playing the sample advert for placement {placement} with {Options}");
            network.Played.Add(placement);
            var script = network.ScriptOf(placement);
            if (script is AdScript.Plays or AdScript.ClosesEarly)
                SampleAdvert.Play(
                    Options,
                    network._productName,
                    closesEarly: script == AdScript.ClosesEarly,
                    happened => Events.Raise(placement, happened)
                );
            else
                Events.Raise(placement, FailureOf(placement) ?? AdEvent.FailedToShow);
        }

        AdEvent? FailureOf(int placement) =>
            network.ScriptOf(placement) switch
            {
                AdScript.Empty => AdEvent.Empty,
                AdScript.FailsToLoad => AdEvent.FailedToLoad,
                _ => null,
            };
    }
}
