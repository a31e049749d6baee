using System.Numerics;
using System.Runtime.InteropServices;

namespace Zorvane;

/// <summary>
/// Helpers for picking from, shuffling and formatting lists. Random choices use the world's generator.
/// </summary>
public static class ListExtension
{
    public static T Random<T>(this IReadOnlyList<T> list) => list[World.Current.Random.Next(list.Count)];

    /// <summary>Returns a random element, or the default value if the array is null or empty.</summary>
    public static T? Random<T>(this T[]? array) =>
        array is null or [] ? default : array[World.Current.Random.Next(array.Length)];

    /// <summary>
    /// Returns the element after an item; the first element if the item is the last or isn't in the list.
    /// </summary>
    public static T Next<T>(this IList<T> list, T item) => list[(list.IndexOf(item) + 1) % list.Count];

    public static void Push<T>(this IList<T> list, T item) => list.Add(item);

    public static void Pop<T>(this IList<T> list) => list.RemoveAt(list.Count - 1);

    public static void Shuffle<T>(this List<T> list) => World.Current.Random.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>Concatenates the elements with the delimiter after each, including the last.</summary>
    public static string ContentToString<T>(this IEnumerable<T> elements, string delimiter) =>
        string.Concat(elements.Select(element => element + delimiter));

    public static string ToStringMoreDecimals(this float value) => value.ToString("G4", GameCulture.Culture);

    public static string ToStringMoreDecimals(this Vector2 value) =>
        string.Create(GameCulture.Culture, $"({value.X:G4}, {value.Y:G4})");

    public static string ToStringMoreDecimals(this Vector3 value) =>
        string.Create(GameCulture.Culture, $"({value.X:G4}, {value.Y:G4}, {value.Z:G4})");

    /// <summary>
    /// Returns the number closest to the target (the first on a tie), or the type's maximum if there are none.
    /// </summary>
    public static int ClosestTo(this IEnumerable<int> numbers, int target) =>
        numbers.DefaultIfEmpty(int.MaxValue).MinBy(number => Math.Abs((long)number - target));

    /// <inheritdoc cref="ClosestTo(IEnumerable{int}, int)"/>
    public static float ClosestTo(this IEnumerable<float> numbers, float target) =>
        numbers.DefaultIfEmpty(float.MaxValue).MinBy(number => MathF.Abs(number - target));
}
