using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Draws flakes or petals that drift through a box around the camera. Their positions are a function of time, so
/// nothing is simulated and the camera can never outrun them.
/// </summary>
sealed class Weather : Drawable
{
    static readonly Vector3 _box = new(30, 12, 30);

    /// <summary>Multiples of this, modulo 1, fill a cube evenly.</summary>
    static readonly Vector3 _spread = new(0.8191725f, 0.6710436f, 0.5497005f);

    public Sprite? Sprite { get; set; }
    public int Count { get; set; }
    public float Size { get; set; }
    public Vector3 Velocity { get; set; }

    public static SceneObject Create(string sprite, Color color, int count, float size, Vector3 velocity) =>
        new("Weather")
        {
            new Weather
            {
                Sprite = ToyLibrary.Current.Sprite(sprite),
                Color = color,
                Count = count,
                Size = size,
                Velocity = velocity,
                SortingOrder = (int)ToyRole.Effect,
            },
        };

    protected override void Draw(DrawContext context)
    {
        var (camera, rotation) = (context.Camera.Object.Position, context.Camera.Object.Rotation);
        var time = (float)(World.Time.Now % 3600);
        for (var i = 0; i < Count && Sprite is not null; i++)
        {
            var flutter = MathF.Sin(time * 1.3f + i);
            var cell =
                _spread * i
                + (Velocity * time * (1 + i % 4 * 0.15f) + new Vector3(flutter * 0.4f, 0, 0) - camera) / _box;
            var offset = cell - Vector3.Round(cell);
            var position = camera + offset * _box;
            if (!context.Frustum.Intersects(new BoundingSphere(position, Size)))
                continue;
            // They shrink away at the box's rim, and just in front of the lens.
            var scale = MathF.Min(3 - 6 * offset.Length(), Vector3.Distance(position, camera) / 2 - 0.5f);
            var toWorld = Space.ComposeMatrix(
                position,
                rotation * Space.Rotation(new Vector3(0, 0, flutter * 90)),
                new Vector3(Size * Math.Clamp(scale, 0, 1))
            );
            context.DrawQuad(toWorld, new Rect(-0.5f, -0.5f, 1, 1), Sprite.UvRect, Color, Sprite.Texture, Material);
        }
    }
}
