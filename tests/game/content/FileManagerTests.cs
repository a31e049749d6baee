/*
 * Checks where FileManager finds manifests, levels, tracks and textures, and what it writes back.
 * Most tests build a PackShelf, where Ship adds files that come with the game and Put adds files
 * to the data folder, and then start a game that reads both. A file in the data folder wins over
 * the shipped one of the same path. Tests of what is kept on disk start a second game on the same
 * shelf, while others change the files and ask for a refresh. Custom tracks also depend on the
 * active profile, which must be set before they are used.
 */
namespace Zorvane.Tests;

public sealed class FileManagerTests
{
    static FileManager Files => GameService.FileManager;

    [Fact]
    public void A_manifest_in_the_data_folder_overrides_a_newer_shipped_one()
    {
        using var shelf = new PackShelf("TutorialPack", "Racing/Ring");
        var shorter = PackShelf.Pack("TutorialPack");
        shorter.Pack.RemoveAt(1);
        // The lower version shows that the place of a manifest decides, not its number.
        shorter.Version = 0.5f;
        shelf.Ship(PackShelf.Pack("TutorialPack")).Ship(PackShelf.Pack("Ring")).Put(shorter);
        using (shelf.Start())
        {
            Assert.Equal(["Level1.json"], Files.GetPackDataManifest("TutorialPack")!.Pack);
            Assert.NotNull(Files.GetPackDataManifest("Ring"));
            // The short name and the full path lead to the same loaded object, so a change made
            // through one is seen through the other.
            Assert.Same(Files.GetPackDataManifest("Ring"), Files.GetPackDataManifest("Racing/Ring"));
            Assert.Null(Files.GetPackDataManifest("Unknown"));
        }
        File.Delete(Path.Combine(shelf.Data, "Packs/TutorialPack/TutorialPack.json"));
        using (shelf.Start())
            Assert.Equal(2, Files.GetPackDataManifest("TutorialPack")!.Pack.Count);
    }

    /// <summary>
    /// In the first row the data folder holds an earlier download of the delivered bundle, so that
    /// file and the manifest beside it are removed and the shipped manifest with two levels
    /// returns. In the second row the old file belongs to another bundle, so the manifest counts as
    /// the user's own and keeps its single level.
    /// </summary>
    [Theory]
    [InlineData("AssetBundles/Android/pond", 2)]
    [InlineData("AssetBundles/Android/other", 1)]
    public void A_store_bundle_replaces_its_earlier_download_but_not_the_users_own_manifest(string fetched, int levels)
    {
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond", "pond"));
        var shorter = PackShelf.Pack("Pond", "pond");
        shorter.Pack.RemoveAt(1);
        // The smallest valid zip file: the four-byte signature of the end record and 18 zero
        // bytes, 22 in all, with no entries. The escape \x takes up to four hex digits, so no such
        // digit may follow it directly.
        var emptyArchive = "PK\x5\x6" + new string('\0', 18);
        shelf.Put(shorter).Put(fetched, "old").Put("delivered/pond", emptyArchive);
        // The first start handles the delivered bundle; the second shows that the outcome lasts.
        using (shelf.Start())
            Assert.Equal(levels == 1, File.Exists(Path.Combine(shelf.Data, fetched)));
        using (shelf.Start())
            Assert.Equal(levels, Files.GetPackDataManifest("Pond")!.Pack.Count);
    }

    /// <summary>
    /// The rows fit a comparison of the first two parts as one decimal number: 1.12.3 counts as
    /// 1.12, which is above 1.1 but below 1.2. A missing or unreadable requirement is never met.
    /// </summary>
    [Theory]
    [InlineData("1.12.3", "1.1", true)]
    [InlineData("1.12.3", "1.2", false)]
    [InlineData("1.5", "1.5", true)]
    [InlineData("2.0.10", "1.99", true)]
    [InlineData("1.5", "", false)]
    [InlineData("1.5", "soon", false)]
    public void A_pack_says_which_version_of_the_game_it_needs(string version, string needed, bool isNewEnough)
    {
        using var shelf = new PackShelf("Pond");
        var pack = PackShelf.Pack("Pond");
        pack.MinimumAppVersionRequired = needed;
        using var game = shelf.Ship(pack).Start(new Device { AppVersion = version });
        Assert.Equal(isNewEnough, Files.DoesPackManifestMatchAppVersion("Pond"));
        Assert.False(Files.DoesPackManifestMatchAppVersion("Unknown"));
    }

