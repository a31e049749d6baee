using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Registers every template that a level can contain, under the bundle and name that level files use.
/// </summary>
public static class LevelTemplates
{
    public static void Register(World world)
    {
        void AddFixed(string name, Func<SceneObject> build) =>
            world.Templates.Add(GridManager.SharedBundle, name, build);
        void Add(string name, Func<SceneObject> build) => AddFixed(name, () => GameItem.Placeable(build()));

        // Each world's actors, ground, backdrops and decorations
        LevelWorld.RegisterAll(world);

        foreach (var block in (string[])["Stone", "Log"])
            Add(block, () => Collidable.Block(LevelArt.Sprite(block)));

        // Obstacles and machines that react to instructions
        Add("Spikes", Collidable.Spikes);
        Add("Crate", () => Destructable.Crate(health: 1));
        Add("Crate2", () => Destructable.Crate(health: 2));
        Add("Crate3", () => Destructable.Crate(health: 3));
        Add("LaserPost", LazerGate.Template);
        Add("Zapper", Zapper.Template);
        Add("ZapSpot", RequireInstructionOnEnter.ZapSpot);
        for (var number = 1; number <= 4; number++)
        {
            var limit = number;
            Add("Tank" + limit, () => Fillable.Template(limit));
            Add("Mixer" + limit, () => FillableFromInstruction.Template(limit));
        }
        for (var height = 1; height <= 3; height++)
        {
            var size = height;
            Add("Lift" + size, () => ExtendablePlatform.Template(size));
        }
        Add("Marker", RequireInstructionOnEnter.Template);

        // Blocks that move on their own
        Add("MagnetBlock", Magnetic.Template);
        Add("Hopper", Jumpable.Template);

        // Shooters, droppers and their projectiles
        Add("Shooter", Fireable.Shooter);
        AddFixed(nameof(CollectablePresent), CollectablePresent.Template);
        Add("PresentDropper", () => ItemDropper.Presents(3));
        Add("PresentDropper1", () => ItemDropper.Presents(1));
        Add("PresentDropper2", () => ItemDropper.Presents(2));
        Add(nameof(Vacuum), Vacuum.Template);

        // Plants that react to the hero
        Add("Fern", ReactsToActorEnteringCollumn.Fern);
        Add("Daisies", ReactsToActorMoving.Daisies);

        // Collectables and the exit, for which the level editor has tools of their own
        AddFixed(nameof(Star), Star.Template);
        AddFixed(nameof(Emblem), Emblem.Template);
        AddFixed(nameof(EasterEgg), EasterEgg.Template);
        AddFixed("EndFlag", ExitFlag.Template);

        // Shown only in the level editor
        world.Templates.Add("resources", GridCell.EditorSprite, GridCell.Highlight);
    }
}
