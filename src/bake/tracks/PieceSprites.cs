/*
 * Turns one track piece into named SVG sprites, working in units of 100 per cell with y pointing
 * down. `Of` is a lazy iterator: it yields the ground slabs, then each layer sprite with its holo
 * twin, then the carousel icons. Placed sprites go through `OnGrid`, which works out a pivot from
 * the layer's height, and icons go straight to `Sprite`, pivoted at their centre. Pieces can yield
 * the same names, such as `ground_1x1`, and `PieceSet.Bake` keeps the first of each, so a name
 * must stand for the same drawing whichever piece yields it.
 */
using System.Numerics;
using System.Xml.Linq;
using Engine;
using Zorvane.Racing;
using static System.FormattableString;

namespace Bake.Tracks;

/// <summary>
/// Makes the designer's sprites of a piece set. Roads, slabs and icon tiles are drawn here; scenery comes from the SVG
/// files in the set's folder, in which the top of the anchor cell is the square from (0, 0) to (100, 100).
/// </summary>
sealed class PieceSprites(string folder, Palette palette)
{
    /// <summary>
    /// Drawing units per world unit, so that one `TILE_HEIGHT` spans 100.
    /// </summary>
    const float PerWorldUnit = 100 / GridGeometry.TILE_HEIGHT;
    const float CellScale = TrackDesignerTileDisplay.SpriteUnitsPerCell / 100;
    const float IconScale = 0.5f;
    const float RewardScale = 1.6f;
    const float SlabThickness = GridGeometry.SurfaceOffset * PerWorldUnit;
    const string Holo = TrackDesignerTileDisplay.HoloPrefix;

    static readonly Rect _tile = new(0, 0, 100, 100);

    public IEnumerable<SpriteSource> Of(TrackPieceData piece)
    {
        // The pattern also rejects a null list, so a piece without layers, such as the one from
        // `PieceSet.Borders`, yields nothing.
        if (piece.LayeredSprites is not [var layer])
            yield break;
        var (width, height) = (piece.GridTilesWidth, piece.GridTilesHeight);
        // The area grows right and down from this cell, so the footprint must list its top left
        // cell first.
        var first = piece.Footprint(0, 0).First();
        var area = new Rect(first.X * 100, first.Y * 100, width * 100, height * 100);
        // `Slab` draws 0.6 beyond the area on each side; a margin of 1 keeps that inside the box.
        var slab = new Rect(area.X - 1, area.Y - 1, area.Width + 2, area.Height + SlabThickness + 2);
        yield return OnGrid(
            piece.BaseTileSprite!,
            Slab(area, isMovable: false),
            slab,
            TrackDesignerTileDisplay.TILE_OFFSET
        );
        yield return OnGrid(
            Holo + piece.BaseTileSprite,
            Slab(area, isMovable: true),
            slab,
            TrackDesignerTileDisplay.HOLO_TILE_OFFSET
        );

        // Matches on the template because self-turning variants are renamed: `AutoRoadH` still has
        // the template `RoadH`. No match means scenery.
        var shape = RoadShape.All.FirstOrDefault(shape => shape.Name == piece.TemplateName);
        foreach (var name in layer.Sprites)
        {
            var (shapes, box) = shape is null ? Scenery(name) : Road(shape, area, isBare: false);
            yield return OnGrid(name, shapes, box, TrackDesignerTileDisplay.TILE_LAYER_2_OFFSET);
            // Keeps the box of the normal sprite, so both versions have the same size.
            var bare = shape is null ? shapes : Road(shape, area, isBare: true).Shapes;
            yield return OnGrid(Holo + name, bare, box, TrackDesignerTileDisplay.HOLO_TILE_OFFSET);
        }
        // Self-turning variants share one icon name, and only the variant flagged for the carousel
        // draws it.
        if (!piece.UseInCarousel)
            yield break;
        var icon = shape is null ? SceneryIcon(piece) : RoadIcon(shape, area);
        yield return Sprite(piece.CarouselIconSprite!, icon, _tile, IconScale, _tile.Center);
        yield return Sprite(Holo + piece.CarouselIconSprite, icon, _tile, IconScale, _tile.Center);
        if (piece.UnlockTileWithPack is not null)
            yield return Sprite("rwd_" + piece.CarouselIconSprite, icon, _tile, RewardScale, _tile.Center);
    }

    /// <summary>Draws the block that a piece lies on. That of a movable piece is golden.</summary>
    string Slab(Rect area, bool isMovable)
    {
        var sketch = new Sketch();
        var (x, y, width, height) = (area.X - 0.6f, area.Y - 0.6f, area.Width + 1.2f, area.Height + 1.2f);
        // Starts 20 lower and is 20 shorter, so its bottom edge stays at the slab's thickness. It
        // must come first, as the top face is painted over it.
        sketch.Box(isMovable ? "#F59B31" : palette.Ground[1], x, y + 20, width, height + SlabThickness - 20, 7);
        sketch.Box(isMovable ? "#FFC93C" : palette.Ground[0], x, y, width, height, isMovable ? 9 : 3);
        if (isMovable)
            sketch.Box("#FFEB94", x + 6, y + 6, width - 12, height - 12, 6);
        return sketch.ToString();
    }

