/*
 * Sets up two small screens and a question, and lets a table decide which button leads where.
 * Build registers a factory for each view with the world, fills a FlowController with rows that
 * start from Garden, and adds a component that requests Garden shortly after the start. The
 * buttons hold no targets of their own: their object names are matched by the ButtonName of the
 * rows. When the scene is destroyed, the same component closes overlays and the current screen, so
 * that they don't outlive it.
 */
namespace Zorvane.Showcase;

/// <summary>Shows the transitions, a modal question and the way back, all driven by a flow table.</summary>
static class FlowScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var world = World.Current;
        // The factory makes a new view and canvas at each call. The button texts must stay equal
        // to the names used in the rows below, or a button has no row.
        world.AddView<Garden>(() => Screen(new Garden(), art["flower"], "Wipe", "Doors", "Fade", "Ask"));
        world.AddView<Shed>(() => Screen(new Shed(), art["crate"], "Back"));
        world.AddView<Question>(Question.Template);
        // Three rows go straight to the shed and differ in their transition. The Ask row opens
        // Question as an overlay instead, and the step to the shed moves into the popup's own
        // options.
        var flow = new FlowController
        {
            Flow =
            [
                Row("Wipe", ToShed(nameof(BasicWipeTransition))),
                Row("Doors", ToShed(nameof(DoorsTransition))),
                Row("Fade", ToShed(nameof(FadeTransition))),
                Row(
                    "Ask",
                    new FlowOption
                    {
                        OpenAsType = ViewType.Overlay,
                        PopupType = nameof(Question),
                        ExitPoint = nameof(Question),
                    }
                ) with
                {
                    PopupOptions = new FlowPopupOption
                    {
                        BodyText = "Go to the shed?",
                        YesText = "Yes",
                        NoText = "No",
                        Options = [ToShed("")],
                    },
                },
            ],
        };
        return [.. GameScenes.Start(), GameScenes.Cameras(), new SceneObject("Flow") { flow, new ViewsOfThisScene() }];
    }

    /// <summary>
    /// Views and transitions are named by strings; nameof keeps these in step when a class is
    /// renamed.
    /// </summary>
    static FlowOption ToShed(string transition) => new() { ExitPoint = nameof(Shed), TransitionType = transition };

    /// <summary>
    /// The entry point is fixed to Garden, so the table holds no row for the shed's Back button.
    /// </summary>
    static FlowItem Row(string button, FlowOption option) =>
        new()
        {
            EntryPoint = nameof(Garden),
            ButtonName = button,
            Options = option,
        };

    /// <summary>
    /// The view component and the canvas go into one object, with the canvas as a child named
    /// Canvas.
    /// </summary>
    static SceneObject Screen(AbstractView view, Sprite picture, params string[] buttons)
    {
        var canvas = Widgets.Canvas("Canvas");
        canvas.Add(
            new SceneObject("Picture")
            {
                UiRect.Box(0, 30, 110, 110),
                new Image { Sprite = picture, KeepAspect = true },
            }
        );
        // Centres the row of buttons, 130 apart, whatever their number: four stand at -195, -65,
        // 65 and 195, and a single one at 0. The object's name serves both as the flow's button
        // name and as the visible caption.
        foreach (var (i, name) in buttons.Index())
            canvas.Add(
                new SceneObject(name)
                {
                    UiRect.Box((i - (buttons.Length - 1) / 2f) * 130, -120, 120, 56),
                    new Image { Sprite = Widgets.GetSprite("panel") },
                    new Button(),
                    new AutoFlowButton(),
                    ShowcaseScenes.Caption(name, 0, 0),
                }
            );
        return new SceneObject { view, canvas };
    }

    sealed class Garden : AbstractView;

    sealed class Shed : AbstractView;

    sealed class Question : AbstractModalPopup
    {
        /// <summary>
        /// Builds the popup with an empty caption, which SetBodyText fills in later.
        /// </summary>
        public static SceneObject Template()
        {
            var canvas = Widgets.Canvas("Canvas", ViewLayers.Popup);
            canvas.Add(
                new SceneObject("Panel")
                {
                    UiRect.Box(0, 20, 340, 190),
                    new Image { Sprite = Widgets.GetSprite("panel") },
                }
            );
            canvas.Add(ShowcaseScenes.Caption("", 0, 65));
            canvas.Add(Widgets.Button("ButtonOK", UiRect.Box(60, -5, 64, 64), "tick", color: "leaf"));
            canvas.Add(Widgets.Button("ButtonDismiss", UiRect.Box(-60, -5, 64, 64), "close", color: "coral"));
            return new SceneObject { new Question(), canvas };
        }

        /// <summary>
        /// Finds the text by path, so the canvas must keep the name Canvas and the caption object
        /// must be called Caption.
        /// </summary>
        protected override void SetBodyText(string bodyText) => Object.Require<Text>("Canvas/Caption").Value = bodyText;
    }

    /// <summary>Opens the first screen, and closes all views when the showcase moves on past the view manager.</summary>
    sealed class ViewsOfThisScene : Component
    {
        protected override void OnStarted() => CallLater(() => Services.View.RequestView<Garden>(), 0.1);

        /// <summary>
        /// The null checks matter because the view manager, or a current screen, may be absent by
        /// the time this object is destroyed. Overlays go first, so an open question is closed
        /// before the screen below it.
        /// </summary>
        protected override void OnDestroyed()
        {
            Services.View?.RequestOverlayForceCloseAll([]);
            Services.View?.CurrentScreen?.OnHideComplete();
        }
    }
}
