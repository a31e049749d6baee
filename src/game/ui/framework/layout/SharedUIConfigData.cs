namespace Zorvane;

/// <summary>The look and sound that all screens share.</summary>
public sealed class SharedUIConfigData
{
    public string ButtonClickSound = "";
}
