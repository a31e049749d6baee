using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>
/// The background of a section: a backdrop from the level's bundle with decorations on it. In the editor each
/// decoration can be dragged; in play, static decorations are batched.
/// </summary>
public sealed partial class GameBackground : Component
{
    readonly List<SceneObject> _placedItems = [];
    GridManager _gridManager = null!;
    CanvasGroup _tintGroup = null!;
    Vector3 _positionOffset;

    public void Setup(GridManager gridManager)
    {
        _gridManager = gridManager;
        _tintGroup = Object.GetOrAdd<CanvasGroup>();
        _positionOffset = Object.Position;
        _bgEditingCamera = World.FindTagged("BGEditingCamera")?.Get<Camera>();
    }

    public void Unload() => Object.Destroy();

    /// <summary>The background's world position as the level defines it.</summary>
    public Vector3 PositionOffset
    {
        get => _positionOffset;
        set => Object.Position = _positionOffset = value;
    }

    /// <summary>Positions the background at (x, y) from <see cref="PositionOffset"/>. Calls don't accumulate.</summary>
    public void AddEditorPositionOffset(int x, int y) => Object.Position = _positionOffset + new Vector3(x, y, 0);

    /// <summary>
    /// Tint that suggests the time of day. It applies to the whole background but not to the grid's items.
    /// </summary>
    public Color LightingColor
    {
        get => _tintGroup.Tint;
        set => _tintGroup.Tint = value;
    }

    public void PlaceItems(string assetBundle, List<BackgroundItemPlacementData> data)
    {
        var siblingIndex = Object.Children.Count;
        foreach (var item in data)
        {
            if (AddDecoration(assetBundle, item.ItemName ?? "") is not { } placed)
                continue;
            placed.LocalPosition = item.ItemPosition;
            placed.LocalAngles = item.ItemRotation;
        }
        if (!GridManager.IsInEditor)
            BatchStaticItems(siblingIndex);
    }

    SceneObject? AddDecoration(string assetBundle, string assetName)
    {
        if (GridManager.LoadTemplate(GridManager.BundleOf(assetBundle, assetName), assetName) is not { } template)
            return null;
        var placed = template.Copy(Object, assetName);
        placed.LocalScale = new Vector3(_gridManager.CellHeight);
        // Many decorations share a template with a grid item, but must not act as obstacles here.
        foreach (var obstacle in placed.GetAllInChildren<Collidable>(includeInactive: true))
            obstacle.Destroy(immediately: true);
        if (GridManager.IsInEditor)
            MakePickable(placed);
        _placedItems.Add(placed);
        return placed;
    }

    /// <summary>
    /// Removes the decorations' colliders, and replaces static decorations with one batched object per sorting order
    /// and depth. Animated decorations remain separate objects.
    /// </summary>
    /// <param name="siblingIndex">Sibling index of the first batch, which puts it behind animated decorations.</param>
    void BatchStaticItems(int siblingIndex)
    {
        var layers = new Dictionary<(int, float), StaticSpriteBatch>();
        foreach (var item in _placedItems.ToArray())
        {
            foreach (var collider in item.GetAllInChildren<Collider>(includeInactive: true))
                collider.Destroy(immediately: true);
            if (!IsStatic(item))
                continue;
            foreach (var renderer in item.GetAllInChildren<SpriteRenderer>())
            {
                var depth = renderer.Object.Position.Z;
                if (!layers.TryGetValue((renderer.SortingOrder, depth), out var layer))
                {
                    layer = layers[(renderer.SortingOrder, depth)] = new StaticSpriteBatch
                    {
                        SortingOrder = renderer.SortingOrder,
                    };
                    Object.Add(new SceneObject("Decorations") { layer });
                    layer.Object.Position = new Vector3(0, 0, depth);
                    layer.Object.SiblingIndex = siblingIndex++;
                }
                layer.Add(renderer);
            }
            _placedItems.Remove(item);
            item.Destroy(immediately: true);
        }
    }

    static bool IsStatic(SceneObject item) =>
        item.GetAllInChildren<Component>(includeInactive: true)
            .TrueForAll(static part => part is SpriteRenderer or GameItem { Billboard: false });
}
