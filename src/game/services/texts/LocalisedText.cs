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
        if (Services.CMS is not { } texts)
        {
            // A screen that is shown alone, to look at it.
            Object.Get<Text>()!.Value = CMS.GetTextInEditor(cmsKeyString);
            return;
        }
        Translate();
        texts.EventLanguageChanged.Add(Translate);
    }

    void Translate()
    {
        var isAndroid = Services.BuildSettings.platform is TW_BuildPlatforms.GooglePlay or TW_BuildPlatforms.Amazon;
        var key = AndroidSpecificText && isAndroid ? androidCmsKeyString : cmsKeyString;
        Object.Get<Text>()!.Value = Services.CMS.GetText(key);
    }
}