    [Fact]
    public void Racing_catalogue_entries_are_found_through_the_installed_packs()
    {
        using var shelf = new PackShelf("Racing/Ring", "Alone", "Coding");
        var ring = PackShelf.Pack("Ring");
        ring.IsRacingPack = true;
        // Ring leads to the vehicles it names, not to one called Ring. Alone keeps the list
        // PackShelf.Pack gives it and is looked up under its own name, while the empty list of
        // Coding leads to no vehicle.
        ring.AssociatedPacks = [new() { packID = "Racing/Zebra" }, new() { packID = "Racing/Ant" }];
        var coding = PackShelf.Pack("Coding");
        coding.AssociatedPacks = [];
        shelf.Ship(ring).Ship(PackShelf.Pack("Alone")).Ship(coding);
        // In this raw string, doubled braces insert the name and single ones are part of the JSON.
        foreach (var name in new[] { "Zebra", "Ant", "Alone", "Coding", "Ring" })
            shelf.Ship($"Racing/Vehicles/{name}/{name}.json", $$"""{"VehicleName":"The {{name}}"}""");
        shelf.Put("Racing/Vehicles/Ant/Ant.json", """{"VehicleName":"My Ant"}""");
        using var game = shelf.Start();
        // Sorted by the vehicle's displayed name: by pack name, Alone would come before Ant. Ant
        // shows the name from the data folder.
        Assert.Equal(["My Ant", "The Alone", "The Zebra"], Files.GetAllVehicleManifests().Select(it => it.VehicleName));
        Assert.Equal("Racing/Vehicles", Files.GetFolderForPackName("Ant"));
        // Only the short name is found among the vehicles; with the prefix the answer is the
        // general folder.
        Assert.Equal("Packs", Files.GetFolderForPackName("Racing/Ant"));
        Assert.Equal(["Ring"], Files.GetAllRacingPackManifests().Select(pack => pack.PackName));
    }

    [Fact]
    public void An_empty_entry_in_the_list_of_packs_is_left_out()
    {
        // The shelf is given no names, as the list with its null entries is written by hand.
        using var shelf = new PackShelf()
            .Ship("Data/installedPacks.json", """[null, "Pond", null]""")
            .Ship(PackShelf.Pack("Pond"));
        using var game = shelf.Start();
        Assert.Equal(["Pond"], Files.InstalledPacks);
        Assert.NotNull(Files.GetPackDataManifest("Pond"));
    }

    [Fact]
    public void Files_that_begin_with_a_byte_order_mark_are_read()
    {
        const string Mark = "\uFEFF";
        // A real level is needed, because GetLevelData has to parse it into an object.
        var level = File.ReadAllText(Path.Combine(TestPaths.Baked, "Packs/TutorialPack/TutorialPack/Level1.json"));
        using var shelf = new PackShelf()
            .Ship("Data/installedPacks.json", Mark + """["Pond"]""")
            .Put("Data/localisationManifest.json", Mark + """{"Version":3}""")
            .Put("Packs/Pond/Pond.json", Mark + """{"PackName":"Pönd","Pack":["Level1.json"]}""")
            .Put("Packs/Pond/Pond/Level1.json", Mark + level)
            .Put("Packs/Pond/Pond/Track1.json", Mark + "träck")
            .Put("Racing/Vehicles/Pond/Pond.json", Mark + """{"VehicleName":"Raft"}""")
            .Put("Racing/MyTracks/1/MyTracks1.json", Mark + "mine");
        using var game = shelf.Start();
        // The custom track lies in the folder of profile 1, so that profile must be active before
        // it is loaded.
        Services.Save.SetActiveProfile(new PlayerProfile { ProfileID = 1 });
        Assert.Equal(3, Files.GetLocalisationManifestVersion());
        // A manifest is ASCII even with the mark.
        Assert.Equal("P??nd", Files.GetPackDataManifest("Pond")?.PackName);
        Assert.NotNull(Files.GetLevelData("Pond", "Level1.json"));
        Assert.Equal("träck", Files.LoadRacingLevel("Pond", "Track1.json"));
        Assert.Equal("Raft", Files.GetVehicleManifestForPack("Pond")?.VehicleName);
        Assert.Equal("mine", Files.LoadCustomRacingLevel("MyTracks1.json"));
    }