    (string Shapes, Rect Box) Road(RoadShape shape, Rect area, bool isBare)
    {
        var sketch = new Sketch();
        for (var column = 0; column < shape.Width; column++)
            sketch.Add(RoadDrawing.Draw(shape, palette, isBare), new(area.X + 100 * column, 0), 1);
        // Kinds other than plain road and start get room above the cell for a raised deck. The box
        // still ends at 108, because its height adds the same headroom.
        var headroom = shape.Kind is RoadKind.Road or RoadKind.Start ? 4 : RoadDrawing.Rise + 6;
        return (sketch.ToString(), new Rect(area.X - 4, -headroom, area.Width + 8, headroom + 108));
    }

    (string Shapes, Rect Box) Scenery(string name)
    {
        var file = new SvgFile(Path.Combine(folder, name + ".svg"));
        // Keeps only the children of the extracted root; the new group gives them round caps and
        // joins by inheritance.
        var drawing = XElement.Parse(file.Extract(file.Root.Elements(), file.Box));
        return ($"<g stroke-linecap='round' stroke-linejoin='round'>{string.Concat(drawing.Elements())}</g>", file.Box);
    }

    string RoadIcon(RoadShape shape, Rect area)
    {
        var sketch = Tile();
        var rise = RoadDrawing.Rise * shape.Height.Max();
        var isTall = shape.OpenSides.Any(side => side % 2 == 1) || shape.Kind == RoadKind.Finish;
        var scale =
            shape.Width > 1 ? 0.27f
            : rise > 0 && isTall ? 0.56f
            : 0.68f;
        // A raised road reaches upwards, which is towards smaller y, so its visual middle lies
        // half the rise above the centre.
        var middle = area.Center - new Vector2(0, rise / 2);
        // A bend fills only one corner of its cell.
        if (shape.OpenSides is [var one, var other] && other != GridGeometry.Opposite(one))
            foreach (var side in shape.OpenSides)
                middle += 7 * new Vector2(GridGeometry.Step(side).X, GridGeometry.Step(side).Y);
        // The offset brings `middle` to (50, 47). For a flat straight cell, (50, 50) at 0.68 gives
        // (16, 13), and 50 * 0.68 + 13 = 47.
        sketch.Add(Road(shape, area, isBare: true).Shapes, new Vector2(50, 47) - middle * scale, scale);
        return sketch.ToString();
    }

    string SceneryIcon(TrackPieceData piece)
    {
        var sketch = Tile();
        sketch.Box(palette.Ground[0], 10, 10, 80, 75, 16);
        // Wide pieces shrink to span 72 of the tile's 100 units: a width of 2 gives 0.36.
        var scale = piece.GridTilesWidth > 1 ? 0.72f / piece.GridTilesWidth : 0.64f;
        var middle =
            piece.GridTilesWidth > 1 ? 50 * new Vector2(piece.GridTilesWidth, piece.GridTilesHeight) : new(50, 40);
        // Reads the drawing under the piece's own name, so a carousel piece with variants needs
        // NAME.svg besides its numbered files.
        sketch.Add(Scenery(piece.Name).Shapes, new Vector2(50, 47) - middle * scale, scale);
        return sketch.ToString();
    }

    /// <summary>Draws an icon's tile, with the darker lip of everything that can be pressed.</summary>
    static Sketch Tile()
    {
        var sketch = new Sketch();
        sketch.Box("#EFD6B2", 2.5f, 2.5f, 95, 95, 23, ink: 4);
        sketch.Box("#FFF6E3", 4.5f, 4.5f, 91, 85, 21);
        return sketch;
    }

    /// <param name="layerY">The height of the sprite's layer above the cell's centre, in world units.</param>
    static SpriteSource OnGrid(string name, string shapes, Rect box, float layerY) =>
        Sprite(name, shapes, box, CellScale, new(50, 50 + SlabThickness - layerY * PerWorldUnit));

    static SpriteSource Sprite(string name, string shapes, Rect box, float scale, Vector2 pivot)
    {
        // Invariant formatting keeps the decimal point; a culture with decimal commas would break
        // the numbers in the SVG.
        var svg =
            Invariant($"<svg xmlns='http://www.w3.org/2000/svg' width='{box.Width}' height='{box.Height}' ")
            + Invariant($"viewBox='{box.X} {box.Y} {box.Width} {box.Height}'>{shapes}</svg>");
        var fraction = (pivot - box.Min) / box.Size;
        // The pivot counts from the bottom while the drawing counts from the top, so a point a
        // quarter of the way down becomes 0.75.
        return new(name, svg, box.Size * scale, new(fraction.X, 1 - fraction.Y), Vector4.Zero);
    }
}
