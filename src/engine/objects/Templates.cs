namespace Engine;

/// <summary>The registry of templates, by bundle and name. Each template is built on first use.</summary>
public sealed class Templates
{
    readonly List<Entry> _entries = [];

    public void Add(string bundle, string name, Func<SceneObject> build) =>
        _entries.Add(new Entry(bundle, name, build));

    /// <summary>Returns true if the template is registered, without building it.</summary>
    public bool Has(string bundle, string name) =>
        _entries.Exists(entry => entry.Bundle == bundle && entry.Name == name);

    /// <summary>Returns the shared template, or null. Don't change it: use <see cref="SceneObject.Copy"/>.</summary>
    public SceneObject? Find(string bundle, string name) =>
        _entries.FindLast(entry => entry.Bundle == bundle && entry.Name == name)?.Tree;

    /// <summary>Returns the first template of this name in any bundle, or null.</summary>
    public SceneObject? Find(string name) => _entries.Find(entry => entry.Name == name)?.Tree;

    /// <summary>Returns a bundle's templates in order of registration.</summary>
    public IEnumerable<SceneObject> InBundle(string bundle) =>
        _entries.Where(entry => entry.Bundle == bundle).Select(entry => entry.Tree);

    /// <summary>
    /// Discards a bundle's built templates, whose sprites are released with the bundle. They are rebuilt on next use.
    /// </summary>
    public void Invalidate(string bundle)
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
