using System.Numerics;

namespace Engine;

/// <summary>How much of an image shows, and from where it grows.</summary>
public enum Filling
{
    Whole,

    /// <summary>From the left.</summary>
    Horizontal,

    /// <summary>From the bottom.</summary>
    Vertical,

    /// <summary>Clockwise from the top.</summary>
    Radial,
}

/// <summary>
/// Shows a sprite, or a plain colour without one, in its object's rectangle. The rim of a sprite that has a border keeps
/// its look at any size.
/// </summary>
public class Image : Element, IMeasured
{
    public Sprite? Sprite
    {
        get;
        set => Show(ref field, value);
    }

    /// <summary>Shown in place of the sprite while it is set, as by a pressed button.</summary>
    [NotAuthored]
    public Sprite? StandIn { get; set; }

    public Filling Filling { get; set; }

    /// <summary>The share that a filled image shows, from 0 to 1.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Leaves room at two sides instead of stretching the sprite.</summary>
    public bool KeepsShape { get; set; }

    /// <summary>Makes its rectangle as large as the sprite.</summary>
    public void SetNativeSize()
    {
        if (Sprite.Exists() && Object.Rect is { } rect)
            rect.Size = Sprite.Size;
    }

    LayoutSize IMeasured.Measure(int axis) => new(0, Sprite.Exists() ? Arranger.Along(Sprite.Size, axis) : 0);

    void Show(ref Sprite? field, Sprite? value)
    {
        var isResized = field?.Size != value?.Size;
        field = value;
        if (isResized && IsOn)
            Object.Rect?.LayoutChanged();
    }

    protected internal override void Draw(Painter painter)
    {
        var sprite = StandIn ?? Sprite;
        var (place, color) = (Area, ShownColor);
        if (color.A <= 0 || place.Width <= 0 || place.Height <= 0)
            return;
        if (sprite is null)
        {
            DrawFilled(painter, place, new Rect(0, 0, 1, 1), color, null);
            return;
        }
        if (!sprite.Exists() || !sprite.Texture.Exists())
            return;
        if (KeepsShape)
            place = Fit(place, sprite.Size);
        if (Filling == Filling.Whole && sprite.Border != Vector4.Zero)
            DrawSliced(painter, place, sprite, color);
        else
            DrawFilled(painter, place, sprite.TexturePlace, color, sprite.Texture);
    }

    static Rect Fit(Rect place, Vector2 size)
    {
        var scale = MathF.Min(place.Width / size.X, place.Height / size.Y);
        var room = place.Size - size * scale;
        return new Rect(place.X + room.X / 2, place.Y + room.Y / 2, size.X * scale, size.Y * scale);
    }

    void DrawSliced(Painter painter, Rect place, Sprite sprite, Color color)
    {
        var border = sprite.Border;
        // Too small for both rims: they shrink together, so that round corners stay round.
        var shrink = MathF.Min(1, MathF.Min(place.Width / (border.X + border.Z), place.Height / (border.Y + border.W)));
        var part = sprite.TexturePlace;
        var texel = part.Size / sprite.Size;
        Span<float> x = [0, border.X * shrink, place.Width - border.Z * shrink, place.Width];
        Span<float> y = [0, border.Y * shrink, place.Height - border.W * shrink, place.Height];
        Span<float> u = stackalloc float[6];
        Span<float> v = stackalloc float[6];
        Cut(u, part.Width, border.X * texel.X, border.Z * texel.X, (x[2] - x[1]) * texel.X);
        Cut(v, part.Height, border.Y * texel.Y, border.W * texel.Y, (y[2] - y[1]) * texel.Y);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            var (width, height) = (x[column + 1] - x[column], y[row + 1] - y[row]);
            if (width <= 0 || height <= 0)
                continue;
            painter.Quad(
                Object.ToWorld,
                new Rect(place.X + x[column], place.Y + y[row], width, height),
                Rect.Between(
                    part.Min + new Vector2(u[column * 2], v[row * 2]),
                    part.Min + new Vector2(u[column * 2 + 1], v[row * 2 + 1])
                ),
                color,
                sprite.Texture,
                Material
            );
        }
    }

    /// <summary>
    /// Begin and end of the first rim, the middle and the last rim. Of a middle that has less room than it is long only
    /// its heart is shown: squeezed, it would be drawn from the texture's blurred copies.
    /// </summary>
    static void Cut(Span<float> cuts, float length, float first, float last, float room)
    {
        var middle = length - first - last;
        var left = first + MathF.Max(0, middle - room) / 2;
        (cuts[0], cuts[1]) = (0, first);
        (cuts[2], cuts[3]) = (left, left + MathF.Min(middle, room));
        (cuts[4], cuts[5]) = (length - last, length);
    }

    void DrawFilled(Painter painter, Rect place, Rect part, Color color, Texture? texture)
    {
        var amount = Math.Clamp(Amount, 0, 1);
        switch (Filling)
        {
            case Filling.Radial when amount < 1:
                DrawRadial(painter, place, part, color, texture, amount);
                return;
            case Filling.Horizontal:
                place = place with { Width = place.Width * amount };
                part = part with { Width = part.Width * amount };
                break;
            case Filling.Vertical:
                place = place with { Height = place.Height * amount };
                part = part with { Height = part.Height * amount };
                break;
        }
        if (amount > 0 || Filling == Filling.Whole)
            painter.Quad(Object.ToWorld, place, part, color, texture, Material);
    }

    /// <summary>A quad for each quarter that has begun: middle, begin, corner, end.</summary>
    void DrawRadial(Painter painter, Rect place, Rect part, Color color, Texture? texture, float amount)
    {
        var quarters = (int)MathF.Ceiling(amount * 4);
        if (quarters == 0)
            return;
        var quads = painter.Quads(Material, texture, quarters);
        var packed = color.Packed;
        for (var i = 0; i < quarters; i++)
        {
            var begin = i / 4f;
            var end = MathF.Min(amount, begin + 0.25f);
            quads[i * 4] = Corner(new Vector2(0.5f));
            quads[i * 4 + 1] = Corner(Edge(begin));
            quads[i * 4 + 2] = Corner(Edge(MathF.Min(end, begin + 0.125f)));
            quads[i * 4 + 3] = Corner(Edge(end));
        }

        Vertex Corner(Vector2 share) =>
            new(
                Object.PointToWorld(new Vector3(place.Min + place.Size * share, 0)),
                part.Min + part.Size * share,
                packed
            );

        static Vector2 Edge(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector2(0.5f) + new Vector2(sin, cos) * (0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
        }
    }
}
