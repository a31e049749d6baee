namespace Zorvane.Showcase;

/// <summary>Raises <see cref="Tapped"/> when its object is tapped in the world. The object needs a collider.</summary>
sealed class Tappable : Component
{
    public Signal Tapped { get; } = new();

    protected override void OnFrame()
    {
        var pointer = World.Input.Pointer(0);
        if (!pointer.WasPressed || World.Ui.HitTest(pointer.Position) is not null)
            return;
        var position = ShowcaseScenes.PointerWorldPosition(World);
        if (World.Physics.OverlapPoint(new(position.X, position.Y))?.Object == Object)
            Tapped.Raise();
    }
}
