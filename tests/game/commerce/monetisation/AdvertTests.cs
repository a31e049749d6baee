/*
 * Plays adverts through a Campaign and checks what the layer hands out: the bool given to the
 * callback of Send, which lands in Answers, and the tracking events, read with TakeEvents. A test
 * builds its triggers with Trigger, sends the event, then moves the game on with Seconds or taps
 * buttons by name. Outcomes are scripted per placement on the sample network, except in the pause
 * test, which swaps in SilentNetwork and raises the advert's events by hand. TakeEvents empties
 * the whole log, whatever the prefix, so what a test wants to compare has to be taken in one call.
 */
using static Zorvane.Tests.Campaign;

namespace Zorvane.Tests;

public sealed class AdvertTests
{
    /// <summary>
    /// A refusal comes from one case here: a rewarded advert that may not be skipped and is closed
    /// early. An advert that is empty or fails answers true, so the player isn't punished for it.
    /// The blank list for FailsToLoad means that AdStarted stands alone.
    /// </summary>
    [Theory]
    [InlineData("Reward", false, AdScript.Plays, true, "AdFullfilledAndStarted AdCompleted")]
    [InlineData("Reward", false, AdScript.ClosesEarly, false, "AdFullfilledAndStarted AdSkipped")]
    [InlineData("Reward", true, AdScript.ClosesEarly, true, "AdFullfilledAndStarted AdSkipped")]
    [InlineData("Reward", false, AdScript.Empty, true, "AdEmpty")]
    [InlineData("Reward", false, AdScript.FailsToShow, true, "AdFailedToShow")]
    [InlineData("Reward", false, AdScript.FailsToLoad, true, "")]
    [InlineData("Interstitial", true, AdScript.Plays, true, "AdFullfilledAndStarted AdCompleted")]
    [InlineData("Interstitial", true, AdScript.ClosesEarly, true, "AdFullfilledAndStarted AdSkipped")]
    [InlineData("Interstitial", true, AdScript.FailsToShow, true, "AdFailedToShow")]
    public void The_outcome_reaches_the_caller_and_is_tracked(
        string kind,
        bool isSkippable,
        AdScript script,
        bool answer,
        string events
    )
    {
        using var game = new Campaign(Trigger(kind, 1, it => it.IsRewardedAdSkippable = isSkippable));
        // Scripts are keyed by placement, so this index has to match the 1 given to Trigger.
        game.Network.Script[1] = script;
        game.Send();
        game.Game.Seconds(SampleAdvert.Seconds + 0.1);
        Assert.Equal([answer], game.Answers);
        // With no further events the text is "AdStarted ", and without Trim the split would yield
        // an empty second name and a false expectation. The test group values are missing here
        // because Campaign cuts them out of its log.
        var expected = $"AdStarted {events}"
            .Trim()
            .Split(' ')
            .Select(name => $"{name}(AdTypeID={kind},Skippable={(isSkippable ? 1 : 0)})");
        Assert.Equal(string.Join(" ", expected), game.TakeEvents("Ad"));
    }

    [Fact]
    public void Two_rewarded_adverts_both_play_to_their_end_while_the_game_stands_still()
    {
        // The fallback placement 0 reports that it is empty whenever it is preloaded, also during the second advert.
        using var game = new Campaign(Trigger("Reward", 1), Trigger("Reward", 2));
        // A scale of 3 differs from both a stopped and a normal clock, so the last assertion
        // proves that the former value is restored and not just set to 1.
        game.World.Time.Scale = 3;
        var start = game.World.Time.Now;
        game.Send();
        // Stops half a second before two full adverts have run: world time must not have moved and
        // no answer may have come. The next second carries the second advert past its end.
        game.Game.Seconds(2 * SampleAdvert.Seconds - 0.5);
        Assert.Equal((start, 0), (game.World.Time.Now, game.Answers.Count));
        game.Game.Seconds(1);
        Assert.Equal([1, 2], game.Network.Played);
        Assert.Equal((true, 3), (Assert.Single(game.Answers), game.World.Time.Scale));
    }

