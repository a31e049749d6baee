namespace Tarnwick;

/// <summary>The texture resolution used in this run: "2x", or "1x" on small screens and weak graphics cards.</summary>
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
        get => World.Current.Singleton<Choice>().Name;
        set => World.Current.Singleton<Choice>().Name = value;
    }

    /// <summary>Appends the current resolution to an asset's name, as in "heroes_2x".</summary>
    public static string WithResolution(string assetName) => $"{assetName}_{Current}";
}
