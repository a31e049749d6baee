using Zorvane.Racing;

namespace Zorvane;

/// <summary>Registers the track designer's scene and views.</summary>
public static class DesignerModule
{
    public static void Register(World world)
    {
        world.AddScene<TrackDesignerView>(TWScene.TrackDesigner, () => [TrackDesignerView.Cameras()]);
        world.AddView<TrackDesignerView>(TrackDesignerView.Template);
        world.AddView<TrackDesignerAreYouSurePopup>(TrackDesignerAreYouSurePopup.Template);
    }
}
