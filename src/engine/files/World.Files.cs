namespace Engine;

public sealed partial class World
{
    GameFiles? _files;
    Preferences? _preferences;
    Lazy<Bundle?>? _resources;

    /// <summary>Set it before anything reads or writes; else the user's own folder is taken.</summary>
    public GameFiles Files
    {
        get => _files ??= GameFiles.OfThisUser();
        set => (_files, _preferences, _resources) = (value, null, null);
    }

    /// <summary>
    /// What the game ships by name, such as a sound or a text, from the bundle "resources"; it stays for the whole run.
    /// Null when there is none of this name and class.
    /// </summary>
    public T? Resource<T>(string name)
        where T : class => (_resources ??= new(OpenResources)).Value?.Load<T>(name);

    Bundle? OpenResources() => Bundle.Open(Path.Combine(Files.Shipped, "resources"));

    public Preferences Preferences => _preferences ??= new Preferences(Files);
}
