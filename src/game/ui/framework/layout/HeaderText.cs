namespace Zorvane;

/// <summary>The title of a screen, shown by the text at "TextHolder/Text".</summary>
public sealed class HeaderText : Component
{
    string _previousText = "";

    public void SetText(string text)
    {
        _previousText = text;
        Object.Require<Text>("TextHolder/Text").Value = text;
    }

    public string GetText() => _previousText;
}
