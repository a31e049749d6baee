using System.Net;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Utils;

/// <summary>Small maths, text and colour helpers shared by several views.</summary>
public static partial class TWUtils
{
    /// <summary>Returns the children that have a tag.</summary>
    /// <param name="recursive">True to include all descendants, each parent before its children.</param>
    public static IEnumerable<SceneObject> GetChildrenWithTagType(SceneObject parent, string tag, bool recursive) =>
        parent
            .Children.SelectMany(child => recursive ? GetChildrenWithTagType(child, tag, true).Prepend(child) : [child])
            .Where(child => child.Tag == tag);

    public static float EaseInOut(float curTime, float startVal, float changeVal, float duration) =>
        startVal + changeVal * Ease.InOutQuad.Evaluate(curTime / duration);

    public static float GetDistance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <summary>
    /// Returns the angle from start to end in degrees (-180 to 180), counter-clockwise from the x axis.
    /// </summary>
    public static float GetAngle(Vector2 start, Vector2 end) =>
        (float)(Math.Atan2(end.Y - start.Y, end.X - start.X) * 180 / Math.PI);

    /// <summary>Returns the angle from start to end in radians, despite the name.</summary>
    public static float GetDegrees(Vector2 start, Vector2 end) => MathF.Atan2(end.Y - start.Y, end.X - start.X);

    /// <summary>Returns the velocity for a speed and an angle in degrees.</summary>
    public static Vector3 GetXY(float speed, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new Vector3(cos * speed, sin * speed, 0);
    }

    /// <summary>Wraps a value that is outside the range around to the other end, by at most one range length.</summary>
    public static float WrapFloat(float val, float min, float max) =>
        val < min ? val - min + max
        : val > max ? val - max + min
        : val;

    /// <inheritdoc cref="WrapFloat"/>
    public static int WrapInt(int val, int min, int max) =>
        val < min ? val + max - min
        : val > max ? val + min - max
        : val;

    /// <summary>Returns the largest uniform scale at which a size fits inside the target size.</summary>
    public static Vector2 Resize(Vector2 size, Vector2 targetSize) =>
        new(MathF.Min(targetSize.X / size.X, targetSize.Y / size.Y));

    /// <summary>Returns the smallest uniform scale at which a size covers the target size.</summary>
    public static Vector2 ResizeToFit(Vector2 size, Vector2 targetSize) =>
        new(MathF.Max(targetSize.X / size.X, targetSize.Y / size.Y));

    /// <summary>Returns the text's UTF-16 code units as bytes, low byte first.</summary>
    public static byte[] StringToByteArray(string text) => MemoryMarshal.AsBytes(text.AsSpan()).ToArray();

    public static string ByteArrayToString(byte[] bytes) =>
        bytes.Length % 2 == 0
            ? new string(MemoryMarshal.Cast<byte, char>(bytes))
            : throw new ArgumentException("UTF-16 text needs an even number of bytes.");

    /// <summary>URL-encodes the text, then replaces one substring in the result.</summary>
    public static string EscapeString(string text, string toFind, string replacement) =>
        WebUtility.UrlEncode(text).Replace(toFind, replacement, StringComparison.Ordinal);

    /// <summary>Replaces the two characters "\n" with a line break, and "%26" with "&amp;".</summary>
    public static string SanitizeString(string text) =>
        text.Replace(@"\n", Environment.NewLine, StringComparison.Ordinal)
            .Replace("%26", "&", StringComparison.Ordinal);

    /// <summary>Formats a colour as RRGGBB, without alpha.</summary>
    public static string ColourToHex(Color colour)
    {
        var packed = colour.Packed;
        return $"{packed & 255:X2}{packed >> 8 & 255:X2}{packed >> 16 & 255:X2}";
    }

    /// <summary>
    /// Parses RRGGBB, with or without "#", ignoring any further digits. Returns black for an empty string.
    /// </summary>
    public static Color HexToColour(string text) =>
        text == "" ? new Color(0, 0, 0) : Color.Hex(text.TrimStart('#')[..6]);

    public static void SetAlpha(Drawable drawable, float alpha) => drawable.Color = drawable.Color.WithAlpha(alpha);

    public static Vector3 Bezier(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end, float t)
    {
        var left = 1 - t;
        return left * left * left * start
            + 3 * left * left * t * startControl
            + 3 * left * t * t * endControl
            + t * t * t * end;
    }

    /// <summary>Returns the highest layer in a mask, or -1 if the mask is zero or negative.</summary>
    public static int LayerMaskToInt(int mask) => mask <= 0 ? -1 : int.Log2(mask);

    /// <summary>Returns a routine that calls back after a delay in seconds of game time.</summary>
    public static IEnumerator<Wait> WaitThenInvoke(Action callback, float delay)
    {
        yield return Wait.Seconds(delay);
        callback();
    }
}
