namespace Tarnwick.debug.server;

/// <summary>Serves the files of one folder, for display or, under "/download/", as attachments.</summary>
sealed class FileRoutes(string fileRoot)
{
    static readonly Dictionary<string, string> _fileTypes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["js"] = "application/javascript",
        ["json"] = "application/json",
        ["jpg"] = "image/jpeg",
        ["jpeg"] = "image/jpeg",
        ["gif"] = "image/gif",
        ["png"] = "image/png",
        ["css"] = "text/css",
        ["htm"] = "text/html",
        ["html"] = "text/html",
        ["ico"] = "image/x-icon",
    };

    static readonly string _filePattern = $@"(.*\.({string.Join('|', _fileTypes.Keys)}))";

    public Route[] All =>
        [
            new($"^/download/{_filePattern}$", request => Serve(request, download: true), runOnMainThread: false),
            new($"^/{_filePattern}$", request => Serve(request, download: false), runOnMainThread: false),
        ];

    void Serve(RequestContext request, bool download)
    {
        if (Resolve(request.match.Groups[1].Value) is not { } file)
        {
            request.pass = true;
            return;
        }
        var contentType = download ? "application/octet-stream" : _fileTypes[request.match.Groups[2].Value];
        request.WriteFile(file, contentType, download);
    }

    /// <summary>Returns the full path of a file, or null if it is missing or lies outside the folder.</summary>
    string? Resolve(string relativePath)
    {
        var file = Path.Combine(fileRoot, relativePath);
        if (!File.Exists(file))
            return null;
        file = Path.GetFullPath(file);
        return file.StartsWith(fileRoot + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? file : null;
    }
}
