/*
 * Supplies scene names as compile-time strings, each spelled exactly like its identifier because
 * nameof produces it, so renaming a constant also changes the text that callers pass or compare.
 */
namespace Tarnwick;

/// <summary>Scene names.</summary>
public static class TWScene
{
    /// <summary>
    /// The value is the text "none", not null or empty, so a null-or-empty check doesn't catch it.
    /// </summary>
    public const string none = nameof(none);
    public const string Loader = nameof(Loader);
    public const string SplashScene = nameof(SplashScene);
    public const string EmptyScene = nameof(EmptyScene);
    public const string LoadingScene = nameof(LoadingScene);
    public const string MainApp = nameof(MainApp);
    public const string GameMenu = nameof(GameMenu);
    public const string ParentsArea = nameof(ParentsArea);
    public const string ProfileSelect = nameof(ProfileSelect);
    public const string PackSelect = nameof(PackSelect);
    public const string LevelSelect = nameof(LevelSelect);
    /// <summary>
    /// The suffix belongs to the value: this gives "GameScene", whereas GameMenu gives "GameMenu"
    /// with none.
    /// </summary>
    public const string GameScene = nameof(GameScene);
    public const string ConfettiScene = nameof(ConfettiScene);
    public const string RacingScene = nameof(RacingScene);
    public const string TrackDesigner = nameof(TrackDesigner);
    public const string SandboxMenu = nameof(SandboxMenu);
    public const string VehicleSelector = nameof(VehicleSelector);
    public const string Editor = nameof(Editor);
    public const string Shop = nameof(Shop);
    public const string GameEngineTests = nameof(GameEngineTests);
    public const string ZVTest = nameof(ZVTest);
}
