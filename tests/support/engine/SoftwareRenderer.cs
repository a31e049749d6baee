/*
 * Rasterizes a world's draw list into bitmaps with Skia, and saves them only on request. Render
 * processes the passes in order and caches render targets as images, so that later passes can
 * sample them; the two Paint overloads handle a pass and a single draw call. A test that takes
 * several pictures collects them with AddIfRequested and ends with Save, which joins them into one
 * sheet. Without a folder, the draw lists are still built but nothing is painted by these two.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>
/// Renders a world without a window: textured quads with colours, blending and axis-aligned masks, but no meshes or
/// shaders. To see the images that tests save, set the environment variable PICTURES to a folder.
/// </summary>
public static class SoftwareRenderer
{
    static readonly SKSamplingOptions _smooth = new(SKFilterMode.Linear);
    /// <summary>
    /// Static, so the variable must be set before the class is first used.
    /// </summary>
    static readonly string? _folder = Environment.GetEnvironmentVariable("PICTURES");

    /// <summary>Renders the world's current state at the given number of pixels per point.</summary>
    public static SKBitmap Render(World world, float pixels = 1)
    {
        var size = world.Display.Size * pixels;
        // Caches one image per texture for this render only, so changed pixels are picked up by
        // the next render. Render targets are stored here too, under their texture.
        var images = new Dictionary<Texture, SKImage>();
        using var window = Surface((int)size.X, (int)size.Y);
        var list = world.Rendering.BuildDrawList();
        foreach (var pass in list.Passes)
        {
            // A camera without a target draws straight to the window, on top of what earlier
            // passes left there.
            if (pass.Camera.Target is not { } target)
            {
                Paint(list, pass, window.Canvas, size, images);
                continue;
            }
            using var surface = Surface(target.Width, target.Height);
            // The surface is new for each pass, so the target's earlier content has to be copied
            // in before a second pass can draw over it.
            if (images.TryGetValue(target, out var before))
                surface.Canvas.DrawImage(before, 0, 0, _smooth);
            Paint(list, pass, surface.Canvas, new Vector2(target.Width, target.Height), images);
            // The snapshot outlives the surface, which is disposed at the end of this iteration.
            images[target] = surface.Snapshot();
            // The replaced image is no longer in the dictionary, so the clean-up loop wouldn't
            // reach it.
            before?.Dispose();
        }
        foreach (var image in images.Values)
            image.Dispose();
        using var picture = window.Snapshot();
        return SKBitmap.FromImage(picture);
    }

    /// <summary>
    /// Builds the world's draw list, which logs what can't be drawn, and adds its picture if pictures are saved.
    /// </summary>
    public static void AddIfRequested(this List<SKBitmap> pictures, World world, float pixels = 1)
    {
        // The draw list is built in either case, so a test exercises that code even when no folder
        // is set.
        if (_folder is null)
            world.Rendering.BuildDrawList();
        else
            pictures.Add(Render(world, pixels));
    }

    /// <summary>Saves pictures of equal size in a grid, if there are any.</summary>
    public static void Save(this List<SKBitmap> pictures, string name, int columns = 1)
    {
        // The list stays empty when AddIfRequested had no folder, and ContactSheet can't take an
        // empty list because it reads the first picture's size.
        if (pictures.Count == 0)
            return;
        using var sheet = ContactSheet(pictures, columns);
        SaveIfRequested(sheet, name);
    }

    /// <summary>Arranges images of equal size in a grid.</summary>
    public static SKBitmap ContactSheet(IReadOnlyList<SKBitmap> pictures, int columns)
    {
        // Every cell has the first picture's size. The integer division rounds the rows up: 4
        // pictures in 3 columns need 3 / 3 + 1 = 2 rows, and 3 pictures need 2 / 3 + 1 = 1.
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        var strip = new SKBitmap(
            width * Math.Min(columns, pictures.Count),
            height * ((pictures.Count - 1) / columns + 1)
        );
        using var canvas = new SKCanvas(strip);
        for (var i = 0; i < pictures.Count; i++)
        {
            using var image = SKImage.FromBitmap(pictures[i]);
            // Fills row by row: with 3 columns, picture 4 goes to column 1 of row 1, counted from
            // 0.
            canvas.DrawImage(image, i % columns * width, i / columns * height, _smooth);
        }
        return strip;
    }

    /// <summary>Saves the world's picture if the environment variable PICTURES names a folder.</summary>
    public static void SaveIfRequested(World world, string name, float pixels = 1)
    {
        var picture = new List<SKBitmap>();
        // Leaves the list empty without a folder, and Save then does nothing.
        picture.AddIfRequested(world, pixels);
        picture.Save(name);
    }

    /// <summary>Saves an image as a PNG file if the environment variable PICTURES names a folder.</summary>
    public static void SaveIfRequested(SKBitmap picture, string name)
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
        var view = Pixels(pass.Camera.Viewport, new Rect(0, 0, 1, 1), size);
        canvas.Save();
        // Must come before Clear, which would otherwise wipe the areas of other cameras.
        canvas.ClipRect(view);
        if (pass.Camera.ClearMode == ClearMode.Color)
            canvas.Clear(pass.Camera.Background.ToSkia());
        foreach (var call in list.Calls.GetRange(pass.FirstCall, pass.CallCount))
        {
            // Meshes are left out, so a picture can lack objects that the draw list contains.
            if (call.Mesh is not null)
                continue;
            canvas.Save();
            // The scissor is relative to the viewport. If the viewport is the right half of a 200
            // pixel wide window, a scissor from 0 to 0.5 covers pixels 100 to 150.
            if (call.ClipRegion is { } clip)
                canvas.ClipRect(Pixels(clip.Scissor, pass.Camera.Viewport, size));
            // FirstQuad and QuadCount count quads, and each has four vertices.
            var quadVertices = list.Vertices.AsSpan(call.FirstQuad * 4, call.QuadCount * 4);
            Paint(quadVertices, call, pass.ViewProjection, view, canvas, images);
            canvas.Restore();
        }
        canvas.Restore();
    }

    static void Paint(
        Span<Vertex> quadVertices,
        DrawCall call,
        Matrix4x4 toView,
        SKRect view,
        SKCanvas canvas,
        Dictionary<Texture, SKImage> images
    )
    {
        // Null has two meanings here: an untextured call, which is drawn in vertex colours, or a
        // texture without available pixels, which makes the call return early.
        var image = call.Texture is { } texture ? Image(texture, images) : null;
        if (call.Texture is not null && image is null)
            return;
        var positions = new SKPoint[quadVertices.Length];
        var uvs = new SKPoint[quadVertices.Length];
        var colors = new SKColor[quadVertices.Length];
        for (var i = 0; i < quadVertices.Length; i++)
        {
            // The perspective divide maps the viewport to -1 to 1 on both axes. Y = 1 lands on the
            // top edge, MidY minus half the height, because pixel rows run downwards.
            var at = Vector4.Transform(quadVertices[i].Position, toView);
            positions[i] = new SKPoint(
                view.MidX + at.X / at.W * view.Width / 2,
                view.MidY - at.Y / at.W * view.Height / 2
            );
            var uv = quadVertices[i].Uv;
            // UVs have their origin at the bottom, image pixels at the top: V = 0.25 in an image
            // 100 high becomes row 75. The fallback 0 applies when there is no image.
            uvs[i] = new SKPoint(uv.X * image?.Width ?? 0, (1 - uv.Y) * image?.Height ?? 0);
            // Unpacks the 32 bits from the lowest byte up as red, green, blue and alpha.
            var color = quadVertices[i].Color;
            colors[i] = new SKColor((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24));
        }
        using var paint = new SKPaint
        {
            BlendMode = call.Material.Blending switch
            {
                Blending.Additive => SKBlendMode.Plus,
                Blending.Multiply => SKBlendMode.Multiply,
                Blending.Replace => SKBlendMode.Src,
                _ => SKBlendMode.SrcOver,
            },
        };
        // Decides what UVs outside 0 to 1 show: the image again, or its edge pixels.
        var tile = call.Texture is { Repeat: true } ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        using var shader = image?.ToShader(tile, tile, _smooth);
        paint.Shader = shader;
        // Indices have 16 bits, so a long batch is drawn in pieces.
        const int maxVertices = 16384 * 4;
        for (var first = 0; first < quadVertices.Length; first += maxVertices)
        {
            // The limit of 65536 vertices makes 65535 the highest index, which just fits. As a
            // multiple of four it never splits a quad: 80000 vertices go as 65536 and 14464.
            var range = first..Math.Min(first + maxVertices, quadVertices.Length);
            using var vertices = SKVertices.CreateCopy(
                SKVertexMode.Triangles,
                positions[range],
                image is null ? null : uvs[range],
                colors[range],
                Triangles(range.End.Value - first)
            );
            // The vertex colours are the destination of this blend, so Dst ignores the paint's
            // shader, and Modulate tints the image with them. How the result meets the canvas
            // depends on the paint's BlendMode.
            canvas.DrawVertices(vertices, image is null ? SKBlendMode.Dst : SKBlendMode.Modulate, paint);
        }
    }

    /// <summary>
    /// Needs each quad's vertices in order around its edge, since the triangles 0, 1, 2 and 0, 2, 3
    /// are split along the diagonal from 0 to 2. Indices start at 0 for each piece.
    /// </summary>
    static ushort[] Triangles(int vertexCount)
    {
        var triangles = new ushort[vertexCount / 4 * 6];
        for (var (i, vertex) = (0, 0); i < triangles.Length; vertex += 4)
            foreach (var next in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
                triangles[i++] = (ushort)(vertex + next);
        return triangles;
    }

    static SKImage? Image(Texture texture, Dictionary<Texture, SKImage> images)
    {
        // The cache comes first, which is how a render target shows its rendered content. A null
        // result isn't stored, so a target that a later pass renders can still be found
        // afterwards.
        if (!images.TryGetValue(texture, out var image) && texture.Pixels is { } pixels)
            images[texture] = image = SKImage.FromPixelCopy(
                new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul),
                pixels
            );
        return image;
    }

    /// <summary>
    /// Converts a normalized rectangle within a viewport (origin bottom left) to pixels (origin top left).
    /// </summary>
    static SKRect Pixels(Rect shares, Rect within, Vector2 size)
    {
        // Y is swapped as well as flipped: the upper edge in shares, max.Y, becomes the smaller
        // pixel row, the rectangle's top.
        var min = (within.Min + shares.Min * within.Size) * size;
        var max = (within.Min + shares.Max * within.Size) * size;
        return new SKRect(min.X, size.Y - max.Y, max.X, size.Y - min.Y);
    }

    /// <summary>
    /// Uses the same byte order as the vertex colours, red lowest.
    /// </summary>
    static SKColor ToSkia(this Color color)
    {
        var packed = color.Packed;
        return new SKColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
    }
}
