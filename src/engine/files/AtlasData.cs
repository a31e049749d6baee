using System.Numerics;

namespace Engine;

/// <summary>How an atlas lies in its bundle: the pictures it is drawn on, and where on them each sprite is.</summary>
public sealed record AtlasData(AtlasPage[] Pages, AtlasSprite[] Sprites);

public sealed record AtlasPage(string File, int Width, int Height);

/// <summary>The values of a <see cref="Sprite"/>.</summary>
public sealed record AtlasSprite(string Name, int Page, Rect Region, Vector2 Size, Vector2 Pivot, Vector4 Border);
