/*
 * Checks the catalogue that GameService.IAPManager loads: what it offers, which language its texts
 * come from, how a failed load is reported and whether the shipped files fit together. Most tests
 * write their files through a TestStore, start a game on that folder and then read the manager.
 * The files must be written before the start, because the catalogue is loaded in the frames that
 * follow it. The store's clock stays under the test's control while the game runs.
 */
using Tarnwick.IAPs;
using static Zorvane.Tests.TestStore;

namespace Zorvane.Tests;

public sealed class ShopCatalogueTests
{
    /// <summary>
    /// Looked up at each use, so it belongs to the game that is running and needs Start to have
    /// been called.
    /// </summary>
    static VelmoIAPManager Manager => GameService.IAPManager;

    /// <summary>
    /// The change receives the store's device and should derive from it using "with", which keeps
    /// the clock that reads store.Now. Without a change the store's device is used as it is. The
    /// eight frames give the load time to finish.
    /// </summary>
    static GameWorld Start(TestStore store, Func<Device, Device>? change = null)
    {
        var game = new GameWorld(device: change?.Invoke(store.Device) ?? store.Device, shipped: store.Shipped);
        game.Frames(8);
        return game;
    }

    /// <summary>
    /// Asks the manager anew at each read, so a moved clock shows without another load. The order
    /// of the ids counts in the comparisons.
    /// </summary>
    static string Offers => string.Join(" ", Manager.GetInStoreIAPs().Select(static item => item.storeId));

    /// <summary>
    /// An offer begins an hour after its start date (60min yes, 30min no) and lasts until 24 hours
    /// after its end (23h yes, 24h no). An unreadable start hides the item, while "open", without
    /// an end, shows despite a start 99 hours ahead. On version 1.2.5 the third part is ignored and
    /// the rest compares like a decimal number: 1.2.9 and 1.10 pass, 1.3 doesn't. An item is
    /// withheld as owned when all its packs are installed, so "half" stays.
    /// </summary>
    [Fact]
    public void Versions_dates_and_installed_packs_decide_what_is_on_offer()
    {
        using var store = new TestStore();
        string Ago(double hours) => store.Now.AddHours(-hours).ToString("dd/MM/yyyy HH:mm'Z'", GameCulture.Culture);
        VelmoIAP Dated(string id, string start, string end)
        {
            var item = Item(id);
            (item.startDate, item.endDate) = (start, end);
            return item;
        }
        VelmoIAP Needing(string version)
        {
            var item = Item(version);
            item.appVersion = version;
            return item;
        }
        store.Sell(
            Dated("30min", Ago(0.5), Ago(-99)),
            Dated("60min", Ago(1), Ago(-99)),
            Dated("23h", Ago(99), Ago(23)),
            Dated("24h", Ago(99), Ago(24)),
            Dated("open", Ago(-99), ""),
            Dated("nonsense", "soon", Ago(-99)),
            Needing("1.3"),
            Needing("1.2.9"),
            Needing("1.10"),
            Item("owned", "Packs/TutorialPack", "OrchardPack"),
            Item("half", "TutorialPack", "MoonPack")
        );
        using var game = Start(store, static device => device with { AppVersion = "1.2.5" });
        Assert.Equal("60min 23h open 1.2.9 1.10 half", Offers);
        // Now 23h reaches its 24 hours and goes. Although 30min started 90 minutes ago by this
        // time, it still isn't offered: the passing of time alone doesn't add it.
        store.Now += TimeSpan.FromHours(1);
        Assert.Equal("60min open 1.2.9 1.10 half", Offers);

        var catalogue = Manager.iapData!;
        // An item of two packs is found by one of them, and an empty pack name finds nothing.
        Assert.Equal(
            ("half", null),
            (catalogue.GetSinglePackIAP("TutorialPack")?.storeId, catalogue.GetSinglePackIAP(""))
        );
        // An unknown id yields an item that carries this id, not null, and the list keeps its 11
        // entries.
        Assert.Equal(("gone", 11), (catalogue.GetIAP("gone").storeId, catalogue.iapList.Count));
    }

