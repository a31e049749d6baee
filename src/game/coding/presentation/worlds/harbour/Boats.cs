/*
 * Assembles a hero's boat as an actor. Template creates the display and the sounds, lets
 * VehicleActors.Template combine them with the picture from Model, and then gives the celebration
 * a horn. Model hands the moving parts to a RideModel and also places them in the object tree, so
 * each part has to be in both.
 */
using System.Numerics;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

static class Boats
{
    /// <summary>Template for a hero's own boat: Rennic's wind-up toy, Tavish's washtub or Sorvel's pea pod.</summary>
    internal static SceneObject Template(Hero hero)
    {
        var display = new TopDownVehicleDisplay();
        var sounds = World.Current.Resource<ActorSFXConfiguration>("Actors/boat")!;
        // The display's CelebrationVFX is used straight after this call without a null check, so
        // the call has to come first and leave it set.
        var actor = VehicleActors.Template(hero, display, sounds, Model(hero));
        display.CelebrationVFX!.PlaySFXFromAssetBundle = true;
        display.CelebrationVFX.AssetBundleSFX.Add("BoatHorn");
        return actor;
    }

    static SceneObject Model(Hero hero)
    {
        // Stays outside the hull, so it doesn't move with it, and starts fully transparent.
        var wake = Part("Wake");
        var boat = new RideModel
        {
            Animator = HeroArt.CreateAnimator(VehicleActors.Rider),
            Rider = HeroArt.CreateCharacter(Heroes.ArtName(hero)),
            Hull = new SceneObject("Hull") { Part($"{hero}Back") },
            Wake = wake.Require<SpriteRenderer>(),
        };
        (boat.Wake.SortingOrder, boat.Wake.Color) = (LevelArt.GroundOrder, Color.White.WithAlpha(0));
        // The key sits on an axle tilted by 70 degrees, which leaves the key's own rotation free
        // for turning.
        if (hero == Hero.Rennic)
        {
            boat.Key = Part("RennicWheel");
            var axle = new SceneObject("Axle", at: new Vector3(-21, -10, 0)) { boat.Key };
            axle.LocalAngleZ = 70;
            boat.Hull.Add(axle);
        }
        var seat = hero switch
        {
            Hero.Rennic => -17,
            Hero.Tavish => -20,
            _ => -23,
        };
        // Added between the back and the front, so that the hero sits inside the hull. Sprite
        // names are built from the hero's enum name, so renaming a member changes which sprites
        // are looked up.
        boat.Hull.Add(new SceneObject("Rider", at: new Vector3(-1, seat, 0), scale: 0.95f) { boat.Rider });
        boat.Hull.Add(Part($"{hero}Front"));
        if (hero != Hero.Rennic)
        {
            boat.Wheels.Add(Part($"{hero}Wheel", at: new Vector3(-16.5f, -14, 0)));
            boat.Hull.Add(boat.Wheels[0]);
        }
        return new SceneObject("Model", scale: 1.07f / LevelArt.CellSize)
        {
            boat.Animator,
            boat,
            new RowDepth(),
            wake,
            boat.Hull,
        };
    }

    static SceneObject Part(string sprite, Vector3 at = default) =>
        new(sprite, at) { new SpriteRenderer { Sprite = LevelArt.Sprite(sprite, HarbourWorld.Name, "boats") } };
}
