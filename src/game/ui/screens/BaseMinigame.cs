namespace Zorvane;

/// <summary>Base class of minigames that are hosted by a <see cref="BaseGameView"/>.</summary>
public abstract class BaseMinigame : VelmoBehaviour
{
    public Signal SetupComplete { get; } = new();

    public Signal GameComplete { get; } = new();

    public virtual void SetupGame(AbstractView view)
    {
        SetupComplete.Raise();
        Setup();
    }

    public virtual void StartGame() { }

    public virtual void GameFinished() { }

    public virtual void ShowGameOver() => GameComplete.Raise();

    public virtual void ResetGame() { }
}
