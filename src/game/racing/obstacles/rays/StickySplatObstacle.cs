namespace Zorvane.Racing;

/// <summary>Spins the car and pulls it back on elastic strands.</summary>
public sealed class StickySplatObstacle : BaseRayObstacle
{
    public float ElasticStrength = 5;

    protected override void AffectVehicle(BaseRacingGameVehicle vehicle, float time)
    {
        vehicle.SpinCar(360, time, resetCameraAfterTween: true);
        vehicle.AttractTo(Object.Position, ElasticStrength, time);
    }
}
