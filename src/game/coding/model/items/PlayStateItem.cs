using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Something in a cell that takes part in a run. The engine's states hand it the grid and the hero, switch it on and off,
/// tick it, and ask it whether it has failed. It sleeps from its creation until the first <see cref="SetActive"/>.
/// </summary>
public abstract class PlayStateItem : VelmoBehaviour
{
    protected GridManager? _gridManager;

    /// <summary>The hero.</summary>
    protected BaseActor? _actor;

    protected int _collumn;
    SceneObject? _cameraFollowTransform;

    /// <summary>Its sounds are clips of the level's bundle instead of shared ones.</summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    /// <summary>What the camera looks at when the item has ended the run; kinds that can't do so have none.</summary>
    public SceneObject? CameraFollowTarget => _cameraFollowTransform.OrNull();

    protected override void OnCreated()
    {
        Enabled = false;
        _cameraFollowTransform = World.Create("CameraFollow", Object);
    }

    public virtual void SetGridManager(GridManager gridManager, BaseActor actor) =>
        (_gridManager, _actor) = (gridManager, actor);

    public virtual void SetActive()
    {
        Enabled = true;
        Reset();
    }

    public virtual void SetInActive()
    {
        Enabled = false;
        Reset();
    }

    public virtual void SetCollumnPosition(int collumn) => _collumn = collumn;

    /// <summary>One of its sounds, by chance.</summary>
    public virtual void PlaySFX() =>
        ItemSounds.Play(PlaySFXFromAssetBundle, AssetBundleSFX, BaseSFX, _gridManager?.CurrentAssetBundle);

    /// <summary>The run is over, and the hero hasn't made it.</summary>
    public virtual void Stop() { }

    /// <summary>Back to how it was before the run.</summary>
    public virtual void Reset() { }

    /// <summary>Each half second of a run, after the actors.</summary>
    public virtual void Tick() { }

    /// <summary>Ends the run only when a loop comes to its last pass.</summary>
    public virtual bool HasFailed() => false;

    /// <summary>Ends the run after any step.</summary>
    public virtual bool HasFailedDuringLoop() => false;
}

/// <summary>An item on which the instruction of its column acts.</summary>
public abstract class ExecutableItem : PlayStateItem
{
    public virtual void Execute() { }
}
