using System.Numerics;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>
/// A place in which levels are set. It is a bundle with the atlases "backdrop" and "scenery", and the templates that
/// are made from it: backdrops, decorations, items and actors. Every world offers the walking heroes and the rivals.
/// </summary>
public abstract class LevelWorld(string bundle)
{
    /// <summary>Camera distance at which one world unit appears as one UI unit.</summary>
    protected const float CameraDistance = 1522;

    /// <summary>Backdrop sprites are stored at 60% of their displayed size.</summary>
    protected const float BackdropScale = 1 / 0.6f;

    /// <summary>Width of a backdrop's plain layers in world units; more than the widest window shows.</summary>
    protected const float Width = 2600;

    /// <summary>Sorting order of decorations: in front of the backdrop, behind the ground and items.</summary>
    protected const int DecorationOrder = -50;

    static readonly LevelWorld[] _all =
    [
        // One world a line.
        new MeadowWorld(),
        new OrchardWorld(),
        new HarbourWorld(),
        new SnowWorld(),
        new ClockworkWorld(),
    ];

    /// <summary>The bundle names of all level worlds.</summary>
    public static readonly IReadOnlyList<string> Names = [.. _all.Select(static world => world.Bundle)];

    protected string Bundle => bundle;

    /// <summary>Adds a template to the world's bundle.</summary>
    protected delegate void AddTemplate(string name, Func<SceneObject> build);

    public static void RegisterAll(World world)
    {
        foreach (var each in _all)
        {
            void Add(string name, Func<SceneObject> build) => world.Templates.Add(each.Bundle, name, build);

            foreach (var hero in Enum.GetValues<Hero>())
                Add(hero.ToString(), () => Heroes.Template(hero));
            foreach (var rival in Rival.Names)
                Add(rival, () => Rival.Template(rival));
            each.Register(Add);
        }
    }

    /// <summary>
    /// Adds the world's own templates. One that is named like a shared template replaces it in this world's levels.
    /// </summary>
    protected abstract void Register(AddTemplate add);

    /// <summary>Template for a decoration that is one sprite of the atlas "scenery".</summary>
    protected SceneObject Decoration(string sprite) => new() { new GameItem(), Scenery(sprite) };

    /// <summary>Creates a part of a decoration, whose units are cells.</summary>
    protected SceneObject Scenery(string sprite, Vector3 at = default) =>
        LevelArt.SpriteObject("picture", LevelArt.Sprite(sprite, Bundle, "scenery"), at, DecorationOrder);

    /// <summary>Creates a layer of a backdrop. The more distant it is, the less it moves with the camera.</summary>
    protected SceneObject Layer(string sprite, float distance, int order, Vector2? size = null) =>
        new(sprite, at: new Vector3(0, 0, distance), scale: BackdropScale * (1 + distance / CameraDistance))
        {
            new SpriteRenderer
            {
                Sprite = LevelArt.Sprite(sprite, Bundle, "backdrop"),
                SortingOrder = order,
                Size = size,
            },
        };

    /// <summary>Creates a layer with a mirrored copy on each side, for very wide windows.</summary>
    protected SceneObject Land(string sprite, float distance, int order)
    {
        var land = Layer(sprite, distance, order);
        var picture = land.Require<SpriteRenderer>();
        // The copies overlap slightly, so that nothing shows through the seam.
        var width = picture.Bounds.Width - 1;
        foreach (var x in (float[])[-width, width])
            land.Add(
                new SceneObject("Beyond", at: new Vector3(x, 0, 0))
                {
                    new SpriteRenderer
                    {
                        Sprite = picture.Sprite,
                        SortingOrder = order,
                        FlipX = true,
                    },
                }
            );
        return land;
    }

    /// <summary>Creates a moving part of a backdrop from the atlas "scenery", at a position in world units.</summary>
    protected SceneObject Swaying(string sprite, Vector2 at, int order, SwayingSprite motion, float scale = 1)
    {
        (motion.Sprite, motion.SortingOrder) = (LevelArt.Sprite(sprite, Bundle, "scenery"), order);
        return new SceneObject(sprite, new Vector3(at, 0), scale: scale) { motion };
    }

    /// <summary>Creates the part of a backdrop on which the level's rival stands, at a position in world units.</summary>
    protected static SceneObject Perch(float x, float y) =>
        new("Perch", at: new Vector3(x, y, 0), scale: LevelArt.CellSize) { new RivalPerch() };
}
