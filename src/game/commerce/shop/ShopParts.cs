using System.Numerics;

namespace Zorvane;

/// <summary>Parts that the shop and the sign-posting share.</summary>
static class ShopParts
{
    /// <summary>How far a <see cref="Frame"/> reaches beyond its picture, in UI units.</summary>
    const float FrameMargin = 7;

    public static Sprite? GetSprite(string name) => MenuArt.GetSprite(name, "shop");

    /// <summary>Builds a wooden frame around its parent's rectangle, which rounds the picture's corners.</summary>
    public static SceneObject Frame() =>
        new("Frame")
        {
            UiRect.Fill(-FrameMargin),
            new Image { Sprite = GetSprite("shop-frame"), BlocksPointers = false },
        };

    /// <summary>Builds a one-line label on a sprite that grows with its child "Text".</summary>
    public static SceneObject Tag(string name, Sprite? sprite, UiRect rect, float textSize, float margin)
    {
        var text = Widgets.NameText(textSize);
        text.Wrap = false;
        return new SceneObject(name)
        {
            rect,
            new Image { Sprite = sprite, BlocksPointers = false },
            new HorizontalLayout
            {
                Padding = new Padding(margin, margin, 0, 0),
                Horizontal = HorizontalAlign.Center,
                Vertical = VerticalAlign.Middle,
                SetsWidths = true,
            },
            new ContentFitter { Width = true },
            new SceneObject("Text") { UiRect.Box(0, 0, 0, rect.SizeDelta.Y), text },
        };
    }

    /// <summary>Shows a texture without distorting it: what doesn't fit the image's shape is cut off.</summary>
    public static void ShowCropped(this RawImage image, Texture texture)
    {
        var stretch = image.Object.Require<UiRect>().Size / new Vector2(texture.Width, texture.Height);
        var visible = stretch / MathF.Max(stretch.X, stretch.Y);
        image.UvRect = Rect.FromMinMax((Vector2.One - visible) / 2, (Vector2.One + visible) / 2);
        (image.Texture, image.Color) = (texture, Color.White);
    }

    /// <summary>Loads a picture of a shop item and calls back. A failure is only logged.</summary>
    public static IEnumerator<Wait> LoadPicture(string folder, string name, Action<Texture> loaded)
    {
        using var request = new WebRequest("file://" + Path.Join(folder, name));
        yield return request.Done;
        if (request.DecodeTexture() is { } texture)
            loaded(texture);
        else
            World.Current.Log.Warning(request.Error ?? $"{request.Address} is not a valid image.");
    }

    /// <summary>Returns the picture in a file, or null if that is missing or damaged.</summary>
    public static Texture? ReadPicture(string path)
    {
        if (!File.Exists(path))
            return null;
        using var request = new WebRequest(path);
        return request.DecodeTexture();
    }
}
