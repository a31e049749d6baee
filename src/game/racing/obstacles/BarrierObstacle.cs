namespace Zorvane.Racing;

/// <summary>An obstacle that falls apart, and slows and spins a car that no power-up protects.</summary>
public sealed class BarrierObstacle : BaseRacingObstacle
{
    public float EffectTime = 2;
    public float AmountToSpinVehicle = 360;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        DestroyObstacle();
        Crash(vehicle, AmountToSpinVehicle, EffectTime);
    }
}
