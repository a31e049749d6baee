namespace Engine;

public sealed partial class World
{
    GameFiles? _files;
    Preferences? _preferences;
    Lazy<Bundle?>? _resources;

    /// <summary>
    /// The shipped files and the data folder. Set this before any file access; the default is the current user's
    /// folder.
    /// </summary>
    public GameFiles Files
    {
        get => _files ??= GameFiles.ForCurrentUser();
        set => (_files, _preferences, _resources) = (value, null, null);
    }

    /// <summary>
    /// Returns an asset from the shipped bundle "resources", which is never unloaded, or null if it has none of this
    /// name and type.
    /// </summary>
    public T? Resource<T>(string name)
        where T : class => (_resources ??= new(OpenResources)).Value?.Load<T>(name);

    Bundle? OpenResources() => Bundle.Open(Path.Combine(Files.ShippedFolder, "resources"));

    public Preferences Preferences => _preferences ??= new Preferences(Files);
}
