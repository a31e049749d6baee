using System.IO.Compression;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>The pack creator and the application manifest.</summary>
public sealed class PackCreatorTests
{
    static void WriteLevel(
        EditorScreen editor,
        string name,
        string bundle = "meadow",
        string tile = "Jump",
        bool hasEgg = false
    )
    {
        var section = new SectionData
        {
            Data = [new GridCellData { Type = hasEgg ? ItemType.EasterEgg : ItemType.None }],
            AvailableInstructions = [tile + "Instruction"],
        };
        var level = new GridData { SelectedPack = bundle, DifficultyLayout = [new(), new() { Sections = [section] }] };
        File.WriteAllText(editor.PathOf(name + ".json"), LevelFile.Write(level));
    }

    static void Add(EditorScreen editor, string file, string button = "AddPack")
    {
        editor.Click(button);
        editor.ChooseFile(file);
    }

    internal static void Describe(EditorScreen editor, string title)
    {
        editor.Type("PackTitleText", title);
        editor.Type("PackTrackingID", "77");
        editor.Type("VersionNumber", "1.5");
    }

    [Fact]
    public void A_pack_is_saved_as_a_manifest_and_an_archive_of_its_levels()
    {
        using var editor = new EditorScreen();
        WriteLevel(editor, "B", "orchard");
        WriteLevel(editor, "A");
        WriteLevel(editor, "C", "orchard");
        WriteLevel(editor, "Loops", tile: "LoopEnd");
        editor.Click("MenuButton", "CreatePack");
        foreach (var name in (string[])["B", "A", "C"])
            Add(editor, name);
        editor.Click("A.json/Required", "C.json/Required", "RemovePack");
        foreach (var name in (string[])["C", "Loops", "A"])
            Add(editor, name);
        Assert.Equal("ERROR: Pack already contains a level with this name", editor.Banner);
        editor.Click("RemovePack", "NewLevels", "B.json/DateSelectButton");

        editor.Choose("Day", "31");
        editor.Choose("Month", "April");
        editor.Click("SavePack");
        Assert.True(EditorScreen.IsShowing<DateSetterOverlay>());
        editor.Choose("Month", "May");
        editor.Choose("Year", "2023");
        editor.Click("SavePack", "A.json/DateSelectButton", "SavePack", "A.json/DateSelectButton", "Panel/Reset");
        Assert.False(editor.IsEnabled("SavePack"));

        Describe(editor, "Mine");
        editor.Click("SavePack", "OK");
        Assert.Equal("SAVED: Pack has been saved to disk", editor.Banner);
        Assert.Equal(
            """
            {"Version":1.5,"PackName":"Mine","TrackingID":"77","MinimumAppVersionRequired":"1.5",
            "Pack":["B.json","A.json","C.json"],"EasterEggLevels":[],"AssetBundles":["orchard","meadow"],
            "OptionalLevels":["A.json"],"ExpiringLevels":[{"LevelName":"B.json","ExpiryData":"31/05/2023"}],
            "NewLevels":true,"StartDate":"","EndDate":"","UpdateManifestOnly":false,"IsRacingPack":false}
            """.ReplaceLineEndings(""),
            File.ReadAllText(editor.PathOf("Mine.json"))
        );
        using var archive = ZipFile.OpenRead(editor.PathOf("Mine.zip"));
        Assert.Equal(["B.json", "A.json", "C.json"], archive.Entries.Select(entry => entry.FullName));
    }

    [Fact]
    public void A_pack_is_saved_only_with_a_hidden_level_for_each_egg_and_all_its_files()
    {
        using var editor = new EditorScreen();
        WriteLevel(editor, "Egg1", hasEgg: true);
        WriteLevel(editor, "Egg2", hasEgg: true);
        WriteLevel(editor, "Hidden");
        File.WriteAllText(editor.PathOf("Mine.json"), "old");
        editor.Click("MenuButton", "CreatePack");
        Describe(editor, "Mine");
        foreach (var name in (string[])["Mine", "Egg1", "Egg2"])
            Add(editor, name);
        Assert.Equal(["Egg1.json", "Egg2.json"], EditorScreen.Entries());

        Add(editor, "Egg1", "AddEasterEgg");
        Assert.Equal("ERROR: Easter egg levels cant contain easter eggs!", editor.Banner);
        Add(editor, "Hidden", "AddEasterEgg");
        Assert.False(editor.IsEnabled("SavePack"));
        editor.Click("RemovePack");

        File.Move(editor.PathOf("Egg1.json"), editor.PathOf("Away"));
        editor.Click("SavePack", "OK", "OK");
        Assert.StartsWith("ERROR: Pleasse try saving pack again. ", editor.Banner, StringComparison.Ordinal);
        Assert.Equal("old", File.ReadAllText(editor.PathOf("Mine.json")));

        File.Move(editor.PathOf("Away"), editor.PathOf("Egg1.json"));
        editor.Click("SavePack", "OK", "OK");
        Assert.Equal(
            ["Hidden.json"],
            Json.Read<PackData>(File.ReadAllText(editor.PathOf("Mine.json")))!.EasterEggLevels
        );
    }