    /// <summary>
    /// A "!" marks a folder whose copy is unreadable. The full locale comes before its language, an
    /// unreadable copy is passed over, and en_GB serves de_DE, which has none. On an en_GB device,
    /// however, the folder en wins over en_GB.
    /// </summary>
    [Theory]
    [InlineData("pt_BR", "pt_BR pt", "pt_BR")]
    [InlineData("pt_BR", "pt", "pt")]
    [InlineData("pt_BR", "!pt_BR pt", "pt")]
    [InlineData("de_DE", "pt", "en_GB")]
    [InlineData("en_GB", "en", "en")]
    public void The_best_readable_copy_gives_the_texts_and_is_kept(string locale, string folders, string expected)
    {
        using var store = new TestStore(Item("a"), Item("b"));
        // The null entry and the entry without a title must do no harm: the later entry still
        // gives "a" its title. As "b" has no entry, it keeps the title from the catalogue.
        static string Copy(string title) =>
            $$"""{ "iapCopyList": [null, {"storeId":"a"}, {"storeId":"a", "packId":"P", "storeTitle":"{{title}}"}] }""";
        foreach (var folder in folders.Split(' ').Append("en_GB"))
            store.WriteCopy(folder.TrimStart('!'), folder[0] == '!' ? "{" : Copy(folder));
        using var game = Start(store, device => device with { Locale = locale });
        Assert.Equal([expected, "b"], Manager.iapData!.iapList.Select(static item => item.storeTitle));
        // The chosen copy is stored in the data folder character for character, and its title can
        // also be looked up under the pack id "P".
        Assert.Equal(Copy(expected), File.ReadAllText(Path.Combine(game.Data, "ShopCopy.json")));
        Assert.Equal(expected, GameService.FileManager.GetLocalisedText("P"));
    }

    /// <summary>
    /// Three cases damage the catalogue, by an empty file, a wrong root type and an item without a
    /// version. The last damages the copy alone, which must fail the load just the same.
    /// </summary>
    [Theory]
    [InlineData("", "{}")]
    [InlineData("[1]", "{}")]
    [InlineData("""{"iapList":[{"storeId":"no version"}]}""", "{}")]
    [InlineData("{}", "nonsense")]
    public void A_damaged_file_fails_each_load_once_until_it_is_mended(string data, string copy)
    {
        using var store = new TestStore();
        store.WriteData(data);
        store.WriteCopy("en_GB", copy);
        using var game = Start(store);
        var answers = "";
        // The listeners are added after the load made by Start has ended, so its failure isn't
        // recorded. The two calls below come while no frame passes and together give one "failed".
        Manager.StoreSetupFailed.Add(() => answers += "failed ");
        Manager.StoreSetupComplete.Add(() => answers += "complete ");
        Manager.LoadStoreData();
        Manager.LoadStoreData();
        game.Frames(8);
        Assert.Null(Manager.iapData);

        // Both files are rewritten because either may be the damaged one. The next load must then
        // succeed without a restart.
        store.Sell(Item("a"));
        store.WriteCopy("en_GB", "{}");
        Manager.LoadStoreData();
        game.Frames(8);
        Assert.Equal(("failed complete ", "a"), (answers, Offers));
    }

    [Theory]
    [InlineData(TW_BuildPlatforms.GooglePlay, "zh_Hant_TW")]
    [InlineData(TW_BuildPlatforms.iOS, "es_MX")]
    [InlineData(TW_BuildPlatforms.Amazon, "en_US")]
    [InlineData((TW_BuildPlatforms)6, "ru_RU")]
    public void The_shipped_catalogue_lists_the_installed_packs_and_sells_none(
        TW_BuildPlatforms platform,
        string locale
    )
    {
        using var game = new GameWorld(device: MenuPlayer.Device with { Store = (int)platform, Locale = locale });
        game.Frames(8);
        // This also passes for an empty list, so it limits what an offer may be but doesn't demand
        // one.
        Assert.All(Manager.GetInStoreIAPs(), static offer => Assert.Equal((0, "0.00"), (offer.packCount, offer.price)));
        var catalogue = Manager.iapData!;
        // The titles must match in order as well as in content, so the owned items have to follow
        // installedPacks.json.
        Assert.Equal(
            Json.Read<string[]>(File.ReadAllText(Path.Combine(TestPaths.Baked, "Data/installedPacks.json")))!
                .Select(PackSelectView.TitleOf),
            catalogue.iapList.Where(static item => item.IsOwned).Select(static item => item.storeTitle)
        );
        // A featured item needs a banner.png and any other an icon.png, next to its own
        // storeImages. A picture missing from the shipped files fails here.
        Assert.All(
            catalogue.iapList.SelectMany(item =>
                item.storeImages.Append(catalogue.IsFeatured(item.storeId) ? "banner.png" : "icon.png")
                    .Select(name => Path.Combine(item.storeFolder, name))
            ),
            static picture => Assert.True(File.Exists(picture))
        );
    }
}
