using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// Level editor: arranging the decorations with the mouse and modifier keys.
public sealed partial class GameBackground
{
    /// <summary>
    /// Cell size in world units, for snapping. Cell centres are offset from its multiples by the next two values.
    /// </summary>
    const float CellSize = 54;
    const float SnapOffsetX = -27;
    const float SnapOffsetY = -33;

    Camera? _bgEditingCamera;

    /// <summary>The decoration that is being dragged.</summary>
    SceneObject? _lastHitObject;

    /// <summary>The pointer's world position in the previous frame.</summary>
    Vector3 _worldPosition;

    /// <summary>True once a right click has been handled, until the button is released.</summary>
    bool _clicked;

    /// <summary>The decorations as records for a level file, with positions rounded to half units.</summary>
    public List<BackgroundItemPlacementData> PositionedItems =>
        _placedItems.ConvertAll(static item => new BackgroundItemPlacementData
        {
            ItemName = item.Name,
            ItemPosition = RoundToHalves(item.LocalPosition),
            ItemRotation = new Vector3(
                WrapAngle(item.LocalAngles.X),
                WrapAngle(item.LocalAngles.Y),
                WrapAngle(item.LocalAngles.Z)
            ),
        });

    static Vector3 RoundToHalves(Vector3 position) => Round(position * 2) / 2;

    static Vector3 Round(Vector3 position) => Vector3.Round(position, MidpointRounding.ToEven);

    /// <summary>Wraps an angle in degrees into the range [0, 360).</summary>
    static float WrapAngle(float angle) => (angle % 360 + 360) % 360;

    /// <summary>Adds a decoration at the world origin.</summary>
    public void PlaceItem(string assetBundle, string assetName)
    {
        if (AddDecoration(assetBundle, assetName) is { } placed)
            placed.Position = Vector3.Zero;
    }

    /// <summary>
    /// Drags, copies or deletes a decoration, or moves the whole background. Call every frame while the pointer is
    /// down.
    /// </summary>
    public void HandleInput(InputTracker tracker)
    {
        if (_bgEditingCamera.OrNull() is not { } camera)
            return;
        if (tracker.FingerId == 1)
            DeleteOrCopy(camera, tracker);
        else if (World.Input.IsDown(Key.LeftControl))
            PositionOffset += tracker.DeltaPosition * (World.Input.IsDown(Key.LeftShift) ? 0.5f : 1);
        else
            Drag(camera, tracker);
    }

    public void HandleInputUp()
    {
        _clicked = false;
        _lastHitObject = null;
    }

    /// <summary>Gives a decoration without a collider one around its sprites, so that the pointer can find it.</summary>
    static void MakePickable(SceneObject decoration)
    {
        if (decoration.GetInChildren<Collider>() is not null)
            return;
        var area = GameItem.SpriteArea(decoration) ?? new Rect(-0.5f, -0.5f, 1, 1);
        decoration.Add(
            new BoxCollider { Center = new Vector3(area.Min + area.Size / 2, 0), Size = new Vector3(area.Size, 0.01f) }
        );
    }

    /// <summary>Returns the nearest decoration under the pointer. The grid's items don't hide it.</summary>
    SceneObject? ItemUnder(Camera camera, InputTracker tracker)
    {
        var ray = camera.ScreenRay(new Vector2(tracker.Position.X, tracker.Position.Y));
        return _placedItems.Where(IsHit).OrderByDescending(static item => item.Position.Z).LastOrDefault();

        bool IsHit(SceneObject item)
        {
            var point = ray.At((item.Position.Z - ray.Origin.Z) / ray.Direction.Z).AsVector2();
            return item.GetAllInChildren<Collider>().Exists(collider => collider.OverlapsPoint(point));
        }
    }

    void DeleteOrCopy(Camera camera, InputTracker tracker)
    {
        if (_clicked)
            return;
        _clicked = true;
        if (ItemUnder(camera, tracker) is not { } item)
            return;
        if (World.Input.IsDown(Key.D))
        {
            _placedItems.Remove(item);
            item.Destroy();
        }
        else if (World.Input.IsDown(Key.C))
        {
            var copy = item.Copy(Object);
            copy.LocalPosition += new Vector3(0, item.LocalScale.Y, 0);
            _placedItems.Add(copy);
        }
    }

    void Drag(Camera camera, InputTracker tracker)
    {
        var pointer = camera.ScreenToWorld(tracker.Position with { Z = -camera.Object.Position.Z });
        if (_lastHitObject.OrNull() is { } item)
            Drag(item, pointer, pointer - _worldPosition);
        else
            _lastHitObject = ItemUnder(camera, tracker);
        _worldPosition = pointer;
    }

    void Drag(SceneObject item, Vector3 to, Vector3 delta)
    {
        var input = World.Input;
        if (input.IsDown(Key.Z))
            item.Position += new Vector3(0, 0, delta.Y);
        else if (input.IsDown(Key.X))
            item.Position += new Vector3(delta.X, 0, 0);
        else if (input.IsDown(Key.Y))
            item.Position += new Vector3(0, delta.Y, 0);
        else if (input.IsDown(Key.E))
            item.LocalAngles -= new Vector3(0, delta.X, 0);
        else if (input.IsDown(Key.R))
            item.LocalAngles += new Vector3(delta.Y, 0, 0);
        else if (input.IsDown(Key.T))
            item.LocalAngles += new Vector3(0, 0, delta.Y);
        else if (input.IsDown(Key.S))
            // Snap to the centre of a cell.
            item.Position =
                Round(new Vector3(to.X, to.Y, 0) / CellSize) * CellSize + new Vector3(SnapOffsetX, SnapOffsetY, 0);
        else
            item.Position += delta;
    }
}
