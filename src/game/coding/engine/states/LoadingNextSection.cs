namespace Zorvane.Core;

/// <summary>Puts the next section in place of the one that was played, while a cover hides both.</summary>
public sealed class LoadingNextSection : GameEngineState
{
    const double Delay = 0.1;

    CameraDirector _director = null!;
    CameraBlend _cut = null!;

    public override void Enter()
    {
        // Without a flight that would still be on its way when the cover opens.
        _director = World.Find<CameraDirector>()!;
        _cut = new CameraBlend { To = _gameEngine.EditorCamera.Name };
        _director.Blends.Insert(0, _cut);
        _gameEngine.LookThrough(_gameEngine.EditorCamera);
        Run(ShowNextSection());
    }

    public override void Exit() => _director.Blends.Remove(_cut);

    IEnumerator<Wait> ShowNextSection()
    {
        yield return Wait.Seconds(Delay);
        // Those played before are gone.
        if (++_gridManager.CurrentSection == 0)
            _gridManager.PreloadAllGridStages();
        _gridManager.SetupGrid();
    }
}
