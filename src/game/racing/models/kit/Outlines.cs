namespace Zorvane.Racing;

/// <summary>SVG paths for <see cref="Pen.Pillow"/> that several models use, each about 100 units across.</summary>
public static class Outlines
{
    public const string Star =
        "M-7-45Q0-56 7-45L18-24L41-19Q54-16 45-6L29 12L31 35Q32 48 20 43L0 33L-20 43Q-32 48-31 35L-29 12L-45-6"
        + "Q-54-16-41-19L-18-24Z";

    public const string Blade = "M0 50C-20 30-20-14 0-62C20-14 20 30 0 50Z";
    public const string BroadLeaf = "M0 50C-44 36-46-14 0-62C46-14 44 36 0 50Z";
    public const string Wing = "M-46 30C-40-10-4-52 34-48C58-42 54 0 30 20C8 36-30 38-46 30Z";
    public const string Grin = "M-52-26Q0-2 52-26Q44 32 0 34Q-44 32-52-26Z";

    public const string Drop = "M0-62C14-36 40-14 40 14C40 62-40 62-40 14C-40-14-14-36 0-62Z";

    /// <summary>An arrow that points up.</summary>
    public const string Arrow =
        "M-5-52Q0-57 5-52L44-8Q48 0 39 0L19 0L19 46Q19 52 13 52L-13 52Q-19 52-19 46L-19 0L-39 0Q-48 0-44-8Z";

    /// <summary>A flag of a string of bunting, hanging down.</summary>
    public const string Bunting = "M-42-30Q0-36 42-30Q32 24 8 56Q0 66-8 56Q-32 24-42-30Z";

    /// <summary>A flag that flies towards x from a staff at x = -30.</summary>
    public const string Pennant = "M-30-30Q10-36 36-16Q56-6 76-6Q56 16 30 18Q0 22-30 30Z";
}
