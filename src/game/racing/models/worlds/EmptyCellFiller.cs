namespace Zorvane.Racing;

/// <summary>
/// Adds one of a world's small pieces of scenery, chosen by the cell that it stands in, so that neighbours differ.
/// </summary>
sealed class EmptyCellFiller : Component
{
    public RaceTheme Theme { get; set; }

    protected override void OnStarted()
    {
        var cell = Object.Position / RoadShape.CellSize;
        var (x, y) = (Math.Abs((int)MathF.Round(cell.X)), Math.Abs((int)MathF.Round(cell.Z)));
        // The product breaks up the diagonal rows that a plain sum would give.
        if (Object.Children.Count == 0)
            Object.Add(SceneryLooks.Filler(Theme, x * 3 + y * 2 + x * y / 2));
    }
}
