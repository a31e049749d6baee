/*
 * Builds a row of toys, each with a different gesture component, plus a swipe reader, a padlock
 * button and a key. The gesture components are made to live inside a view, which this scene lacks.
 * SetUpAsInAView therefore does a view's part once the Toys object has started: it hands every
 * input found below that object a view and places the corner item. Results show up in the toys
 * themselves, in the swipe caption or as a sound.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// Shows the gesture components. The mouse's two buttons count as two fingers; the first toy moves only with --touch.
/// </summary>
static class GesturesScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        // Makes a tappable sprite with its gesture components. They are added after the renderer
        // and the collider, so both are already on the object.
        SceneObject Toy(string sprite, float x, params Component[] components)
        {
            var toy = new SceneObject(sprite, at: new Vector3(x, 20, 0), scale: 1.5f)
            {
                new SpriteRenderer { Sprite = art[sprite] },
                new BoxCollider { Size = new Vector3(54) },
            };
            foreach (var component in components)
                toy.Add(component);
            return toy;
        }

        var swiped = ShowcaseScenes.Caption("Swipe anywhere", 0, -130);
        var swipe = new SwipeInput { velocityThreshold = 400 };
        // Writes each reported direction into the caption, which doubles as the instruction until
        // the first swipe.
        swipe.RegisterSwipeCallback(direction => swiped.Require<Text>().Value = $"Swiped: {direction}");
        var draggable = new DraggableObject { ObjectReleased = { () => art.PlayScaleStep(3) } };
        draggable.ToggleCanDrag(true);
        // The two states share sprite and collider size and differ in name and scale: about 65
        // wide for _up and 57 for _down.
        SceneObject Padlock(string state, float scale) =>
            new(state, scale: scale)
            {
                new SpriteRenderer { Sprite = art["padlock"] },
                new BoxCollider { Size = new Vector3(54) },
            };
        // The method to call is named by type, not by object; the component of that type sits on
        // the Key object.
        var padlock = new SceneObject("Padlock", at: new Vector3(-260, -130, 0))
        {
            new LattixButton { selectedMethods = [(typeof(CallToActionButton), nameof(CallToActionButton.Show))] },
            Padlock("_up", 1.2f),
            Padlock("_down", 1.05f),
        };
        var key = new SceneObject("Key", at: new Vector3(-190, -130, 0))
        {
            new CallToActionButton(),
            new SceneObject("Button") { new SpriteRenderer { Sprite = art["key"] } },
        };
        // Describes a place 90 and 120 in from the lower right corner. It takes effect at
        // SetPosition, which moves the flower away from its first place, the same spot as the
        // present's.
        var corner = new PositionItem
        {
            screenPosition = PositionItem.ScreenPosition.LowerRight,
            edgeBuffer = new Vector2(90, 120),
            renderingCamera = "",
        };
        return
        [
            .. GameScenes.Start(),
            ShowcaseScenes.Stage(
                "#B2F08E",
                ShowcaseScenes.Caption("Drag (touch)", -200, -50),
                ShowcaseScenes.Caption("Pick up", 0, -50),
                ShowcaseScenes.Caption("Pinch and turn", 200, -50),
                swiped
            ),
            new SceneObject("Toys")
            {
                new WhenStarted { Action = SetUpAsInAView },
                swipe,
                Toy("crate", -200, new DragThisInput()),
                Toy("present", 0, draggable),
                Toy("star", 200, new PinchThisInput { smallestScale = 0.5f, largestScale = 3 }, new RotateThisInput()),
                Toy("flower", 0, corner),
                padlock,
                key,
            },
        ];

        // A real view would stay until the next view replaces it, and the other showcase scenes have none.
        void SetUpAsInAView()
        {
            // Searches from the object that holds swipe, which is Toys, so swipe must be a direct
            // component of it for the other toys' inputs to be found. Each input gets a ToysView
            // of its own.
            swipe.Object.GetAllInChildren<AbstractInput>().ForEach(input => input.Setup(new ToysView()));
            corner.SetPosition();
        }
    }

    /// <summary>
    /// Has no behaviour of its own; it exists to be passed to Setup.
    /// </summary>
    sealed class ToysView : AbstractView;
}
