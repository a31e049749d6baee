namespace Zorvane;

/// <summary>
/// The first view of the scene "GameMenu". It shows nothing, and opens the screen that the flags of
/// <see cref="ZVData"/> ask for, so that any screen can send the player back into the middle of the menus.
/// </summary>
public sealed class MainMenuLoaderView : AbstractView
{
    internal static SceneObject Template() => new() { new MainMenuLoaderView() };

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        RequestView(RequestedScreen());
    }

    static Type RequestedScreen() =>
        GameService.Data.ZVData switch
        {
            { LoadCarvollSelect: true } => typeof(CarvollSelectView),
            { LoadLevelSelect: true } => typeof(LevelSelectView),
            { LoadPackSelect: true } => PackSelectView.ScreenFor(GameService.Data.CurrentGameMode),
            _ => typeof(ProfileSelectView),
        };
}
