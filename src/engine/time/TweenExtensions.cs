/*
 * Starts tweens of transforms, physics bodies, UI elements, drawables and shader values by handing
 * Tweens.Start a target, a delegate that reads the value, one that writes it, an end value and a
 * motion. The read runs once, when the tween begins after its delay, and the write runs at each
 * update with the blended value. Nothing is kept here between calls except what the lambdas of
 * TurnBy and ValueTo capture. The returned tween can be paused or stopped directly, or reached
 * through its target in Tweens.
 */
using System.Numerics;

namespace Engine;

/// <summary>Shortcuts that start the common tweens on objects and components.</summary>
public static class TweenExtensions
{
    /// <summary>
    /// A target without a world uses the current world's tweens, so its tween follows that world's
    /// clock and updates.
    /// </summary>
    static Tweens Tweens(SceneObject target) => (target.World ?? World.Current).Tweens;

    /// <summary>Tweens the object's world position.</summary>
    public static Tween MoveTo(this SceneObject target, Vector3 position, Motion motion) =>
        Tweens(target)
            .Start(target, static at => at.Position, static (at, value) => at.Position = value, position, motion);

    /// <summary>Tweens the object's local position.</summary>
    public static Tween MoveLocalTo(this SceneObject target, Vector3 position, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.LocalPosition,
                static (at, value) => at.LocalPosition = value,
                position,
                motion
            );

    /// <summary>Tweens only the local x position, so that another tween can control y.</summary>
    public static Tween MoveLocalXTo(this SceneObject target, float x, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.LocalPosition.X,
                static (at, value) => at.LocalPosition = at.LocalPosition with { X = value },
                x,
                motion
            );

    /// <summary>
    /// The write reads the position again and replaces only Y, so changes that other code makes to
    /// X and Z meanwhile survive. From (1, 2, 3) to y = 10, progress 0.5 writes (1, 6, 3).
    /// </summary>
    public static Tween MoveLocalYTo(this SceneObject target, float y, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.LocalPosition.Y,
                static (at, value) => at.LocalPosition = at.LocalPosition with { Y = value },
                y,
                motion
            );

    /// <summary>
    /// Works on the world position. With a relative motion, x is a distance added to the X found
    /// when the tween begins.
    /// </summary>
    public static Tween MoveXTo(this SceneObject target, float x, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.Position.X,
                static (at, value) => at.Position = at.Position with { X = value },
                x,
                motion
            );

    /// <summary>
    /// Can run beside MoveXTo on one object, because each write replaces a single coordinate and
    /// takes the others from the current position.
    /// </summary>
    public static Tween MoveYTo(this SceneObject target, float y, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.Position.Y,
                static (at, value) => at.Position = at.Position with { Y = value },
                y,
                motion
            );

    /// <summary>
    /// Gives the three axes one end value, but each starts from its own: (1, 2, 1) to 3 passes
    /// through (2, 2.5, 2) at progress 0.5.
    /// </summary>
    public static Tween ScaleTo(this SceneObject target, float scale, Motion motion) =>
        target.ScaleTo(new Vector3(scale), motion);

    /// <summary>
    /// A relative motion adds to the scale instead of multiplying it: 1.5 on an axis at scale 2
    /// ends at 3.5.
    /// </summary>
    public static Tween ScaleTo(this SceneObject target, Vector3 scale, Motion motion) =>
        Tweens(target)
            .Start(target, static at => at.LocalScale, static (at, value) => at.LocalScale = value, scale, motion);

    /// <summary>Tweens the local rotation to Euler angles in degrees, by the shortest path.</summary>
    public static Tween TurnTo(this SceneObject target, Vector3 angles, Motion motion) =>
        Tweens(target)
            .Start(
                target,
                static at => at.LocalRotation,
                static (at, value) => at.LocalRotation = value,
                Space.Rotation(angles),
                motion
            );

    /// <summary>Tweens each local Euler angle to its value in degrees, through full turns if they lie between.</summary>
    public static Tween AnglesTo(this SceneObject target, Vector3 angles, Motion motion) =>
        Tweens(target)
            .Start(target, static at => at.LocalAngles, static (at, value) => at.LocalAngles = value, angles, motion);

    /// <summary>
    /// The body itself is the tween's target, so Tweens.Stop must be given the body; its scene
    /// object doesn't match. Each update overwrites the whole velocity, including changes made
    /// since the last one.
    /// </summary>
    public static Tween VelocityTo(this PhysicsBody body, Vector3 velocity, Motion motion) =>
        Tweens(body.Object)
            .Start(body, static at => at.Velocity, static (at, value) => at.Velocity = value, velocity, motion);

