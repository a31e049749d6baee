/*
 * Turns a request to move, scale, turn, resize, fade or color something into a tween of one
 * property, described by a read and a write delegate. Tweens.Start puts it in the list for the
 * motion's stage, and updates of that stage call the write with a value blended from the one read
 * at the beginning towards the end value. If neither the motion's seconds nor its delay is above
 * zero, the write happens inside the call and the returned tween has already ended.
 */
using System.Numerics;

namespace Engine;

/// <summary>The tweens that objects are moved with.</summary>
public static class TweenMoves
{
    /// <summary>
    /// The world chosen here stays with the tween, even if the thing joins another one later.
    /// </summary>
    static Tweens Tweens(SceneObject thing) => (thing.World ?? World.Current).Tweens;

    /// <summary>To a place in the world.</summary>
    public static Tween MoveTo(this SceneObject thing, Vector3 place, Motion motion) =>
        Tweens(thing).Start(thing, static at => at.Position, static (at, value) => at.Position = value, place, motion);

    /// <summary>To a place relative to the parent.</summary>
    public static Tween MoveLocalTo(this SceneObject thing, Vector3 place, Motion motion) =>
        Tweens(thing)
            .Start(thing, static at => at.LocalPosition, static (at, value) => at.LocalPosition = value, place, motion);

    /// <summary>Along x alone, so that another tween can have y.</summary>
    public static Tween MoveLocalXTo(this SceneObject thing, float x, Motion motion) =>
        Tweens(thing)
            .Start(
                thing,
                static at => at.LocalPosition.X,
                static (at, value) => at.LocalPosition = at.LocalPosition with { X = value },
                x,
                motion
            );

    /// <summary>
    /// Only y comes from the tween; x and z are read afresh at each write, so a MoveLocalXTo
    /// running at the same time isn't undone.
    /// </summary>
    public static Tween MoveLocalYTo(this SceneObject thing, float y, Motion motion) =>
        Tweens(thing)
            .Start(
                thing,
                static at => at.LocalPosition.Y,
                static (at, value) => at.LocalPosition = at.LocalPosition with { Y = value },
                y,
                motion
            );

    /// <summary>
    /// The end is a world coordinate, so a parent that moves meanwhile doesn't shift it; each write
    /// sets the world x anew.
    /// </summary>
    public static Tween MoveXTo(this SceneObject thing, float x, Motion motion) =>
        Tweens(thing)
            .Start(
                thing,
                static at => at.Position.X,
                static (at, value) => at.Position = at.Position with { X = value },
                x,
                motion
            );

    /// <summary>
    /// If a MoveTo runs on the same thing in the same stage, the one started later wins, as MoveTo
    /// writes y as well.
    /// </summary>
    public static Tween MoveYTo(this SceneObject thing, float y, Motion motion) =>
        Tweens(thing)
            .Start(
                thing,
                static at => at.Position.Y,
                static (at, value) => at.Position = at.Position with { Y = value },
                y,
                motion
            );

    /// <summary>
    /// A thing that is scaled unevenly ends even, unless the motion is relative, which adds the
    /// number to each axis.
    /// </summary>
    public static Tween ScaleTo(this SceneObject thing, float scale, Motion motion) =>
        thing.ScaleTo(new Vector3(scale), motion);

    /// <summary>
    /// Blends each axis on its own: (1, 1, 1) to (3, 1, 2) at progress 0.5 writes (2, 1, 1.5).
    /// </summary>
    public static Tween ScaleTo(this SceneObject thing, Vector3 scale, Motion motion) =>
        Tweens(thing)
            .Start(thing, static at => at.LocalScale, static (at, value) => at.LocalScale = value, scale, motion);

    /// <summary>To angles relative to the parent, the shortest way.</summary>
    public static Tween TurnTo(this SceneObject thing, Vector3 angles, Motion motion) =>
        Tweens(thing)
            .Start(
                thing,
                static at => at.LocalRotation,
                static (at, value) => at.LocalRotation = value,
                Space.Rotation(angles),
                motion
            );

