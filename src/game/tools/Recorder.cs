using Zorvane.Racing;

namespace Zorvane;

/// <summary>
/// Saves what the window shows as numbered PNG files, and the sound as a <see cref="SoundRecording"/>. Then it closes
/// the game. It counts game time, so the film is smooth however slowly the machine renders.
/// </summary>
/// <param name="folder">Where the files go.</param>
/// <param name="seconds">How long to record.</param>
/// <param name="autoPlay">
/// True to let a level or a race play itself, and to record from the moment at which the cover lifts. False to record
/// from the start what somebody plays.
/// </param>
public sealed class Recorder(string folder, double seconds, bool autoPlay) : Component
{
    public const int PicturesPerSecond = 15;

    SoundRecording? _sound;

    protected override void OnCreated() => Object.KeepAcrossScenes();

    protected override void OnStarted()
    {
        Run(Record());
        if (autoPlay)
            Run(Drive());
    }

    IEnumerator<Wait> Record()
    {
        yield return Wait.Until(static () => GameService.Data is not null);
        if (autoPlay)
        {
            GameService.Data.ZVData.AutoTestEnabled = true;
            yield return Wait.Until(() =>
                World.Scenes.Active.Name is TWScene.GameScene or TWScene.RacingScene
                && Services.View.GetOverlay<StateCompleteTransitionOverlay>() is not { IsCovering: true }
            );
        }
        _sound = new SoundRecording(World.Sound, folder);
        for (var number = 0; number < seconds * PicturesPerSecond; number++)
        {
            yield return Wait.RealSeconds(1.0 / PicturesPerSecond);
            yield return Wait.FrameEnd;
            if (World.Rendering.Capture() is { } picture)
                File.WriteAllBytes(Path.Combine(folder, $"{number}.png"), ImageCodec.EncodePng(picture));
        }
        World.Close();
    }

    IEnumerator<Wait> Drive()
    {
        yield return Wait.Until(() => World.Find<RacingGameEngine>() is { State: RacingGameEngine.RacingState.Racing });
        var race = World.Find<RacingGameEngine>()!;
        var driver = new ScriptedDriver(race.Vehicle!, race.TrackBuilder) { IsCareful = true };
        while (race.Exists() && race.State == RacingGameEngine.RacingState.Racing)
        {
            if (driver.Steer() is { } steering)
                race.Vehicle!.ControlSteer(steering);
            yield return Wait.Frame;
        }
    }

    protected override void OnDestroyed() => _sound?.Dispose();
}
