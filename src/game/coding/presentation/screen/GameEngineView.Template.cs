using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane;

partial class GameEngineView
{
    /// <summary>
    /// Builds the screen with its engine, bar and palette. The scene itself only provides the cameras.
    /// </summary>
    internal static SceneObject Template()
    {
        var view = new GameEngineView { _playButtonGroup = new CanvasGroup() };
        var engine = CodingScene.Engine();
        engine.Add(new GameEngineEventTracker());

        var play = Widgets.Button("PlayButton", UiRect.Box(302, 1, 60, 60), "play", color: "leaf", shape: "dome");
        play.Add(view._playButtonGroup);

        var bar = InstructionBar.Template();
        bar.Require("UICanvas/HideableBar").Add(play);
        bar.Require("UICanvas")
            .Add(
                new SceneObject("DebugLevelText")
                {
                    UiRect.At(new Vector2(0, 1), 190, -26, 250, 44),
                    new Text
                    {
                        Size = 9,
                        Color = Widgets.Ink,
                        Horizontal = HorizontalAlign.Left,
                    },
                }
            );
        return new SceneObject { view, engine, bar };
    }
}
