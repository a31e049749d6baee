namespace Zorvane;

/// <summary>
/// Loads the atlases whose pictures are shown, each once and in the size for this run, and lets go of them with their last
/// user.
/// </summary>
public sealed class SpriteAtlasService : AbstractService
{
    readonly Dictionary<(string Atlas, string Bundle), Entry> _atlases = [];

    public override void Setup() { }

    /// <summary>Hands the user its atlas, at once or when it has been loaded.</summary>
    /// <param name="atlasName">With or without "_2x".</param>
    /// <param name="forcedVariant">"1x" or "2x" whatever this run's size is.</param>
    public void RegisterAtlasToBundle(IAtlasUser user, string atlasName, string assetBundle, string forcedVariant = "")
    {
        atlasName = WithoutSize(atlasName);
        if (!_atlases.TryGetValue((atlasName, assetBundle), out var entry))
            _atlases[(atlasName, assetBundle)] = entry = new Entry();
        entry.Users.Add(user);
        if (!entry.IsLoaded)
            LoadAtlas(
                entry,
                $"{atlasName}_{(forcedVariant == "" ? RenderingPlatform.Current : forcedVariant)}",
                assetBundle
            );
        else if (entry.Atlas is { } atlas)
            user.AtlasRegistered(atlas);
    }

    public void UnRegisterAtlasToBundle(IAtlasUser user, string atlasName, string assetBundle)
    {
        var key = (WithoutSize(atlasName), assetBundle);
        if (!_atlases.TryGetValue(key, out var entry) || !entry.Users.Remove(user) || entry.Users.Count > 0)
            return;
        _atlases.Remove(key);
        // What others have from the bundle stays with them, be it the hero that stands among the pictures.
        if (!_atlases.Keys.Any(other => other.Bundle == assetBundle))
            GameService.Resources.UnloadUnsuedAssets(assetBundle);
    }

    /// <summary>Null, after a line in the log, when the atlas has no such picture.</summary>
    public static Sprite? Find(Atlas atlas, string spriteName)
    {
        var sprite = atlas.Find(spriteName);
        if (sprite is null && spriteName != "")
            World.Current.Log.Error($"Attempted to load sprite{spriteName} from atlas, but could not be found");
        return sprite;
    }

    void LoadAtlas(Entry entry, string name, string assetBundle) =>
        GameService.Resources.LoadAsync<Atlas>(
            assetBundle,
            name,
            "",
            atlas =>
            {
                // Another user's request may have been answered first, or all users may have gone.
                if (entry.IsLoaded || entry.Users.Count == 0)
                    return;
                entry.Loaded(atlas);
                if (atlas is null)
                {
                    World.Log.Warning($"There is no atlas \"{name}\" in the bundle \"{assetBundle}\"");
                    return;
                }
                foreach (var user in entry.Users.ToArray())
                    if (entry.Users.Contains(user))
                        user.AtlasRegistered(atlas);
            }
        );

    static string WithoutSize(string atlasName) => atlasName.Replace("_2x", "");

    sealed class Entry
    {
        bool _hasBeenLoaded;

        public HashSet<IAtlasUser> Users { get; } = [];

        /// <summary>None when the bundle has no such atlas.</summary>
        public Atlas? Atlas { get; private set; }

        /// <summary>Also when there was none to load. One that has gone with its bundle has to be loaded again.</summary>
        public bool IsLoaded => _hasBeenLoaded && Atlas is not { IsDestroyed: true };

        public void Loaded(Atlas? atlas) => (_hasBeenLoaded, Atlas) = (true, atlas);
    }
}
