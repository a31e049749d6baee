using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane.LevelEditor;

/// <summary>
/// What the editor offers. All of it is found through the installed packs and the components on their templates, so a
/// new pack needs no change here.
/// </summary>
static class EditorCatalogue
{
    /// <summary>Returns the bundles that the installed coding packs need, each with the first pack to name it.</summary>
    public static List<(string Bundle, string Pack)> NeededBundles() =>
        [
            .. GameService
                .FileManager.InstalledPacks.SelectMany(static id =>
                    GameService.FileManager.GetPackDataManifest(id) is { IsRacingPack: false } pack
                        ? pack.AssetBundles.Select(bundle => (Bundle: bundle, Pack: FileManager.NameOf(id)))
                        : []
                )
                .DistinctBy(static needed => needed.Bundle),
        ];

    /// <summary>Returns the sorted names of the bundles on this machine that a level can be set in.</summary>
    public static List<string> Worlds() =>
        [
            .. NeededBundles()
                .Select(static needed => needed.Bundle)
                .Where(static bundle => bundle != GridManager.SharedBundle && Templates<Component>(bundle).Count > 0)
                .Order(StringComparer.Ordinal),
        ];

    /// <summary>Returns a bundle's templates that have a component on their root, in order of registration.</summary>
    public static List<SceneObject> Templates<T>(string bundle)
        where T : class =>
        bundle != "" && GameService.Resources.AssetBundleExists(bundle)
            ? [.. World.Current.Templates.InBundle(bundle).Where(static template => template.Get<T>() is not null)]
            : [];

    /// <summary>Returns what a level can contain: its own bundle's items, the shared ones, and then its villains.</summary>
    public static List<SceneObject> Items(string bundle) =>
        [
            .. Templates<GameItem>(bundle)
                .Concat(Templates<GameItem>(GridManager.SharedBundle))
                .Where(static item => item.Get<Enemy>() is null)
                .Concat(Templates<Enemy>(bundle))
                .Concat(Templates<Enemy>(GridManager.SharedBundle))
                .DistinctBy(static item => item.Name),
        ];

    /// <summary>Returns a template of a level's bundle or of the shared one, or null.</summary>
    public static SceneObject? Find(string bundle, string name) =>
        World.Current.Templates.Find(GridManager.BundleOf(bundle, name), name);
}
