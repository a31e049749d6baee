using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>All that levels can hold, by bundle and name. Their files name things so.</summary>
public static class LevelTemplates
{
    public static void Register(World world)
    {
        void Add(string name, Func<SceneObject> build) => world.Templates.Add(GridManager.SharedBundle, name, build);

        // The heroes, in every world
        foreach (var bundle in new[] { "meadow", "orchard" })
        foreach (var hero in Enum.GetValues<Core.Data.Character>())
            world.Templates.Add(bundle, hero.ToString(), () => Heroes.Template(hero));

        // Ground, backdrops and decorations
        LevelWorld.Register(world);
        Add("Stone", () => Collidable.Block("Stone"));

        // What happens when an instruction meets it
        Add("Spikes", Collidable.Spikes);
        Add("Crate", Destructable.Crate);
        Add("Lift1", () => ExtendablePlatform.Template(size: 1));
        Add("Lift2", () => ExtendablePlatform.Template(size: 2));
        Add("Lift3", () => ExtendablePlatform.Template(size: 3));

        // What flies and falls
        Add("Shooter", Fireable.Shooter);
        Add(nameof(CollectablePresent), CollectablePresent.Template);
        Add("PresentDropper", () => ItemDropper.Presents(3));
        Add("PresentDropper1", () => ItemDropper.Presents(1));
        Add("PresentDropper2", () => ItemDropper.Presents(2));
        Add(nameof(Vacuum), Vacuum.Template);

        // Plants that notice the hero
        Add("Fern", ReactsToActorEnteringCollumn.Fern);
        Add("Daisies", ReactsToActorMoving.Daisies);

        // What every level has
        Add(nameof(Star), Star.Template);
        Add(nameof(Emblem), Emblem.Template);
        Add(nameof(EasterEgg), EasterEgg.Template);
        Add("EndFlag", ExitFlag.Template);
    }
}
