using System.Numerics;

namespace Zorvane.UI;

/// <summary>The pictures of tiles, slots and their signs. They stay for the whole run, as the screen's template holds them.</summary>
sealed class InstructionArt
{
    public const string Bundle = "instructionicons";

    // What is drawn over what. The plank and the buttons have 0.
    public const int Beam = -2;
    public const int Drawer = -1;
    public const int Band = 1;
    public const int Hollow = 2;
    public const int Frame = 3;
    public const int Tile = 4;

    /// <summary>It hugs its neighbour.</summary>
    public const int LoopTile = 5;
    public const int Plaster = 6;
    public const int Lifted = 10;

    readonly Atlas _atlas = new PermanentBundle(Bundle).Load<Atlas>(RenderingPlatform.Sized("InstructionAtlas"));

    public static Sprite? Sprite(string name) => World.Current.Of<InstructionArt>()._atlas.Find(name);

    /// <summary>A picture in its own size.</summary>
    public static SpriteRenderer Picture(string sprite, int order, float alpha = 1) =>
        new()
        {
            Sprite = Sprite(sprite),
            SortingOrder = order,
            Color = Color.White.WithAlpha(alpha),
        };

    /// <summary>A picture that fills its rectangle, and that fingers pass through.</summary>
    public static Image Stretched(string sprite, int order) =>
        new()
        {
            Sprite = Sprite(sprite),
            SortingOrder = order,
            CatchesPointers = false,
        };

    /// <summary>An object for one part, so far from its parent's middle.</summary>
    public static SceneObject Part(string name, Component part, float x = 0, float y = 0) =>
        new(name, at: new Vector3(x, y, 0)) { part };
}
