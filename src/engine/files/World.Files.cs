namespace Engine;

public sealed partial class World
{
    GameFiles? _files;
    Preferences? _preferences;

    /// <summary>Set it before anything reads or writes; else the user's own folder is taken.</summary>
    public GameFiles Files
    {
        get => _files ??= GameFiles.OfThisUser();
        set => (_files, _preferences) = (value, null);
    }

    public Preferences Preferences => _preferences ??= new Preferences(Files);
}
