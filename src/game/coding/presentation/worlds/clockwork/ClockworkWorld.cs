/*
 * Registers every template of the clockwork world under the name by which it is requested, and
 * offers the helpers that its item classes use to make pictures, sounds and particle effects.
 * Register passes factories rather than finished objects, taken from the backdrops in the other
 * half of this class and from ClockItems, Products, Station and Onlooker. Those classes can call
 * back into Sprite, Picture, Sounding and Scatter, which are static and need no instance of the
 * world.
 */
using System.Numerics;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>
/// A clock as big as a house, with a maze and a pump room among its wheels, and the bakery and toyshop that it drives.
/// </summary>
sealed partial class ClockworkWorld() : LevelWorld(Name)
{
    /// <summary>
    /// Also the bundle name under which Sprite and the pump room's shader are loaded, so it must
    /// match the assets and not just the world's registration.
    /// </summary>
    public const string Name = "clockwork";

    protected override void Register(AddTemplate add)
    {
        add("ClockMaze", Maze);
        add("PumpRoom", PumpRoom);
        add("Bakery", () => Workshop("Bakery"));
        add("Toyshop", () => Workshop("Toyshop"));
        foreach (var hero in Enum.GetValues<Hero>())
        {
            // The enum value's own name becomes the prefix, so renaming a hero renames these
            // templates too. Each lambda captures its own hero, because foreach makes a new
            // variable for each pass.
            add($"{hero}Climbing", () => ClockItems.Climber(hero));
            add($"{hero}Spark", () => ClockItems.Spark(hero));
            add($"{hero}Cake", () => Products.Cake(hero));
            add($"{hero}Toy", () => Products.Toy(hero));
            add($"{hero}PartyTrain", () => Products.PartyTrain(hero));
            add($"{hero}Watching", () => Onlooker.Template(hero));
        }
        // Uses the constant because MazeFittings compares a cell's asset name with it to place
        // brackets. WheelName serves the shelves in the same way.
        add(ClockItems.BlockName, ClockItems.Block);
        add("EndFlag", ClockItems.Exit);
        add(ClockItems.WheelName, ClockItems.ThornWheel);
        // Three pumps with one to five bulbs make fifteen templates, from ZapTank1 to DownTank5. A
        // level that needs more strokes needs a higher MaxBulbs.
        foreach (var (kind, instruction) in ClockItems.Pumps)
        foreach (var bulbs in Enumerable.Range(1, ClockItems.MaxBulbs))
            add($"{kind}Tank{bulbs}", () => ClockItems.Tank(kind, instruction, bulbs));
        foreach (var step in Products.Steps)
        {
            add($"{step}Station", () => Station.Template(step, isCovered: false));
            add($"Covered{step}Station", () => Station.Template(step, isCovered: true));
        }
        foreach (var recipe in (string[])["Recipe", "CandlesFirstRecipe"])
            add(recipe, () => new() { new GameItem(), Picture("workshop", recipe, order: DecorationOrder) });
        add("LooseWheel", LooseWheel);
        add("TwinMark", () => new() { new GameItem(), Picture("maze", "TwinMark", order: DecorationOrder) });
    }

    /// <summary>
    /// Decoration only: unlike the thorn wheel, it has no collider and no Collidable.
    /// </summary>
    static SceneObject LooseWheel() =>
        new()
        {
            new GameItem(),
            new RotateOnRandomAxis { AnimationSpeed = 40, RotateZAxis = true },
            Picture("clock", "SmallWheel", order: DecorationOrder),
        };

    /// <summary>
    /// Takes the atlas first, whereas LevelArt.Sprite takes it last. The result can be null, which
    /// Scatter turns into an empty list of sprites.
    /// </summary>
    public static Sprite? Sprite(string atlas, string name) => LevelArt.Sprite(name, Name, atlas);

    /// <summary>Creates a part of an item, whose units are cells.</summary>
    public static SceneObject Picture(
        string atlas,
        string name,
        Vector3 at = default,
        int order = LevelArt.ItemOrder
    ) => LevelArt.SpriteObject("picture", Sprite(atlas, name), at, order);

    /// <summary>Gives an effect a sound of this world, and optionally another name. Returns the effect.</summary>
    public static SceneObject Sounding(SceneObject effect, string sound, string? name = null)
    {
        // The effect must already carry a BaseVFX. It is changed in place, its list of bundle
        // sounds is replaced by this one, and a null name keeps the old name.
        var vfx = effect.Require<BaseVFX>();
        (vfx.PlaySFXFromAssetBundle, vfx.AssetBundleSFX, effect.Name) = (true, [sound], name ?? effect.Name);
        return effect;
    }

    /// <summary>Builds an effect that throws small things up in the air.</summary>
    public static SceneObject Scatter(string name, string sprite, Color[] colors) =>
        new(name, new Vector3(0, 0.3f, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 1 },
            new ParticleEmitter
            {
                Sprites = Sprite("products", sprite) is { } picture ? [picture] : [],
                SortingOrder = LevelEffects.SortingOrder,
                Effect = new ParticleEffect
                {
                    Duration = 0.2f,
                    Bursts = [new Burst(0, 8), new Burst(0.12f, 6)],
                    Shape = EmitterShape.Cone(angle: 40, radius: 0.2f),
                    Speed = new FloatRange(2, 4),
                    Acceleration = new Vector3(0, -11, 0),
                    Lifetime = new FloatRange(0.5f, 0.8f),
                    Size = new FloatRange(0.2f, 0.3f),
                    Rotation = new FloatRange(0, 360),
                    Spin = new FloatRange(-400, 400),
                    Colors = colors,
                    SizeOverLifetime = [1, 1, 1, 1, 0],
                },
            },
        };
}
