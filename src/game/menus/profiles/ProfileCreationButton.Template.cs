/*
 * Builds the object tree for one slot of the profile screen and fills the button's fields through
 * Bind. The new-player picture and the existing-player group are both built here; the button's
 * Setup later shows one and hides the other, and sets the house and icon sprites for the profile.
 */
using System.Numerics;

namespace Zorvane;

partial class ProfileCreationButton
{
    /// <summary>
    /// The slot also indexes _houses, which has three entries, so a slot outside 0 to 2 throws.
    /// </summary>
    internal static SceneObject Template(int slot)
    {
        var button = new ProfileCreationButton();
        // Gives slots 0, 1 and 2 the phases 0, 0.33 and 0.67; an integer divisor would make all
        // three 0.
        var phase = slot / 3f;
        var smoke = new Swaying
        {
            Swell = new Vector2(0, 0.15f),
            Rock = 10,
            Seconds = 2.8f,
            Phase = phase,
        };
        var nod = new Swaying
        {
            Rock = 3,
            Seconds = 3.6f,
            Phase = phase,
        };
        return MenuParts.PictureButton(
            $"Profile{slot}",
            UiRect.Box(0, 0, 176, 200),
            button,
            Picture("New", "profile-new")
                .With(new Swaying { Swell = new Vector2(0.015f) })
                .Bind(out button._createNewProfileObj),
            MenuParts
                .Group(
                    "Existing",
                    0,
                    0,
                    Picture("Smoke", "profile-smoke", 52, 123).With(smoke),
                    Picture("House", _houses[slot]).Bind(out button._house),
                    MenuArt
                        .Picture("ProfileIcon", ProfileCreationMenuData.GetSprite(null), 0, -14, scale: 0.7f)
                        .With(nod)
                        .Bind(out button._profileIcon),
                    Widgets
                        .Button($"DeleteButton{slot}", UiRect.Box(66, -80, 36, 36), "bin")
                        .Bind(out button._deleteProfileButton)
                )
                .Bind(out button._useExistingProfileObj)
        );
    }

    static SceneObject Picture(string name, string sprite, float x = 0, float y = 0) =>
        MenuArt.Picture(name, MenuArt.GetSprite(sprite, ProfileCreationMenuData.Atlas), x, y);
}
