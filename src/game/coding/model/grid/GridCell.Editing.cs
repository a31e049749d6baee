using System.Numerics;

namespace Zorvane.Core;

// Level editor: the cell's outline and placement highlight.
public sealed partial class GridCell
{
    /// <summary>Name of the highlight's template in the bundle "resources".</summary>
    internal const string EditorSprite = "EditorCellSprite";

    static readonly Color _outlineColor = Color.Hex("#2B1E4A40");

    SpriteRenderer? _sprite;

    /// <summary>Template of the highlight: a white square, one cell in size.</summary>
    internal static SceneObject Highlight() =>
        new()
        {
            new SpriteRenderer
            {
                Sprite = Sprite.FromTexture(new Texture(1, 1, [255, 255, 255, 255])),
                SortingOrder = 100,
            },
        };

    /// <summary>Adds the cell's outline and highlight in the level editor. Does nothing in play.</summary>
    public void Setup()
    {
        if (!GridManager.IsInEditor)
            return;
        var (center, corner) = (Object.Position, new Vector3(Width, Height, 0) / 2);
        var across = corner with { Y = -corner.Y };
        Object.Add(
            new LineRenderer
            {
                Points = [center - corner, center - across, center + corner, center + across],
                Closed = true,
                Width = 1,
                Color = _outlineColor,
            }
        );
        Object.Add(new CellRecorder());
        if (GameService.Resources.Load<SceneObject>("resources", EditorSprite) is { } template)
            _sprite = PlaceCopy(template, static _ => { }).Get<SpriteRenderer>();
        UnHighlightEditorPlacement();
    }

    /// <summary>Highlights the cell in white: the dragged item can be placed here.</summary>
    public void HighlightEditorPlacement() => SetHighlightColor(Color.White.WithAlpha(0.5f));

    /// <summary>Highlights the cell in red: the dragged item can't be placed here.</summary>
    public void UnavailableEditorPlacement() => SetHighlightColor(new Color(1, 0, 0, 0.5f));

    public void UnHighlightEditorPlacement() => SetHighlightColor(Color.Clear);

    void SetHighlightColor(Color color) => _sprite?.Color = color;

    /// <summary>
    /// Copies the field values of the cell's item into the document every frame, so that edits are kept.
    /// </summary>
    sealed class CellRecorder : Component
    {
        protected override void OnFrame() => Object.Require<GridCell>().SetVariables();
    }
}
