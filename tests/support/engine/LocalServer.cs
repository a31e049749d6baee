/*
 * Serves canned HTTP answers to tests from one background thread, which handles one connection at
 * a time. Tests register answers by path from their own threads, hence the concurrent collections.
 * Dispose stops the listener, and that ends the thread.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests;

/// <summary>A web server on the loopback address. It answers 404 for every path that it hasn't been given.</summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so several servers can run at once.
    /// </summary>
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentDictionary<string, (int Status, byte[] Body)> _answers = new();

    public LocalServer()
    {
        _listener.Start();
        // The real port is known only after Start.
        Address = $"http://{_listener.LocalEndpoint}";
        new Thread(Serve) { IsBackground = true }.Start();
    }

    /// <summary>Scheme, host and port, without a trailing slash.</summary>
    public string Address { get; }

    /// <summary>The path and query of each request so far.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    public void Answer(string path, string body, int status = 200) =>
        Answer(path, Encoding.UTF8.GetBytes(body), status);

    public void Answer(string path, byte[] body, int status = 200) => _answers[path] = (status, body);

    void Serve()
    {
        while (true)
        {
            try
            {
                using var client = _listener.AcceptTcpClient();
                Respond(client.GetStream());
            }
            catch (IOException)
            {
                // The client cancelled its request.
            }
            catch (Exception stopped) when (stopped is SocketException or InvalidOperationException)
            {
                // Disposing the listener makes the waiting accept throw, which ends the loop.
                return;
            }
        }
    }

    void Respond(NetworkStream stream)
    {
        using var reader = new StreamReader(stream);
        // "GET /a?b=1 HTTP/1.1" gives the target "/a?b=1"; a line without exactly three parts gets
        // no answer.
        if (reader.ReadLine()?.Split(' ') is not [_, var target, _])
            return;
        // Skips the headers up to the blank line.
        while (reader.ReadLine() is { Length: > 0 }) { }
        Requests.Enqueue(target);
        // The lookup ignores the query, though Requests keeps it.
        var (status, body) = _answers.GetValueOrDefault(target.Split('?')[0], (404, []));
        stream.Write(
            Encoding.ASCII.GetBytes($"HTTP/1.1 {status} \r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n")
        );
        stream.Write(body);
    }

    public void Dispose() => _listener.Dispose();
}
