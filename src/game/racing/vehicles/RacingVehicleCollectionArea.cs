using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The pick-up sphere around the player's car. Collectables that enter it fly into the car.</summary>
public sealed class RacingVehicleCollectionArea : Component, IContact
{
    const float ItemSeconds = 0.2f;
    const float BareObjectSeconds = 0.4f;

    /// <summary>The mask of the layers whose objects are picked up.</summary>
    public uint CollectablesLayer = RaceLayers.Mask(RaceLayers.Collectables);

    SphereCollider _sphereCollider = null!;

    /// <summary>Raised with a star's score.</summary>
    public Signal<int> ItemCollected { get; } = new();

    /// <summary>Raised with a mega star's score.</summary>
    public Signal<int> MegaStarCollected { get; } = new();

    /// <summary>Raised with 1 for each objective.</summary>
    public Signal<int> ObjectivesCollected { get; } = new();

    /// <summary>The radius that the template gave the sphere.</summary>
    public float UnscaledRadius { get; private set; }

    protected override void OnCreated()
    {
        _sphereCollider = Object.Require<SphereCollider>();
        UnscaledRadius = _sphereCollider.Radius;
    }

    public void SetColliderSize(float radius) => _sphereCollider.Radius = radius;

    public void OnContactEntered(Collider other)
    {
        if ((CollectablesLayer & RaceLayers.Mask(other.Object.Layer)) == 0)
            return;
        other.Enabled = false;
        Run(FlyIn(other.Object));
    }

    IEnumerator<Wait> FlyIn(SceneObject target)
    {
        var item = target.Get<CollectableRacingItem>();
        item?.CollectionStarted();
        Services.Sound.SFXChannel.Play(Sounds.swoosh_03, volume: 0.15f, pitch: World.Random.Between(0.975f, 1.025f));

        var seconds = item is null ? BareObjectSeconds : ItemSeconds;
        for (var elapsed = 0f; elapsed <= seconds; elapsed += World.Time.FrameTime)
        {
            // Each step covers a share of what is left, so a paused frame must not take one.
            var share = World.Time.FrameTime > 0 ? Ease.InQuart.Evaluate(elapsed / seconds) : 0;
            if (item is not null)
                item.AnimateCollection(Object.Position, Vector3.Zero, share);
            else
            {
                target.Position = Vector3.Lerp(target.Position, Object.Position, share);
                target.LocalScale *= 1 - share;
            }
            yield return Wait.Frame;
        }

        if (item is null)
            yield break;
        item.CollectionComplete();
        if (item.Objective)
            ObjectivesCollected.Raise(1);
        else
            (item.MegaStar ? MegaStarCollected : ItemCollected).Raise(item.Collect());
    }
}