    [Fact]
    public void A_pack_without_levels_loads_its_vehicles_and_drops_no_progress()
    {
        var pack = PackShelf.Pack("Pond");
        using var shelf = new PackShelf("Pond").Ship(pack);
        using var game = shelf.Start();
        var progress = GameService.Data.ZVData;
        // Stars on the first of two levels, which must survive although the manifest soon lists no
        // levels.
        progress.GetLevelSaveDataForPack("Pond")[0].StarsCollected = 3;

        pack.Pack = [];
        pack.AssociatedPacks = [new() { packID = "Racing/Raft" }];
        shelf.Ship(pack).Ship("Racing/Vehicles/Raft/Raft.json", """{"VehicleName":"Raft"}""");
        // The order matters: vehicles are found through the packs' associated packs, so the
        // changed manifest has to be read before them. Loading the save data then matches progress
        // with the new manifest and must not remove the old levels.
        Files.LoadLocalPackManifests(forceRefresh: true);
        Files.LoadVehicleManifestData(forceRefresh: true);
        Files.LoadSaveData();
        Assert.Equal([], Files.GetPackDataManifest("Pond")?.Pack);
        Assert.NotNull(Files.GetVehicleManifestForPack("Raft"));
        Assert.Equal([3, 0], progress.GetLevelSaveDataForPack("Pond").Select(level => level.StarsCollected));
    }

    [Fact]
    public void A_downloaded_manifest_is_saved_only_if_it_is_newer()
    {
        using var shelf = new PackShelf("Pond", "Racing/Ant").Ship(PackShelf.Pack("Pond"));
        using (shelf.Start())
        {
            var same = PackShelf.Pack("Pond");
            Files.SetPackDataManifest("Pond", same);
            // An equal version is ignored, so the manager goes on returning the object it had.
            Assert.NotSame(same, Files.GetPackDataManifest("Pond"));
            var newer = PackShelf.Pack("Pond");
            newer.Version = 1.5f;
            newer.Pack.Add("Level3.json");
            Files.SetPackDataManifest("Pond", newer);
            Assert.Same(newer, Files.GetPackDataManifest("Pond"));
            // The new level has been added to the saved progress.
            Assert.Equal(3, GameService.Data.ZVData.GetLevelSaveDataForPack("Pond").Count);
            // A vehicle is passed under its full path and found after the restart by its short
            // name.
            Files.SetPackDataManifest("Racing/Ant", new RacingVehicleData { Version = 1, VehicleName = "Ant" });
        }
        // A new game has only the files to go by, so this shows that the manifests were written
        // and not merely held in memory.
        using (shelf.Start())
        {
            Assert.Equal(3, Files.GetPackDataManifest("Pond")!.Pack.Count);
            Assert.Equal("Ant", Files.GetVehicleManifestForPack("Ant")!.VehicleName);
        }
    }

