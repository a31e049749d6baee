namespace Zorvane;

/// <summary>Sets the <see cref="Text"/> on its object from a text key, and again when the language changes.</summary>
public sealed class LocalisedText : Component
{
    public string cmsKeyString = "";

    /// <summary>True to use <see cref="androidCmsKeyString"/> instead in builds for the Android stores.</summary>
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
