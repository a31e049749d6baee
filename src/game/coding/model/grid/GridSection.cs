namespace Zorvane.Core;

/// <summary>
/// The cells of one built section, under one parent object so that they are activated and destroyed together.
/// </summary>
sealed class GridSection(int number, int collumns, int rows)
{
    public int Number => number;

    public SceneObject Object { get; } = new($"Section {number}", active: false);

    /// <summary>The cells, column by column, each column from the bottom up.</summary>
    public GridCell[] Cells { get; } = new GridCell[collumns * rows];

    /// <summary>The cell at (x, y), which must be inside the grid.</summary>
    public ref GridCell this[int x, int y] => ref Cells[x * rows + y];

    /// <summary>Returns the cells of a column, from the bottom up.</summary>
    public ReadOnlySpan<GridCell> Collumn(int x) => Cells.AsSpan(x * rows, rows);

    public bool Contains(int x, int y) => x >= 0 && x < collumns && y >= 0 && y < rows;

    public GridCell Nearest(int x, int y) => this[Math.Clamp(x, 0, collumns - 1), Math.Clamp(y, 0, rows - 1)];
}
