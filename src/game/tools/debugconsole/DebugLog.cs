using System.Text;
using Tarnwick.debug.server;

namespace Zorvane;

/// <summary>
/// Shows the engine's log on the screen, behind a "Logs" button. The first one survives scene changes, and later ones
/// destroy themselves. It collects the log all the time, but is visible only in scenes that come with one: elsewhere
/// its button would cover the game's play button.
/// </summary>
public sealed partial class DebugLog : Component
{
    /// <summary>How much of the log's end is shown. Laying out an unbounded text would slow the game down.</summary>
    const int MaxShownCharacters = 20_000;

    [Authored]
    Button _toggleButton = null!;

    [Authored]
    Button _clearButton = null!;

    [Authored]
    SceneObject _panel = null!;

    [Authored]
    Text _textArea = null!;

    readonly StringBuilder _log = new();
    bool _hasChanged;
    bool _isWantedInNewScene;

    protected override void OnCreated()
    {
        var logs = World.FindAll<DebugLog>();
        logs.ForEach(static log => log._isWantedInNewScene = true);
        if (logs.Count > 1)
        {
            Object.Destroy();
            return;
        }
        Object.KeepAcrossScenes();
        World.Scenes.SceneLoaded.Add(HandleSceneLoaded);
        World.Log.Written += OnLogWritten;
        _toggleButton.Clicked.Add(() => _panel.Active = !_panel.Active);
        _clearButton.Clicked.Add(Clear);
    }

    void HandleSceneLoaded(Scene scene) =>
        (Object.Require("Canvas").Active, _isWantedInNewScene) = (_isWantedInNewScene, false);

    protected override void OnDestroyed() => World.Log.Written -= OnLogWritten;

    protected override void OnLate()
    {
        if (!_hasChanged || !_panel.Active)
            return;
        _hasChanged = false;
        var length = Math.Min(_log.Length, MaxShownCharacters);
        _textArea.Value = _log.ToString(_log.Length - length, length);
    }

    // Any thread may log.
    void OnLogWritten(LogLevel level, string text) => World.Post(() => HandleLog(LogEntry.Of(level, text)));

    void HandleLog(LogEntry entry)
    {
        _log.Append(entry.Message).Append('\n').Append(entry.StackTrace).Append('\n');
        _hasChanged = true;
    }

    void Clear()
    {
        _log.Clear();
        _hasChanged = true;
    }
}
