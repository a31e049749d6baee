namespace Tarnwick;

/// <summary>How finely pictures are drawn in this run: "2x", or "1x" on small screens and weak graphics.</summary>
public static class RenderingPlatform
{
    public const string High = "2x";
    public const string Low = "1x";

    sealed class Choice
    {
        public string Name = High;
    }

    public static string Current
    {
        get => World.Current.Of<Choice>().Name;
        set => World.Current.Of<Choice>().Name = value;
    }
}