    [Fact]
    public void The_warning_holds_the_advert_until_the_player_stays_or_leaves()
    {
        using var game = new Campaign(Trigger("Reward", 1, it => it.ShowWarningOnClose = true));
        game.Send();
        game.Tap("CloseButton");
        // Waits longer than the advert lasts with the warning open. Answers is still empty after
        // StayButton, so the advert didn't end behind the warning.
        game.Game.Seconds(SampleAdvert.Seconds + 1);
        game.Tap("StayButton");
        Assert.Empty(game.Answers);
        game.Tap("CloseButton");
        game.Tap("LeaveButton");
        Assert.Equal([false], game.Answers);
    }

    [Fact]
    public void The_fallbacks_link_needs_an_adult_and_counts_once()
    {
        var trigger = Trigger(
            "Reward",
            0,
            it => (it.FallbackAdPlacementID, it.FallbackIDRequiresParentsGate) = (7, true)
        );
        using var game = new Campaign(trigger);
        game.Send();
        // Against the 2026 of Campaign's clock these years give 17, 18 and 150, and a click is
        // tracked for the second alone.
        foreach (var (year, clicks) in new[] { ("2009", 0), ("2008", 1), ("1876", 0) })
        {
            game.Tap("LinkButton");
            foreach (var digit in year)
                game.Tap($"Key{digit}");
            game.Tap("KeyEnter");
            // The gate is gone after either result, which is why each round starts at LinkButton
            // again.
            Assert.Null(game.World.Find<MonetisationAgeGate>());
            Assert.Equal(clicks == 1, game.TakeEvents("AdClicked") != "");
        }
    }

    [Theory]
    [InlineData("Reward", true)]
    [InlineData("Interstitial", false)]
    public void An_advert_that_never_closes_after_a_pause_is_given_up(string kind, bool answer)
    {
        var network = new SilentNetwork();
        var config = new MonetisationConfig { Triggers = [Trigger(kind, 1, it => it.IsRewardedAdSkippable = true)] };
        // The network has to be replaced in prepare, before Init runs. From then on
        // Campaign.Network would fail on its cast to SampleAdNetwork, so helpers that use it, such
        // as Shown, can't be called in this test.
        using var game = new Campaign(
            config,
            prepare: it => ((MM_KidsAdController)it.Manager.AdController).Network = network
        );
        var format = kind == "Reward" ? network.Video : network.Interstitial;
        game.Send();
        game.World.SetPaused(true);
        game.World.SetPaused(false);
        format.Events.Raise(1, AdEvent.Shown);
        // No answer may have come 0.9 seconds after Shown. Closed then arrives at 1.1 seconds, and
        // Answers must hold a single entry, so the late event may not add a second one.
        game.Game.Seconds(0.9);
        Assert.Empty(game.Answers);
        game.Game.Seconds(0.2);
        format.Events.Raise(1, AdEvent.Closed);
        Assert.Equal([answer], game.Answers);
        Assert.Equal(kind == "Interstitial", game.TakeEvents("AdSkipped") != "");
    }

    /// <summary>
    /// Claims that any placement is available but does nothing on Load and Play, so the layer hears
    /// about an advert only through the events that the test raises.
    /// </summary>
    sealed class SilentNetwork : IAdNetwork
    {
        public IAdFormat Video { get; } = new Format();
        public IAdFormat Interstitial { get; } = new Format();

        public void Initialise(bool logging, string productName) { }

        sealed class Format : IAdFormat
        {
            public AdOptions Options { get; set; } = new();
            public Signal<int, AdEvent> Events { get; } = new();

            public bool IsAvailable(int placement) => true;

            public void Load(int placement) { }

            public void Play(int placement) { }
        }
    }
}
