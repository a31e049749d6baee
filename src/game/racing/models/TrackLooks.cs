namespace Zorvane.Racing;

/// <summary>
/// Creates the looks of a track and its world. Each call returns a new tree without colliders. Meshes are shared, and
/// are generated only when they are drawn or <see cref="Prepare"/> is called.
/// </summary>
public static class TrackLooks
{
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
    /// Generates the meshes of everything in the world on all cores, so that the race never waits for one. Call it
    /// while the screen is covered. It does nothing without a window.
    /// </summary>
    public static void Prepare()
    {
        var world = World.Current;
        if (world.RenderBackend is not null)
            LodMesh.GenerateAll(
                world.FindAll<LodMeshRenderer>(includeInactive: true).Select(part => part.Mesh).OfType<LodMesh>()
            );
    }
}
