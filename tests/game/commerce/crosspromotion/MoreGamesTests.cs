/*
 * Opens the page of other games from the main menu and checks what it loads, shows and lets
 * through. A local server plays the web site, and MenuPlayer runs the app and records events and
 * opened pages. Open is the usual way in: it sets the server's answer, taps the button and waits
 * for a line in the game's log. Results are then read from the page's texts, the log and the
 * static tool manager, which the constructor points at the server.
 */
namespace Zorvane.Tests;

public sealed class MoreGamesTests : IDisposable
{
    const string Page = "/html/index.html";

    readonly LocalServer _server = new();
    readonly MenuPlayer _player = new(TWScene.MainApp);

    /// <summary>
    /// Field initialisers run before this body, so the app is started and the server has its
    /// address by the time Tool is used.
    /// </summary>
    public MoreGamesTests() => Tool.BaseServerURL = _server.Address;

    static CrossPromotionalToolManager Tool => CrossPromotionalToolManager.Instance!;

    static string SamplePage =>
        File.ReadAllText(Path.Combine(TestPaths.Repository, "tests/game/commerce/crosspromotion/site" + Page));

    /// <summary>
    /// Read afresh from the current page at each use, and valid only while a PageView exists.
    /// </summary>
    List<string> Texts =>
        _player.World.Find<PageView>()!.Object.GetAllInChildren<Text>().ConvertAll(static it => it.Value);

    bool HasLogged(string start) => _player.Game.Log.Exists(line => line.StartsWith(start, StringComparison.Ordinal));

    /// <summary>
    /// With null the server gets no answer for the page, so the packaged one has to appear. The log
    /// is emptied before the tap, or a line from an earlier opening would end the wait at once.
    /// </summary>
    void Open(string? html, string until = "CallOnLoaded")
    {
        if (html is not null)
            _server.Answer(Page, html);
        _player.Game.Log.Clear();
        _player.Tap(nameof(CrossPromotionalButton));
        _player.Game.Until(() => HasLogged(until));
        _player.Game.Seconds(0.4);
    }

    /// <summary>
    /// The link lands inside a single-quoted script string within a double-quoted attribute, so it
    /// must contain neither kind of quote.
    /// </summary>
    static string LinkPage(string link) =>
        $"""<button id="link" style="appearance: button" onclick="game.send('handle-link:{link}')">Go</button>""";

    [Fact]
    public void The_online_page_gets_the_games_identity_and_its_link_opens_only_for_an_adult()
    {
        Tool.OverrideBundleID = "my game";
        Open(SamplePage);
        // The plain page is asked for first and then again with the game's identity, where the
        // space in the bundle name is written as %20.
        Assert.Equal([Page, Page + "?bundle=my%20game&locale=en_GB&platform=google"], _server.Requests);
        Assert.Contains("bundle=my%20game, locale=en_GB, platform=google", Texts);

        _player.Press("link");
        // A year is typed but the gate is closed, which counts as failed. The gate is then shown
        // without a link and answered, to prove that the abandoned link wasn't kept: still nothing
        // opens.
        _player.World.Input.Type("1990");
        _player.Game.Frames(1);
        _player.Press("CloseButton");
        Tool.ShowParentsGate();
        _player.Game.Seconds(0.3);
        _player.AnswerGate();
        Assert.Empty(_player.OpenedPages);

        _player.Press("link");
        _player.AnswerGate("2008");
        Assert.Equal([new Uri("https://example.org/")], _player.OpenedPages);
        _player.Press("back");
        Assert.Equal(
            "CrossPromotionalToolOpened ParentsGateFailed ParentsGateSuccess ParentsGateSuccess CrossPromotionalToolClosed",
            _player.TakeEvents()
        );
        Assert.Equal((false, nameof(TitleView)), (Tool.Showing(), MenuPlayer.Showing));
    }

    [Theory]
    [InlineData("market://details?id=x", "market://details?id=x")]
    [InlineData("example.org/a%20b", "http://example.org/a b")]
    [InlineData("file:///bin/sh?http://", null)]
    [InlineData("%2Fbin/sh#https://", null)]
    [InlineData("script:run(amzn://)", null)]
    public void Only_links_to_sites_and_stores_are_opened(string link, string? opened)
    {
        Open(LinkPage(link));
        _player.Press("link");
        Assert.Equal(opened is not null, Tool.IsGateShowing);
        _player.AnswerGate();
        // Compares the text the address was made from, because Uri would otherwise write the space
        // as %20 again. SingleOrDefault also fails if more than one page was opened.
        Assert.Equal(opened, _player.OpenedPages.SingleOrDefault()?.OriginalString);
    }

