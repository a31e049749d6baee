namespace Zorvane;

/// <summary>Base class of screens that host a <see cref="BaseMinigame"/> on their child "GameEngine".</summary>
public abstract class BaseGameView : BaseTarnwickView
{
    const double ShowTime = 0.5;

    protected BaseMinigame _minigameEngine = null!;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _minigameEngine = Object.Require<BaseMinigame>("GameEngine");
    }

    public override void OnShowStart(SObject? data)
    {
        _minigameEngine.SetupComplete.Add(MiniGameSetupComplete);
        _minigameEngine.GameComplete.Add(MiniGameGameComplete);
        // The back key does nothing here.
        Services.Scene.OverrideBackButton(
            true,
            static () => { },
            SceneManager.CustomBackActionType.NULLIFY_ON_SCENE_LOAD
        );
        CallLater(OnShowComplete, ShowTime);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _minigameEngine.StartGame();
    }

    protected virtual void MiniGameSetupComplete() { }

    protected virtual void MiniGameGameComplete() => FinishedGame();

    protected virtual void FinishedGame() { }
}
