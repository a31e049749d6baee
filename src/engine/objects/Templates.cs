namespace Engine;

/// <summary>Templates by bundle and name. Each is built when it is first asked for, and copied to be used.</summary>
public sealed class Templates
{
    readonly List<Entry> _entries = [];

    public void Add(string bundle, string name, Func<SceneObject> build) =>
        _entries.Add(new Entry(bundle, name, build));

    /// <summary>Asks without building it.</summary>
    public bool Has(string bundle, string name) =>
        _entries.Exists(entry => entry.Bundle == bundle && entry.Name == name);

    /// <summary>The template itself: look at it, or <see cref="SceneObject.Copy"/> it.</summary>
    public SceneObject? Find(string bundle, string name) =>
        _entries.FindLast(entry => entry.Bundle == bundle && entry.Name == name)?.Tree;

    /// <summary>The first one of this name in any bundle.</summary>
    public SceneObject? Find(string name) => _entries.Find(entry => entry.Name == name)?.Tree;

    /// <summary>All of a bundle, in the order in which they were added.</summary>
    public IEnumerable<SceneObject> In(string bundle) =>
        _entries.Where(entry => entry.Bundle == bundle).Select(entry => entry.Tree);

    /// <summary>Has those of a bundle built anew when they are next asked for, as their pictures go with the bundle.</summary>
    public void Renew(string bundle)
    {
        foreach (var entry in _entries)
            if (entry.Bundle == bundle)
                entry.Renew();
    }

    public IEnumerable<string> Names => _entries.Select(entry => entry.Name);

    sealed class Entry
    {
        readonly Func<SceneObject> _build;
        Lazy<SceneObject> _tree;

        public Entry(string bundle, string name, Func<SceneObject> build)
        {
            (Bundle, Name, _build) = (bundle, name, build);
            _tree = new Lazy<SceneObject>(Build);
        }

        public string Bundle { get; }
        public string Name { get; }
        public SceneObject Tree => _tree.Value;

        public void Renew()
        {
            if (_tree.IsValueCreated)
                _tree = new Lazy<SceneObject>(Build);
        }

        SceneObject Build()
        {
            var tree = _build();
            tree.Name = Name;
            return tree;
        }
    }
}
