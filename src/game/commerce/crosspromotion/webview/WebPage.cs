using AngleSharp.Dom;
using AngleSharp.Html.Parser;

namespace Zorvane;

/// <summary>A parsed page with its styles, pictures and script. It isn't trusted, so every size is limited.</summary>
sealed class WebPage
{
    public const int MaxFileLength = 256 << 10;
    const int MaxTags = 2000;
    const int MaxDepth = 32;
    const int MaxFiles = 32;
    const long MaxImagePixels = 16 << 20;

    const string Scripts = "script";
    const string StyleSheets = "style, link[rel=stylesheet]";

    readonly Dictionary<string, Texture> _images = [];

    /// <exception cref="InvalidDataException">The page is too large or too deeply nested.</exception>
    public WebPage(string html)
    {
        if (html.Length > MaxFileLength || html.AsSpan().Count('<') > MaxTags)
            throw new InvalidDataException("The page is too large.");
        Document = new HtmlParser().ParseDocument(html);
        // Measured level by level, because walking a deep tree recursively would overflow the stack.
        List<IElement> level = [Document.DocumentElement];
        for (var (depth, count) = (0, 0); level.Count > 0; depth++)
        {
            level = [.. level.SelectMany(static element => element.Children)];
            if (depth > MaxDepth || (count += level.Count) > MaxTags)
                throw new InvalidDataException("The page is too deeply nested.");
        }
    }

    public IDocument Document { get; }

    public PageStyles Styles { get; } = new();

    /// <summary>Exists from <see cref="Complete"/> on.</summary>
    public PageScript Script { get; private set; } = null!;

    /// <summary>What the script has sent and the view has not yet delivered.</summary>
    public Queue<string> Messages { get; } = [];

    public Queue<string> Errors { get; } = [];

    /// <summary>True while the document differs from what is drawn.</summary>
    public bool HasChanged { get; set; } = true;

    /// <summary>Returns the files that the page needs, as it names them.</summary>
    public IEnumerable<string> References() =>
        Document
            .QuerySelectorAll($"img, {Scripts}, {StyleSheets}")
            .Select(FileOf)
            .OfType<string>()
            .Distinct()
            .Take(MaxFiles);

    /// <summary>Of several resolutions, the last is taken.</summary>
    static string? FileOf(IElement element) =>
        element.GetAttribute("srcset")?.Split(',')[^1].Trim().Split(' ')[0]
        ?? element.GetAttribute("src")
        ?? element.GetAttribute("href");

    /// <summary>Takes the page's files, and runs its scripts in their order.</summary>
    public void Complete(Dictionary<string, WebRequest> files, string query, string language)
    {
        foreach (var (name, file) in files.Where(static pair => pair.Value.Error is not null))
            Errors.Enqueue($"{name}: {file.Error}");
        long pixels = 0;
        foreach (var name in Document.QuerySelectorAll("img").Select(FileOf).OfType<string>().Distinct())
            if (pixels < MaxImagePixels && files.GetValueOrDefault(name)?.DecodeTexture() is { } image)
                if ((pixels += (long)image.Width * image.Height) <= MaxImagePixels)
                    _images[name] = image;
        foreach (var sheet in Document.QuerySelectorAll(StyleSheets))
            Styles.Add(TextOf(sheet));
        Script = new PageScript(this, query, language);
        foreach (var script in Document.QuerySelectorAll(Scripts))
            Script.Execute(TextOf(script));

        string TextOf(IElement element) =>
            FileOf(element) is not { } name ? element.TextContent
            : files.GetValueOrDefault(name) is { Bytes.Length: <= MaxFileLength } file ? file.Text
            : "";
    }

    public Texture? ImageOf(IElement element) => FileOf(element) is { } name ? _images.GetValueOrDefault(name) : null;

    public void ReleaseImages()
    {
        foreach (var image in _images.Values)
            image.Release();
    }
}
