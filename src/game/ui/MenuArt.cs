using System.Numerics;

namespace Zorvane;

/// <summary>The sprites and shaders of the bundle "menus". Each atlas is loaded on first use and then kept.</summary>
public sealed class MenuArt
{
    /// <summary>The places whose level tiles don't stand on grass. Their packs have them in their names.</summary>
    static readonly string[] _placesWithIslands = ["clockwork", "harbour", "snow"];

    readonly PermanentBundle _bundle = new("menus");
    readonly Dictionary<string, Atlas> _atlases = [];
    readonly Dictionary<string, Shader> _shaders = [];

    static MenuArt Current => World.Current.Singleton<MenuArt>();

    /// <summary>Returns a sprite of one of the bundle's atlases. An unknown name logs an error and returns null.</summary>
    public static Sprite? GetSprite(string name, string atlas = "carousel")
    {
        var art = Current;
        if (!art._atlases.TryGetValue(atlas, out var loaded))
            art._atlases[atlas] = loaded = art._bundle.Load<Atlas>(RenderingPlatform.WithResolution(atlas));
        var sprite = loaded.Find(name);
        if (sprite is null)
            World.Current.Log.Error($"The menu atlas \"{atlas}\" has no sprite \"{name}\".");
        return sprite;
    }

    /// <summary>Returns the piece of ground on which a pack's level tiles stand.</summary>
    public static Sprite? GetIsland(string pack)
    {
        var place = Array.Find(_placesWithIslands, place => pack.Contains(place, StringComparison.OrdinalIgnoreCase));
        return GetSprite(place is null ? "level-island" : $"level-island-{place}");
    }

    /// <summary>Returns a new material with one of the bundle's shaders.</summary>
    public static Material CreateMaterial(string shader)
    {
        var art = Current;
        if (!art._shaders.TryGetValue(shader, out var loaded))
            art._shaders[shader] = loaded = art._bundle.Load<Shader>(shader);
        return new Material { Name = shader, Shader = loaded };
    }

    /// <summary>Builds a screen's "UICanvas", with the given parts in its "SafeArea".</summary>
    public static SceneObject ScreenCanvas(params SceneObject[] parts)
    {
        var area = new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea() };
        foreach (var part in parts)
            area.Add(part);
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(area);
        return canvas;
    }

    /// <summary>Builds an image of a carousel sprite, with the sprite's pivot at the given position.</summary>
    public static SceneObject Picture(string name, string sprite, float x = 0, float y = 0, float scale = 1) =>
        Picture(name, GetSprite(sprite), x, y, scale);

    /// <summary>Builds an image of any sprite, with the sprite's pivot at the given position.</summary>
    public static SceneObject Picture(string name, Sprite? sprite, float x = 0, float y = 0, float scale = 1)
    {
        var size = (sprite?.Size ?? Vector2.Zero) * scale;
        var rect = UiRect.Box(x, y, size.X, size.Y);
        rect.Pivot = sprite?.Pivot ?? rect.Pivot;
        return new SceneObject(name)
        {
            rect,
            new Image { Sprite = sprite, BlocksPointers = false },
        };
    }
}
