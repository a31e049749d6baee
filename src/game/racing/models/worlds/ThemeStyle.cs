using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The paints and levels in which the worlds differ.</summary>
/// <param name="Ground">The land that scenery stands on; in the harbour, that of the islets.</param>
/// <param name="Road">The road's surface.</param>
/// <param name="Wall">The bolsters that alternate with <paramref name="PaleWall"/>.</param>
/// <param name="FloorLevel">The height of the land or sea around the road, whose surface is at 0.</param>
/// <param name="Haze">The colour that distance fades to; its alpha is the most that it covers.</param>
/// <param name="SkyColors">The sky's gradient from the horizon upwards.</param>
sealed record ThemeStyle(
    Paint Ground,
    Paint Road,
    Paint Wall,
    Paint PaleWall,
    float FloorLevel,
    Color Haze,
    string[] SkyColors
)
{
    /// <summary>Far enough below the road for the patches that lie on the land.</summary>
    public const float LandLevel = -0.07f;

    public const float SeaLevel = -0.9f;

    static readonly ThemeStyle _meadow = new(
        Grass,
        Sand,
        Coral,
        Cream,
        LandLevel,
        Color.Hex("#D5F1F4AB"),
        ["#FFF5D6", "#DDF5EE", "#A9E3F8", "#74CEF8", "#5BBFF5"]
    );

    static readonly ThemeStyle _harbour = new(
        Paint.Of("#FBE9BC", "#E6C795", "#FFF4D6"),
        Quay,
        Coral,
        Cream,
        SeaLevel,
        Color.Hex("#E4F6F090"),
        ["#FFF3E2", "#D2F4F4", "#93E0F6", "#5FC9F5", "#47B5F0"]
    );

    static readonly ThemeStyle _snow = new(
        Paint.Of("#D8DAFA", "#AEB3EC", "#ECEBFF"),
        Paint.Of("#93BDF4", "#6F92DE", "#D2EBFF"),
        Grape,
        Snow,
        LandLevel,
        Color.Hex("#C9A3DEA0"),
        ["#FFD3AE", "#EE9DC0", "#8E6CC8", "#4E45A6", "#2F2B78"]
    );

    public static ThemeStyle Of(RaceTheme theme) =>
        theme switch
        {
            RaceTheme.Harbour => _harbour,
            RaceTheme.Snow => _snow,
            _ => _meadow,
        };
}
