using System.Numerics;
using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>The scenery behind a section: a backdrop of the level's bundle with decorations on it.</summary>
public sealed class GameBackground : Component
{
    GridManager _gridManager = null!;
    Vector3 _positionOffset;

    public void Setup(GridManager gridManager)
    {
        _gridManager = gridManager;
        _positionOffset = Object.Position;
    }

    public void Unload() => Object.Destroy();

    public Vector3 PositionOffset
    {
        get => _positionOffset;
        set => Object.Position = _positionOffset = value;
    }

    /// <summary>Moves the backdrop off its stored place; calls don't add up.</summary>
    public void AddEditorPositionOffset(int x, int y) => Object.Position = _positionOffset + new Vector3(x, y, 0);

    public void PlaceItems(string assetBundle, List<BackgroundItemPlacementData> data)
    {
        foreach (var item in data)
        {
            if (GameService.Resources.Load<SceneObject>(assetBundle, item.ItemName ?? "") is not { } template)
                continue;
            var placed = template.Copy(Object, item.ItemName);
            placed.LocalPosition = item.ItemPosition;
            placed.LocalAngles = item.ItemRotation;
            placed.LocalScale = new Vector3(_gridManager.CellHeight);
        }
    }
}
