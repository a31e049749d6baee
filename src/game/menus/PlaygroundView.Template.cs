/*
 * Builds the view beside a canvas with one button, whose name OnShowComplete uses to attach
 * PlayOn.
 */
using System.Numerics;

namespace Zorvane;

partial class PlaygroundView
{
    internal static SceneObject Template()
    {
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Screen);
        canvas.Add(Widgets.Button("NextButton", UiRect.At(Vector2.One, -46, -46, 60, 60), "next"));
        return new SceneObject { new PlaygroundView(), canvas };
    }
}
