namespace Zorvane;

/// <summary>A script of the help popup: for each step a picture in the bundle "help" and a voice clip.</summary>
public sealed class HelpPopupData
{
    /// <summary>The picture of each step. If there are fewer pictures than steps, the last one stays.</summary>
    public List<string> SpritesForStep = [];

    /// <summary>The clip of each step. Its length is the number of steps.</summary>
    public List<string> VOForStep = [];
}
