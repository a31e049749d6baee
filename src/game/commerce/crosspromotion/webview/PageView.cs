/*
 * Turns an address into a parsed page and draws it as objects under a window, reporting back
 * through signals. Load fetches the HTML, parses it, fetches the files it names and completes the
 * page, and only then replaces the page on display. Loading, injected scripts and clicks all end
 * in Deliver, which redraws a changed page before it empties the queues of errors and messages.
 * Until a first load succeeds, scripts and redraws do nothing.
 */
using System.Numerics;
using AngleSharp.Dom;

namespace Zorvane;

/// <summary>
/// The game's own web view: loads a <see cref="WebPage"/> in the background and draws it with the game's interface. It
/// never navigates: a plain link is sent to the game as "handle-link:".
/// </summary>
public sealed class PageView : Component, IWebView
{
    SceneObject _window = null!;
    WebPage? _page;
    Routine? _loading;

    public Signal<string> MessageReceived { get; } = new();

    public Signal<string> Failed { get; } = new();

    public Signal<string> Loaded { get; } = new();

    /// <summary>Adds a hidden view that fills a canvas.</summary>
    public static IWebView Create(SceneObject canvas)
    {
        var window = new SceneObject("Window", active: false) { UiRect.Fill(), new Mask() };
        var view = new PageView { _window = window };
        canvas.Add(new SceneObject("WebView") { UiRect.Fill(), view, window });
        return view;
    }

    protected override void OnCreated() => World.Display.Resized.Add(Draw);

    public void LoadURL(string address)
    {
        // Stopping the earlier load keeps its result from replacing the newer page.
        _loading?.Stop();
        _loading = Run(Load(address));
    }

    IEnumerator<Wait> Load(string address)
    {
        var source = new PageSource(address, World.Files);
        using var html = new WebRequest(source.Page);
        yield return html.Done;
        if (html.Error is { } error)
        {
            Failed.Raise(error);
            yield break;
        }
        // If parsing throws, this stays null and the exception waits in the task, so the file
        // steps are skipped and the check after them reports it.
        WebPage? page = null;
        var work = World.RunInBackground(() => page = new WebPage(html.Text));
        yield return Wait.Until(() => work.IsCompleted);
        if (page is not null)
        {
            var files = page.References()
                .ToDictionary(static name => name, name => new WebRequest(source.Resolve(name)));
            yield return Wait.Until(() => files.Values.All(static file => file.IsDone));
            var language = Services.CMS.GetCurrentLanguage().Replace('_', '-');
            work = World.RunInBackground(() => page.Complete(files, source.Query, language));
            yield return Wait.Until(() => work.IsCompleted);
        }
        if (work.Exception?.InnerException is { } failure)
        {
            Failed.Raise(failure.Message);
            yield break;
        }
        // The old images are held until here, so a failed load leaves the earlier page intact.
        _page?.ReleaseImages();
        _page = page;
        Deliver();
        Loaded.Raise(address);
    }

    public void EvaluateJS(string script)
    {
        _page?.Script.Execute(script);
        Deliver();
    }

    void HandleClick(IElement element)
    {
        // The link counts only if the script's Click returns false. "#top" or an empty link sends
        // nothing; "shop/1" sends "handle-link:shop/1".
        if (!_page!.Script.Click(element) && element.GetAttribute("href") is { } link and not ("" or ['#', ..]))
            MessageReceived.Raise("handle-link:" + link);
        Deliver();
    }

    /// <summary>Passes on what the page's script has done.</summary>
    void Deliver()
    {
        if (_page is null || !this.Exists())
            return;
        if (_page.HasChanged)
            Draw();
        while (_page.Errors.TryDequeue(out var error))
            Failed.Raise(error);
        while (_page.Messages.TryDequeue(out var message))
            MessageReceived.Raise(message);
    }

    void Draw()
    {
        if (_page is null)
            return;
        _page.HasChanged = false;
        // Walks a copy, because destroying children at once changes the list.
        foreach (var drawn in _window.Children.ToArray())
            drawn.Destroy(immediately: true);
        new PageLayout(_page, _window, HandleClick).Build(World.Display.Size / Display.PointsPerUnit);
    }

    public void SetMargins(int left, int top, int right, int bottom)
    {
        var (rect, scale) = (_window.Require<UiRect>(), World.Display.PixelsPerUnit);
        // Margins are in pixels, the rectangle in UI units. At scale 2, left 100, right 20, top 40
        // and bottom 10 shrink it by (60, 25) and move its centre by (20, -7.5).
        rect.SizeDelta = -new Vector2(left + right, top + bottom) / scale;
        rect.AnchoredPosition = new Vector2(left - right, bottom - top) / 2 / scale;
    }

    public void SetVisibility(bool isVisible) => _window.Active = isVisible;

    /// <summary>This view keeps no cookies.</summary>
    public void ClearCookies() { }

    protected override void OnDestroyed() => _page?.ReleaseImages();
}
