using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The trigger that ends the race. Cars cross it along its local x axis.</summary>
public sealed class RacingGameFinishLine : Component, IContact
{
    public const string EffectTemplate = "RaceCompleteFX";

    SceneObject? _finishFX;

    /// <summary>Called when the player's car touches the line. Returns true if that has ended the race.</summary>
    [NotAuthored]
    public Func<bool>? CarEnteredFinishLine { get; set; }

    internal static SceneObject Template() =>
        new SceneObject("FinishLine")
        {
            new BoxCollider
            {
                IsTrigger = true,
                Size = new(1, 15, RoadShape.CellSize),
                Center = new(0, 4.5f, 0),
            },
            new RacingGameFinishLine(),
        }.OnLayer(RaceLayers.Markers);

    /// <summary>Stands the line on the road at a point, tilted with the road's slope.</summary>
    public void Place(Vector3 position, float yaw)
    {
        var up = Vector3.UnitY;
        if (RacingTrackBuilder.RoadAt(position) is { } road)
        {
            World.Log.Info("Hitting floor below: " + road.Object.Name);
            (position, up) = (road.Point, road.Normal);
        }
        Object.Position = position;
        Object.Rotation = Space.FromToRotation(Vector3.UnitY, up) * Space.Yaw(yaw);
    }

    protected override void OnCreated() =>
        _finishFX = GameService.Resources.Load<SceneObject>(ZVRacingData.SharedBundle, EffectTemplate)?.Copy(Object);

    public void OnContactEntered(Collider other)
    {
        if (
            BaseRacingGameVehicle.Of(other) is not { PlayerControllable: true }
            || CarEnteredFinishLine?.Invoke() != true
        )
            return;
        Services.Sound.SFXChannel.Play(Sounds.SndRaceComplete, delay: 0.75f);
        foreach (var emitter in _finishFX?.GetAllInChildren<ParticleEmitter>() ?? [])
            emitter.Play();
    }
}
