using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The little car that waits on the start piece and drives the road in a test drive.</summary>
public sealed partial class TrackDesignerVerificationCar : Component
{
    const float SecondsPerPoint = 0.25f;

    /// <summary>The car faces the point that is this share of the whole line ahead.</summary>
    const float LookAhead = 0.01f;
    const float Recoil = 0.1f;

    public int SortingOrderOffset = 1;
    public AssetBundleSFXData StartSFX;
    public AssetBundleSFXData EngineSFX;
    public AssetBundleSFXData SuccessSFX;

    [Authored]
    SpriteRenderer _spriteRenderer = null!;

    /// <summary>A red shape over the body. Tinting the blue car red would turn it black.</summary>
    [Authored]
    SpriteRenderer _flash = null!;

    [Authored]
    ParticleEmitter _exhaust = null!;

    [Authored]
    BaseVFX _crashEffect = null!;

    [Authored]
    BaseVFX _finishEffect = null!;

    /// <summary>The height level that the sorting order was last based on.</summary>
    float _prevExitHeight;
    string? _engineSFXClip;

    /// <summary>Raised in the middle of each cell that the car drives through.</summary>
    public Signal<RacingTrackPathItem> OnCellReached { get; } = new();

    static AudioChannel Channel => Services.Sound.UIChannel;

    /// <summary>Half the car's length, in the units of its sprite.</summary>
    float HalfLength => _spriteRenderer.Bounds.Width / 2;

    public void HideCar() => _spriteRenderer.Enabled = false;

    /// <summary>Shows the car at a world position, facing right.</summary>
    public void SetCarAtPosition(Vector3 position)
    {
        World.Tweens.Stop(Object);
        (_spriteRenderer.Enabled, _spriteRenderer.SortingOrder) = (true, SortingOrderOffset);
        (Object.Position, Object.LocalAngleZ, Object.LocalScale) = (position, 0, Vector3.One);
    }

    /// <summary>Drives to the end of the path, crashes there and returns to the start.</summary>
    /// <param name="highlightFailedTile">Called at the moment of the crash.</param>
    public void DrivePathAndFail(List<RacingTrackPathItem> path, Action completeCallback, Action highlightFailedTile) =>
        Run(Fail(path, completeCallback, highlightFailedTile));

    /// <summary>Drives to the end of the path and spins there.</summary>
    public void DrivePathAndSucceed(List<RacingTrackPathItem> path, Action completeCallback) =>
        Run(Succeed(path, completeCallback));

    IEnumerator<Wait> Fail(List<RacingTrackPathItem> path, Action complete, Action crashed)
    {
        SetCarAtPosition(path[0].Position);
        if (path.Count > 1)
            yield return Run(Drive(path, overshoot: -HalfLength * 0.005f));

        Services.Sound.SFXChannel.PlayRandom(1, false, 0, Sounds.SndCollide1, Sounds.SndCollide2, Sounds.SndCollide3);
        Channel.Play(Sounds.UI_Drop_Error, delay: 0.75f);
        _flash.SortingOrder = _spriteRenderer.SortingOrder + 1;
        _flash.FadeTo(0.8f, new Motion(0.1f) { Loops = 6, PingPong = true });
        Object.MoveTo(Object.PointToWorld(new Vector3(-Recoil, 0, 0)), new Motion(0.4f, Ease.OutQuint));
        _crashEffect.Play();
        crashed();
        yield return Wait.Seconds(1);

        complete();
        SetCarAtPosition(path[0].Position);
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    IEnumerator<Wait> Succeed(List<RacingTrackPathItem> path, Action complete)
    {
        SetCarAtPosition(path[0].Position);
        if (path.Count > 1)
        {
            var hasFinishLine = GameService.Data.ZVData.Racing.CurrentMode == RacingEngineMode.Premade;
            yield return Run(Drive(path, overshoot: HalfLength * (hasFinishLine ? 0.0025f : -0.005f)));
            Channel.Play(Sounds.SndCollect1);
            SuccessSFX.PlayOn(Channel, volume: 0.5f);
            Object.TurnBy(new Vector3(0, 0, 360), new Motion(0.5f, Ease.InOutQuad));
            // The confetti flies up, wherever the car is heading.
            _finishEffect.Object.Rotation = Quaternion.Identity;
            _finishEffect.Play(delay: 0);
        }
        yield return Wait.Seconds(0.3);
        complete();
    }

    IEnumerator<Wait> Drive(List<RacingTrackPathItem> path, float overshoot)
    {
        StartSFX.PlayOn(Channel, volume: 0.5f);
        _engineSFXClip = EngineSFX.PlayOn(Channel, volume: 0.25f, loop: true);
        _exhaust.Play();
        var line = new DriveLine(path, overshoot);
        var (start, reached) = (World.Time.Now, -1);
        for (var progress = 0f; progress < 1; )
        {
            yield return Wait.Frame;
            progress = (float)(World.Time.Now - start + Clock.Tolerance) / (path.Count * SecondsPerPoint);
            var (point, knot) = line.At(progress);
            Object.Position = new Vector3(point, 0);
            if (line.At(progress + LookAhead).Point - point is var ahead && ahead.LengthSquared() > 1e-8f)
                Object.LocalAngleZ = float.RadiansToDegrees(MathF.Atan2(ahead.Y, ahead.X));
            while (reached < knot)
            {
                UpdateSortingOrder(path, ++reached);
                OnCellReached.Raise(path[reached]);
            }
        }
        _exhaust.Stop();
        StopEngineSFX();
    }

    /// <summary>Raises the car's order before it climbs, and lowers it only after it has come down.</summary>
    void UpdateSortingOrder(List<RacingTrackPathItem> path, int index)
    {
        var (previous, current) = (_prevExitHeight, path[index].ExitHeight);
        var level = previous + 1;
        if (index < path.Count - 1)
        {
            var next = MathF.Round(path[index + 1].ExitHeight);
            (level, _prevExitHeight) =
                current < next && previous >= MathF.Round(current) ? (next, next)
                : current == next && current <= previous ? (previous, current)
                : (current, current);
        }
        _spriteRenderer.SortingOrder = SortingOrderOffset + 2 * (int)MathF.Round(level);
    }

    public void PauseEngineSFX()
    {
        if (_engineSFXClip is not null)
            Channel.PauseAudio();
    }

    public void ResumeEngineSFX()
    {
        if (_engineSFXClip is not null)
            Channel.ResumeAudio();
    }

    void StopEngineSFX()
    {
        if (_engineSFXClip is not null && Services.Sound.Exists())
            Channel.Stop(_engineSFXClip);
        _engineSFXClip = null;
    }

    protected override void OnDestroyed() => StopEngineSFX();
}
