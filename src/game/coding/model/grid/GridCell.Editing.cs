using System.Numerics;

namespace Zorvane.Core;

// How a cell shows itself to a level's author.
public sealed partial class GridCell
{
    /// <summary>Its template, in the bundle of the game's own things.</summary>
    internal const string EditorSprite = "EditorCellSprite";

    static readonly Color _outline = Color.Hex("#2B1E4A");

    SpriteRenderer? _sprite;

    /// <summary>A plain square, as large as a cell.</summary>
    internal static SceneObject Highlight() =>
        new()
        {
            new SpriteRenderer { Sprite = Sprite.Of(new Texture(1, 1, [255, 255, 255, 255])), SortingOrder = 100 },
        };

    /// <summary>Only a level's author sees where cells are.</summary>
    public void Setup()
    {
        if (!GridManager.IsInEditor)
            return;
        var (middle, corner) = (Object.Position, new Vector3(Width, Height, 0) / 2);
        var across = corner with { Y = -corner.Y };
        Object.Add(
            new LineRenderer
            {
                Points = [middle - corner, middle - across, middle + corner, middle + across],
                Closed = true,
                Width = 1,
                Color = _outline,
            }
        );
        Object.Add(new CellRecorder());
        if (GameService.Resources.Load<SceneObject>("resources", EditorSprite) is { } template)
            _sprite = Place(template, static _ => { }).Get<SpriteRenderer>();
        UnHighlightEditorPlacement();
    }

    /// <summary>What is being dragged can stand here.</summary>
    public void HighlightEditorPlacement() => Show(Color.White.WithAlpha(0.5f));

    /// <summary>Something is in the way.</summary>
    public void UnavailableEditorPlacement() => Show(new Color(1, 0, 0, 0.5f));

    public void UnHighlightEditorPlacement() => Show(Color.Clear);

    void Show(Color color) => _sprite?.Color = color;

    /// <summary>What the author changes on the thing in a cell comes into the document.</summary>
    sealed class CellRecorder : Component
    {
        protected override void OnFrame() => Object.Get<GridCell>()!.SetVariables();
    }
}
