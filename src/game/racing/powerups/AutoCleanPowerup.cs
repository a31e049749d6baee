namespace Zorvane.Racing;

/// <summary>A sponge that wipes mud, smoke or moths off the screen.</summary>
public sealed class AutoCleanPowerup : BasePowerup
{
    public const string CleanState = "SpongeClean";

    /// <summary>The seconds from the hit to the cleaning. The obstacle's effect must have begun by then.</summary>
    public float Delay = 0.2f;

    Animator _spongeAnim = null!;
    ScreenSpaceParticleSystem? _sparkles;

    protected override void OnCreated()
    {
        _spongeAnim = Object.GetInChildren<Animator>()!;
        _sparkles = Object.GetInChildren<ScreenSpaceParticleSystem>();
        Object.GetInChildren<AttachToCamera>()?.Attach();
    }

    public override void Activate(BaseRacingGameVehicle vehicle) => Run(Clean(vehicle));

    IEnumerator<Wait> Clean(BaseRacingGameVehicle vehicle)
    {
        yield return Wait.Seconds(Delay);
        base.Activate(vehicle);
        _spongeAnim.Play(CleanState);
        GameService.Data.ZVData.Racing.ScreenFX?.CleanScreen();
        _sparkles?.Play(0.5f, 0.5f);
    }
}
