namespace Zorvane;

/// <summary>A service that delivers adverts for children. On a phone this would be another company's library.</summary>
public interface IAdNetwork
{
    /// <summary>The format of rewarded adverts.</summary>
    IAdFormat Video { get; }

    IAdFormat Interstitial { get; }

    /// <param name="logging">True to log the service's own work.</param>
    /// <param name="productName">The name on the notice that appears before an advert's link leaves the game.</param>
    void Initialise(bool logging, string productName);
}

/// <summary>The adverts of one format, each known by the id of its placement.</summary>
public interface IAdFormat
{
    /// <summary>Applies to the adverts that are played from now on.</summary>
    AdOptions Options { get; set; }

    /// <summary>Raised on the main thread, with the placement's id.</summary>
    Signal<int, AdEvent> Events { get; }

    bool IsAvailable(int placement);

    void Load(int placement);

    void Play(int placement);
}

/// <summary>The settings of a format. Adverts are always the production ones, in landscape.</summary>
public sealed record AdOptions
{
    public bool TestMode { get; init; }

    /// <summary>True to ask for an adult before the advert's link is followed.</summary>
    public bool ParentalGate { get; init; }

    public bool CloseAtEnd { get; init; } = true;

    public AdCloseButton CloseButton { get; init; } = AdCloseButton.Plain;
}

public enum AdCloseButton
{
    None,
    Plain,

    /// <summary>The button asks whether the player really wants to give up the reward.</summary>
    WithWarning,
}

public enum AdEvent
{
    Loaded,
    Empty,
    FailedToLoad,
    AlreadyLoaded,
    Shown,
    FailedToShow,
    Clicked,
    Ended,
    Closed,
    Paused,
    Playing,
}
