using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Xml.Linq;
using Tarnwick.debug.server;

namespace Zorvane.Tests;

public sealed class ServerTests : IDisposable
{
    const string Browser = "User-Agent: Mozilla/5.0 (X11; Linux x86_64)";

    readonly int _port = FreePort();
    readonly GameWorld _game;

    public ServerTests() => _game = Start(_port, development: true);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("GET /", "200 OK", "Content-Type: text/html", "<!doctype html>")]
    [InlineData("GET /console.js", "200 OK", "Content-Type: application/javascript", "use strict")]
    [InlineData("GET /download/index.html", "200 OK", "attachment; filename=index.html", "<!doctype html>")]
    [InlineData("GET /download/index.html", "200 OK", "Content-Type: application/octet-stream", "")]
    [InlineData("GET /CONSOLE/pagetitle", "200 OK", "Content-Type: text/plain", "Zorvane")]
    [InlineData("GET /console/complete?command=he", "200 OK", "Content-Length: 5", "help ")]
    [InlineData("GET /console/commandHistory?index=7", "200 OK", "Content-Length: 0", "")]
    [InlineData("GET /console/getFunctions", "200 OK", "Content-Length: 0", "")]
    [InlineData("GET /missing.png", "404 Not Found", "", "")]
    [InlineData("GET /nothing", "404 Not Found", "", "")]
    [InlineData("GET /console/takeScreenshot3", "404 Not Found", "", "")]
    [InlineData("POST /console/run", "404 Not Found", "", "")]
    public void Answers(string request, string status, string header, string body)
    {
        var answer = Ask(request);
        Assert.StartsWith($"HTTP/1.1 {status}", answer.Head);
        Assert.Contains(header, answer.Head);
        Assert.Contains(body, answer.Body);
    }

    [Fact]
    public void No_path_leaves_the_folder()
    {
        var outside = Path.Combine(_game.World.Files.ShippedFolder, "Data", "installedPacks.json");
        Assert.True(File.Exists(outside));
        string[] paths =
        [
            "/../Data/installedPacks.json",
            "/%2e%2e/Data/installedPacks.json",
            "/download/..%2fData%2finstalledPacks.json",
            "/" + outside,
            "/download/" + Uri.EscapeDataString(outside),
            "/%00.json",
        ];
        Assert.All(paths, path => Assert.Matches("^HTTP/1.1 40[04]", Ask($"GET {path}").Head));
    }

    [Fact]
    public void A_head_request_gets_the_length_without_the_body()
    {
        var (head, body) = Ask("HEAD /console/pageTitle");
        Assert.Contains("Content-Length: 7", head);
        Assert.Equal("", body);
    }

    [Fact]
    public void The_output_holds_commands_and_the_log_of_every_thread()
    {
        _game.Frames(1);
        Ask("GET /console/clear");
        Ask("GET /console/run?command=two%2520words");
        var worker = new Thread(() => _game.World.Log.Warning("from a worker"));
        worker.Start();
        worker.Join();

        Assert.Matches(
            @"> two words\ncommand not found\n(.|\n)*\[Warning\]from a worker\[/Warning\]\n\[br\]",
            Get("out")
        );
        Assert.Equal("two words", Get("commandHistory?index=0"));
        Assert.Equal("8192MB", XElement.Parse(Get("getInfo")).Element("TOTAL_RAM")!.Value);
    }

    [Fact]
    public void A_failing_route_and_broken_requests_do_not_stop_the_server()
    {
        var (head, body) = Ask("GET /console/commandHistory?index=x");
        Assert.StartsWith("HTTP/1.1 500 Fatal error:", head);
        Assert.Contains("FormatException", body);
        Assert.Contains("FormatException", _game.TakeError());

        string[] broken =
        [
            "",
            "GET",
            "\0\u0001 nonsense\r\n\r\n",
            "GET /% HTTP/1.1\r\n\r\n",
            Request("GET /console/out"),
        ];
        foreach (var text in broken)
        {
            using var client = new TcpClient("127.0.0.1", _port) { LingerState = new LingerOption(true, 0) };
            client.GetStream().Write(Encoding.UTF8.GetBytes(text));
        }
        Assert.Equal("Zorvane", Get("pageTitle"));
    }

    [Fact]
    public void A_screenshot_shows_the_frame_at_the_requested_size()
    {
        _game.World.RenderBackend = new OneColour();
        var image = ImageCodec.Decode(Convert.FromBase64String(Get("takeScreenshot2")), "screenshot");
        Assert.Equal((8, 6), (image.Width, image.Height));
        Assert.Equal([10, 20, 30, 255], image.Pixels![^4..]);
    }

    [Fact]
    public void Browsers_that_do_not_read_hold_up_one_screenshot_for_a_while()
    {
        _game.World.RenderBackend = new Noise();
        _game.World.Require<Server>().SecondsToSend = 0.5;
        var browsers = new List<TcpClient>();
        _game.Until(() =>
        {
            // On a busy machine, the next request can overtake a browser's or come after its connection has been cut.
            var browser = new TcpClient("127.0.0.1", _port);
            browsers.Add(browser);
            browser.GetStream().Write(Encoding.UTF8.GetBytes(Request("GET /console/takeScreenshot4")));
            return Ask("GET /console/takeScreenshot").Head.StartsWith("HTTP/1.1 503 ", StringComparison.Ordinal);
        });
        _game.Until(() =>
            Ask("GET /console/takeScreenshot").Head.StartsWith("HTTP/1.1 200 ", StringComparison.Ordinal)
        );
        browsers.ForEach(static browser => browser.Dispose());
    }

    [Theory]
    [InlineData(200, "localhost", "console/pageTitle", "Sec-Fetch-Site: same-origin")]
    [InlineData(200, "localhost", "console/pageTitle", "Sec-Fetch-Site: none")]
    [InlineData(403, "localhost", "console/pageTitle", "Sec-Fetch-Site: cross-site")]
    [InlineData(403, "localhost", "Console/pageTitle", "Sec-Fetch-Site: same-site", "Referer: http://localhost:8000/")]
    [InlineData(200, "localhost", "", "Sec-Fetch-Site: cross-site", "Referer: https://example.org/")]
    [InlineData(200, "192.168.0.7", "console/pageTitle", Browser, "Referer: http://192.168.0.7:{0}/")]
    [InlineData(403, "192.168.0.7", "console/pageTitle", Browser, "Referer: http://192.168.0.7:8000/")]
    [InlineData(403, "192.168.0.7", "console/pageTitle", Browser)]
    [InlineData(200, "192.168.0.7", "console/pageTitle", "User-Agent: curl/8")]
    [InlineData(403, "rebound.example.org", "console/pageTitle", "Sec-Fetch-Site: same-origin")]
    [InlineData(403, "rebound.example.org", "", "Sec-Fetch-Site: none")]
    public void Only_its_own_pages_and_no_other_sites_reach_the_console(
        int status,
        string host,
        string path,
        params string[] headers
    )
    {
        var own = string.Format(GameCulture.Culture, string.Join("\r\n", headers), _port);
        var answer = Ask($"GET /{path} HTTP/1.1\r\nHost: {host}:{_port}\r\n{own}\r\nConnection: close\r\n\r\n");
        Assert.StartsWith($"HTTP/1.1 {status} ", answer.Head);
    }

    [Fact]
    public void A_reset_profile_is_not_restored_by_the_next_save()
    {
        Services.Save.GetActiveProfile().ProfileImage = "owl";
        GameService.Data.Save();
        Get("resetSaveFile");
        GameService.Data.Save();
        Assert.Equal(0, Services.Save.GetNumberOfProfiles());
    }

    [Fact]
    public void The_port_is_closed_during_a_pause_and_in_a_release_build()
    {
        _game.World.SetPaused(true);
        using (Start(_port, development: false))
            Assert.Throws<SocketException>(() => new TcpClient("127.0.0.1", _port).Dispose());
        _game.World.MakeCurrent();
        _game.World.SetPaused(false);
        Assert.Equal("Zorvane", Get("pageTitle"));
    }

    [Fact]
    public void A_port_that_is_taken_does_not_stop_the_game()
    {
        var taken = new TcpListener(IPAddress.Any, 0);
        taken.Start();
        using (taken)
        using (var game = Start(((IPEndPoint)taken.LocalEndpoint).Port, development: true))
            Assert.Contains(game.Log, line => line.Contains("can't use port"));
        _game.World.MakeCurrent();
    }

    static GameWorld Start(int port, bool development) =>
        new(device: new Device { Development = development, DebugPort = port });

    static int _nextPort = 20_000 + Environment.ProcessId % 100 * 100;

    /// <summary>Returns a port below the range from which the system gives ports to clients, so that it stays free.</summary>
    static int FreePort()
    {
        while (true)
        {
            var port = Interlocked.Increment(ref _nextPort);
            try
            {
                using var probe = new TcpListener(IPAddress.Any, port);
                probe.Start();
                return port;
            }
            catch (SocketException) { }
        }
    }

    string Request(string line) =>
        $"{line} HTTP/1.1\r\nHost: localhost:{_port}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";

    string Get(string route) => Ask($"GET /console/{route}").Body;

    /// <summary>
    /// Sends a request as it is written, which an HTTP client wouldn't, and steps frames until the server's thread has
    /// answered.
    /// </summary>
    (string Head, string Body) Ask(string line)
    {
        using var client = new TcpClient("127.0.0.1", _port);
        client.GetStream().Write(Encoding.UTF8.GetBytes(line.Contains('\n') ? line : Request(line)));
        using var reader = new StreamReader(client.GetStream());
        var answer = reader.ReadToEndAsync();
        while (!answer.Wait(TimeSpan.FromMilliseconds(1)))
            _game.Frames(1);
        var parts = answer.Result.Split("\r\n\r\n", 2);
        return (parts[0], parts[1]);
    }

    /// <summary>A picture whose PNG file is larger than what the system buffers for a connection.</summary>
    sealed class Noise : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source = null)
        {
            var pixels = new byte[800 * 600 * 4];
            new Random(1).NextBytes(pixels);
            return new(800, 600, pixels);
        }
    }

    sealed class OneColour : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source = null) =>
            new(4, 3, [.. Enumerable.Repeat<byte[]>([10, 20, 30, 255], 12).SelectMany(pixel => pixel)]);
    }
}
