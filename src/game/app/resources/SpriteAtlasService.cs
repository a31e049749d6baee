namespace Zorvane;

/// <summary>
/// Loads each atlas once for all of its users, in the current resolution, and releases it when the last user
/// unregisters.
/// </summary>
public sealed class SpriteAtlasService : AbstractService
{
    readonly Dictionary<(string Atlas, string Bundle), Entry> _atlases = [];

    public override void Setup() { }

    /// <summary>Registers a user of an atlas and passes it the atlas, at once or when it has loaded.</summary>
    /// <param name="atlasName">The atlas's name, with or without "_2x".</param>
    /// <param name="forcedVariant">"1x" or "2x" to override the current <see cref="RenderingPlatform"/>.</param>
    public void RegisterAtlasToBundle(IAtlasUser user, string atlasName, string assetBundle, string forcedVariant = "")
    {
        atlasName = WithoutResolution(atlasName);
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
        var key = (WithoutResolution(atlasName), assetBundle);
        if (!_atlases.TryGetValue(key, out var entry) || !entry.Users.Remove(user) || entry.Users.Count > 0)
            return;
        _atlases.Remove(key);
        // Only closes the bundle: other code may still use assets from it, such as a character.
        if (!_atlases.Keys.Any(other => other.Bundle == assetBundle))
            GameService.Resources.UnloadUnsuedAssets(assetBundle);
    }

    /// <summary>
    /// Returns a sprite from an atlas, or null if it is missing. That logs an error unless the name is empty.
    /// </summary>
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
                // Another user's request may have completed first, or all users may have unregistered.
                if (entry.IsLoaded || entry.Users.Count == 0)
                    return;
                entry.SetLoaded(atlas);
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

    static string WithoutResolution(string atlasName) => atlasName.Replace("_2x", "", StringComparison.Ordinal);

    sealed class Entry
    {
        bool _hasBeenLoaded;

        public HashSet<IAtlasUser> Users { get; } = [];

        /// <summary>Null until loaded, or if the bundle has no such atlas.</summary>
        public Atlas? Atlas { get; private set; }

        /// <summary>
        /// True once a load has finished, even without an atlas; false again if the atlas is destroyed.
        /// </summary>
        public bool IsLoaded => _hasBeenLoaded && Atlas is not { IsDestroyed: true };

        public void SetLoaded(Atlas? atlas) => (_hasBeenLoaded, Atlas) = (true, atlas);
    }
}
