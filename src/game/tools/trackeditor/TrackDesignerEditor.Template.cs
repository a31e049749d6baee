/*
 * Builds the editor's panel and later connects its controls to the editor's methods. Template runs
 * first and only lays out named objects; SetupControls, called from Setup, finds them again by
 * those names and adds the handlers. The command table feeds both steps, so a new entry there gets
 * its button and its action together.
 */
using Zorvane.Racing;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class TrackDesignerEditor
{
    const float ColumnWidth = 116;
    const float RowHeight = 31;

    /// <summary>
    /// Holds the right column first and the left one second; SetupControls relies on this order.
    /// </summary>
    [Authored]
    SceneObject[] _buttonsGroups = [];

    [Authored]
    Toggle _allowPowerupsToggle = null!;

    [Authored]
    Text _modifiedAlert = null!;

    (string Label, Action Action)[] Commands =>
        [
            ("New items", GenerateTrack),
            ("Same items", RegenerateTrack),
            ("+ Opponent", AddAICar),
            ("- Opponent", RemoveAICar),
            ("+ Obstacle", AddObstacle),
            ("- Obstacle", RemoveObstaclee),
            ("Set decoys", SetDecoys),
            ("Export", Export),
        ];

    /// <summary>
    /// The labels serve as object names too, so they must be unique within their column. This
    /// editor instance supplies the command labels and receives the references to the controls.
    /// </summary>
    internal static SceneObject Template()
    {
        var editor = new TrackDesignerEditor();
        // One row per enum value. The first, None, is labelled "Pieces" and starts switched on,
        // which matches the editor's initial mode.
        var modes = Enum.GetValues<TrackDesignerEditMode>();
        var right = new SceneObject("Layout") { UiRect.At(new(1, 1), -ColumnWidth - 6, -112, 0, 0) }
            .WithAll(editor.Commands.Select((command, row) => TextButton(command.Label, Row(row), command.Label)))
            .With(CheckBox("RecordUsableTiles", Row(editor.Commands.Length), "Record gaps"));
        var left = new SceneObject("LeftLayout") { UiRect.At(new(0, 1), 5, -100, 0, 0) }
            .WithAll(
                modes.Select(
                    (mode, row) => Choice($"{mode}", Row(row), row == 0 ? "Pieces" : $"{mode}", isOn: row == 0)
                )
            )
            .With(CheckBox("AllowPowerups", Row(modes.Length), "Power-ups").Bind(out editor._allowPowerupsToggle));
        editor._buttonsGroups = [right, left];
        var canvas = EditorCanvas(ViewLayers.TopBar)
            .With(
                right,
                left,
                TextButton("ToggleButtonUI", UiRect.At(new(0.5f, 1), 0, -17, ColumnWidth, 28), "Tools", Sun),
                Label("Modified", UiRect.At(new(0.5f, 1), 130, -28, ColumnWidth, 28), name: "ModifiedAlert")
                    .Bind(out editor._modifiedAlert)
            );
        return new SceneObject(TrackDesignerView.EditorTemplate) { editor, canvas };

        // Rows are 31 apart and 28 high, which leaves a gap of 3. Each column's check box takes
        // the row after its last entry, such as row 8 below the eight commands.
        static UiRect Row(int row) => At(0, row * RowHeight, ColumnWidth, RowHeight - 3);
    }

    /// <summary>
    /// Needs _gridManager to be set, and should run once, because each run adds the handlers again.
    /// </summary>
    void SetupControls()
    {
        var (right, left) = (_buttonsGroups[0], _buttonsGroups[1]);
        foreach (var (label, action) in Commands)
            right.Require<Button>(label).Clicked.Add(action);
        right.Require<Toggle>("RecordUsableTiles").Changed.Add(RecordUsableTiles);
        _allowPowerupsToggle.Changed.Add(HandleEnablePowerups);
        Object.Require<Button>("UICanvas/ToggleButtonUI").Clicked.Add(ToggleButtonUI);
        // The toggle's new value is ignored: tapping the mode that is already on chooses it again
        // and switches it back on, so exactly one stays lit.
        foreach (var mode in Enum.GetValues<TrackDesignerEditMode>())
            left.Require<Toggle>($"{mode}").Changed.Add(_ => Choose(mode));

        _modifiedAlert.Enabled = false;
        // The pulse runs all the time, and only Enabled decides whether it can be seen. It starts
        // hidden until the grid reports a change.
        _modifiedAlert.FadeTo(0.5f, new Motion(0.66f) { Loops = Motion.Forever, PingPong = true });
        _gridManager.OnTrackModified.Add(isModified => _modifiedAlert.Enabled = isModified);

        void Choose(TrackDesignerEditMode chosen)
        {
            ChangeEditType(chosen);
            // Set silently, because a normal change would call Choose again for each toggle.
            foreach (var mode in Enum.GetValues<TrackDesignerEditMode>())
                left.Require<Toggle>($"{mode}").SetSilently(mode == chosen);
        }
    }

    public void ToggleButtonUI()
    {
        // The button that calls this is outside both groups, so it stays in reach while they are
        // hidden.
        foreach (var group in _buttonsGroups)
            group.Active = !group.Active;
    }

    /// <summary>
    /// The editor has to sit below a TrackDesignerView in the scene.
    /// </summary>
    void SetDecoys() => Object.RequireInParents<TrackDesignerView>().SetRedHerringTiles();
}
