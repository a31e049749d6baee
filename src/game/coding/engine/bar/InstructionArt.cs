using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// Sprites and sorting orders of tiles, slots and icons. The atlas stays loaded for good, because the coding screen's
/// template refers to its sprites.
/// </summary>
sealed class InstructionArt
{
    public const string Bundle = "instructionicons";

    // Sorting orders. The plank behind the slots and the buttons have order 0.
    public const int ColumnHighlightOrder = -2;
    public const int DrawerOrder = -1;
    public const int BandOrder = 1;
    public const int SocketOrder = 2;
    public const int SlotFrameOrder = 3;
    public const int TileOrder = 4;

    /// <summary>Sorting order of loop tiles, which overlap the neighbouring tile.</summary>
    public const int LoopTileOrder = 5;
    public const int PlasterOrder = 6;
    public const int LiftedOrder = 10;

    readonly Atlas _atlas = new PermanentBundle(Bundle).Load<Atlas>(
        RenderingPlatform.WithResolution("InstructionAtlas")
    );

    public static Sprite? Sprite(string name) => World.Current.Singleton<InstructionArt>()._atlas.Find(name);

    /// <summary>Creates a renderer that draws a sprite at its native size.</summary>
    public static SpriteRenderer CreateRenderer(string sprite, int order, float alpha = 1) =>
        new()
        {
            Sprite = Sprite(sprite),
            SortingOrder = order,
            Color = Color.White.WithAlpha(alpha),
        };

    /// <summary>Creates a UI image that fills its rectangle and ignores pointers.</summary>
    public static Image CreateImage(string sprite, int order) =>
        new()
        {
            Sprite = Sprite(sprite),
            SortingOrder = order,
            BlocksPointers = false,
        };

    /// <summary>Creates an object that holds one component, at an offset from its parent's centre.</summary>
    public static SceneObject CreatePart(string name, Component part, float x = 0, float y = 0) =>
        new(name, at: new Vector3(x, y, 0)) { part };
}