    [Fact]
    public void The_back_key_closes_the_page_behind_the_gate_whose_link_still_opens()
    {
        var minimised = false;
        _player.World.MinimiseRequested.Add(() => minimised = true);
        Open(SamplePage);
        _player.Press("link");
        // The key closes the page while the gate stays, so the answer still opens the link. The
        // last flag shows that the key didn't also minimise the app.
        _player.BackKey();
        _player.AnswerGate();
        Assert.Equal((false, 1, false), (Tool.Showing(), _player.OpenedPages.Count, minimised));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Without_a_site_the_packaged_page_shows_both_modes_in_the_games_language(bool asksServer)
    {
        Tool.BaseServerURL = asksServer ? _server.Address : "";
        // Holds the joined texts of each language. Add returns false for a repeat, so two
        // languages with identical pages fail.
        HashSet<string> seen = [];
        foreach (var language in asksServer ? [Strings.en_GB] : Services.CMS.GetAllSupportedLanguages())
        {
            if (language != Services.CMS.GetCurrentLanguage())
                Services.CMS.ChangeLanguage(language);
            Open(null);
            Assert.False(HasLogged("CallOnError"));
            Assert.Contains(Services.CMS.GetText(Strings.carvoll_driving), Texts);
            Assert.True(seen.Add(string.Join(" ", Texts)), $"The page has no texts of its own in {language}.");
            Assert.Equal(
                2,
                _player
                    .World.FindAll<RawImage>()
                    .Count(static it => it.Texture?.Name.EndsWith(".jpg", StringComparison.Ordinal) == true)
            );
            _player.Press("back");
            Assert.False(Tool.Showing());
        }
        // Counted after the loop, and 7 with one language as with all of them, so opening the page
        // in more languages leaves no further files.
        Assert.Equal(7, _player.World.Files.List("Brisco/CrossPromotionalToolOffline", withSubfolders: true).Length);
    }

    [Fact]
    public void On_a_full_disk_the_packaged_page_and_icon_show_too()
    {
        // The folder goes first, so no earlier copy can serve the page once the full disk refuses
        // new ones.
        _player.World.Files.Delete("Brisco");
        _player.Game.Disk.IsFull = true;
        Texture? icon = null;
        // The callback must have run before this call returns, since the icon is checked without a
        // frame in between. The receiver releases the texture.
        Tool.GetPromotedIcon(texture => icon = texture);
        Assert.NotNull(icon);
        icon.Release();
        Open(null);
        Assert.False(HasLogged("CallOnError"));
        Assert.Contains(Services.CMS.GetText(Strings.carvoll_driving), Texts);
    }

    [Fact]
    public void An_empty_page_closes_after_a_second()
    {
        _server.Answer(Page, "");
        _player.Tap(nameof(CrossPromotionalButton));
        // Waits for either outcome, so a page that does show ends the wait and fails the
        // assertion.
        _player.Game.Until(() => HasLogged("CrossPromotionalToolClosed") || Tool.Showing());
        Assert.False(Tool.Showing());
    }

    /// <summary>
    /// The cases cover endless loops and recursion, huge strings and arrays, .NET types, an
    /// overlong text and plain bad syntax. The loop with 28 doublings builds 2 to the power of 28,
    /// or 268,435,456, characters before it searches them.
    /// </summary>
    [Theory]
    [InlineData("while (true) {}")]
    [InlineData("function f() { f(); } f();")]
    [InlineData("let s = 'x'; for (;;) s = [s, s].join('');")]
    [InlineData("'x'.repeat(5e8)")]
    [InlineData("''.padStart(5e8, 'xy')")]
    [InlineData("let s = 'x'; for (let i = 0; i < 28; i++) s += s; s.indexOf('y');")]
    [InlineData("new Array(1e9).fill(0)")]
    [InlineData("new Uint8Array(2e9)")]
    [InlineData("System.IO.File.ReadAllText('a')")]
    [InlineData("game.send.GetType()")]
    [InlineData("document.querySelector('p').textContent = 'x'.repeat(1e5)")]
    [InlineData("syntax error")]
    public void A_hostile_script_is_stopped_and_the_page_still_shows(string script)
    {
        // The load function has a script element of its own, so an error in the tested script,
        // even one of syntax, doesn't take it away. Doubled braces stand for single ones in the
        // interpolated string.
        Open($"<p>Hello</p><script>function load() {{}}</script><script>{script}</script>");
        Assert.True(HasLogged("CallOnError"));
        Assert.Equal(["Hello"], Texts);
        _player.BackKey();
        Assert.False(Tool.Showing());
    }

    [Theory]
    [InlineData(100)]
    [InlineData(50_000)]
    public void A_page_that_is_too_deep_is_given_up_after_the_time_out(int depth)
    {
        // Open itself runs 0.4 seconds after the error is logged. The page must therefore still
        // show at 29.4 seconds and be gone at 30.5, which puts the time-out between the two.
        Open(string.Concat(Enumerable.Repeat("<div>", depth)), until: "CallOnError");
        _player.Game.Seconds(29);
        Assert.True(Tool.Showing());
        _player.Game.Seconds(1.1);
        Assert.False(Tool.Showing());
    }

    [Fact]
    public void A_page_from_the_web_gets_its_own_pictures_and_no_local_ones()
    {
        // All three images lead to the same picture, so the address alone decides which is shown.
        // Single fails if a local one appears beside the served one.
        var local = Path.Combine(TestPaths.Baked, "Brisco/CrossPromotionalTool/icon.png");
        _server.Answer("/html/own.png", File.ReadAllBytes(local));
        Open($"<img src='own.png'><img src='file://{local}'><img src='shipped:Brisco/CrossPromotionalTool/icon.png'>");
        var shown = _player.World.Find<PageView>()!.Object.GetAllInChildren<RawImage>();
        Assert.EndsWith("own.png", Assert.Single(shown).Texture!.Name);
    }

    /// <summary>
    /// xUnit calls this after each test case. The player goes first, so the app doesn't outlive the
    /// server it talks to.
    /// </summary>
    public void Dispose()
    {
        _player.Dispose();
        _server.Dispose();
    }
}
