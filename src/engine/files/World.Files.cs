namespace Engine;

public sealed partial class World
{
    GameFiles? _files;
    Preferences? _preferences;

    /// <summary>Set it before anything reads or writes; else the user's own folder is taken.</summary>
    public GameFiles Files
    {
        get => _files ??= GameFiles.OfThisUser();
        set => (_files, _preferences, _resources) = (value, null, null);
    }

    Bundle? _resources;

    /// <summary>
    /// What the game ships by name, such as a sound or a text, from the bundle "resources"; it stays for the whole run.
    /// Null when there is none of this name and class.
    /// </summary>
    public T? Resource<T>(string name)
        where T : class => (_resources ??= Bundle.Open(Path.Combine(Files.Shipped, "resources")))?.Load<T>(name);

    public Preferences Preferences => _preferences ??= new Preferences(Files);
}
