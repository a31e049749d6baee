using System.Numerics;

namespace Engine;

/// <summary>The direction in which an image is revealed as <see cref="Image.FillAmount"/> grows.</summary>
public enum FillMode
{
    None,

    /// <summary>Fills from left to right.</summary>
    Horizontal,

    /// <summary>Fills from bottom to top.</summary>
    Vertical,

    /// <summary>Fills clockwise from the top.</summary>
    Radial,
}

/// <summary>
/// Draws a sprite, or a plain colour if there is none, in its object's rectangle. A sprite with a border is nine-sliced
/// unless a fill mode is set.
/// </summary>
public class Image : UiElement, IMeasurable
{
    public Sprite? Sprite
    {
        get;
        set => SetSprite(ref field, value);
    }

    /// <summary>If set, drawn instead of <see cref="Sprite"/>. Controls use it to show their state.</summary>
    [NotAuthored]
    public Sprite? OverrideSprite { get; set; }

    public FillMode FillMode { get; set; }

    /// <summary>The visible fraction of a filled image, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>
    /// If true, the sprite keeps its aspect ratio and is centred in the rectangle instead of stretched.
    /// </summary>
    public bool KeepAspect { get; set; }

    /// <summary>Resizes the object's rectangle to the sprite's size.</summary>
    public void SetNativeSize()
    {
        if (Sprite.Exists() && Object.Rect is { } rect)
            rect.Size = Sprite.Size;
    }

    LayoutSize IMeasurable.Measure(int axis) => new(0, Sprite.Exists() ? LayoutEngine.Along(Sprite.Size, axis) : 0);

    void SetSprite(ref Sprite? field, Sprite? value)
    {
        var isResized = field?.Size != value?.Size;
        field = value;
        if (isResized && HooksEnabled)
            Object.Rect?.LayoutChanged();
    }

    protected internal override void Draw(DrawContext context)
    {
        var sprite = OverrideSprite ?? Sprite;
        var (area, color) = (Area, EffectiveColor);
        if (color.A <= 0 || area.Width <= 0 || area.Height <= 0)
            return;
        if (sprite is null)
        {
            DrawFilled(context, area, new Rect(0, 0, 1, 1), color, null);
            return;
        }
        if (!sprite.Exists() || !sprite.Texture.Exists())
            return;
        if (KeepAspect)
            area = FitAspect(area, sprite.Size);
        if (FillMode == FillMode.None && sprite.Border != Vector4.Zero)
            DrawSliced(context, area, sprite, color);
        else
            DrawFilled(context, area, sprite.UvRect, color, sprite.Texture);
    }

    static Rect FitAspect(Rect area, Vector2 size)
    {
        var scale = MathF.Min(area.Width / size.X, area.Height / size.Y);
        var spare = area.Size - size * scale;
        return new Rect(area.X + spare.X / 2, area.Y + spare.Y / 2, size.X * scale, size.Y * scale);
    }

    void DrawSliced(DrawContext context, Rect area, Sprite sprite, Color color)
    {
        var border = sprite.Border;
        // If opposite borders don't fit, all borders shrink by one factor, so that round corners stay round.
        var shrink = MathF.Min(1, MathF.Min(area.Width / (border.X + border.Z), area.Height / (border.Y + border.W)));
        var uvs = sprite.UvRect;
        var texel = uvs.Size / sprite.Size;
        Span<float> x = [0, border.X * shrink, area.Width - border.Z * shrink, area.Width];
        Span<float> y = [0, border.Y * shrink, area.Height - border.W * shrink, area.Height];
        Span<float> u = stackalloc float[6];
        Span<float> v = stackalloc float[6];
        SliceUvs(u, uvs.Width, border.X * texel.X, border.Z * texel.X, (x[2] - x[1]) * texel.X);
        SliceUvs(v, uvs.Height, border.Y * texel.Y, border.W * texel.Y, (y[2] - y[1]) * texel.Y);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            var (width, height) = (x[column + 1] - x[column], y[row + 1] - y[row]);
            if (width <= 0 || height <= 0)
                continue;
            context.DrawQuad(
                Object.LocalToWorld,
                new Rect(area.X + x[column], area.Y + y[row], width, height),
                Rect.FromMinMax(
                    uvs.Min + new Vector2(u[column * 2], v[row * 2]),
                    uvs.Min + new Vector2(u[column * 2 + 1], v[row * 2 + 1])
                ),
                color,
                sprite.Texture,
                Material
            );
        }
    }

    /// <summary>
    /// Computes the start and end UVs of the three slices along one axis. If the middle slice has less room than its
    /// natural length, it is cropped: squeezed, it would be sampled from blurry mipmaps.
    /// </summary>
    static void SliceUvs(Span<float> slices, float length, float first, float last, float available)
    {
        var middle = length - first - last;
        var left = first + MathF.Max(0, middle - available) / 2;
        (slices[0], slices[1]) = (0, first);
        (slices[2], slices[3]) = (left, left + MathF.Min(middle, available));
        (slices[4], slices[5]) = (length - last, length);
    }

    void DrawFilled(DrawContext context, Rect area, Rect uvs, Color color, Texture? texture)
    {
        var amount = Math.Clamp(FillAmount, 0, 1);
        switch (FillMode)
        {
            case FillMode.Radial when amount < 1:
                DrawRadial(context, area, uvs, color, texture, amount);
                return;
            case FillMode.Horizontal:
                area = area with { Width = area.Width * amount };
                uvs = uvs with { Width = uvs.Width * amount };
                break;
            case FillMode.Vertical:
                area = area with { Height = area.Height * amount };
                uvs = uvs with { Height = uvs.Height * amount };
                break;
        }
        if (amount > 0 || FillMode == FillMode.None)
            context.DrawQuad(Object.LocalToWorld, area, uvs, color, texture, Material);
    }

    /// <summary>
    /// Draws one quad per started quarter, with vertices at the centre, start angle, corner and end angle.
    /// </summary>
    void DrawRadial(DrawContext context, Rect area, Rect uvs, Color color, Texture? texture, float amount)
    {
        var quarters = (int)MathF.Ceiling(amount * 4);
        if (quarters == 0)
            return;
        var quads = context.AllocateQuads(Material, texture, quarters);
        var packed = color.Packed;
        for (var i = 0; i < quarters; i++)
        {
            var start = i / 4f;
            var end = MathF.Min(amount, start + 0.25f);
            quads[i * 4] = VertexAt(new Vector2(0.5f));
            quads[i * 4 + 1] = VertexAt(EdgePoint(start));
            quads[i * 4 + 2] = VertexAt(EdgePoint(MathF.Min(end, start + 0.125f)));
            quads[i * 4 + 3] = VertexAt(EdgePoint(end));
        }

        Vertex VertexAt(Vector2 fraction) =>
            new(
                Object.PointToWorld(new Vector3(area.Min + area.Size * fraction, 0)),
                uvs.Min + uvs.Size * fraction,
                packed
            );

        static Vector2 EdgePoint(float fraction)
        {
            var (sin, cos) = MathF.SinCos(fraction * MathF.Tau);
            return new Vector2(0.5f) + new Vector2(sin, cos) * (0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
        }
    }
}
