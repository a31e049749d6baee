namespace Engine;

/// <summary>
/// A generated shape at several levels of detail, each twice as coarse as the one before. A level is generated when it
/// is first needed, so a world that never draws generates nothing. Safe to use from several threads.
/// </summary>
public sealed class LodMesh
{
    readonly float _finestTolerance;
    readonly Lazy<Mesh>[] _levels;

    /// <param name="generate">Returns a mesh that deviates from the true shape by at most the given distance.</param>
    /// <param name="finestTolerance">The deviation of level 0, in the mesh's units.</param>
    /// <param name="levelCount">The number of levels.</param>
    public LodMesh(Func<float, Mesh> generate, float finestTolerance, int levelCount)
    {
        _finestTolerance = finestTolerance;
        _levels =
        [
            .. Enumerable.Range(0, levelCount).Select(i => new Lazy<Mesh>(() => generate(finestTolerance * (1 << i)))),
        ];
    }

    public int LevelCount => _levels.Length;

    /// <summary>True once any level has been generated.</summary>
    public bool IsGenerated => Array.Exists(_levels, static level => level.IsValueCreated);

    public BoundingSphere Bounds => this[0].Bounds;

    /// <summary>The mesh of a level; 0 is the finest.</summary>
    public Mesh this[int level] => _levels[level].Value;

    /// <summary>Returns the coarsest level within a tolerance, or the finest level if none is.</summary>
    public Mesh Select(float tolerance)
    {
        var level = 0;
        while (level + 1 < _levels.Length && _finestTolerance * (2 << level) <= tolerance)
            level++;
        return this[level];
    }

    /// <summary>Generates every level of the meshes on all cores, so that drawing them later never stalls.</summary>
    public static void GenerateAll(IEnumerable<LodMesh> meshes) =>
        Parallel.ForEach(meshes.Distinct().SelectMany(mesh => mesh._levels), static level => _ = level.Value);
}
