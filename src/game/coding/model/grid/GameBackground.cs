using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>
/// The scenery behind a section: a backdrop of the level's bundle with decorations on it. A level's author can take hold
/// of each; in play those that stand still are drawn together.
/// </summary>
public sealed partial class GameBackground : Component
{
    readonly List<SceneObject> _placedItems = [];
    GridManager _gridManager = null!;
    CanvasGroup _light = null!;
    Vector3 _positionOffset;

    public void Setup(GridManager gridManager)
    {
        _gridManager = gridManager;
        _light = Object.GetOrAdd<CanvasGroup>();
        _positionOffset = Object.Position;
        _bgEditingCamera = World.FindTagged("BGEditingCamera")?.Get<Camera>();
    }

    public void Unload() => Object.Destroy();

    /// <summary>Where the level wants it.</summary>
    public Vector3 PositionOffset
    {
        get => _positionOffset;
        set => Object.Position = _positionOffset = value;
    }

    /// <summary>Moves it off that place; calls don't add up.</summary>
    public void AddEditorPositionOffset(int x, int y) => Object.Position = _positionOffset + new Vector3(x, y, 0);

    /// <summary>The time of day: lies on the whole scenery, but not on what stands in the grid.</summary>
    public Color LightingColor
    {
        get => _light.Tint;
        set => _light.Tint = value;
    }

    public void PlaceItems(string assetBundle, List<BackgroundItemPlacementData> data)
    {
        var place = Object.Children.Count;
        foreach (var item in data)
        {
            if (Place(assetBundle, item.ItemName ?? "") is not { } placed)
                continue;
            placed.LocalPosition = item.ItemPosition;
            placed.LocalAngles = item.ItemRotation;
        }
        if (!GridManager.IsInEditor)
            JoinStillItems(place);
    }

    SceneObject? Place(string assetBundle, string assetName)
    {
        if (GridManager.Template(assetBundle, assetName) is not { } template)
            return null;
        var placed = template.Copy(Object, assetName);
        placed.LocalScale = new Vector3(_gridManager.CellHeight);
        // Many decorations are things that could as well stand in the grid. Here they are in nobody's way.
        foreach (var obstacle in placed.GetAllBelow<Collidable>(inactiveToo: true))
            obstacle.Destroy(atOnce: true);
        _placedItems.Add(placed);
        return placed;
    }

    /// <summary>
    /// One object for all pictures at the same depth instead of one or more for each. What moves stays what it is.
    /// </summary>
    /// <param name="place">Among the backdrop's children: behind the decorations that move.</param>
    void JoinStillItems(int place)
    {
        var layers = new Dictionary<(int, float), StillSprites>();
        foreach (var item in _placedItems.ToArray())
        {
            foreach (var collider in item.GetAllBelow<Collider>(inactiveToo: true))
                collider.Destroy(atOnce: true);
            if (!IsStill(item))
                continue;
            foreach (var picture in item.GetAllBelow<SpriteRenderer>())
            {
                var depth = picture.Object.Position.Z;
                if (!layers.TryGetValue((picture.SortingOrder, depth), out var layer))
                {
                    layer = layers[(picture.SortingOrder, depth)] = new StillSprites
                    {
                        SortingOrder = picture.SortingOrder,
                    };
                    Object.Add(new SceneObject("Decorations") { layer });
                    layer.Object.Position = new Vector3(0, 0, depth);
                    layer.Object.Place = place++;
                }
                layer.Add(picture);
            }
            _placedItems.Remove(item);
            item.Destroy(atOnce: true);
        }
    }

    static bool IsStill(SceneObject item) =>
        item.GetAllBelow<Component>(inactiveToo: true)
            .TrueForAll(static part => part is SpriteRenderer or GameItem { Billboard: false });
}
