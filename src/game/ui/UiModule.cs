namespace Zorvane;

/// <summary>Registers the scene-change cover.</summary>
public static class UiModule
{
    public static void Register(World world) =>
        world.AddView<StateCompleteTransitionOverlay>(StateCompleteTransitionOverlay.Template);
}
