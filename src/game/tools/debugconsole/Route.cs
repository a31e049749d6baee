using System.Text.RegularExpressions;

namespace Tarnwick.debug.server;

/// <summary>Connects requests whose path and HTTP method match two regular expressions with a handler.</summary>
public sealed class Route(
    string path,
    Action<RequestContext> callback,
    bool runOnMainThread,
    string methods = "(GET|HEAD)"
)
{
    readonly Regex _path = new(path, RegexOptions.IgnoreCase | RegexOptions.NonBacktracking);
    readonly Regex _methods = new(methods);

    public Action<RequestContext> Callback => callback;

    public bool RunOnMainThread => runOnMainThread;

    /// <summary>Returns the match of the request's path, or null if the request isn't for this route.</summary>
    public Match? Match(RequestContext request) =>
        _path.Match(request.path) is { Success: true } match && _methods.IsMatch(request.Request.HttpMethod)
            ? match
            : null;
}
