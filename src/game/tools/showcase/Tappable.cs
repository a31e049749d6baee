namespace Zorvane.Showcase;

/// <summary>Tells when its object is tapped out in the world. The object needs a collider to be found by.</summary>
sealed class Tappable : Component
{
    public Signal Tapped { get; } = new();

    protected override void OnFrame()
    {
        var pointer = World.Input.Pointer(0);
        if (!pointer.WentDown || World.Interface.HitTest(pointer.Position) is not null)
            return;
        var place = ShowcaseScenes.Pointed(World);
        if (World.Physics.At(new(place.X, place.Y))?.Object == Object)
            Tapped.Raise();
    }
}
