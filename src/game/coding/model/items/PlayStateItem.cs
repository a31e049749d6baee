using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// An item in a cell that takes part in a run. The engine's states pass it the grid and the hero, enable and disable
/// it, tick it, and check whether it has failed. By default it is disabled until the first <see cref="SetActive"/>.
/// </summary>
public abstract class PlayStateItem : VelmoBehaviour
{
    protected GridManager? _gridManager;

    /// <summary>The hero.</summary>
    protected BaseActor? _actor;

    protected int _collumn;
    SceneObject? _cameraFollowTransform;

    /// <summary>
    /// True to play <see cref="AssetBundleSFX"/> from the level's bundle instead of the shared <see cref="BaseSFX"/>.
    /// </summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    /// <summary>
    /// The object that the camera follows when this item fails the run; null for some items that can't fail.
    /// </summary>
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

    /// <summary>Plays one of the item's sounds at random.</summary>
    public virtual void PlaySFX() =>
        ItemSounds.Play(PlaySFXFromAssetBundle, AssetBundleSFX, BaseSFX, _gridManager?.CurrentAssetBundle);

    /// <summary>
    /// Called when a run ends without success, before the rewind. Whatever moves stands still from then on, so that the
    /// close-up shows what the hero ran into.
    /// </summary>
    public virtual void Stop() { }

    /// <summary>Restores the state that the item had before the run.</summary>
    public virtual void Reset() { }

    /// <summary>Called every tick (half a second) of a run, after the actors have been ticked.</summary>
    public virtual void Tick() { }

    /// <summary>Returns true to fail the run at the end of a loop's last pass. Has no effect elsewhere.</summary>
    public virtual bool HasFailed() => false;

    /// <summary>Returns true to fail the run as soon as the current instruction ends.</summary>
    public virtual bool HasFailedDuringLoop() => false;
}

/// <summary>An item that reacts to the instruction in its column's slot.</summary>
public abstract class ExecutableItem : PlayStateItem
{
    public virtual void Execute() { }
}
