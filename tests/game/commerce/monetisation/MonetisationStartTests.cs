/*
 * Covers how the monetisation layer starts: the files it writes or has to replace, sessions and
 * hourly checks, the start-up callback, and the choice of language. Most tests start the layer
 * through Campaign, whose prepare step can plant files or settings before Init reads them. The
 * start-up callback test assembles SlowServer by hand to hold up one step, and the platform test
 * goes through GameService. Time stamps depend on Campaign.Now, while waits inside the layer run
 * on game time.
 */
using static Zorvane.MonetisationManager;
using static Zorvane.Tests.Campaign;

namespace Zorvane.Tests;

public sealed class MonetisationStartTests
{
    /// <summary>
    /// Campaign cuts ",TestGroup=-1,AdsRemoved=0" from its log together with the leading comma.
    /// Here TestGroup is the first value and has no comma before it, so the text stays whole.
    /// </summary>
    const string SessionStart = "SessionStart(TestGroup=-1,AdsRemoved=0)";

    [Fact]
    public void The_first_run_stores_a_campaign_that_only_answers_the_shop_buttons()
    {
        using var game = new Campaign(config: null);
        var config = Json.ReadFields<MonetisationConfig>(game.Read(LOCAL_CONFIG_PATH));
        Assert.Equal("OpenShop", Assert.Single(config.Triggers).TriggerID);
        // Stamps are in UTC: the clock starts at 14:00 with an offset of two hours, which gives
        // 12:00.
        Assert.Equal("01/06/2026 12:00:00", game.StoredSettings.DateTimeOfLastChecked);
        Assert.Equal(SessionStart, game.TakeEvents("Session"));
        foreach (var language in Services.CMS.GetAllSupportedLanguages())
        {
            var table = game.Manager.Localisation.GetActiveLocale(language);
            // The table's code must be the start of the language's code, so a table "en" may serve
            // "en_GB".
            Assert.StartsWith(table, language, StringComparison.Ordinal);
            Assert.NotEqual("", game.Manager.Localisation.GetText("buy_button", table));
            Assert.NotEqual("", game.Manager.Localisation.GetText(config.Triggers[0].PopupDescriptionKey, table));
        }
    }

    /// <summary>
    /// The texts range from an empty or cut-off file through a wrong root and null entries to wrong
    /// types and numbers out of range.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"Triggers\":[{\"Trig")]
    [InlineData("[1]")]
    [InlineData("null")]
    [InlineData("{\"Triggers\":[null],\"Frequencies\":[null]}")]
    [InlineData("{\"Texts\":[{\"Text\":[null]}],\"EventOverrides\":[{\"eventType\":\"many\"}]}")]
    [InlineData("{\"CampaignID\":1e99,\"TestGroup\":99999999999999999999999}")]
    public void Damaged_files_give_way_to_the_defaults(string text)
    {
        // A null config makes Campaign write no file of its own, and prepare runs before Init, so
        // the layer meets the damaged text at its start.
        using var game = new Campaign(
            null,
            prepare: it =>
            {
                it.Write(LOCAL_CONFIG_PATH, text);
                it.Write(LOCAL_SETTINGS_PATH, text);
            }
        );
        // The callback may be null. The single entry in Frequencies afterwards shows that the
        // settings were replaced by a readable file that counted this event.
        game.Manager.EventTrigger("OpenShop", "", null);
        Assert.True(game.Manager.IsShowingPopup);
        Assert.Single(game.StoredSettings.Frequencies);
    }

    [Fact]
    public void A_folder_that_cant_be_written_stops_nothing()
    {
        // A plain file named TW stands where the folder would go, so nothing can be written below
        // it. The answer must still be there as soon as EventTrigger returns.
        using var game = new Campaign(null, prepare: it => it.Write("TW", "a file in the folder's place"));
        game.Manager.EventTrigger("OpenShop", "", game.Answers.Add);
        Assert.Equal([true], game.Answers);
    }

    [Fact]
    public void An_unreadable_time_stamp_counts_as_long_ago()
    {
        // "Reward1" is the TriggerGuid that Trigger builds from kind and placement, which ties
        // this entry to the trigger below.
        var settings = """{"TimeOutFrequencies":[{"TriggerGUID":"Reward1","DateTimeWhenLastViewed":"Tuesday"}]}""";
        var config = new MonetisationConfig
        {
            Triggers = [Trigger("Reward", 1, it => it.MinSecondsSinceLastView = 60)],
        };
        using var game = new Campaign(config, prepare: it => it.Write(LOCAL_SETTINGS_PATH, settings));
        // The first event shows its advert although "Tuesday" can't be read as a time. The second
        // shows nothing, as a proper stamp now exists and the 60 seconds haven't passed.
        Assert.Equal(("1", ""), (game.Shown(), game.Shown()));
    }

