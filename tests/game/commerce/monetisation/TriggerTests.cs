/*
 * Checks which triggers of a campaign answer an event, in what order, and how often. Tests give
 * each trigger its own placement, so the text returned by Shown, such as "2 1", tells which
 * adverts played and in which order. Limits are measured on Campaign.Now and their counters are
 * kept in the stored settings, which tests read back or carry into a second game. The last test
 * draws whole campaigns at random and checks just the rules that must hold for any of them: one
 * answer per call, and a game that runs on afterwards.
 */
using static Zorvane.Tests.Campaign;

namespace Zorvane.Tests;

public sealed class TriggerTests
{
    /// <summary>
    /// Trigger 2 names no sub-trigger, so it fits any, and its priority of 5 puts it first. "13" is
    /// matched exactly by trigger 3, which displaces the range of trigger 1. Both ends of the range
    /// count, so 10 and 19 still show trigger 1 and 20 doesn't.
    /// </summary>
    [Theory]
    [InlineData("13", "2 3")]
    [InlineData("14", "2 1")]
    [InlineData("10", "2 1")]
    [InlineData("19", "2 1")]
    [InlineData("20", "2")]
    [InlineData("EasterEgg", "2")]
    [InlineData("", "2")]
    public void An_exact_match_replaces_ranges_and_priority_sets_the_order(string subTrigger, string shown)
    {
        // Triggers 4 and 5 must not show in any case: one has a range without an end, the other
        // differs from "Play" in its capital letter.
        using var game = new Campaign(
            Trigger("Interstitial", 1, it => (it.SubTriggerID, it.Priority) = ("Range=10-19", 1)),
            Trigger("Interstitial", 2, it => it.Priority = 5),
            Trigger("Interstitial", 3, it => (it.SubTriggerID, it.Priority) = ("13", 1)),
            Trigger("Interstitial", 4, it => it.SubTriggerID = "Range=10"),
            Trigger("Interstitial", 5, it => it.TriggerID = "play")
        );
        Assert.Equal(shown, game.Shown(subTrigger));
        Assert.Equal([true], game.Answers);
    }

    /// <summary>
    /// A frequency of 3 shows on every third event, and 0 shows nothing. With a cool-down the first
    /// event merely starts the clock: 59 seconds later is too early, 60 is enough. The cap of 2 in
    /// 3600 seconds counts from the first view: at 3599 the advert is refused, at 3600 two more
    /// pass, although the view at 10 is younger than the window. A window of -1 lifts the cap,
    /// whereas a window with a maximum of -1 shows nothing.
    /// </summary>
    [Theory]
    [InlineData(3, -1, -1, -1, new[] { 0, 0, 0, 0, 0, 0 }, "--x--x")]
    [InlineData(0, -1, -1, -1, new[] { 0, 0 }, "--")]
    [InlineData(1, 60, -1, -1, new[] { 0, 59, 1, 59, 1 }, "--x-x")]
    [InlineData(1, -1, 3600, 2, new[] { 0, 10, 3589, 1, 0, 0 }, "xx-xx-")]
    [InlineData(1, -1, -1, 0, new[] { 0, 0 }, "xx")]
    [InlineData(1, -1, 10, -1, new[] { 0, 20 }, "--")]
    public void Limits_decide_which_events_show_an_advert(
        int frequency,
        int coolDown,
        int window,
        int most,
        int[] secondsBefore,
        string expected
    )
    {
        using var game = new Campaign(
            Trigger(
                "Interstitial",
                1,
                it =>
                    (it.Frequency, it.MinSecondsSinceLastView, it.TimeCap, it.TimeMaxFrequency) = (
                        frequency,
                        coolDown,
                        window,
                        most
                    )
            )
        );
        var shown = "";
        foreach (var seconds in secondsBefore)
        {
            // Campaign.Now moves here and nowhere else in the test. The game time that Shown
            // spends on closing an advert doesn't touch it, so the limits see exactly these
            // seconds.
            game.Now += TimeSpan.FromSeconds(seconds);
            shown += game.Shown() == "" ? '-' : 'x';
        }
        Assert.Equal(expected, shown);
    }

