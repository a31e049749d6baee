namespace Zorvane;

/// <summary>Pictures of its own that a pack has for the end of a level. It lies in the level's bundle, as they do.</summary>
public sealed class LevelCompleteCharacterMap
{
    public List<LevelCompleteCharacterLookup> Lookup = [];

    /// <summary>The name of the texture; "" for none.</summary>
    public string GetCharacter(string character) =>
        Lookup.Find(row => row.CharacterTemplateName == character)?.TextureToLoad ?? "";
}

public sealed class LevelCompleteCharacterLookup
{
    public string CharacterTemplateName = "";
    public string TextureToLoad = "";
}
