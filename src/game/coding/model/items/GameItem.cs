using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Placement options for an object in a level: random rotation, facing the camera, and covering several cells.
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
        var (min, max) = (Vector3.Zero, Vector3.Zero);
        foreach (var renderer in Object.GetAllInChildren<SpriteRenderer>())
        foreach (var corner in (ReadOnlySpan<Vector2>)[renderer.Bounds.Min, renderer.Bounds.Max])
        {
            var point = Object.PointFromWorld(renderer.Object.PointToWorld(new Vector3(corner, 0)));
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
        for (var x = -MaxReach; x <= MaxReach; x++)
        for (var y = -MaxReach; y <= MaxReach; y++)
            if (x >= min.X && x <= max.X && y >= min.Y && y <= max.Y)
                Object.Add(new BoxCollider { Center = new Vector3(x, y, 0) });
    }
}
