/*
 * Checks how WebRequest ends for web addresses, file paths and addresses it cannot serve, against
 * a local server and a temporary folder. The test world is made before the request, and its
 * settings for network, files and real time decide how the request runs.
 */
using System.Net;
using System.Net.Sockets;

namespace Engine.Tests;

public sealed class WebRequestTests
{
    [Theory]
    [InlineData("{server}/page?a=1", true, 200, "héllo")]
    [InlineData("{server}/missing", true, 404, null)]
    [InlineData("{server}/page", false, 0, null)]
    [InlineData("{folder}/my page.txt", false, 200, "local")]
    [InlineData("file://{folder}/my page.txt", true, 200, "local")]
    [InlineData("file://{folder}/missing.txt", true, 0, null)]
    [InlineData("{folder}", true, 0, null)]
    [InlineData("my page.txt", true, 0, null)]
    [InlineData("ftp://127.0.0.1/page", true, 0, null)]
    [InlineData("", true, 0, null)]
    public void A_request_ends_with_a_body_or_an_error(string address, bool isOnline, int status, string? body)
    {
        using var server = new LocalServer();
        server.Answer("/page", "héllo");
        using var folder = new TemporaryFolder();
        File.WriteAllText(folder["my page.txt"], "local");
        using var test = new TestWorld(new Device { IsOnline = isOnline });
        test.World.Files = new GameFiles(folder["shipped"], folder.Path);

        using var request = new WebRequest(
            address.Replace("{server}", server.Address).Replace("{folder}", folder.Path)
        );

        Assert.True(request.IsDone);
        // A null body stands for failure: Text must then be empty and Error set. A 404 keeps its
        // status, while a request that got no answer has 0.
        Assert.Equal((status, body ?? "", body is null), (request.Status, request.Text, request.Error is not null));
        Assert.Null(request.DecodeTexture());
        Assert.True(isOnline || server.Requests.IsEmpty);
    }

    [Fact]
    public void In_real_time_a_silent_server_holds_nobody_up_and_the_request_can_be_cancelled()
    {
        // Port 0 lets the system pick a free port. Nothing here answers, so the request stays open
        // until it is disposed.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var test = new TestWorld();
        test.World.RunsInRealTime = true;
        var request = new WebRequest($"http://{silent.LocalEndpoint}/page");
        Assert.False(request.IsDone);
        request.Dispose();
        // The end may come after Dispose has returned, hence the wait.
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, TimeSpan.FromSeconds(10)));
        Assert.NotNull(request.Error);
    }
}
