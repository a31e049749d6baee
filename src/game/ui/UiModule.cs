namespace Zorvane;

/// <summary>Registers the top bar, the scene-change cover and the transitions between screens.</summary>
public static class UiModule
{
    public static void Register(World world)
    {
        world.AddView<GameUIOverlay>(GameUIOverlay.Template);
        world.AddView<StateCompleteTransitionOverlay>(StateCompleteTransitionOverlay.Template);
        world.AddView<BasicWipeTransition>(BasicWipeTransition.Template);
        world.AddView<DoorsTransition>(DoorsTransition.Template);
        world.AddView<FadeTransition>(FadeTransition.Template);
    }
}
