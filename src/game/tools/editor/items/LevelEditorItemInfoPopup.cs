using System.Numerics;
using Zorvane.Core;

namespace Zorvane.LevelEditor;

/// <summary>
/// A small window beside a placed item, with a row for each of its <see cref="LevelEditorVariable"/> fields. It edits
/// the live item, whose cell copies the values into the level.
/// </summary>
public sealed partial class LevelEditorItemInfoPopup : EditorOverlay
{
    /// <summary>The distance from the item's centre to the panel's edge, in canvas units.</summary>
    const float Gap = 70;

    [Authored]
    SceneObject _floatVariableTemplate = null!;

    [Authored]
    SceneObject _boolVariableTemplate = null!;

    [Authored]
    SceneObject _optionVariableTemplate = null!;

    [Authored]
    UiRect _titleRect = null!;

    [Authored]
    Text _titleText = null!;

    [Authored]
    UiRect _bg = null!;

    [Authored]
    Canvas _canvas = null!;

    [Authored]
    LineRenderer _lineRenderer = null!;

    readonly List<SceneObject> _variables = [];
    bool _draggingWindow;
    SceneObject? _item;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _canStartOverUI = true;
        _bg.Object.LocalScale = Vector3.Zero;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("CloseButton");
    }

    public override void OnHideStart()
    {
        _lineRenderer.Enabled = false;
        World.Tweens.Stop(_bg.Object);
        _bg.Object.ScaleTo(0, new Motion(0.2f, Ease.InBack) { Done = OnHideComplete });
    }

    /// <summary>Shows an item's fields, in place of those shown before.</summary>
    public void SetItem(SceneObject? item)
    {
        if (item is null || IsHiding)
            return;
        _item = item;
        _titleText.Value = item.Name;
        _variables.ForEach(static row => row.Destroy());
        _variables.Clear();
        foreach (var component in item.GetAllInChildren<Component>(includeInactive: true))
            AddRows(component);

        PlaceBeside(World.FindTagged("MainCamera")!.Require<Camera>().WorldToScreen(item.Position).AsVector2());
        World.Tweens.Stop(_bg.Object);
        _bg.Object.LocalScale = Vector3.Zero;
        _bg.Object.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    void AddRows(Component component)
    {
        foreach (var field in GridCell.VariableFieldsOf(component))
        {
            var template = Type.GetTypeCode(field.FieldType) switch
            {
                _ when field.FieldType.IsEnum => null,
                TypeCode.Int32 or TypeCode.Single => _floatVariableTemplate,
                TypeCode.Boolean => _boolVariableTemplate,
                TypeCode.String => _optionVariableTemplate,
                _ => null,
            };
            if (template?.Copy(template.Parent, field.Name) is not { } copy)
                continue;
            copy.Active = true;
            var row = copy.Require<ItemPopupBaseVariable>();
            row.Init(field, component);
            row.SetLabel(field.Name);
            _variables.Add(copy);
        }
    }

    /// <summary>Puts the panel beside a screen position, on the side with more room, and points the line there.</summary>
    void PlaceBeside(Vector2 screen)
    {
        World.Ui.UpdateLayout(_bg);
        var point = (screen - World.Display.Size / 2) / _canvas.ScaleFactor;
        _bg.AnchoredPosition = point + new Vector2((point.X > 0 ? -1 : 1) * (Gap + _bg.Size.X / 2), 0);
        var target = _canvas.Object.PointToWorld(new Vector3(point, 0));
        _lineRenderer.Points = [target, target];
    }

    public override void HandleInputDown(InputTracker tracker) =>
        _draggingWindow = _titleRect.Contains(tracker.Position.AsVector2(), _canvas.Camera!);

    public override void HandleInputUp(InputTracker tracker) => _draggingWindow = false;

    protected override void OnLate()
    {
        if (_item is null)
            return;
        // An erased item, or one of a section that is no longer shown, has nothing left to edit.
        if (_item.IsDestroyed)
            Close();

        var position = _bg.AnchoredPosition;
        if (_draggingWindow && _currentTracker is { } finger)
            position += finger.DeltaPosition.AsVector2() / _canvas.ScaleFactor;
        var reach = Vector2.Max((_canvas.Object.Rect!.Size - _bg.Size) / 2, Vector2.Zero);
        _bg.AnchoredPosition = Vector2.Clamp(position, -reach, reach);
        _lineRenderer.Points[0] = _bg.Object.Position;
    }
}
