/*
 * Lets two sliders write straight into the scene's GridManager, which holds the size itself, so
 * there is nothing to confirm or undo on closing. Template binds the controls to the view's
 * fields, Setup copies the grid's size into them, and OnShowStart then connects the sliders to
 * Resize.
 */
using Zorvane.Core;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Changes the number of rows and columns that the editor shows. A change applies at once.</summary>
public sealed class GridSettingsPopup : BaseEditorPopup
{
    [Authored]
    Slider _rowSlider = null!;

    [Authored]
    Slider _collumnSlider = null!;

    [Authored]
    Text _sizeText = null!;

    GridManager _grid = null!;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        // The sliders get their handlers only in OnShowStart, so filling them here can't call
        // Resize with one slider set and the other not.
        _grid = World.Require<GridManager>();
        (_rowSlider.Value, _collumnSlider.Value) = (_grid.Rows, _grid.Collumns);
        ShowSize();
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _rowSlider.Changed.Add(Resize);
        _collumnSlider.Changed.Add(Resize);
        CloseAfter("Close");
    }

    /// <summary>
    /// Serves both sliders, so it ignores the value passed and reads the two together. The casts
    /// cut off fractions: 7.9 gives 7 rows.
    /// </summary>
    void Resize(float _)
    {
        _grid.Resize((int)_collumnSlider.Value, (int)_rowSlider.Value);
        ShowSize();
    }

    /// <summary>
    /// Reads the grid and not the sliders, so the text shows the size that the grid really has.
    /// </summary>
    void ShowSize() => _sizeText.Value = $"{_grid.Collumns} × {_grid.Rows} cells";

    internal static SceneObject Template()
    {
        const int collumns = GridManager.PlayedCollumns;
        const int rows = GridManager.PlayedRows;
        var view = new GridSettingsPopup();
        var note = $"The game always plays {collumns} × {rows} cells. What a smaller grid hides is kept.";
        return Dialog(
            view,
            Window("Grid settings", 460, 256)
                .With(
                    Label("Rows", At(20, 56, 90, 36)),
                    SliderBar("RowCount", At(110, 56, 330, 36), 1, rows).Bind(out view._rowSlider),
                    Label("Columns", At(20, 98, 90, 36)),
                    SliderBar("CollumnCount", At(110, 98, 330, 36), 2, collumns).Bind(out view._collumnSlider),
                    Label(note, At(20, 142, 420, 50), Hollow, size: 15),
                    Heading("", At(20, 204, 200, 36), Widgets.Ink, size: 17).Bind(out view._sizeText)
                )
                .With(Footer(("Close", "Close")))
        );
    }
}
