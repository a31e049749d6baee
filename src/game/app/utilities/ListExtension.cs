using System.Numerics;
using System.Runtime.InteropServices;

namespace Zorvane;

/// <summary>What the game does with lists: draws from them, shuffles them, writes them out.</summary>
public static class ListExtension
{
    public static T Random<T>(this IReadOnlyList<T> list) => list[World.Current.Random.Next(list.Count)];

    /// <summary>The type's default when there is no array, or nothing in it.</summary>
    public static T? Random<T>(this T[]? array) =>
        array is null or [] ? default : array[World.Current.Random.Next(array.Length)];

    /// <summary>The one after an item; the first after the last and after what isn't there.</summary>
    public static T Next<T>(this IList<T> list, T item) => list[(list.IndexOf(item) + 1) % list.Count];

    public static void Push<T>(this IList<T> list, T item) => list.Add(item);

    public static void Pop<T>(this IList<T> list) => list.RemoveAt(list.Count - 1);

    public static void Shuffle<T>(this List<T> list) => World.Current.Random.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>Each element followed by the delimiter, the last one too.</summary>
    public static string ContentToString<T>(this IEnumerable<T> elements, string delimiter) =>
        string.Concat(elements.Select(element => element + delimiter));

    public static string ToStringMoreDecimals(this float value) => value.ToString("G4");

    public static string ToStringMoreDecimals(this Vector2 value) => $"({value.X:G4}, {value.Y:G4})";

    public static string ToStringMoreDecimals(this Vector3 value) => $"({value.X:G4}, {value.Y:G4}, {value.Z:G4})";

    /// <summary>The first of the nearest ones; the largest number there is when there are none.</summary>
    public static int ClosestTo(this IEnumerable<int> numbers, int target) =>
        numbers.DefaultIfEmpty(int.MaxValue).MinBy(number => Math.Abs((long)number - target));

    /// <inheritdoc cref="ClosestTo(IEnumerable{int}, int)"/>
    public static float ClosestTo(this IEnumerable<float> numbers, float target) =>
        numbers.DefaultIfEmpty(float.MaxValue).MinBy(number => MathF.Abs(number - target));
}
