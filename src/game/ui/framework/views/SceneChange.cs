namespace Lattix;

enum SceneStage
{
    /// <summary>The cover closes over the old scene, whose screen is still open.</summary>
    Covering,

    /// <summary>The old screen closes, and the new scene loads.</summary>
    Leaving,

    /// <summary>The new scene loads without a cover, and the old screen stays open.</summary>
    Immediate,

    /// <summary>The scene has loaded, or failed to. The cover stays closed until the first screen has shown.</summary>
    Loaded,
}

/// <summary>A change of scene, from its request until the next one.</summary>
sealed class SceneChange(string scene, LoadSceneType type)
{
    public string Scene => scene;

    public LoadSceneType Type => type;

    public SceneStage Stage { get; set; }

    /// <summary>The cover that this change still has to lift, or null.</summary>
    public StateCompleteTransitionOverlay? Cover { get; set; }
}
