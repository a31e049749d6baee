/*
 * Builds the things that stand in a boat's or a walker's way, and the exit. Each public method
 * picks a footing (ripple or shadow), a picture and sounds, and passes them to Obstacle, which
 * adds the parts common to all obstacles. Things that break go through Breakable first, and things
 * that rock when hit are wrapped by Loose, whose ClipPlayer the Collidable then plays. Only
 * floating things sway on their own.
 */
using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Templates for the harbour's obstacles and its exit. Wood breaks; stone and iron don't.</summary>
static class HarbourItems
{
    /// <summary>Where a thing meets the water or the ground. The buoy's and the barrel's sprites turn about it.</summary>
    static readonly Vector3 _waterline = new(0, -0.3f, 0);

    /// <summary>Plays when an actor collides with something loose.</summary>
    static readonly AnimationClip _knock = new()
    {
        Length = 0.9f,
        Tracks =
        {
            [""] = new ClipTrack
            {
                Rotation = [new(0, 0), new(0.12f, -20), new(0.36f, 11), new(0.6f, -5), new(0.9f, 0)],
            },
        },
    };

    public static SceneObject Rock()
    {
        // SpriteByCell sits on the same object as the picture and offers a second sprite, so that
        // rocks in different cells needn't look alike.
        var picture = Picture("Rock");
        picture.Add(new SpriteByCell { Sprites = [Sprite("Rock"), Sprite("Rocks")] });
        return Obstacle(new Collidable { BaseSFX = { Sounds.water_splash } }, Ripple(), picture);
    }

    public static SceneObject Buoy()
    {
        var body = Loose(Floating("Buoy", rock: 6));
        // The clip player is taken from the body that Loose has just made, so a collision rocks
        // the buoy but not its ripple.
        var bell = new Collidable
        {
            CollisionAnimation = body.Require<ClipPlayer>(),
            PlaySFXFromAssetBundle = true,
            AssetBundleSFX = { "BuoyBell" },
        };
        return Obstacle(bell, Ripple(), body);
    }

    public static SceneObject Ironwork(string sprite) =>
        Obstacle(new Collidable { BaseSFX = { Sounds.SndClang2, Sounds.SndClang3 } }, Shadow(), Picture(sprite));

    public static SceneObject Barrel(bool isAfloat)
    {
        // Afloat, the barrel splashes, sways and lies on a ripple; ashore, it smashes, stands
        // still and casts a shadow. Both break and rock in the same way.
        var block = isAfloat
            ? new Destructable { PlaySFXFromAssetBundle = true, AssetBundleSFX = { "BarrelSplash" } }
            : Wooden();
        return Breakable(
            block,
            isAfloat ? Ripple() : Shadow(),
            Loose(isAfloat ? Floating("Barrel", rock: 3) : Picture("Barrel"))
        );
    }

    /// <summary>Template for a pile of three small barrels. Each hit breaks one, starting at the top.</summary>
    public static SceneObject Barrels()
    {
        var (block, pile) = (Wooden(), Loose());
        // These places also set the order in the list of objects to destroy: the two lower barrels
        // first, the top one last. Keep that order, or the pile may break from below.
        foreach (var at in (Vector3[])[new(0.23f, -0.06f, 0), new(-0.23f, -0.06f, 0), new(0, 0.32f, 0)])
        {
            var barrel = new SceneObject("barrel", at, scale: 0.62f) { new TimeRewinder(), Picture("Barrel") };
            block.ListOfObjectsToDestroy.Add(barrel);
            pile.Add(barrel);
        }
        // One point of health for each barrel, here 3, so that the last hit takes the last barrel.
        block.Health = block.ListOfObjectsToDestroy.Count;
        return Breakable(block, Shadow(), pile);
    }

    /// <summary>Template for the exit: the usual flag, small enough for its row, in a lifebelt.</summary>
    public static SceneObject Exit()
    {
        var exit = ExitFlag.Template();
        // Found by name within the shared exit template, so only the flag is moved and halved and
        // the rest of the exit keeps its size.
        var flag = exit.Require("Sprite");
        (flag.LocalPosition, flag.LocalScale) = (new Vector3(0.06f, -0.07f, 0), new Vector3(0.5f));
        exit.Add(LevelArt.SpriteObject("lifebelt", Sprite("Lifebelt"), order: LevelArt.ItemOrder - 2));
        return exit;
    }

    static Destructable Wooden() => new() { BaseSFX = { Sounds.SndSmash1, Sounds.SndSmash2, Sounds.SndSmash3 } };

    static SceneObject Breakable(Destructable block, SceneObject footing, SceneObject body)
    {
        // Footing and body share one parent, so destroying it removes the shadow or ripple too.
        // The splinters are its sibling, since they have to be seen after it has gone.
        var whole = new SceneObject("whole") { new TimeRewinder(), footing, body };
        var splinters = LevelEffects.Splinters();
        (block.ObjectToDestroy, block.DestroyVFX) = (whole, splinters.Require<BaseVFX>());
        var item = Obstacle(
            new Collidable { CollisionAnimation = body.Require<ClipPlayer>(), BaseSFX = { Sounds.SndCollide4 } },
            whole,
            splinters
        );
        // The item carries both components: the Collidable rocks the body on a bump, and the
        // Destructable breaks it. Obstacle accepts only the former, so the latter is added here.
        item.Add(block);
        return item;
    }

    static SceneObject Obstacle(Collidable collidable, SceneObject first, SceneObject second) =>
        new() { new GameItem(), VehicleActors.ObstacleCollider(), collidable, first, second };

    /// <summary>Creates the part of an item that rocks when it is knocked.</summary>
    static SceneObject Loose(params SceneObject[] pictures)
    {
        // The body's origin is at the waterline, 0.3 below the middle of the cell, so the knock
        // tips the pictures about their foot instead of their centre.
        var body = new SceneObject("body", _waterline) { new ClipPlayer { Clips = { _knock } } };
        foreach (var picture in pictures)
            body.Add(picture);
        return body;
    }

    static SceneObject Floating(string sprite, float rock) =>
        Swaying(sprite, LevelArt.ItemOrder, new SwayingSprite { Drift = new Vector2(0, 1.1f), Rock = rock });

    static SceneObject Ripple() => Swaying("Ripple", LevelArt.GroundOrder, new SwayingSprite { Swell = 0.035f });

    /// <summary>
    /// Sets the sprite and order on the motion it is given, so each call needs a SwayingSprite of
    /// its own. Dividing by the cell size turns the sprite's units into cells.
    /// </summary>
    static SceneObject Swaying(string sprite, int order, SwayingSprite motion)
    {
        (motion.Sprite, motion.SortingOrder) = (Sprite(sprite), order);
        return new SceneObject(sprite, scale: 1 / LevelArt.CellSize) { motion };
    }

    static SceneObject Shadow() =>
        LevelArt.SpriteObject("shadow", "Shadow", new Vector3(0.04f, -0.38f, 0), LevelArt.GroundOrder);

    static SceneObject Picture(string sprite) =>
        LevelArt.SpriteObject("picture", Sprite(sprite), order: LevelArt.ItemOrder);

    static Sprite? Sprite(string name) => LevelArt.Sprite(name, HarbourWorld.Name, "items");
}
