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

    /// <summary>The name of this run's form of a drawing: there is one in each size.</summary>
    public static string Sized(string drawing) => $"{drawing}_{Current}";
}
