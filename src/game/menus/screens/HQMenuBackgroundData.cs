namespace Zorvane;

/// <summary>The resource "MenuBackgrounds": the sprite name of each panel of the menu backdrop.</summary>
public sealed class HQMenuBackgroundData
{
    public List<string> Backgrounds = [];
}
