/*
 * Checks how a section's background is built, drawn, replaced and edited. Meadow builds a
 * two-section level whose first section has an offset, a light colour and the decorations a test
 * asks for. The play tests look at the resulting scene objects and draw list. The editor tests
 * press keys in the world's input and drive the background through EditorMouse, then read the
 * decorations back from PositionedItems. Decoration positions are relative to the background,
 * which itself sits at (0, 10, 50), so expected world positions differ from stored ones by that
 * offset.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using static Zorvane.Tests.GridWorld;

namespace Zorvane.Tests;

/// <summary>Section backgrounds, in play and in the level editor.</summary>
public class GridBackgroundTests
{
    /// <summary>Makes a decoration count as animated.</summary>
    public sealed class AnimatedMarker : Component;

    static readonly Sprite _square = Sprite.FromTexture(new Texture(1, 1));

    /// <summary>
    /// The second section deliberately differs: it has no offset or decorations, and its colour is
    /// a name instead of a hex code. Rock carries a collider and a Collidable so that a test can
    /// see them removed, and Moth carries the marker that keeps it out of batches.
    /// </summary>
    static GridWorld Meadow(bool asAuthor, params (string Name, Vector3 Place)[] decorations)
    {
        string[] rows = ["..........", "..........", "H.........", "##########"];
        var level = Level(Section(rows), Section(rows));
        level.BackgroundsForSections =
        [
            new()
            {
                SelectedBackground = "Hill",
                BackgroundOffset = new Vector3(0, 10, 50),
                LightingColor = "#FF8000",
                BackgroundItemData =
                [
                    .. decorations.Select(item => new BackgroundItemPlacementData
                    {
                        ItemName = item.Name,
                        ItemPosition = item.Place,
                    }),
                ],
            },
            new() { SelectedBackground = "Hill", LightingColor = "orange" },
        ];
        return new GridWorld(asAuthor)
            .AddTemplate("Hill", () => [new SpriteRenderer { Sprite = _square }], "meadow")
            .AddTemplate(
                "Rock",
                () => [new BoxCollider(), new Collidable(), new SpriteRenderer { Sprite = _square }],
                "meadow"
            )
            .AddTemplate("Moth", () => [new AnimatedMarker(), new SpriteRenderer { Sprite = _square }], "meadow")
            .Load(level);
    }

    static GameBackground Background(GridWorld world) => world.Grid.GameBackground!;

    [Fact]
    public void StaticDecorationsAreBatched()
    {
        using var world = Meadow(
            asAuthor: false,
            ("Rock", new(0, 0, 20)),
            ("Moth", new(10, 0, 20)),
            ("Rock", new(20, 0, 20)),
            ("Nothing", new(30, 0, 20)),
            ("Rock", new(40, 0, -20))
        );
        var hill = Background(world).Object;
        // The three usable rocks become one batch per depth: two at 50 + 20 = 70 and one at 50 -
        // 20 = 30. The moth keeps an object of its own, and the decoration without a template is
        // left out.
        Assert.Equal(["Decorations", "Decorations", "Moth"], hill.Children.Select(child => child.Name));
        Assert.Equal([70, 30, 70], hill.Children.Select(child => child.Position.Z));
        // Decorations aren't obstacles.
        Assert.Empty(hill.GetAllInChildren<Collider>(includeInactive: true));
        Assert.Empty(hill.GetAllInChildren<Collidable>(includeInactive: true));

        // The camera looks along positive Z from -500, so a greater Z is farther away and has to
        // be drawn earlier.
        world.World.Add(new SceneObject("Eye", at: new(0, 0, -500)) { new Camera() });
        var picture = world.World.Rendering.BuildDrawList();
        // Each sprite is four vertices. The depth filter keeps the scenery and drops what the grid
        // draws near zero. The midpoint of two opposite corners is then the sprite's centre.
        var squares = picture.Vertices[..picture.VertexCount].Chunk(4).Where(quad => quad[0].Position.Z > 20);
        Assert.Equal(
            // Drawn back to front; at equal depth, animated decorations come last.
            [new(0, 10, 70), new(20, 10, 70), new(10, 10, 70), new(0, 10, 50), new(40, 10, 30)],
            squares.Select(quad => (quad[0].Position + quad[2].Position) / 2)
        );
    }

    [Fact]
    public void EachSectionHasItsOwnSceneryAndLight()
    {
        using var world = Meadow(asAuthor: false);
        var first = Background(world);
        Assert.Equal(
            (new Color(1, 128 / 255f, 0), new Vector3(0, 10, 50)),
            (first.LightingColor, first.PositionOffset)
        );
        // The adjustment is measured from the section's own offset and doesn't add up: two calls
        // with (5, 5) still give (0, 10, 50) + (5, 5, 0).
        world.Grid.AdjustBackgroundPosition(5, 5);
        world.Grid.AdjustBackgroundPosition(5, 5);
        Assert.Equal(new Vector3(5, 15, 50), first.Object.Position);

        world.Grid.CurrentSection = 1;
        world.Grid.SetupGrid();
        world.Game.Frames(1);
        Assert.False(first.Exists());
        // The colour name can't be read as a light colour, so white is used, and the missing
        // offset counts as zero.
        Assert.Equal((Color.White, Vector3.Zero), (Background(world).LightingColor, Background(world).PositionOffset));

        var second = Background(world);
        // The background must be destroyed along with the grid, though only after a frame has run.
        world.Grid.Object.Destroy();
        world.Game.Frames(1);
        Assert.False(second.Exists());
    }

    /// <summary>Drags a rock 20 units right and 10 up while a key is held.</summary>
    [Theory]
    [InlineData(Key.None, 120, 50, 0, 0, 0, 0)]
    [InlineData(Key.X, 120, 40, 0, 0, 0, 0)]
    [InlineData(Key.Y, 100, 50, 0, 0, 0, 0)]
    [InlineData(Key.Z, 100, 40, 10, 0, 0, 0)]
    [InlineData(Key.E, 100, 40, 0, 0, 340, 0)]
    [InlineData(Key.R, 100, 40, 0, 10, 0, 0)]
    [InlineData(Key.T, 100, 40, 0, 0, 0, 10)]
    [InlineData(Key.S, 81, 21, 0, 0, 0, 0)]
    public void TheEditorDragsDecorations(Key key, float x, float y, float z, float turnX, float turnY, float turnZ)
    {
        using var world = Meadow(
            asAuthor: true,
            ("Rock", new Vector3(100, 30, -50)),
            ("Rock", new Vector3(-100, 0, 0))
        );
        var mouse = new EditorMouse(world);
        // The rock's world position is (100, 30, -50) + (0, 10, 50) = (100, 40, 0). The press
        // lands 10 right of and 5 above its centre, and that distance must be kept, so pressing
        // alone moves nothing.
        mouse.Press(0, new Vector2(110, 45));
        Assert.Equal(new Vector3(100, 30, -50), Background(world).PositionedItems[0].ItemPosition);
        world.World.Input.Press(key);
        // Snapping uses the cell under the pointer.
        mouse.Move(key == Key.S ? new Vector2(100, 40) : new Vector2(130, 55));
        mouse.Release();
        // Nothing lies under this press, so the long drag after it must not move the rock that was
        // dragged before.
        mouse.Press(0, new Vector2(500, 500));
        mouse.Move(new Vector2(0, 0));

        var (moved, other) = (Background(world).PositionedItems[0], Background(world).PositionedItems[1]);
        // Adding the background's offset turns the stored position into the world position that
        // the cases list. A turn of 340 is the drag of 20 to the right taken as -20 degrees and
        // wrapped.
        Assert.Equal(new Vector3(x, y, z), moved.ItemPosition + new Vector3(0, 10, 50));
        TestWorld.AssertNear(new Vector3(turnX, turnY, turnZ), moved.ItemRotation);
        Assert.Equal(new Vector3(-100, 0, 0), other.ItemPosition);
    }

    [Fact]
    public void TheEditorCopiesAndDeletesDecorationsAndMovesTheBackground()
    {
        using var world = Meadow(asAuthor: true, ("Rock", new Vector3(100.26f, 0.25f, 0)));
        var (mouse, background) = (new EditorMouse(world), Background(world));
        string Positions() => string.Join(" ", background.PositionedItems.Select(item => item.ItemPosition));

        world.World.Input.Press(Key.C);
        mouse.Press(1, new Vector2(100, 10));
        mouse.Move(new Vector2(100, 11));
        // The copy appears one cell, 54 units, above its source, and moving on with the button
        // held makes no second copy. Positions are also rounded to half units: 100.26 becomes
        // 100.5 and 0.25 becomes 0.
        Assert.Equal("<100.5, 0, 0> <100.5, 54, 0>", Positions());

        mouse.Release();
        world.World.Input.Press(Key.D);
        mouse.Press(1, new Vector2(100, 10));
        // Only the rock under the pointer goes. The copy is 54 units higher and stays.
        Assert.Equal("<100.5, 54, 0>", Positions());

        background.PlaceItem("meadow", "Moth");
        // A new item starts at the world's origin, which is minus the offset in the background's
        // own coordinates.
        Assert.Equal("<100.5, 54, 0> <0, -10, -50>", Positions());

        mouse.Release();
        world.World.Input.Press(Key.LeftControl);
        world.World.Input.Press(Key.LeftShift);
        mouse.Press(0, new Vector2(0, 0));
        mouse.Move(new Vector2(20, 10));
        Assert.Equal(new Vector3(20, 20, 50), background.PositionOffset);
    }

    /// <summary>Simulates the mouse for the background's editing camera. Takes world positions.</summary>
    sealed class EditorMouse(GridWorld world)
    {
        readonly Camera _camera = world.World.FindTagged("BGEditingCamera")!.Require<Camera>();
        InputTracker? _tracker;

        public void Press(int button, Vector2 position)
        {
            // Each press starts a new tracker, so Move needs an earlier Press.
            _tracker = new InputTracker(button, Screen(position), [_camera]);
            Hold();
        }

        public void Move(Vector2 position)
        {
            _tracker!.UpdateTracker(Screen(position));
            Hold();
        }

        public void Release() => Background(world).HandleInputUp();

        /// <summary>
        /// A frame runs before the input is handled, so a key pressed just before reaches the
        /// background in that step.
        /// </summary>
        void Hold()
        {
            world.Game.Frames(1);
            Background(world).HandleInput(_tracker!);
        }

        Vector3 Screen(Vector2 position) => _camera.WorldToScreen(new Vector3(position, 0)) with { Z = 0 };
    }
}
