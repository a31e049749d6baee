namespace Zorvane.Core;

/// <summary>The state that replaces the current section with the next, behind the scene-change cover.</summary>
public sealed class LoadingNextSection : GameEngineState
{
    const double Delay = 0.1;

    CameraDirector _director = null!;
    CameraBlend _cut = null!;

    public override void Enter()
    {
        // Cut to the camera: a blend would still be running when the cover lifts.
        _director = World.Require<CameraDirector>();
        _cut = new CameraBlend { To = _gameEngine.EditorCamera.Name };
        _director.Blends.Insert(0, _cut);
        _gameEngine.SwitchToCamera(_gameEngine.EditorCamera);
        Run(ShowNextSection());
    }

    public override void Exit() => _director.Blends.Remove(_cut);

    IEnumerator<Wait> ShowNextSection()
    {
        yield return Wait.Seconds(Delay);
        // After a restart the sections must be built again, as those already played were destroyed.
        if (++_gridManager.CurrentSection == 0)
            _gridManager.PreloadAllGridStages();
        _gridManager.SetupGrid();
    }
}
