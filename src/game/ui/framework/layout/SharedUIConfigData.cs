namespace Zorvane;

/// <summary>The look and sound that all screens share, from the resource "UI/UIConfig".</summary>
public sealed class SharedUIConfigData
{
    /// <summary>Played by every button as soon as it is touched.</summary>
    public string ButtonClickSound = "";

    /// <summary>Texts shrink from these sizes to what fits.</summary>
    public int HeaderTextMaxSize = 30;
    public int BodyTextMaxSize = 18;

    public Color HeaderTextColor = Color.White;
    public Color BodyTextColor = Color.White;

    /// <summary>The font of headers and buttons.</summary>
    public string Font = "";

    /// <summary>The font of what is to be read.</summary>
    public string BodyFont = "";

    public ButtonAnimation ButtonAnimation = new();
}