    [Theory]
    [InlineData(2, false, "")]
    [InlineData(3, false, SessionStart)]
    [InlineData(3, true, "")]
    public void A_long_pause_starts_a_new_session_unless_an_advert_is_showing(
        int minutes,
        bool showsAdvert,
        string events
    )
    {
        using var game = new Campaign(Trigger("Reward", 1));
        if (showsAdvert)
            game.Send();
        // The start has logged a SessionStart of its own, which must go before the pause is
        // measured.
        game.TakeEvents("");
        game.World.SetPaused(true);
        // The clock has to move between pausing and resuming, since the length of the pause
        // decides: two minutes continue the session, three begin a new one.
        game.Now += TimeSpan.FromMinutes(minutes);
        game.World.SetPaused(false);
        Assert.Equal(events, game.TakeEvents("SessionStart"));
    }

    /// <summary>
    /// The start stamps 12:00:00. After 59 minutes that stamp must remain, after 60 it moves to
    /// 13:00:00.
    /// </summary>
    [Theory]
    [InlineData(59, "12:00:00")]
    [InlineData(60, "13:00:00")]
    public void Regaining_the_focus_asks_for_a_test_group_once_an_hour(int minutes, string stamp)
    {
        using var game = new Campaign(config: null);
        game.World.SetFocused(false);
        game.Now += TimeSpan.FromMinutes(minutes);
        game.World.SetFocused(true);
        Assert.Equal("01/06/2026 " + stamp, game.StoredSettings.DateTimeOfLastGroupAssignment);
    }

    /// <summary>
    /// Replaces the step that assigns a test group with one that waits frame by frame for as long
    /// as Hangs is set.
    /// </summary>
    public sealed class SlowServer : MonetisationManager
    {
        public bool Hangs;

        protected override IEnumerator<Wait> StartAssigningTestGroup()
        {
            while (Hangs)
                yield return Wait.Frame;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Start_up_calls_back_once_whether_or_not_the_update_step_ends(bool hangs)
    {
        using var game = new GameWorld();
        // Campaign copies the manager from a template and couldn't supply this subclass, so its
        // controller and popup are set here.
        var manager = new SlowServer
        {
            Hangs = hangs,
            AdController = new MM_KidsAdController(),
            MonetisationPopup = new(),
        };
        game.World.Add(new SceneObject { manager, manager.AdController });
        var answers = 0;
        manager.Init(PLATFORM_GOOGLE, () => answers++);
        // The two waits enclose the 50-second mark. A hanging step has given no callback at 49.9
        // and one at 50.1; a step that ends has called back before and must not do so again.
        game.Seconds(49.9);
        Assert.Equal(hangs ? 0 : 1, answers);
        game.Seconds(0.2);
        Assert.Equal((1, true), (answers, manager.IsReady()));
    }

    [Fact]
    public void A_second_manager_destroys_itself()
    {
        using var game = new Campaign(config: null);
        var second = game.World.Templates.Find("resources", nameof(MonetisationManager))!.Copy();
        // The check comes after one frame, which the copy gets to notice the existing manager and
        // remove itself.
        game.Game.Frames(1);
        Assert.False(second.Exists());
        Assert.Same(game.Manager, Instance);
    }

    [Fact]
    public void Loading_calls_back_on_every_platform_and_makes_the_layer_only_for_GooglePlay()
    {
        // The callback is due even where no manager is made, so the expected pair is (1, false)
        // for stores other than GooglePlay.
        foreach (var store in Enum.GetValues<TW_BuildPlatforms>())
        {
            using var game = new GameWorld(device: MenuPlayer.Device with { Store = (int)store });
            var answers = 0;
            GameService.LoadMonetisation(() => answers++);
            Assert.Equal(
                (1, store == TW_BuildPlatforms.GooglePlay),
                (answers, Services.monetisationManager is not null)
            );
        }
    }

    /// <summary>
    /// Parts are dropped from the end of the code until a table fits: "zh_Hant_TW" finds "zh_Hant",
    /// or "zh" if that is missing. "en_US" takes "en" and not its sibling "en_GB", and "de_DE" ends
    /// at "en".
    /// </summary>
    [Theory]
    [InlineData("en fr", "fr_CA", "fr")]
    [InlineData("en fr", "de_DE", "en")]
    [InlineData("en_GB en", "en_US", "en")]
    [InlineData("en zh zh_Hant", "zh_Hant_TW", "zh_Hant")]
    [InlineData("en zh", "zh_Hant_TW", "zh")]
    [InlineData("", "ko", "")]
    public void Texts_come_from_the_closest_language(string tables, string language, string chosen)
    {
        // Each table holds its own code as the text for "code", so the text that comes back names
        // the table in use. Without RemoveEmptyEntries the empty case would make one table with an
        // empty language.
        var texts = tables
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static code => new MM_LocalisedText
            {
                Language = code,
                Text = [new() { Key = "code", Value = code }],
            });
        using var game = new Campaign(
            new() { Texts = [.. texts] },
            prepare: it => it.Manager.ChangeStoreLanguage(language)
        );
        // A key that no table holds gives an empty text.
        Assert.Equal(
            (chosen, ""),
            (game.Manager.Localisation.GetText("code"), game.Manager.Localisation.GetText("other"))
        );
    }
}
