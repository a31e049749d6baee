using System.Net;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Utils;

/// <summary>Small sums and conversions that several screens need.</summary>
public static class TWUtils
{
    /// <param name="recursive">Also those further down, each after what is above it.</param>
    public static IEnumerable<SceneObject> GetChildrenWithTagType(SceneObject parent, string tag, bool recursive) =>
        parent
            .Children.SelectMany(child => recursive ? GetChildrenWithTagType(child, tag, true).Prepend(child) : [child])
            .Where(child => child.Tag == tag);

    public static float EaseInOut(float curTime, float startVal, float changeVal, float duration) =>
        startVal + changeVal * Ease.InOutQuad.At(curTime / duration);

    public static float GetDistance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <summary>The direction in degrees, counter-clockwise from the right, from -180 to 180.</summary>
    public static float GetAngle(Vector2 start, Vector2 end) =>
        (float)(Math.Atan2(end.Y - start.Y, end.X - start.X) * 180 / Math.PI);

    /// <summary>The direction in radians.</summary>
    public static float GetDegrees(Vector2 start, Vector2 end) => MathF.Atan2(end.Y - start.Y, end.X - start.X);

    /// <summary>The way made in a direction, given in degrees.</summary>
    public static Vector3 GetXY(float speed, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new Vector3(cos * speed, sin * speed, 0);
    }

    /// <summary>What is beyond one end comes in again at the other, once.</summary>
    public static float WrapFloat(float val, float min, float max) =>
        val < min ? val - min + max
        : val > max ? val - max + min
        : val;

    /// <inheritdoc cref="WrapFloat"/>
    public static int WrapInt(int val, int min, int max) =>
        val < min ? val + max - min
        : val > max ? val + min - max
        : val;

    /// <summary>The scale at which a size just fits into another.</summary>
    public static Vector2 Resize(Vector2 size, Vector2 targetSize) =>
        new(MathF.Min(targetSize.X / size.X, targetSize.Y / size.Y));

    /// <summary>The scale at which a size just covers another.</summary>
    public static Vector2 ResizeToFit(Vector2 size, Vector2 targetSize) =>
        new(MathF.Max(targetSize.X / size.X, targetSize.Y / size.Y));

    /// <summary>Two bytes a character, the low one first.</summary>
    public static byte[] StringToByteArray(string text) => MemoryMarshal.AsBytes(text.AsSpan()).ToArray();

    public static string ByteArrayToString(byte[] bytes) =>
        bytes.Length % 2 == 0
            ? new string(MemoryMarshal.Cast<byte, char>(bytes))
            : throw new ArgumentException("Half a character is left over.");

    /// <summary>Text as it stands in the address of a page, with one more replacement.</summary>
    public static string EscapeString(string text, string toFind, string replacement) =>
        WebUtility.UrlEncode(text).Replace(toFind, replacement);

    /// <summary>Makes line breaks of "\n" in letters, and "&amp;" of its form in addresses.</summary>
    public static string SanitizeString(string text) => text.Replace(@"\n", Environment.NewLine).Replace("%26", "&");

    /// <summary>Six digits, without the opacity.</summary>
    public static string ColourToHex(Color colour)
    {
        var packed = colour.Packed;
        return $"{packed & 255:X2}{packed >> 8 & 255:X2}{packed >> 16 & 255:X2}";
    }

    /// <summary>The first six digits, with or without "#"; black for an empty text.</summary>
    public static Color HexToColour(string text) =>
        text == "" ? new Color(0, 0, 0) : Color.Hex(text.TrimStart('#')[..6]);

    public static void SetAlpha(Drawable picture, float alpha) => picture.Color = picture.Color.WithAlpha(alpha);

    public static Vector3 Bezier(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end, float t)
    {
        var left = 1 - t;
        return left * left * left * start
            + 3 * left * left * t * startControl
            + 3 * left * t * t * endControl
            + t * t * t * end;
    }

    /// <summary>The highest layer of a mask; -1 for none.</summary>
    public static int LayerMaskToInt(int mask) => mask <= 0 ? -1 : int.Log2(mask);

    /// <summary>A routine that calls back after some game time.</summary>
    public static IEnumerator<Wait> WaitThenInvoke(Action callback, float delay)
    {
        yield return Wait.Seconds(delay);
        callback();
    }
}