    [Theory]
    [InlineData("Egg")]
    [InlineData("Hidden")]
    public void A_pack_with_the_name_of_one_of_its_levels_does_not_replace_that_level(string name)
    {
        using var editor = new EditorScreen();
        WriteLevel(editor, "Egg", hasEgg: true);
        WriteLevel(editor, "Hidden");
        WriteLevel(editor, "Other");
        var level = File.ReadAllText(editor.PathOf(name + ".json"));
        editor.Click("MenuButton", "CreatePack");
        Describe(editor, name);
        Add(editor, "Egg");
        Add(editor, "Hidden", "AddEasterEgg");
        editor.Click("SavePack", "OK", "OK");
        Assert.Equal(level, File.ReadAllText(editor.PathOf(name + ".json")));

        editor.Click("RemovePack", "RemoveEasterEgg");
        Add(editor, "Other");
        editor.Click("SavePack", "OK", "OK");
        Assert.Equal("SAVED: Pack has been saved to disk", editor.Banner);
    }

    [Fact]
    public void An_application_manifest_is_built_saved_and_loaded()
    {
        using var editor = new EditorScreen();
        foreach (var name in (string[])["One", "Two"])
            File.WriteAllText(editor.PathOf(name + ".json"), """{"Pack": [], "MinimumAppVersionRequired": "1.5"}""");
        File.WriteAllText(editor.PathOf("Bad.json"), "{");
        editor.Click("MenuButton", "CreateAppManifest");
        foreach (var name in (string[])["One", "Bad", "Two", "One"])
            Add(editor, name);
        Assert.Equal("ERROR: App already contains a pack with this name", editor.Banner);

        editor.Type("packURL", "here");
        editor.Type("assetBundlesURL", "there");
        editor.Type("VersionText", "2.5");
        editor.Click("available");
        Assert.False(editor.IsEnabled("SavePack"));
        editor.Click("Content/Two", "RemovePack", "SavePack", "Cancel");
        Assert.Equal("ERROR: Pleasse try saving AppManifest again", editor.Banner);
        editor.Click("SavePack", "OK");
        Assert.Equal(
            """{"packs":[{"packName":"One","packURL":"here","assetBundleURL":"there","available":true,"""
                + "\"requiresAppVersion\":\"1.5\"}],\"Version\":2.5}",
            File.ReadAllText(editor.PathOf("AppDataManifest.json"))
        );

        // Neither a cancelled nor a refused load touches the list.
        editor.Click("MenuButton", "CreateAppManifest");
        foreach (var name in (string[])["AppDataManifest", "AppDataManifest", "Bad", "Two"])
            Add(editor, name, "LoadPack");
        editor.Click("LoadPack", "Cancel");
        Assert.Equal(["One"], EditorScreen.Entries());
        Assert.Equal("there", editor.Find("assetBundlesURL").Require<TextField>().Value);
    }

    [Fact]
    public void The_first_popup_can_list_the_packs_of_a_manifest_on_a_web_host()
    {
        using var host = new LocalServer();
        host.Answer(EditorOnBoardingPopup.ManifestPath, "{\"packs\":[{\"packName\":\"orchard\"}]}");
        using var editor = new EditorScreen(newLevel: false);
        var popup = Services.View.GetOverlay<EditorOnBoardingPopup>()!;
        popup.ManifestHost = host.Address;
        popup.Run(popup.DownloadPackManifest());
        editor.Game.Until(() => popup.Dropdown.Options.Count == 1);
        Assert.Equal("orchard", editor.Grid.CurrentAssetBundle);
    }
}