    [Fact]
    public void Each_player_has_ten_tracks_of_their_own()
    {
        using var shelf = new PackShelf();
        using var game = shelf.Start();
        var tracks = Files.GetMyTracksManifest().Pack;
        Assert.Equal((10, "MyTracks1.json", "MyTracks10.json"), (tracks.Count, tracks[0], tracks[^1]));

        foreach (var player in new[] { 1, 2 })
        {
            Services.Save.SetActiveProfile(new PlayerProfile { ProfileID = player });
            // Both players save under the same name, so only the profile's folder keeps the tracks
            // apart. The texture needs four bytes a pixel: 2 × 2 × 4 = 16.
            Files.SaveCustomTrack("MyTracks3", $"track of {player}", new Texture(2, 2, new byte[16]));
        }
        Assert.Equal("track of 2", Files.LoadCustomRacingLevel("MyTracks3.json"));
        Assert.Equal(2, Files.GetTexture("Racing/MyTracks/2/MyTracks3.jpg").Width);
        Files.DeleteAllCustomTracks(2);
        // The question is about the active player, who is still player 2 here.
        Assert.False(Files.DoesLocalCustomTrackExist("MyTracks3.json"));
        Services.Save.SetActiveProfile(new PlayerProfile { ProfileID = 1 });
        Assert.True(Files.DoesLocalCustomTrackExist("MyTracks3.json"));
        Files.DeleteCustomTrack("MyTracks3");
        // An empty folder proves that the picture was deleted along with the track.
        Assert.Empty(Directory.GetFiles(Path.Combine(shelf.Data, "Racing/MyTracks/1")));
    }

    [Fact]
    public void Icons_match_the_rendering_platform_and_late_ones_reach_their_callbacks()
    {
        using var game = new GameWorld();
        var icons = new List<string>();
        void Show(Texture icon, string pack) => icons.Add($"{pack} {icon.Width}");
        // The icon already exists, so the callback runs during the call. The same request on the
        // low platform gives a picture half as wide.
        Files.GetTextureWhenLoaded("Packs/", "OrchardPack", "icon.png", Show);
        RenderingPlatform.Current = RenderingPlatform.Low;
        Files.GetTextureWhenLoaded("Packs/", "OrchardPack", "icon.png", Show);
        Assert.Equal(["OrchardPack 360", "OrchardPack 180"], icons);

        icons.Clear();
        Files.GetTextureWhenLoaded("Packs/", "NewPack", "icon.png", Show);
        Files.GetTextureWhenLoaded("Packs/", "OtherPack", "icon.png", Show);
        // Each use of Show may create its own delegate, but delegates with the same method and
        // target are equal, so the callback can be found and removed.
        Files.RemoveTextureCallback("Packs/", "OtherPack", "icon.png", Show);
        Assert.Empty(icons);
        // Saving the texture is what calls the waiting callbacks; OtherPack's was removed, so it
        // must stay silent.
        foreach (var pack in new[] { "NewPack", "OtherPack" })
            Files.SaveTexture(new Texture(8, 8, new byte[8 * 8 * 4]), pack, "icon.png");
        Assert.Equal(["NewPack 8"], icons);
    }

    [Fact]
    public void The_shipped_packs_are_complete()
    {
        // With no shelf, the game runs on its own shipped content, so this test guards the real
        // packs and not made-up ones.
        using var game = new GameWorld();
        Assert.Equal("TutorialPack", Files.InstalledPacks[0]);
        foreach (var packID in Files.InstalledPacks)
        {
            var pack = Files.GetPackDataManifest(packID)!;
            var name = pack.PackName;
            // An installed id may carry a folder before the pack's name, as in Racing/Ring, so
            // only its end is compared.
            Assert.EndsWith(name, packID);
            Assert.True(int.TryParse(pack.TrackingID, out _));
            Assert.True(Files.DoesPackManifestMatchAppVersion(name));
            // A bundle may come with the game or lie among the asset packs for the store. Its name
            // is the failure message.
            foreach (var bundle in pack.AssetBundles)
                Assert.True(
                    Files.DoesAssetBundleExist(bundle)
                        || File.Exists(Path.Combine(TestPaths.Baked, "AssetPacks", bundle)),
                    bundle
                );
            // The picture in the 2x folder must be exactly twice as wide as the normal one.
            foreach (var art in new[] { "level_select_background.png", "level_select_foreground.png" })
                Assert.Equal(
                    (960, 1920),
                    (
                        Files.GetTexture($"Packs/{name}/{name}/{art}").Width,
                        Files.GetTexture($"Packs/{name}/{name}/2x/{art}").Width
                    )
                );
        }
    }
}
