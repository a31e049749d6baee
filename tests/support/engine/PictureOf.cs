/*
 * Paints a world's draw list with Skia on the CPU. Now walks the passes in order and paints each
 * on the window or on its camera's target texture, and finished targets go into a dictionary of
 * images that later passes can sample. For each pass, one Paint overload sets up view and masks,
 * and the other turns a call's quads into triangles. Strip and Keep work on finished bitmaps and
 * need no world.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>
/// What a world's cameras see, painted without a window: all textured quads with their colours, blending and upright
/// masks, but no meshes and no shaders. To look at the pictures that tests keep, name a folder in PICTURES.
/// </summary>
public static class PictureOf
{
    static readonly SKSamplingOptions _smooth = new(SKFilterMode.Linear);
    /// <summary>
    /// Read once, when the class is first used, so a later change of the variable has no effect.
    /// </summary>
    static readonly string? _folder = Environment.GetEnvironmentVariable("PICTURES");

    /// <summary>The world as it is now, with so many pixels for each point of its screen.</summary>
    public static SKBitmap Now(World world, float pixels = 1)
    {
        var size = world.Display.Size * pixels;
        // Shared by all passes of one picture: holds converted textures as well as the results of
        // painted targets, and is emptied of its images at the end.
        var images = new Dictionary<Texture, SKImage>();
        using var window = Surface((int)size.X, (int)size.Y);
        var list = world.Drawing.Paint();
        foreach (var pass in list.Passes)
        {
            if (pass.Camera.Target is not { } target)
            {
                Paint(list, pass, window.Canvas, size, images);
                continue;
            }
            using var surface = Surface(target.Width, target.Height);
            // An earlier pass may have painted the same target. Its result is drawn first, so that
            // this pass adds to it unless its camera clears.
            if (images.TryGetValue(target, out var before))
                surface.Canvas.DrawImage(before, 0, 0, _smooth);
            Paint(list, pass, surface.Canvas, new Vector2(target.Width, target.Height), images);
            images[target] = surface.Snapshot();
            // Only now, because the old image was the base of this pass and its calls could sample
            // it too. The dictionary already holds the new one, so the final loop won't dispose
            // this one again.
            before?.Dispose();
        }
        foreach (var image in images.Values)
            image.Dispose();
        using var picture = window.Snapshot();
        return SKBitmap.FromImage(picture);
    }

    /// <summary>Several pictures side by side, in rows of so many.</summary>
    public static SKBitmap Strip(IReadOnlyList<SKBitmap> pictures, int columns)
    {
        // The first picture sets the size of every place, so the list must not be empty. Five
        // pictures in 2 columns give a strip 2 wide and (5 - 1) / 2 + 1 = 3 high.
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        var strip = new SKBitmap(
            width * Math.Min(columns, pictures.Count),
            height * ((pictures.Count - 1) / columns + 1)
        );
        using var canvas = new SKCanvas(strip);
        for (var i = 0; i < pictures.Count; i++)
        {
            using var image = SKImage.FromBitmap(pictures[i]);
            canvas.DrawImage(image, i % columns * width, i / columns * height, _smooth);
        }
        return strip;
    }

    /// <summary>Writes it as a PNG file when somebody wants to look.</summary>
    public static void Keep(SKBitmap picture, string name)
    {
        if (_folder is null)
            return;
        Directory.CreateDirectory(_folder);
        using var file = File.Create(Path.Combine(_folder, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    static SKSurface Surface(int width, int height) =>
        SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    static void Paint(DrawList list, DrawPass pass, SKCanvas canvas, Vector2 size, Dictionary<Texture, SKImage> images)
    {
        var view = Pixels(pass.Camera.View, new Rect(0, 0, 1, 1), size);
        canvas.Save();
        // Also limits the clearing below to the camera's part of the screen.
        canvas.ClipRect(view);
        if (pass.Camera.Clearing == Clearing.Color)
            canvas.Clear(pass.Camera.Background.ToSkia());
        foreach (var call in list.Calls.GetRange(pass.FirstCall, pass.CallCount))
        {
            if (call.Mesh is not null)
                continue;
            // Keeps a call's mask from affecting the next call, while the clip to the view stays.
            canvas.Save();
            if (call.Clip is { } clip)
                canvas.ClipRect(Pixels(clip.View, pass.Camera.View, size));
            // Quads are stored as four consecutive vertices, so quad 3 starts at vertex 12.
            var corners = list.Vertices.AsSpan(call.FirstQuad * 4, call.QuadCount * 4);
            Paint(corners, call, pass.ViewProjection, view, canvas, images);
            canvas.Restore();
        }
        canvas.Restore();
    }

    static void Paint(
        Span<Vertex> corners,
        DrawCall call,
        Matrix4x4 toView,
        SKRect view,
        SKCanvas canvas,
        Dictionary<Texture, SKImage> images
    )
    {
        var image = call.Texture is { } texture ? Image(texture, images) : null;
        // A texture with neither pixels nor a painted result is skipped, whereas a call without
        // any texture is painted in its plain vertex colours.
        if (call.Texture is not null && image is null)
            return;
        var places = new SKPoint[corners.Length];
        var texturePlaces = new SKPoint[corners.Length];
        var colors = new SKColor[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            // Dividing by W gives -1 to 1 across the view. In a view 200 wide that starts at 0,
            // -0.5 lands at 100 - 50 = 50. Y is subtracted because Skia counts downwards.
            var at = Vector4.Transform(corners[i].Position, toView);
            places[i] = new SKPoint(
                view.MidX + at.X / at.W * view.Width / 2,
                view.MidY - at.Y / at.W * view.Height / 2
            );
            var share = corners[i].TexturePlace;
            // Skia wants texture places in pixels from the top, so the share is scaled and its Y
            // turned over. Without an image both become 0.
            texturePlaces[i] = new SKPoint(share.X * image?.Width ?? 0, (1 - share.Y) * image?.Height ?? 0);
            // Red is in the lowest byte and alpha in the highest.
            var color = corners[i].Color;
            colors[i] = new SKColor((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24));
        }
        using var paint = new SKPaint
        {
            BlendMode = call.Material.Blending switch
            {
                Blending.Add => SKBlendMode.Plus,
                Blending.Multiply => SKBlendMode.Multiply,
                Blending.Replace => SKBlendMode.Src,
                _ => SKBlendMode.SrcOver,
            },
        };
        var tile = call.Texture is { Repeat: true } ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        using var shader = image?.ToShader(tile, tile, _smooth);
        paint.Shader = shader;
        // Corners are counted with sixteen bits, so a long row goes in pieces.
        const int most = 16384 * 4;
        for (var first = 0; first < corners.Length; first += most)
        {
            var range = first..Math.Min(first + most, corners.Length);
            using var vertices = SKVertices.CreateCopy(
                SKVertexMode.Triangles,
                places[range],
                image is null ? null : texturePlaces[range],
                colors[range],
                Triangles(range.End.Value - first)
            );
            // Modulate multiplies the image by the vertex colours; Dst keeps the vertex colours
            // alone.
            canvas.DrawVertices(vertices, image is null ? SKBlendMode.Dst : SKBlendMode.Modulate, paint);
        }
    }

    /// <summary>
    /// Two triangles for each quad, which share the corners 0 and 2. The second quad gives 4, 5, 6
    /// and 4, 6, 7.
    /// </summary>
    static ushort[] Triangles(int corners)
    {
        var triangles = new ushort[corners / 4 * 6];
        for (var (i, corner) = (0, 0); i < triangles.Length; corner += 4)
            foreach (var next in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
                triangles[i++] = (ushort)(corner + next);
        return triangles;
    }

    static SKImage? Image(Texture texture, Dictionary<Texture, SKImage> images)
    {
        // A painted target is found in the dictionary first, so its result is used instead of the
        // texture's own pixels.
        if (!images.TryGetValue(texture, out var image) && texture.Pixels is { } pixels)
            images[texture] = image = SKImage.FromPixelCopy(
                new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul),
                pixels
            );
        return image;
    }

    /// <summary>From shares of a part of the screen, counted from the bottom left, to pixels from the top left.</summary>
    static SKRect Pixels(Rect shares, Rect within, Vector2 size)
    {
        // With a size of 200 by 100, the lower half of the full screen becomes left 0, top 50,
        // right 200, bottom 100.
        var min = (within.Min + shares.Min * within.Size) * size;
        var max = (within.Min + shares.Max * within.Size) * size;
        return new SKRect(min.X, size.Y - max.Y, max.X, size.Y - min.Y);
    }

    static SKColor ToSkia(this Color color)
    {
        var packed = color.Packed;
        return new SKColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
    }
}
