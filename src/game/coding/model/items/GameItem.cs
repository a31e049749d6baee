using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Placement options for an object in a level: random rotation, facing the camera, and covering several cells. The
/// level editor offers every template that has one.
/// </summary>
public sealed class GameItem : Component
{
    /// <summary>How many cells an item can cover in each direction from its own.</summary>
    const int MaxReach = 9;

    [LevelEditorVariable]
    public bool RandomlyRotate;

    [LevelEditorVariable]
    public bool SnapRotationsTo90Degrees;

    /// <summary>
    /// True to apply the random rotation about the Z axis, for top-down levels, instead of the Y axis.
    /// </summary>
    [LevelEditorVariable]
    public bool RotateTopDown;

    [LevelEditorVariable]
    public bool Billboard;

    /// <summary>False if the item takes only its own cell, however far its colliders reach.</summary>
    public bool CoversCells = true;

    /// <summary>
    /// Makes a template available in the level editor, without changing how it plays. Returns the template.
    /// </summary>
    public static SceneObject Placeable(SceneObject template)
    {
        if (template.Get<GameItem>() is null)
            template.Add(new GameItem { CoversCells = false });
        return template;
    }

    /// <summary>Returns the area that an object's visible sprites cover, in its local space; null if it has none.</summary>
    /// <param name="item">The object.</param>
    /// <param name="bodyOnly">Leaves out what is marked as <see cref="OutsideBody"/>.</param>
    public static Rect? SpriteArea(SceneObject item, bool bodyOnly = false)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var renderer in item.GetAllInChildren<Drawable>())
        {
            if (bodyOnly && renderer.Object.Get<OutsideBody>() is not null)
                continue;
            foreach (var corner in CornersOf(renderer))
            {
                var point = item.PointFromWorld(renderer.Object.PointToWorld(new Vector3(corner, 0))).AsVector2();
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
        }
        return min.X <= max.X ? Rect.FromMinMax(min, max) : null;
    }

    static IEnumerable<Vector2> CornersOf(Drawable drawable) =>
        drawable switch
        {
            SpriteRenderer { Color.A: > 0 } sprite => [sprite.Bounds.Min, sprite.Bounds.Max],
            Character figure => figure.RestBounds.SelectMany(static part => new[] { part.Min, part.Max }),
            _ => [],
        };

    protected override void OnCreated()
    {
        if (RandomlyRotate && Object.Children is [var child, ..])
            Rotate(child, World.Random.NextSingle() * 720 - 360);
        // Offset the animations, so that copies of a template don't move in sync.
        foreach (var animator in Object.GetAllInChildren<Animator>())
            animator.Advance(World.Random.NextSingle());
        if (Billboard && World.FindTagged("MainCamera") is { } camera)
            Run(FaceCamera(camera));
    }

    void Rotate(SceneObject child, float angle)
    {
        if (SnapRotationsTo90Degrees)
            angle = MathF.Round(angle / 90) * 90;
        var angles = child.LocalAngles;
        child.LocalAngles = RotateTopDown ? angles with { Z = angle } : angles with { Y = angle };
    }

    IEnumerator<Wait> FaceCamera(SceneObject camera)
    {
        while (camera.Exists())
        {
            Object.LocalRotation = camera.LocalRotation;
            yield return Wait.Frame;
        }
    }

    /// <summary>
    /// Replaces the object's colliders with one box for its own cell and one for each other cell that its sprites
    /// cover. Meant for building templates.
    /// </summary>
    public void SetCollidersForMesh()
    {
        foreach (var old in Object.Components.OfType<Collider>().ToArray())
            old.Destroy(immediately: true);
        var area = SpriteArea(Object) ?? default;
        var (min, max) = (Vector2.Min(area.Min, Vector2.Zero), Vector2.Max(area.Max, Vector2.Zero));
        for (var x = -MaxReach; x <= MaxReach; x++)
        for (var y = -MaxReach; y <= MaxReach; y++)
            if (x >= min.X && x <= max.X && y >= min.Y && y <= max.Y)
                Object.Add(new BoxCollider { Center = new Vector3(x, y, 0) });
    }
}
