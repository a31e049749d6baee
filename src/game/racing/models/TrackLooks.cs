namespace Zorvane.Racing;

/// <summary>
/// Creates the looks of a track and its world. Each call returns a new tree without colliders. Meshes are shared, and
/// are generated only when they are drawn or <see cref="Prepare"/> is called.
/// </summary>
public static class TrackLooks
{
    /// <summary>
    /// The triangles that a track's scenery may have at <see cref="BudgetLevel"/> before software rendering shows it in
    /// less detail. No shipped track has more; a child's own, full of houses, has more than twice as many.
    /// </summary>
    const float SceneryBudget = 55_000;
    const int BudgetLevel = 3;

    static readonly IReadOnlyDictionary<string, Func<RaceTheme, SceneObject>> _pieces = RoadLooks
        .All()
        .Concat(SceneryLooks.All())
        .ToDictionary(piece => piece.Name, piece => piece.Create);

    /// <summary>The template names that <see cref="Piece"/> knows.</summary>
    public static IEnumerable<string> PieceNames => _pieces.Keys;

    /// <summary>
    /// Creates the look of a piece about the centre of its anchor cell, or returns null for an unknown name. Every
    /// piece suits every theme: a boat brings its pond to the meadow, and a mill its islet to the harbour.
    /// </summary>
    public static SceneObject? Piece(RaceTheme theme, string templateName) =>
        _pieces.GetValueOrDefault(templateName)?.Invoke(theme);

    /// <summary>Creates the arch and chequers of the finish line, which is crossed along its local x axis.</summary>
    public static SceneObject FinishLine(RaceTheme theme) => RoadLooks.FinishLine(theme);

    /// <summary>Creates the land, horizon, sky, haze and weather of a track. It belongs at the world's origin.</summary>
    public static SceneObject Surroundings(RaceTheme theme) => Landscape.Create(theme);

    /// <summary>Sets the projection, range and antialiasing that the looks need.</summary>
    public static void SetUpCamera(Camera camera)
    {
        (camera.Orthographic, camera.Antialiased) = (false, true);
        (camera.Near, camera.Far) = (0.3f, SkyDome.Radius * 1.5f);
    }

    /// <summary>
    /// Generates the meshes of everything in the world on all cores, so that the race never waits for one, and thins
    /// out crowded scenery. Call it once for a race, while the screen is covered. It does nothing without a window.
    /// </summary>
    public static void Prepare()
    {
        var world = World.Current;
        if (world.RenderBackend is null)
            return;
        var parts = world.FindAll<LodMeshRenderer>(includeInactive: true).Where(part => part.Mesh is not null).ToList();
        LodMesh.GenerateAll(parts.Select(part => part.Mesh!));
        if (world.Rendering.IsSoftware)
            ThinOut([.. parts.Where(part => part.SortingOrder == (int)ToyRole.Scenery)]);
    }

    static void ThinOut(List<LodMeshRenderer> scenery)
    {
        var triangles = scenery.Sum(part => part.Mesh![BudgetLevel].Triangles.Length / 3);
        foreach (var part in scenery)
            part.ScreenTolerance *= MathF.Max(1, triangles / SceneryBudget);
    }
}
