namespace Zorvane;

/// <summary>
/// The fonts, colours, click sound and button animation that all views share, from the resource "UI/UIConfig".
/// </summary>
public sealed class SharedUIConfigData
{
    /// <summary>The name of the sound that every button plays when it goes down.</summary>
    public string ButtonClickSound = "";

    /// <summary>
    /// The font size of headers. Like body text, a header shrinks from its maximum size until it fits.
    /// </summary>
    public int HeaderTextMaxSize = 30;
    public int BodyTextMaxSize = 18;

    public Color HeaderTextColor = Color.White;
    public Color BodyTextColor = Color.White;

    /// <summary>The font of headers and buttons.</summary>
    public string Font = "";

    /// <summary>The font of body text.</summary>
    public string BodyFont = "";

    public ButtonAnimation ButtonAnimation = new();
}