    [Fact]
    public void Counters_persist_between_launches()
    {
        // The folder belongs to the test and is disposed last, because both games use it.
        using var data = new TemporaryFolder();
        var config = new MonetisationConfig { Triggers = [Trigger("Interstitial", 1, it => it.Frequency = 3)] };
        // The first game must be disposed before the second opens the same folder.
        using (var first = new Campaign(config, data.Path))
            Assert.Equal(("", ""), (first.Shown(), first.Shown()));
        // The null config leaves the stored campaign in place. Its third event is the first to
        // show an advert.
        using var second = new Campaign(null, data.Path);
        Assert.Equal("1", second.Shown());
        // TimesViewed counts events and not adverts: it is 3 after a single advert.
        Assert.Contains(
            "\"Frequencies\":[{\"TriggerGUID\":\"Interstitial1\",\"TimesViewed\":3}]",
            second.Read(MonetisationManager.LOCAL_SETTINGS_PATH)
        );
    }

    /// <summary>
    /// Shown closes the rewarded advert with the back key, so the answer is false, and the
    /// trigger's flag keeps placement 2 from following. An empty advert has shown nothing, so
    /// placement 2 plays and the answer is true.
    /// </summary>
    [Theory]
    [InlineData(AdScript.Plays, "1", false)]
    [InlineData(AdScript.Empty, "2", true)]
    public void Only_an_advert_that_was_shown_blocks_later_ones_and_its_outcome_is_passed_on(
        AdScript first,
        string shown,
        bool answer
    )
    {
        MonetisationTrigger[] triggers =
        [
            Trigger("Reward", 1, it => it.DontShowAnyTriggersAfterThis = true),
            Trigger("Interstitial", 2),
        ];
        using var game = new Campaign(new() { Triggers = [.. triggers] }, prepare: it => it.Network.Script[1] = first);
        Assert.Equal((shown, answer), (game.Shown(), Assert.Single(game.Answers)));
    }

    /// <summary>
    /// 1024 by 768 is 4:3 and takes the tablet placement 2; 1280 by 720 is 16:9 and takes the
    /// mobile placement 1. If the mobile advert fails to load, placement 2 steps in.
    /// </summary>
    [Theory]
    [InlineData(1024, 768, AdScript.Plays, "2")]
    [InlineData(1280, 720, AdScript.Plays, "1")]
    [InlineData(1280, 720, AdScript.FailsToLoad, "2")]
    public void The_screens_shape_picks_the_interstitial(int width, int height, AdScript mobile, string shown)
    {
        var config = new MonetisationConfig
        {
            Triggers = [Trigger("Interstitial", 1, it => it.AdPlacementTabletID = 2)],
        };
        using var game = new Campaign(config, prepare: it => it.Network.Script[1] = mobile);
        game.World.Display.Resize(width, height);
        Assert.Equal(shown, game.Shown());
    }

    [Fact]
    public void An_override_suppresses_its_triggers_without_counting_them()
    {
        var reward = Trigger("Reward", 1);
        using var game = new Campaign(reward, Trigger("Interstitial", 2));
        game.Manager.SetEventOverride(MonetisationType.Advert, "Reward");
        // Set twice on purpose: a repeated override must not stack, because the single
        // ClearEventOverride below has to lift it.
        game.Manager.SetEventOverride(MonetisationType.Advert, "Reward");
        Assert.Equal("2", game.Shown());
        // The suppressed trigger has no entry, so its frequency isn't used up while the override
        // holds.
        Assert.Equal("Interstitial2", Assert.Single(game.StoredSettings.Frequencies).TriggerGUID);
        game.Manager.ClearEventOverride(reward);
        Assert.Equal("1 2", game.Shown());
    }

    /// <summary>
    /// BlockRewardsIfOffline stops just those rewarded adverts that can't be skipped.
    /// BlockInterstitialIfOffline stops interstitials and rewarded adverts alike, skippable or not.
    /// </summary>
    [Theory]
    [InlineData(true, false, "Reward", false, false)]
    [InlineData(true, false, "Reward", true, true)]
    [InlineData(true, false, "Interstitial", false, true)]
    [InlineData(false, true, "Reward", true, false)]
    [InlineData(false, true, "Interstitial", false, false)]
    public void Offline_a_blocked_advert_shows_a_message_and_refuses(
        bool blockRewards,
        bool blockAll,
        string kind,
        bool isSkippable,
        bool answer
    )
    {
        var config = new MonetisationConfig
        {
            BlockRewardsIfOffline = blockRewards,
            BlockInterstitialIfOffline = blockAll,
            Triggers = [Trigger(kind, 1, it => it.IsRewardedAdSkippable = isSkippable)],
        };
        using var game = new Campaign(config, isOnline: false);
        game.Send();
        // The message appears exactly when the answer is a refusal, and that answer is read after
        // the message was closed.
        Assert.Equal(!answer, game.Manager.IsShowingPopup);
        game.CloseAll();
        Assert.Equal([answer], game.Answers);
    }

