/*
 * Builds the object tree of the helping hand in code and hands the component the very parts that
 * are placed in that tree, so its later fades and moves act on what is drawn. A part that is
 * replaced here must be replaced in both places.
 */
using System.Numerics;

namespace Zorvane;

partial class SimpleHelpDisplay
{
    /// <summary>Builds the hand with all its parts invisible. It belongs under a canvas.</summary>
    internal static SceneObject Template()
    {
        var atlas = GuideArt.Bundle.Load<Atlas>(RenderingPlatform.WithResolution("hand"));
        var display = new SimpleHelpDisplay
        {
            _holder = new SceneObject("Holder"),
            _helpSprite = new SpriteRenderer { Sprite = atlas.Find("hand"), Color = Color.White.WithAlpha(0) },
            _dot = new CanvasGroup { Alpha = 0 },
            _fullArrows = new CanvasGroup { Alpha = 0 },
            _leftArrow = new CanvasGroup { Alpha = 0 },
            _rightArrow = new CanvasGroup { Alpha = 0 },
        };
        // The dot is a child of the holder, so it travels and shrinks with the hand.
        display._holder.Add(
            new SceneObject("Dot")
            {
                display._dot,
                new SpriteRenderer { Sprite = atlas.Find("dot") },
            }
        );
        display._holder.Add(new SceneObject("Sprite") { display._helpSprite });
        // The arrow groups are siblings of the holder, not children, so they stay where the
        // gesture began while the hand moves on.
        return new SceneObject("SimpleHelpDisplay")
        {
            display,
            new SceneObject("FullArrows") { display._fullArrows, Arrow(-1), Arrow(1) },
            new SceneObject("LeftArrow") { display._leftArrow, Arrow(-1) },
            new SceneObject("RightArrow") { display._rightArrow, Arrow(1) },
            display._holder,
        };

        // Above the fingertip, where the hand doesn't pass over it, and beside the car in the middle.
        SceneObject Arrow(int side)
        {
            var arrow = new SceneObject("Arrow", at: new Vector3(side * 82, 42, 0))
            {
                new SpriteRenderer { Sprite = atlas.Find("arrow") },
            };
            // A side of -1 puts the arrow at x = -82 and mirrors its sprite.
            arrow.LocalScale = new Vector3(side, 1, 1);
            return arrow;
        }
    }
}
