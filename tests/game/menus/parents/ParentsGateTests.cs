namespace Zorvane.Tests;

public sealed class ParentsGateTests : IDisposable
{
    readonly MenuPlayer _player = new(TWScene.MainApp);
    readonly List<string> _calls = [];

    public void Dispose() => _player.Dispose();

    void OpenGate(bool withCallback = true, string? address = null)
    {
        var data = new SObject();
        if (withCallback)
            data.AddAction(ParentsGate.CompleteCallback, () => _calls.Add("passed"));
        data.AddAction(ParentsGate.CloseCallback, () => _calls.Add("closed"));
        if (address is not null)
            data.AddString(ParentsGate.URLToOpen, address);
        Services.View.RequestOverlay<ParentsGate>(data);
        _player.Game.Seconds(0.4);
    }

    [Theory]
    [InlineData("2008", "passed", "ParentsGateSuccess")]
    [InlineData("1876", "passed", "ParentsGateSuccess")]
    [InlineData("2009", "closed", "ParentsGateFailed")]
    [InlineData("1875", "closed", "ParentsGateFailed")]
    [InlineData("2100", "closed", "ParentsGateFailed")]
    [InlineData("-5", "closed", "ParentsGateFailed")]
    [InlineData("-2147483648", "closed", "ParentsGateFailed")]
    [InlineData("abc", "", "")]
    [InlineData("", "", "")]
    public void Only_an_adults_year_passes(string year, string callback, string sent)
    {
        OpenGate(address: "https://example.org/");
        _player.AnswerGate(year);
        Assert.Equal((callback, sent), (string.Concat(_calls), _player.TakeEvents()));
        Assert.Equal(callback == "", Services.View.IsOverlayShowing<ParentsGate>());
        Assert.Empty(_player.OpenedPages);
    }

    [Fact]
    public void The_year_can_be_entered_and_corrected_on_the_number_pad()
    {
        OpenGate();
        foreach (var key in "1 9 9 5 Erase 0 Enter Enter".Split(' '))
            _player.Tap("Key" + key);
        _player.Game.Seconds(0.3);
        Assert.Equal(["passed"], _calls);
    }

    [Theory]
    [InlineData("close button", "closed", "")]
    [InlineData("backdrop", "closed", "")]
    [InlineData("back key", "closed", "")]
    [InlineData("panel", "passed", "ParentsGateSuccess")]
    public void Closing_the_gate_does_not_submit_a_typed_year(string ending, string callback, string sent)
    {
        OpenGate();
        _player.World.Input.Type("1990");
        _player.Game.Frames(1);
        if (ending == "close button")
            _player.Press("CloseButton");
        else if (ending == "back key")
            _player.BackKey();
        else
            _player.Game.Tap(ending == "panel" ? -240 : -320, 0);
        _player.Game.Seconds(0.4);
        Assert.Equal((callback, sent), (string.Concat(_calls), _player.TakeEvents()));
    }

    [Fact]
    public void With_an_address_a_pass_opens_the_page_and_leaves_the_gate_open_and_empty()
    {
        OpenGate(withCallback: false, Services.CMS.GetText(Strings.privacy_policy_url));
        _player.AnswerGate();
        Assert.True(File.Exists(Assert.Single(_player.OpenedPages).LocalPath));
        _player.Tap("KeyEnter");
        Assert.Single(_player.OpenedPages);
        _player.Press("CloseButton");
        Assert.Equal(("closed", 1), (string.Concat(_calls), _player.OpenedPages.Count));
    }

    [Fact]
    public void From_the_title_it_works_in_the_paused_game_and_leads_to_the_parents_area_and_back()
    {
        _player.Press("ParentsButton");
        var panel = Services.View.GetOverlay<ParentsGate>()!.Object.Require<CanvasGroup>("Canvas/SafeArea/Panel");
        Assert.Equal((true, 1), (Services.State.IsPaused(), panel.Alpha));
        _player.Press("CloseButton");
        Assert.False(Services.State.IsPaused());

        _player.Press("ParentsButton");
        _player.AnswerGate();
        var area = _player.UntilShown<ParentsAreaView>();
        Assert.Contains(area.Object.GetAllInChildren<Text>(), text => text.Value == _player.World.Files.DataFolder);
        _player.BackKey();
        _player.UntilShown<TitleView>();
    }

    [Fact]
    public void The_privacy_page_says_what_the_parents_area_says_in_every_language()
    {
        var page = File.ReadAllText(Path.Combine(TestPaths.Baked, Browser.PrivacyPage));
        foreach (var language in Services.CMS.GetAllSupportedLanguages())
        {
            Services.CMS.SetLanguage(language);
            Assert.Equal(Browser.PrivacyPage, Services.CMS.GetText(Strings.privacy_policy_url));
            foreach (var key in (string[])[Strings.privacy_what, Strings.privacy_where, Strings.privacy_network])
                Assert.Contains(Services.CMS.GetText(key), page);
        }
    }
}