    [Fact]
    public void Every_call_gets_exactly_one_answer_whatever_the_campaign()
    {
        for (var seed = 0; seed < 30; seed++)
        {
            // The seed fixes the whole run, so a failure can be repeated from its message. Adding,
            // removing or reordering a draw changes the campaigns of all seeds.
            var random = new Random(seed);
            // A value listed several times is drawn more often, which keeps enough triggers valid
            // to show something.
            T Any<T>(params T[] choices) => choices[random.Next(choices.Length)];
            MonetisationTrigger AnyTrigger(int _) =>
                new()
                {
                    TriggerID = Any("Play", "Play", "AppStart"),
                    SubTriggerID = Any("", "", "13", "Range=10-19", "Range=-"),
                    EventID = Any("IAP", "IAP", "Advert", "Advert", "advert", "None", "7", ""),
                    SubEventID = Any("Reward", "Reward", "Interstitial", "reward", "Banner"),
                    IAPBundleID = Any(Product, Product, "unknown", ""),
                    PopupImageUrl = Any(
                        "defaultPopupImage.png",
                        "a/defaultPopupImage.png",
                        "broken.png",
                        "a/..",
                        "\0",
                        ""
                    ),
                    AdPlacementID = random.Next(6),
                    FallbackAdPlacementID = random.Next(6),
                    AdPlacementMobileID = random.Next(6),
                    ShowAdCloseButton = Any(true, true, true, false),
                    IsRewardedAdSkippable = Any(true, false),
                    DontShowAnyTriggersAfterThis = Any(true, false, false),
                    TriggerGuid = Any("", "", "shared"),
                    Priority = random.Next(3),
                    Frequency = Any(1, 1, 1, 1, 2, int.MinValue),
                    MinSecondsSinceLastView = Any(-1, -1, 0, int.MaxValue),
                };
            var config = new MonetisationConfig
            {
                BlockRewardsIfOffline = Any(true, false),
                BlockInterstitialIfOffline = Any(true, false),
                Triggers = [.. Enumerable.Range(0, 14).Select(AnyTrigger)],
            };
            using var game = new Campaign(config, isOnline: Any(true, true, false));
            // Gives "broken.png" a file that exists but holds no picture, a different case from a
            // missing one.
            game.Write(MonetisationManager.LOCAL_IMAGES_PATH + "broken.png", "no picture");
            List<int> answers = [];
            void Call(bool callsAgain)
            {
                // The slot is reserved before the event is sent, because the callback may run
                // inside EventTrigger, and a nested Call then adds a slot of its own.
                var index = answers.Count;
                answers.Add(0);
                game.Manager.EventTrigger(
                    Any("Play", "Play", "AppStart"),
                    Any("", "13", "14"),
                    _ =>
                    {
                        // Counts instead of setting a flag, so that a second answer shows up as 2.
                        answers[index]++;
                        // Sends a new event from within the answer. Passing false ends the chain
                        // after one step.
                        if (callsAgain)
                            Call(false);
                    }
                );
            }

            for (var round = 0; round < 2; round++)
            {
                game.Network.Script[random.Next(6)] = Any(Enum.GetValues<AdScript>());
                Call(Any(true, false));
                // Between 0 and 19 frames pass, so the next call can arrive while the first is
                // still being shown.
                game.Game.Frames(random.Next(20));
                Call(false);
                // CloseAll gives up after 200 steps, so an item that never closes fails the checks
                // below and doesn't hang the test.
                game.CloseAll();
            }
            Assert.True(answers.TrueForAll(static count => count == 1), $"Seed {seed}: {string.Join(" ", answers)}");
            // Checked for each seed, since a layer that stays busy or a clock that stays stopped
            // would block the game even with the answers in order.
            Assert.True(game.Manager.IsReady() && game.World.Time.Scale == 1, $"Seed {seed} leaves the game held.");
        }
    }
}
