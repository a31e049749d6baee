using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zorvane.Tests;

public sealed class AtlasedSpritesTests(SmallBundles bundles)
{
    [Fact]
    public void An_atlas_is_loaded_once_and_released_with_its_last_user()
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var (box, plank) = (Image("box"), Image("plank"));
        game.World.Add(
            new SceneObject("Canvas")
            {
                new SceneObject("box") { box },
                new SceneObject("plank") { UiRect.Box(0, 0, 10, 10), plank },
            }
        );
        Assert.Equal(("box", "plank"), (box.Sprite!.Name, plank.Sprite!.Name));
        Assert.Same(box.Sprite.Texture, plank.Sprite.Texture);
        Assert.Equal(plank.Sprite.Size, plank.Object.Rect!.Size);

        var others = game.Resources.Load<Atlas>("meadow", "flowers")!;
        box.Object.Destroy(immediately: true);
        Assert.Same(others, game.Resources.Load<Atlas>("meadow", "flowers"));
        plank.Object.Destroy(immediately: true);
        Assert.NotSame(others, game.Resources.Load<Atlas>("meadow", "flowers"));
        Assert.True(others.Exists());
    }

    [Fact]
    public void An_unused_atlas_can_be_garbage_collected()
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var texture = ShowOnce(game.World);
        game.Game.Frames(2);
        GC.Collect();
        Assert.False(texture.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference ShowOnce(World world)
        {
            var image = Image("box");
            world.Add(new SceneObject("Image") { image }).Destroy();
            return new WeakReference(image.Sprite!.Texture);
        }
    }

    [Fact]
    public void An_image_is_blank_until_its_atlas_loads_and_then_shows_the_last_sprite_set()
    {
        using var game = new BundleWorld(bundles).Sell("meadow");
        var screen = new QuadCounter();
        game.World.RenderBackend = screen;
        var (image, other) = (Image("box"), Image("box"));
        var request = game.Packs.Retrieve("meadow");
        game.World.Add(
            new SceneObject("Scene")
            {
                new SceneObject("Camera", at: new Vector3(0, 0, -10)) { new Camera() },
                new SceneObject("Image") { UiRect.Box(0, 0, 50, 50), image },
                new SceneObject("Other") { UiRect.Box(0, 0, 50, 50), other },
            }
        );
        image.SetSprite("plank");
        other.Object.Destroy();
        game.Game.Frames(1);
        Assert.Equal(0, screen.Quads);
        game.Finish(request);
        game.Game.Frames(2);
        Assert.Equal((1, "plank"), (screen.Quads, image.Sprite?.Name));
    }

    [Fact]
    public void An_unloaded_atlas_is_reloaded_for_a_new_user()
    {
        using var game = new BundleWorld(bundles).Sell("meadow");
        var request = game.Packs.Retrieve("meadow");
        game.World.Add(new SceneObject("Early") { Image("box") }).Destroy(immediately: true);
        game.Finish(request);
        game.Game.Frames(2);
        var kept = Image("box");
        game.World.Add(new SceneObject("Kept") { kept });
        game.Resources.Unload();
        Assert.False(kept.Sprite!.Texture.Exists());

        var late = Image("plank");
        game.World.Add(new SceneObject("Late") { late });
        Assert.True(late.Sprite!.Texture.Exists());
        Assert.True(kept.Sprite!.Texture.Exists());
    }

    [Theory]
    [InlineData("box", true, "c_box", null)]
    [InlineData("plank", true, "plank", "No carousel image for -plank- from atlas, reverting to base sprite")]
    [InlineData("plank", false, "plank", null)]
    public void An_image_uses_the_carousel_variant_when_requested(
        string name,
        bool carousel,
        string shown,
        string? warning
    )
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var image = Image("box");
        game.World.Add(new SceneObject("Image") { image });
        image.SetSprite(name, carousel);
        Assert.Equal(shown, image.Sprite!.Name);
        Assert.Equal(warning, game.Game.Log.Find(line => line.StartsWith("No carousel", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_missing_sprite_leaves_the_current_one()
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var image = Image("box");
        game.World.Add(new SceneObject("Image") { image });
        image.SetSprite("rose");
        Assert.Equal("Attempted to load spriterose from atlas, but could not be found", game.Game.TakeError());
        Assert.Equal("box", image.Sprite!.Name);
    }

    [Fact]
    public void An_image_with_delayed_registration_loads_on_request_and_can_switch_atlases()
    {
        using var game = new BundleWorld(bundles).Ship("meadow").Ship("meadow", "garden");
        var image = Image("box");
        image.DelayRegisteringAtlas = true;
        game.World.Add(new SceneObject("Image") { image });
        Assert.Null(image.Sprite);
        image.RegisterAtlas("1x");
        var small = image.Sprite!.Texture;
        Assert.Same(small, game.Resources.Load<Atlas>("meadow", "things_1x")!.Find("box")!.Texture);

        image.SetSprite("rose", "flowers_2x", "garden");
        Assert.Equal("rose", image.Sprite.Name);
        Assert.NotSame(small, game.Resources.Load<Atlas>("meadow", "things_1x")!.Find("box")!.Texture);
        image.SetSprite("box", "things", "garden");
        Assert.Equal("box", image.Sprite.Name);
    }

    [Fact]
    public void A_sprite_renderer_keeps_its_size_when_the_sprite_changes()
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var (renderer, changes) = (new SpriteRenderer { Size = new Vector2(54, 27) }, 0);
        var sprite = new AtlasedSprite
        {
            AtlasName = "things",
            AssetBundleName = "meadow",
            SpriteName = "box",
        };
        var template = new SceneObject("Crate") { renderer, sprite };
        var crate = template.Copy(game.World.Create("Level"));
        (renderer, sprite) = (crate.Require<SpriteRenderer>(), crate.Require<AtlasedSprite>());
        sprite.OnSpriteChanged.Add(() => changes++);
        Assert.Equal("box", renderer.Sprite!.Name);
        sprite.SetSprite("plank");
        sprite.SetSprite("rose", "flowers", "meadow");
        Assert.Equal(("rose", "rose", 2), (renderer.Sprite.Name, sprite.SpriteName, changes));
        Assert.Equal(new Vector2(54, 27), renderer.Bounds.Size);
    }

    [Fact]
    public void A_mask_holds_its_atlas_only_while_enabled()
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        var mask = new Mask();
        var window = game.World.Add(
            new SceneObject("Window")
            {
                mask,
                new AtlasedSpriteMask
                {
                    AtlasName = "things",
                    AssetBundleName = "meadow",
                    SpriteName = "box",
                },
            }
        );
        Assert.Equal("box", mask.Shape!.Name);
        var things = game.Resources.Load<Atlas>("meadow", "things");
        window.Active = false;
        Assert.NotSame(things, game.Resources.Load<Atlas>("meadow", "things"));
        window.Active = true;
        window.Require<AtlasedSpriteMask>().SetSprite("plank");
        Assert.Equal("plank", mask.Shape.Name);
    }

    static AtlasedImage Image(string sprite) =>
        new()
        {
            AtlasName = "things_2x",
            AssetBundleName = "meadow",
            SpriteName = sprite,
        };

    sealed class QuadCounter : IRenderBackend
    {
        public int Quads { get; private set; }

        public void Draw(World world, DrawList list) => Quads = list.VertexCount / 4;

        public Texture Capture(RenderTexture? source = null) => throw new NotSupportedException();
    }
}
