namespace Zorvane;

/// <summary>Says which text stands in the label beside it, in whatever language is spoken.</summary>
public sealed class LocalisedText : Component
{
    public string cmsKeyString = "";

    /// <summary>In the Android stores the label has another text.</summary>
    public bool AndroidSpecificText;

    public string androidCmsKeyString = "";

    protected override void OnStarted()
    {
        Translate();
        CMS.Current.EventLanguageChanged.Add(Translate);
    }

    void Translate()
    {
        var isAndroid = TW_Globals.PLATFORM_ID is TW_BuildPlatforms.GooglePlay or TW_BuildPlatforms.Amazon;
        var key = AndroidSpecificText && isAndroid ? androidCmsKeyString : cmsKeyString;
        Object.Require<Text>().Value = CMS.Current.GetText(key);
    }
}
