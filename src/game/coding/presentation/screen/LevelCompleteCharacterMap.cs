namespace Zorvane;

/// <summary>
/// Maps characters to a pack's own textures for the level result. The map and the textures are in the level's bundle.
/// </summary>
public sealed class LevelCompleteCharacterMap
{
    public List<LevelCompleteCharacterLookup> Lookup = [];

    /// <summary>Returns the name of a character's texture, or "" if the map has none.</summary>
    public string GetCharacter(string character) =>
        Lookup.Find(row => row.CharacterTemplateName == character)?.TextureToLoad ?? "";
}

public sealed class LevelCompleteCharacterLookup
{
    public string CharacterTemplateName = "";
    public string TextureToLoad = "";
}