    /// <summary>On from where it stands, about its own axes and all the way, also beyond a full circle.</summary>
    public static Tween TurnBy(this SceneObject thing, Vector3 angles, Motion motion, bool aboutWorldAxes = false)
    {
        // Captured by the lambdas below, so each call has its own base and two turns never share
        // one.
        var start = Quaternion.Identity;
        // The angles turned so far. The tween blends these, because a rotation alone doesn't show
        // how many full circles led to it.
        var turned = Vector3.Zero;
        // Read before motion is replaced; inside the lambda, motion.Began would be the lambda
        // itself.
        var began = motion.Began;
        // The with expression changes a copy, so the caller's motion keeps its own callback.
        motion = motion with
        {
            Began = () =>
            {
                // Recorded before the caller's callback runs, so a rotation set there doesn't
                // enter the base and is replaced by the next write.
                start = thing.LocalRotation;
                began?.Invoke();
            },
        };
        return Tweens(thing)
            .Start(
                thing,
                _ => turned,
                (at, value) =>
                {
                    turned = value;
                    // With an incremental motion the angles keep growing over the loops: 90
                    // degrees, halfway through the third loop with linear easing, gives 2.5 * 90 =
                    // 225.
                    var turn = Space.Rotation(value);
                    // Puts the whole turn on the fixed base instead of adding a step to the
                    // current rotation, so uneven frame times don't change where it ends. Swapping
                    // the factors would swap the parent's axes and the thing's own.
                    at.LocalRotation = aboutWorldAxes ? turn * start : start * turn;
                },
                angles,
                motion
            );
    }

    /// <summary>An interface element to a distance from its anchors.</summary>
    public static Tween MoveTo(this UiRect rect, Vector2 place, Motion motion) =>
        Tweens(rect.Object)
            .Start(
                rect,
                static at => at.AnchoredPosition,
                static (at, value) => at.AnchoredPosition = value,
                place,
                motion
            );

    /// <summary>
    /// A relative motion adds size to the rectangle's size at the beginning: (10, 0) on (100, 50)
    /// ends at (110, 50).
    /// </summary>
    public static Tween SizeTo(this UiRect rect, Vector2 size, Motion motion) =>
        Tweens(rect.Object).Start(rect, static at => at.Size, static (at, value) => at.Size = value, size, motion);

    /// <summary>
    /// The target is the group, not its object, so Tweens.Stop and IsTweening need the group to
    /// find this fade.
    /// </summary>
    public static Tween FadeTo(this CanvasGroup group, float alpha, Motion motion) =>
        Tweens(group.Object).Start(group, static at => at.Alpha, static (at, value) => at.Alpha = value, alpha, motion);

    /// <summary>
    /// Only alpha is blended: from 0.8 to 0, progress 0.25 writes 0.6 with the color's other
    /// channels as they are then.
    /// </summary>
    public static Tween FadeTo(this Drawable drawable, float alpha, Motion motion) =>
        Tweens(drawable.Object)
            .Start(
                drawable,
                static at => at.Color.A,
                static (at, value) => at.Color = at.Color.WithAlpha(value),
                alpha,
                motion
            );

    /// <summary>
    /// Blends the whole color, so when started after a FadeTo in the same stage it overwrites that
    /// fade's alpha while both run.
    /// </summary>
    public static Tween ColorTo(this Drawable drawable, Color color, Motion motion) =>
        Tweens(drawable.Object)
            .Start(drawable, static at => at.Color, static (at, value) => at.Color = value, color, motion);

    /// <summary>A value that a shader knows by name. On an object's own material it ends with that object.</summary>
    public static Tween ValueTo(this ShaderValues values, string name, float value, Motion motion) =>
        World.Current.Tweens.Start(
            values,
            at => at.GetFloat(name),
            (at, now) => at.Set(name, now),
            value,
            motion,
            owner: (values as Material)?.Owner
        );
}
