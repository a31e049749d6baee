using System.Numerics;

namespace Engine;

/// <summary>An atlas as stored in a bundle: its texture pages, and each sprite's region on them.</summary>
public sealed record AtlasData(AtlasPage[] Pages, AtlasSprite[] Sprites);

public sealed record AtlasPage(string File, int Width, int Height);

/// <summary>The stored form of a <see cref="Sprite"/>.</summary>
public sealed record AtlasSprite(string Name, int Page, Rect Region, Vector2 Size, Vector2 Pivot, Vector4 Border);
