namespace Zorvane;

public static class StringExtension
{
    /// <summary>The value of that name, in capitals or not.</summary>
    public static T ToEnum<T>(this string text)
        where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);
}
