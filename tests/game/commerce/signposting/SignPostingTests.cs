/*
 * Checks which shop banners and popups the service offers, how it keeps its data set current and
 * what a player sees of them. Data lies below LOCAL_PATH in one temporary folder, put there by a
 * test through Install and Write or by the game from its shipped archive. Each Start runs a new
 * game on that folder, so saved counts and views carry over from one start to the next. Tests move
 * time through _now and replace _device between starts, then compare the manager, the files or the
 * title screen's banner.
 */
using System.IO.Compression;
using static Tarnwick.ShopSignPostingManager;
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

/// <summary>The sign-posting service over several starts with one data folder, and its banner and popup.</summary>
public sealed class SignPostingTests : IDisposable
{
    readonly TemporaryFolder _data = new();

    /// <summary>
    /// A change to this record counts from the next start. A change to _now reaches a running game
    /// too, because the device asks for it through a lambda.
    /// </summary>
    Device _device;
    DateTimeOffset _now = MenuPlayer.Device.Now();

    /// <summary>
    /// The device is built here because its lambda reads an instance field, which a field
    /// initializer can't do.
    /// </summary>
    public SignPostingTests() => _device = MenuPlayer.Device with { Store = 0, Now = () => _now };

    static ShopSignPostingManager Manager => Services.SignPostingManager;

    /// <summary>
    /// Parses the file at each access, so it shows what the service has really saved, even after
    /// the game is disposed.
    /// </summary>
    ShopSignPostingSavedData Saved => Json.ReadFields<ShopSignPostingSavedData>(Read(SIGNPOST_SAVE_NAME));

    public void Dispose() => _data.Dispose();

    string PathOf(string name) => _data[Path.Combine(LOCAL_PATH, name)];

    string Read(string name) => File.ReadAllText(PathOf(name));

