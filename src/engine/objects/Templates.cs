namespace Engine;

/// <summary>Templates by bundle and name. Each is built when it is first asked for, and copied to be used.</summary>
public sealed class Templates
{
    readonly List<Entry> _entries = [];

    public void Add(string bundle, string name, Func<SceneObject> build) =>
        _entries.Add(new Entry(bundle, name, build));

    /// <summary>The template itself: look at it, or <see cref="SceneObject.Copy"/> it.</summary>
    public SceneObject? Find(string bundle, string name) =>
        _entries.FindLast(entry => entry.Bundle == bundle && entry.Name == name)?.Tree;

    /// <summary>The first one of this name in any bundle.</summary>
    public SceneObject? Find(string name) => _entries.Find(entry => entry.Name == name)?.Tree;

    /// <summary>All of a bundle, in the order in which they were added.</summary>
    public IEnumerable<SceneObject> In(string bundle) =>
        _entries.Where(entry => entry.Bundle == bundle).Select(entry => entry.Tree);

    public IEnumerable<string> Names => _entries.Select(entry => entry.Name);

    sealed class Entry(string bundle, string name, Func<SceneObject> build)
    {
        readonly Lazy<SceneObject> _tree = new(() =>
        {
            var tree = build();
            tree.Name = name;
            return tree;
        });

        public string Bundle { get; } = bundle;
        public string Name { get; } = name;
        public SceneObject Tree => _tree.Value;
    }
}
