using System.Text;
using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// Small settings that persist between runs: numbers and strings by key, in one file in the data folder.
/// </summary>
public sealed class Preferences
{
    const string FileName = "preferences.json";

    readonly GameFiles _files;
    readonly Lock _lock = new();
    readonly Content _content;

    /// <summary>
    /// The content of a damaged file, which the next save keeps as a backup before replacing the file.
    /// </summary>
    byte[]? _damaged;

    public Preferences(GameFiles files)
    {
        _files = files;
        _content = Load();
    }

    /// <summary>Returns the number stored under a key, or 0.</summary>
    public int GetNumber(string key)
    {
        lock (_lock)
            return _content.Numbers.GetValueOrDefault(key);
    }

    /// <summary>Returns the string stored under a key, or an empty string.</summary>
    public string GetText(string key)
    {
        lock (_lock)
            return _content.Texts.GetValueOrDefault(key) ?? "";
    }

    public void Set(string key, int number)
    {
        lock (_lock)
            _content.Numbers[key] = number;
    }

    public void Set(string key, string text)
    {
        lock (_lock)
            _content.Texts[key] = text;
    }

    /// <summary>
    /// Writes the preferences to disk; changes don't persist without it. A failure is logged, not thrown.
    /// </summary>
    public void Save()
    {
        lock (_lock)
        {
            try
            {
                if (_damaged is not null)
                    _files.Write(FileName + ".damaged", _damaged);
                _damaged = null;
                _files.WriteOrKeep(FileName, Encoding.UTF8.GetBytes(Json.Write(_content, indented: true)));
            }
            catch (IOException failure)
            {
                World.Current.Log.Error(failure.Message);
            }
        }
    }

    Content Load()
    {
        byte[]? bytes = null;
        try
        {
            bytes = _files.Read(FileName);
            return bytes is null ? new Content() : Json.ReadFields<Content>(Encoding.UTF8.GetString(bytes));
        }
        catch (Exception failure) when (failure is JsonException or IOException or UnauthorizedAccessException)
        {
            _damaged = bytes;
            var path = Path.Combine(_files.DataFolder, FileName);
            World.Current.Log.Error($"{path} is damaged, so the preferences are reset: {failure.Message}");
            return new Content();
        }
    }

    sealed class Content
    {
        public Dictionary<string, int> Numbers = [];
        public Dictionary<string, string> Texts = [];
    }
}