    void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
        File.WriteAllText(PathOf(name), text);
    }

    /// <summary>Installs a current data set with the pictures "a" and "b", on a device that has started before.</summary>
    void Install(ShopSignPostingData data)
    {
        Write(DATA_NAME, Json.WriteFields(data));
        // Version 10 counts as current, so the shipped archive doesn't replace this set. Version 9
        // would be replaced.
        Write(VERSION_NAME, """{"dataVersion":10}""");
        // With one start already counted, the next is the second, from which popups may show. The
        // null entry checks that a gap in the saved views does no harm.
        Write(SIGNPOST_SAVE_NAME, """{"appOpenCount":1,"languageLastUsed":"en_GB","popupsViewed":[null]}""");
        Directory.CreateDirectory(PathOf(IMAGE_DIR));
        foreach (var name in (string[])["a", "b"])
            File.WriteAllBytes(PathOf("images/" + name), ImageCodec.EncodePng(new Texture(1, 1, new byte[4])));
    }

    /// <summary>
    /// The dates enclose the tests' clock and "a" is a picture that Install writes, so this popup
    /// shows unless a test spoils one of its fields.
    /// </summary>
    static ShopInAppPopupData Popup(string id = "pack_ocean") =>
        new()
        {
            startDate = "01/01/2026",
            endDate = "31/12/2030",
            storeId = id,
            imagePath = "a",
        };

    /// <summary>
    /// Each banner's store id equals its picture's name. Pictures change after five seconds, the
    /// step used by the rotation test.
    /// </summary>
    static ShopSignPostingData Banners(params string[] images) =>
        new()
        {
            bannerEnabled = true,
            secondsBetweenBannerChange = 5,
            bannerData = [.. images.Select(static name => new ShopBannerData { imagePath = name, storeId = name })],
        };

    GameWorld Start(string? shipped = null)
    {
        var game = new GameWorld(_data.Path, _device, shipped);
        game.Frames(3);
        return game;
    }

    /// <summary>Starts the game, views every popup that it offers, and returns their ids.</summary>
    string ViewPopups()
    {
        // The manager offers the same popup until it is reported as viewed, so the loop ends only
        // because PopupViewed is called. Each call of this method is one complete start, which
        // also raises the saved count.
        using var game = Start();
        var ids = new List<string>();
        while (Manager.GetNextPopupToShow() is { } popup)
        {
            Manager.PopupViewed(popup);
            ids.Add(popup.storeId);
        }
        return string.Join(" ", ids);
    }

    /// <summary>
    /// On iOS the first start is counted and shows nothing, the second shows the popup, and the
    /// third adds neither a popup nor a count. On Google Play nothing is shown or counted.
    /// </summary>
    [Theory]
    [InlineData(TW_BuildPlatforms.iOS, "1: 2:popup 2:")]
    [InlineData(TW_BuildPlatforms.GooglePlay, "0: 0: 0:")]
    public void The_shipped_popup_shows_once_from_the_second_start(TW_BuildPlatforms store, string expected)
    {
        _device = _device with { Store = (int)store };
        // Select is lazy, so the three starts happen while string.Join reads the sequence, and
        // reading it twice would start the game six times. In each tuple the popups come first, so
        // the count is the one saved by that start.
        var starts = Enumerable.Range(0, 3).Select(_ => (Popups: ViewPopups(), Saved.appOpenCount));
        Assert.Equal(
            expected,
            string.Join(" ", starts.Select(static at => $"{at.appOpenCount}:{(at.Popups == "" ? "" : "popup")}"))
        );
        // The archive itself must not remain in the data folder after unpacking.
        Assert.False(File.Exists(PathOf(ArchiveName)));
        using var game = Start();
        Assert.Equal(store == TW_BuildPlatforms.iOS, Manager.BannerData.Count > 0);
        Assert.All(Manager.BannerData, static banner => Assert.True(File.Exists(banner.imagePath)));
        // GetIAP gives an item even for an unknown id, so only its name shows that the banner
        // advertises something in the catalogue.
        Assert.All(
            Manager.BannerData,
            static banner => Assert.NotEmpty(GameService.IAPManager.iapData!.GetIAP(banner.storeId).name)
        );
        Assert.Equal("01/06/2026", game.World.Preferences.GetText(DATE_CHECK_SAVE_KEY));
    }

    /// <summary>
    /// Not even the folder may appear, which is stronger than having no popup to show.
    /// </summary>
    [Fact]
    public void On_Amazon_nothing_is_unpacked()
    {
        _device = _device with { Store = (int)TW_BuildPlatforms.Amazon };
        Assert.Equal(("", false), (ViewPopups(), Directory.Exists(PathOf(""))));
    }

    /// <summary>
    /// The installed set has its banner switched off and the shipped one has it on, so
    /// BannerEnabled tells which is in use. Null entries and an unreadable date are no reason to
    /// replace a current set.
    /// </summary>
    [Theory]
    [InlineData(VERSION_NAME, """{"dataVersion":10}""", false)]
    [InlineData(VERSION_NAME, """{"dataVersion":9}""", true)]
    [InlineData(DATA_NAME, """{"bannerData":[null],"popupData":[null,{"endDate":"never"}]}""", false)]
    [InlineData(SIGNPOST_SAVE_NAME, "{", false)]
    public void Only_an_old_data_set_is_replaced_by_the_shipped_one(string file, string text, bool isReplaced)
    {
        Install(new());
        Write(file, text);
        using var game = Start();
        Assert.Equal(isReplaced, Manager.BannerEnabled);
        // A damaged save is begun anew, which makes this start the first. In the other cases the
        // saved 1 becomes 2.
        Assert.Equal(file == SIGNPOST_SAVE_NAME ? 1 : 2, Saved.appOpenCount);
    }

    /// <summary>
    /// A current version protects the folder: the service goes without offers but must neither
    /// repair nor delete the damaged file, nor touch the one in "de".
    /// </summary>
    [Theory]
    [InlineData(VERSION_NAME)]
    [InlineData(DATA_NAME)]
    public void A_damaged_file_costs_the_offers_of_this_start_and_its_author_no_other_file(string file)
    {
        Install(Banners("a"));
        Write("de/" + DATA_NAME, "the author's own");
        Write(file, "{");
        using (Start())
            Assert.Equal((false, null), (Manager.BannerEnabled, Manager.GetNextPopupToShow()));
        Assert.Equal(("the author's own", "{"), (Read("de/" + DATA_NAME), Read(file)));
    }

    /// <summary>
    /// The same damage as above, but version 9 makes the set outdated. It is replaced although its
    /// data can't be read.
    /// </summary>
    [Fact]
    public void A_damaged_data_set_that_is_outdated_is_replaced()
    {
        Install(Banners("a"));
        Write(VERSION_NAME, """{"dataVersion":9}""");
        Write(DATA_NAME, "{");
        using var game = Start();
        Assert.True(Manager.BannerEnabled);
    }

    [Fact]
    public void On_a_device_without_a_language_the_offers_are_english()
    {
        // Both starts share the folder. The German one comes first, so the second finds a German
        // data set and has to exchange it for the English one.
        foreach (var locale in (string[])["de_DE", ""])
        {
            _device = _device with { Locale = locale };
            using var game = Start();
            Assert.Equal(locale == "" ? "en" : "de", Services.CMS.GetCurrentLanguage()[..2]);
            Assert.Equal(Services.CMS.GetText(Strings.Banner_copy), Manager.PopupData![0].titleText);
        }
    }

    [Fact]
    public void The_data_set_follows_the_language_and_survives_a_folder_without_its_file()
    {
        foreach (var locale in (string[])["de_AT", "zh_Hant_TW", "es_MX", "ja_JP"])
        {
            _device = _device with { Locale = locale };
            // An empty folder with the locale's name must not pass for an installed language: the
            // texts have to arrive all the same.
            Directory.CreateDirectory(PathOf(locale));
            using var game = Start();
            Assert.Equal(Services.CMS.GetText(Strings.Banner_copy), Manager.PopupData![0].titleText);
            Assert.Equal(locale, Saved.languageLastUsed);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hostile_or_damaged_archive_writes_nothing_outside_the_folder(bool isReadable)
    {
        using var store = new TestStore();
        // TestStore leaves signposting out of its links, so this folder is a real one and the
        // test's archive doesn't end up among the shipped files.
        var path = Path.Combine(
            Directory.CreateDirectory(Path.Combine(store.Shipped, LOCAL_PATH)).FullName,
            ArchiveName
        );
        // The first two names point outside the target folder and must be skipped without giving
        // up the archive, since "kept" still has to arrive. The block closes the archive before it
        // is used, which writes its directory.
        using (var archive = ZipFile.Open(path, ZipArchiveMode.Create))
            foreach (var name in (string[])["../escaped", _data["absolute"], "kept"])
                archive.CreateEntry(name);
        if (!isReadable)
            File.WriteAllText(path, "no archive");
        using var game = Start(store.Shipped);
        Assert.Equal((false, null), (Manager.BannerEnabled, Manager.GetNextPopupToShow()));
        Assert.Equal(isReadable, File.Exists(PathOf("kept")));
        Assert.False(File.Exists(_data["escaped"]) || File.Exists(_data["absolute"]));
    }

    /// <summary>
    /// The dates have a day's grace on both sides: a start on 02/06 at 11:00Z already counts and an
    /// end on 31/05 at 13:00Z still does, but an end at 12:00Z doesn't. A popup is hidden when all
    /// its listed packs are owned, so "half" shows because MoonPack is missing.
    /// </summary>
    [Fact]
    public void A_popup_needs_its_dates_its_picture_and_a_pack_that_is_not_owned()
    {
        Install(
            new()
            {
                popupData =
                [
                    Popup(),
                    Popup("tomorrow") with
                    {
                        startDate = "02/06/2026 11:00Z",
                    },
                    Popup("next week") with
                    {
                        startDate = "08/06/2026",
                    },
                    Popup("ending") with
                    {
                        endDate = "31/05/2026 13:00Z",
                    },
                    Popup("ended") with
                    {
                        endDate = "31/05/2026 12:00Z",
                    },
                    Popup("undated") with
                    {
                        startDate = "soon",
                    },
                    Popup("no picture") with
                    {
                        imagePath = "",
                    },
                    Popup("owned") with
                    {
                        hideIfPurchasedPacks = ["OrchardPack"],
                    },
                    Popup("") with
                    {
                        hideIfPurchasedPacks = ["OrchardPack"],
                    },
                    Popup("half") with
                    {
                        hideIfPurchasedPacks = ["OrchardPack", "MoonPack"],
                    },
                ],
            }
        );
        Assert.Equal("pack_ocean tomorrow ending half", ViewPopups());
        // Saved views refer to popups by number, so a different hash would make popups that were
        // already seen show again. The first saved entry is a real view, so the null from Install
        // is gone.
        Assert.Equal((371857150, 1099313834, 1014349066), (Hash(""), Hash("abc"), Saved.popupsViewed[0].popupID));
    }

    /// <summary>
    /// "once" has no repeat and shows a single time. "daily" returns after 0.6 days but not after
    /// 0.4, so the date decides and not 24 full hours. "twice" has used up its two views after 0.6
    /// days, stays away a day later and returns 30 days after that. A limit of -1 sets no bound.
    /// </summary>
    [Fact]
    public void A_popup_repeats_after_its_days_and_within_its_monthly_limit()
    {
        Install(
            new()
            {
                popupData =
                [
                    Popup("once") with
                    {
                        totalAmountOfViewsPerMonth = -1,
                    },
                    Popup("daily") with
                    {
                        daysBeforeRepeating = 1,
                        totalAmountOfViewsPerMonth = -1,
                    },
                    Popup("twice") with
                    {
                        daysBeforeRepeating = 1,
                        totalAmountOfViewsPerMonth = 2,
                    },
                ],
            }
        );
        // The days are steps from the previous start, not from the first: the starts fall at 0,
        // 0.4, 0.6, 1.6 and 31.6 days.
        foreach (
            var (days, expected) in ((double, string)[])
                [(0, "once daily twice"), (0.4, ""), (0.2, "daily twice"), (1, "daily"), (30, "daily twice")]
        )
        {
            _now += TimeSpan.FromDays(days);
            Assert.Equal(expected, ViewPopups());
        }
    }

    [Fact]
    public void Switched_on_the_refresh_stores_a_version_only_with_its_data_set()
    {
        const string Folder = "/clients/Brisco/zorvane/brightlab/livesignposting/en/ios/";
        using var server = new LocalServer();
        server.Answer(Folder + VERSION_NAME, """{"dataVersion":11}""");
        using var game = Start();
        (Manager.ENABLE_ONLINE_UPDATE, Manager.ContentServer) = (true, server.Address);
        void ResumeAfter(int days)
        {
            _now += TimeSpan.FromDays(days);
            game.World.SetPaused(true);
            game.World.SetPaused(false);
        }
        Assert.False(Manager.HasEnoughDaysElapsedBeforeCheckingForNewDataFile());
        ResumeAfter(8);
        game.Until(() => game.Log.Exists(static line => line.Contains(Folder + DATA_NAME, StringComparison.Ordinal)));
        Assert.Equal(4, server.Requests.Count);
        Assert.DoesNotContain("11", Read(VERSION_NAME), StringComparison.Ordinal);

        server.Answer(Folder + DATA_NAME, """{"daysBeforeNextVersionCheck":3,"secondsBetweenBannerChange":9}""");
        ResumeAfter(1);
        game.Until(() => Manager.DelayBetweenBannerChanges == 9);
        Assert.Contains("11", Read(VERSION_NAME), StringComparison.Ordinal);
        Assert.False(Manager.HasEnoughDaysElapsedBeforeCheckingForNewDataFile());
    }

    static ShopSignPostBanner Banner => ((TitleView)Services.View.CurrentScreen!).Banner;
    static string Pictured => Banner.Object.Active ? Path.GetFileName(Banner.Texture!.Name) : "hidden";

    [Theory]
    [InlineData("a b", "a b a")]
    [InlineData("a", "a a a")]
    [InlineData("gone b", "b b b")]
    [InlineData("gone", "hidden hidden hidden")]
    public void The_banner_rotates_through_its_pictures_and_hides_when_they_are_gone(string images, string expected)
    {
        Install(Banners(images.Split(' ')));
        using var player = new MenuPlayer(TWScene.MainApp, _device, _data.Path);
        var shown = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            shown.Add(Pictured);
            player.Game.Seconds(5);
        }
        Assert.Equal(expected, string.Join(" ", shown));
        Assert.Equal(images == "gone" ? "" : "ShopSignPostingBannerViewed", player.TakeEvents());
        Directory.Delete(PathOf(IMAGE_DIR), recursive: true);
        player.Game.Seconds(5);
        Assert.Equal(images == "a" ? "a" : "hidden", Pictured);
    }

    [Fact]
    public void The_banner_follows_a_new_queue()
    {
        Install(Banners("a", "a", "a", "b"));
        using var player = new MenuPlayer(TWScene.MainApp, _device, _data.Path);
        player.Game.Seconds(10);
        foreach (var (images, expected) in ((string[], string)[])[(["b"], "b"), ([], "hidden"), (["a"], "a")])
        {
            Write(DATA_NAME, Json.WriteFields(Banners(images)));
            Manager.LoadShopSignPostingDataFromDisk(Manager.CreateLocalBannersAndPopupList);
            player.Game.Seconds(6);
            Assert.Equal(expected, Pictured);
        }
    }

    [Fact]
    public void The_banner_opens_the_shop_on_its_pack_without_starting_the_game()
    {
        using var player = new MenuPlayer(TWScene.MainApp, _device, _data.Path);
        player.Game.Seconds(6);
        player.TakeEvents();
        var advertised = Manager.BannerData[1].storeId;
        player.Tap(Banner.Name);
        player.UntilShown<ShopView>();
        player.UntilCarouselRests();
        Assert.Equal(advertised, Carousel.GetSelected()!.ItemName);
        Assert.Equal("ShopSignPostingBannerClickedToShop ShopOpened", player.TakeEvents());
        player.BackKey();
        player.UntilShown<TitleView>();
    }

    [Theory]
    [InlineData("YesButton", "ShopView", "ClickedThroughToShop ShopOpened")]
    [InlineData("HitArea", "ShopView", "ClickedThroughToShop ShopOpened")]
    [InlineData("CloseButton", "CarvollSelectView", "ClickedClosed callback")]
    [InlineData("backdrop", "CarvollSelectView", "ClickedClosed callback")]
    [InlineData("back key", "CarvollSelectView", "")]
    public void The_hub_shows_the_popup_which_leads_to_the_shop_or_closes(string tap, string screen, string events)
    {
        Install(new() { popupData = [Popup()] });
        using var player = new MenuPlayer(
            TWScene.GameMenu,
            _device,
            _data.Path,
            static _ => Progress.LoadCarvollSelect = true
        );
        player.UntilShown<CarvollSelectView>();
        Assert.Equal(
            ("CarvollSelectView SignPostingShopPopup", "ShopSignPostingPopupViewed"),
            (Showing, player.TakeEvents())
        );
        var callback = "";
        Services.View.GetOverlay<SignPostingShopPopup>()!.ClosedCallback(() => callback = " callback");
        if (tap == "back key")
            player.BackKey();
        else if (tap == "backdrop")
            player.Game.Tap(-300, 0);
        else
            player.Tap(tap);
        player.Until(() => Showing == screen);
        player.UntilCarouselRests();
        Assert.Equal(
            events,
            player.TakeEvents().Replace("ShopSignPostingPopup", "", StringComparison.Ordinal) + callback
        );
    }
}
