namespace Zorvane.Showcase;

/// <summary>Runs the part of a showcase scene's set-up that needs the scene to be running.</summary>
sealed class WhenStarted : Component
{
    public Action? Action { get; init; }

    protected override void OnStarted() => Action?.Invoke();
}
