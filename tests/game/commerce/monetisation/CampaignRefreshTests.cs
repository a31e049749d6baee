/*
 * Runs the update check against a local server and compares what was asked for with what was
 * stored. The constructor publishes a group list and version 1 for group 7; a test then adds a
 * config.json, calls Check and reads Stored or the stored campaign. To show that the stored files
 * work by themselves, tests empty DebugGroupURL before they send an event.
 */
using static Zorvane.MonetisationManager;
using static Zorvane.Tests.Campaign;

namespace Zorvane.Tests;

/// <summary>The online refresh, which is switched off unless the manager is given an address.</summary>
public sealed class CampaignRefreshTests : IDisposable
{
    readonly LocalServer _server = new();
    readonly Campaign _game = new(Trigger("Reward", 1));

    public CampaignRefreshTests()
    {
        // The tests expect group 7 from this list, and the paths below /7/ depend on it.
        _server.Answer("/groups.txt", "7-7\n");
        _server.Answer("/7/version.json", "1");
        _game.Manager.DebugGroupURL = _server.Address + "/";
        // Drops the events of the start, so that later calls see those of the refresh alone.
        _game.TakeEvents("");
    }

    /// <summary>
    /// Group and version in one text: "7 1" after a campaign was taken, "-1 0" when neither is
    /// held.
    /// </summary>
    string Stored => $"{_game.StoredSettings.TestGroup} {_game.StoredSettings.VersionOfLastChecked}";

    void Publish(MonetisationConfig config) => _server.Answer("/7/config.json", Json.WriteFields(config));

    /// <summary>Runs an update check an hour later, and returns the files that it asked for.</summary>
    string Check()
    {
        // Cleared first, so that the result lists the requests of this check and not of earlier
        // ones.
        _server.Requests.Clear();
        _game.Now += TimeSpan.FromHours(1);
        var isDone = false;
        _game.Manager.CheckFilesForUpdate(() => isDone = true);
        _game.Game.Until(() => isDone);
        Assert.True(_game.Manager.IsReady());
        return string.Join(" ", _server.Requests);
    }

    [Fact]
    public void A_player_gets_a_group_and_its_newest_campaign_with_the_images()
    {
        // Serves bytes of an image that the game already stores, so the download is a real
        // picture.
        var image = _game.World.Files.Read(LOCAL_IMAGES_PATH + "defaultPopupImage.png")!;
        _server.Answer("/pictures/offer.png", image);
        var offer = Trigger("IAP", change: it => it.PopupImageUrl = _server.Address + "/pictures/offer.png");
        Publish(new() { TestGroupActive = true, Triggers = [offer] });

        Assert.Equal("/groups.txt /7/version.json /7/config.json /pictures/offer.png", Check());
        Assert.Equal("7 1", Stored);
        Assert.Equal("TestGroupAssigned(TestGroup=7,AdsRemoved=0)", _game.TakeEvents("TestGroup"));
        Assert.Contains("offer.png", _game.Read(LOCAL_CONFIG_PATH), StringComparison.Ordinal);

        // The group is known and the stored version equals the published 1, so the second check
        // stops after the version file.
        Assert.Equal("/7/version.json", Check());
        _game.Manager.DebugGroupURL = "";
        _game.Send();
        Assert.True(_game.Manager.IsShowingPopup);
    }

    /// <summary>
    /// In the first three cases the group is dropped again. A campaign that is cut off keeps group
    /// 7, but its version stays 0, so it doesn't count as taken.
    /// </summary>
    [Theory]
    [InlineData("another campaign", """{"CampaignID":5,"TestGroupActive":true}""", 200, "-1 0")]
    [InlineData("a group that has ended", """{"TestGroupActive":false}""", 200, "-1 0")]
    [InlineData("a missing campaign", "", 404, "-1 0")]
    [InlineData("half a campaign", """{"TestGroupActive":tr""", 200, "7 0")]
    public void A_campaign_that_cant_be_taken_changes_nothing(string what, string answer, int status, string stored)
    {
        var before = _game.Read(LOCAL_CONFIG_PATH);
        _server.Answer("/7/config.json", answer, status);
        Check();
        // The case's description is compared with itself, merely to have it in the message when
        // the test fails.
        Assert.Equal((what, stored), (what, Stored));
        Assert.Equal(before, _game.Read(LOCAL_CONFIG_PATH));
        _game.Manager.DebugGroupURL = "";
        Assert.Equal("1", _game.Shown());
    }

    [Fact]
    public void An_image_address_never_reaches_a_local_file()
    {
        // The picture is copied to a place outside the image folder, as a valid target for the
        // file address. The campaign itself is still accepted as version 1; its image alone is
        // left out.
        var secret = Path.Combine(_game.World.Files.DataFolder, LOCAL_IMAGES_PATH, "defaultPopupImage.png");
        File.Copy(secret, Path.Combine(_game.World.Files.DataFolder, "secret.png"));
        var offer = Trigger(
            "IAP",
            change: it => it.PopupImageUrl = $"file://{_game.World.Files.DataFolder}/secret.png"
        );
        Publish(new() { TestGroupActive = true, Triggers = [offer] });
        Check();
        Assert.Equal("7 1", Stored);
        Assert.False(_game.World.Files.Has(LOCAL_IMAGES_PATH + "secret.png"));
    }

    public void Dispose()
    {
        // The game goes first, so that it doesn't outlive the server it asks.
        _game.Dispose();
        _server.Dispose();
    }
}