    /// <summary>
    /// Rotates the object by Euler angles in degrees, which may exceed 360. It rotates about its own axes, or with
    /// <paramref name="aboutWorldAxes"/> about its parent's.
    /// </summary>
    public static Tween TurnBy(this SceneObject target, Vector3 angles, Motion motion, bool aboutWorldAxes = false)
    {
        // Holds only until Started records the real rotation, which can be much later if the
        // motion has a delay.
        var start = Quaternion.Identity;
        // The tween blends angles instead of quaternions, because a quaternion can't tell 360
        // degrees from 0. Beginning at zero also makes a relative motion end at the same angles,
        // as they are added to zero.
        var rotated = Vector3.Zero;
        // Kept apart because the lambda would capture the motion variable itself: after the
        // assignment below, motion.Started is that lambda, and calling it there would recurse
        // without end.
        var began = motion.Started;
        // The copy leaves the caller's motion unchanged, so it can be reused without collecting
        // wrappers from earlier calls.
        motion = motion with
        {
            Started = () =>
            {
                // ValueTween calls Started after reading its start value and before the first
                // write, so the base is the rotation at the end of the delay, not at the call.
                start = target.LocalRotation;
                began?.Invoke();
            },
        };
        return Tweens(target)
            .Start(
                target,
                _ => rotated,
                (at, value) =>
                {
                    rotated = value;
                    // Built from the total angles at each write, so rounding errors don't add up:
                    // 720 degrees at progress 0.25 gives a turn of 180.
                    var rotation = Space.Rotation(value);
                    // In a quaternion product the right factor acts first. A turn on the right
                    // therefore happens about the object's own axes, and one on the left, applied
                    // after the start rotation, about the parent's.
                    at.LocalRotation = aboutWorldAxes ? rotation * start : start * rotation;
                },
                angles,
                motion
            );
    }

    /// <summary>Tweens a UI rectangle's anchored position.</summary>
    public static Tween MoveTo(this UiRect rect, Vector2 position, Motion motion) =>
        Tweens(rect.Object)
            .Start(
                rect,
                static at => at.AnchoredPosition,
                static (at, value) => at.AnchoredPosition = value,
                position,
                motion
            );

    /// <summary>
    /// Tweens records the rectangle's object as the target, so stopping or pausing by either the
    /// rectangle or its object reaches this tween.
    /// </summary>
    public static Tween SizeTo(this UiRect rect, Vector2 size, Motion motion) =>
        Tweens(rect.Object).Start(rect, static at => at.Size, static (at, value) => at.Size = value, size, motion);

    /// <summary>
    /// Alpha isn't clamped here: a curve that overshoots to progress 1.1 while fading from 1 to 0
    /// passes about -0.1 to the setter.
    /// </summary>
    public static Tween FadeTo(this CanvasGroup group, float alpha, Motion motion) =>
        Tweens(group.Object).Start(group, static at => at.Alpha, static (at, value) => at.Alpha = value, alpha, motion);

    /// <summary>
    /// Takes the other channels from the current color at each write, so the fade doesn't undo
    /// changes made to them while it runs.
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
    /// Writes alpha too. Beside a FadeTo in the same stage, the tween that was started later
    /// decides the alpha.
    /// </summary>
    public static Tween ColorTo(this Drawable drawable, Color color, Motion motion) =>
        Tweens(drawable.Object)
            .Start(drawable, static at => at.Color, static (at, value) => at.Color = value, color, motion);

    /// <summary>
    /// Tweens a named shader value. On an object's own material, the tween ends when that material's owner is
    /// destroyed.
    /// </summary>
    public static Tween ValueTo(this ShaderValues values, string name, float value, Motion motion) =>
        World.Current.Tweens.Start(
            values,
            at => at.GetFloat(name),
            (at, now) => at.Set(name, now),
            value,
            motion,
            owner: (values as Material)?.Owner
        );

    /// <inheritdoc cref="ValueTo(ShaderValues, string, float, Motion)"/>
    public static Tween ValueTo(this ShaderValues values, string name, Color value, Motion motion) =>
        World.Current.Tweens.Start(
            values,
            at => at.GetColor(name),
            (at, now) => at.Set(name, now),
            value,
            motion,
            owner: (values as Material)?.Owner
        );
}
