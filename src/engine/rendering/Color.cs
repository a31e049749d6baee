using System.Numerics;

namespace Engine;

/// <summary>An RGBA colour with components from 0 to 1 and straight (not premultiplied) alpha.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>Parses "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Hex(string text)
    {
        var value = Convert.ToUInt32(text.TrimStart('#'), 16);
        if (text.TrimStart('#').Length == 6)
            value = value << 8 | 0xFF;
        return new Color(
            (value >> 24) / 255f,
            (value >> 16 & 255) / 255f,
            (value >> 8 & 255) / 255f,
            (value & 255) / 255f
        );
    }

    public readonly Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color Lerp(Color from, Color to, float t) => from + (to - from) * t;

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);

    public static Color operator *(Color a, float factor) =>
        new(a.R * factor, a.G * factor, a.B * factor, a.A * factor);

    /// <summary>Multiplies two colours component by component.</summary>
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>The colour as the four bytes of a vertex colour, with red in the lowest byte.</summary>
    public readonly uint Packed
    {
        get
        {
            var bytes = Vector4.Clamp(new Vector4(R, G, B, A), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
            return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
        }
    }
}
