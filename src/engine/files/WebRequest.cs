using System.Text;

namespace Engine;

/// <summary>
/// A GET request that a routine waits for: <c>yield return request.Done;</c>. The address is a web address, an absolute
/// path, or "file://" and a path. A failure never throws; it sets <see cref="Error"/>. Disposing cancels the request.
/// </summary>
public sealed class WebRequest : IDisposable
{
    const int MaxWebBytes = 16 << 20;
    static readonly TimeSpan _timeout = TimeSpan.FromSeconds(15);

    readonly CancellationTokenSource _cancellation = new();
    readonly Task<Answer> _answer;

    sealed record Answer(byte[] Bytes, int Status, string? Error)
    {
        public static Answer Failed(string error) => new([], 0, error);
    }

    /// <summary>
    /// Starts a request. It is done at once, except for a web page in a world that <see cref="World.RunsInRealTime"/>.
    /// </summary>
    public WebRequest(string address)
    {
        Address = address;
        var world = World.Current;
        if (address.StartsWith("file://", StringComparison.Ordinal) || Path.IsPathFullyQualified(address))
            _answer = Task.FromResult(ReadFile(world.Files, address));
        else if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            _answer = Task.FromResult(Answer.Failed($"\"{address}\" is not a valid address."));
        else if (!world.Device.IsOnline)
            _answer = Task.FromResult(Answer.Failed("The device is offline."));
        else
            _answer = Download(uri, _cancellation.Token);
        if (!world.RunsInRealTime)
            _answer.Wait();
    }

    public string Address { get; }

    public bool IsDone => _answer.IsCompleted;

    /// <summary>Waits until the request is done, and at least until the next frame.</summary>
    public Wait Done => Wait.Until(() => IsDone);

    /// <summary>Why the request failed, or null. A status of 400 or more is a failure.</summary>
    public string? Error => Result.Error;

    /// <summary>The HTTP status; 200 for a file that was read, 0 if nobody answered.</summary>
    public int Status => Result.Status;

    /// <summary>The body; empty after a failure.</summary>
    public byte[] Bytes => Result.Bytes;

    public string Text => Encoding.UTF8.GetString(Bytes);

    Answer Result => IsDone ? _answer.Result : throw new InvalidOperationException($"{Address} is still loading.");

    /// <summary>Decodes the body as a new texture, or returns null if it is no image.</summary>
    public Texture? DecodeTexture() => Bytes.Length > 0 ? ImageCodec.TryDecode(Bytes, Address) : null;

    public void Dispose() => _cancellation.Cancel();

    static Answer ReadFile(GameFiles files, string path)
    {
        try
        {
            return files.Read(path) is { } bytes ? new(bytes, 200, null) : Answer.Failed($"{path} doesn't exist.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return Answer.Failed(failure.Message);
        }
    }

    static async Task<Answer> Download(Uri address, CancellationToken cancellation)
    {
        // A client for each request: no cookie or connection outlives it.
        using var client = new HttpClient { Timeout = _timeout, MaxResponseContentBufferSize = MaxWebBytes };
        try
        {
            using var response = await client.GetAsync(address, cancellation).ConfigureAwait(false);
            var status = (int)response.StatusCode;
            return status >= 400
                ? new([], status, $"{address} answered {status}.")
                : new(await response.Content.ReadAsByteArrayAsync(cancellation).ConfigureAwait(false), status, null);
        }
        catch (Exception failure)
        {
            // Whatever a server sends, such as a redirect to an invalid address, only fails this request.
            return Answer.Failed(failure.Message);
        }
    }
}
