namespace Zorvane;

/// <summary>The pictures that a new player chooses from.</summary>
public sealed class ProfileCreationMenuData
{
    /// <summary>The atlas of the pictures and the players' houses.</summary>
    public const string Atlas = "profiles";

    /// <summary>The pictures' sprite names, in the picker's order. Profiles store them: never rename one.</summary>
    public List<string> DataItems = [];

    public static ProfileCreationMenuData Load() =>
        World.Current.Resource<ProfileCreationMenuData>(nameof(ProfileCreationMenuData))
        ?? throw new InvalidOperationException($"The resource {nameof(ProfileCreationMenuData)} is missing.");

    /// <summary>Returns a picture's sprite. An unknown name, as from an edited profile, gets the first picture.</summary>
    public static Sprite? GetSprite(string? spriteName)
    {
        var names = Load().DataItems;
        return MenuArt.GetSprite(names.Find(name => name == spriteName) ?? names[0], Atlas);
    }
}
