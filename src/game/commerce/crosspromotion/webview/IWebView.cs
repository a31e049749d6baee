namespace Zorvane;

/// <summary>A browser inside the window. It starts hidden. On a phone this would be the system's own.</summary>
public interface IWebView
{
    /// <summary>Raised with each text that the page sends to the game.</summary>
    Signal<string> MessageReceived { get; }

    /// <summary>Raised with the reason when a page, one of its files or its script has failed.</summary>
    Signal<string> Failed { get; }

    /// <summary>Raised with the address when a page has loaded and its scripts have run.</summary>
    Signal<string> Loaded { get; }

    void LoadURL(string address);

    void EvaluateJS(string script);

    /// <summary>Sets the distances from the screen's edges, in pixels.</summary>
    void SetMargins(int left, int top, int right, int bottom);

    void SetVisibility(bool isVisible);

    void ClearCookies();
}
