namespace Zorvane;

/// <summary>A screen's title, displayed by the text at the child path "TextHolder/Text".</summary>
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
