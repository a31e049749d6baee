using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Tarnwick.debug.server;

/// <summary>
/// One HTTP request and its answer. The answer is collected here, and only <see cref="Send"/> touches the connection.
/// </summary>
public sealed class RequestContext(HttpListenerContext context, Log log, double secondsToSend)
{
    HttpStatusCode _status = HttpStatusCode.OK;
    string _description = "OK";
    string? _contentType;
    string? _downloadName;
    byte[] _body = [];

    public HttpListenerRequest Request => context.Request;

    /// <summary>The decoded path of the request; "/index.html" for the root.</summary>
    public string path { get; } =
        WebUtility.UrlDecode(context.Request.Url?.AbsolutePath ?? "") is var decoded and not "/"
            ? decoded
            : "/index.html";

    /// <summary>
    /// True if the request may come from another site's page, which browsers allow for GET. A host name other than
    /// localhost may be any site's, pointed at this device. Only the routes under "/console/" do anything, so the files
    /// of the console's page can be linked to.
    /// </summary>
    public bool IsFromOtherSite =>
        Request.Url is not { } own
        || (own.HostNameType == UriHostNameType.Dns && own.Host != "localhost")
        || (path.StartsWith("/console/", StringComparison.OrdinalIgnoreCase) && !IsFromOwnPage(own));

    /// <summary>
    /// Browsers say where a request comes from, but at a plain network address only with the referrer. Other programs,
    /// such as curl, act for their user.
    /// </summary>
    bool IsFromOwnPage(Uri own) =>
        Request.Headers["Sec-Fetch-Site"] is { } site
            ? site is "same-origin" or "none"
            : Request.UserAgent?.StartsWith("Mozilla/", StringComparison.Ordinal) != true
                || (
                    Uri.TryCreate(Request.Headers["Referer"], UriKind.Absolute, out var page)
                    && page.Authority == own.Authority
                );

    /// <summary>The match of the current route's path expression.</summary>
    public Match match { get; internal set; } = Match.Empty;

    /// <summary>Set by a handler that declines the request, so that the next route is tried.</summary>
    public bool pass { get; set; }

    /// <summary>Set by a handler that calls <see cref="Send"/> itself, later.</summary>
    public bool selfDispose { get; set; }

    internal int currentRoute { get; set; }

    public void SetStatus(HttpStatusCode status, string description) => (_status, _description) = (status, description);

    public void WriteString(string? text, string contentType = "text/plain")
    {
        if (!string.IsNullOrEmpty(text))
            WriteBytes(Encoding.UTF8.GetBytes(text), contentType);
    }

    public void WriteBytes(byte[] bytes, string? contentType = null) => (_body, _contentType) = (bytes, contentType);

    public void WriteFile(string file, string contentType, bool download)
    {
        WriteBytes(File.ReadAllBytes(file), contentType);
        _downloadName = download ? Path.GetFileName(file) : null;
    }

    /// <summary>Answers with status 500. The details go in the body, because a status line can't hold line breaks.</summary>
    public void WriteFailure(Exception failure)
    {
        SetStatus(HttpStatusCode.InternalServerError, $"Fatal error: {failure.GetType().Name}");
        WriteString($"Fatal error:\n{failure}");
    }

    /// <summary>
    /// Sends the answer and closes it. Blocks until it is written or the time for that is over; a lost connection is
    /// only logged.
    /// </summary>
    public void Send()
    {
        var response = context.Response;
        using var limit = new Timer(_ => response.Abort());
        limit.Change(TimeSpan.FromSeconds(secondsToSend), Timeout.InfiniteTimeSpan);
        try
        {
            response.StatusCode = (int)_status;
            response.StatusDescription = _description;
            response.ContentType = _contentType;
            response.ContentLength64 = _body.Length;
            if (_downloadName is not null)
                response.AddHeader("Content-disposition", $"attachment; filename={_downloadName}");
            if (Request.HttpMethod != "HEAD")
                response.OutputStream.Write(_body);
            response.Close();
        }
        catch (Exception failure)
        {
            // An unhandled exception on a pool thread would end the process.
            log.Warning($"The debug console couldn't answer {path}: {failure.Message}");
            response.Abort();
        }
    }
}
