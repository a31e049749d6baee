namespace Zorvane;

public static class StringExtension
{
    /// <summary>Parses the name of an enum value, ignoring case.</summary>
    public static T ToEnum<T>(this string text)
        where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);
}
