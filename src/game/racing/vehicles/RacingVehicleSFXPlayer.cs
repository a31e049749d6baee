namespace Zorvane.Racing;

/// <summary>Plays the rev, the engine loop and the skid of the vehicle on its object, from the vehicle's bundle.</summary>
public sealed class RacingVehicleSFXPlayer : Component
{
    const float EngineVolume = 0.45f;

    BaseRacingGameVehicle _vehicle = null!;
    string _assetBundle = "";
    bool _isEngineOn;
    bool _isSkidding;

    /// <summary>The skid loop, from when the channel has given it a source.</summary>
    AudioVO? _skidSFX;

    RacingGameVehicleSettings Config => _vehicle.VehicleSettings;

    static AudioChannel Channel => Services.Sound.SFXChannel;

    public void Init(string assetBundle)
    {
        (_vehicle, _assetBundle) = (Object.Require<BaseRacingGameVehicle>(), assetBundle);
        _vehicle.OnEngineStart.Add(StartEngine);
        _vehicle.OnEngineStop.Add(StopEngine);
        _vehicle.OnEngineRev.Add(RevEngine);
    }

    /// <summary>Plays the rev, unless it is already playing.</summary>
    public void RevEngine()
    {
        if (Config.EngineRevSFX is { } rev && !Channel.IsPlaying(rev))
            PlaySFX(rev, volume: 1, loop: false);
    }

    public void StartEngine()
    {
        RevEngine();
        if (!_isEngineOn)
            PlaySFX(Config.DriveLoopSFX, EngineVolume, loop: true);
        _isEngineOn = true;
        _vehicle.OnSkidding.Add(UpdateSkid);
    }

    public void StopEngine()
    {
        _vehicle.OnSkidding.Remove(UpdateSkid);
        RevEngine();
        StopLoops();
    }

    /// <summary>Starts, adjusts or stops the skid loop. An intensity of 1 or more is its full volume.</summary>
    public void UpdateSkid(bool active, float intensity)
    {
        var volume = Math.Clamp(intensity, 0, 1);
        if (active && !_isSkidding)
            PlaySFX(Config.BrakeSFX, volume, loop: true, KeepSkid);
        else if (active)
            _skidSFX?.Source?.Voice.Volume = volume;
        else if (_isSkidding)
            Stop(Config.BrakeSFX);
        _isSkidding = active;
    }

    void KeepSkid(AudioVO sound) => _skidSFX = sound;

    void PlaySFX(string? clip, float volume, bool loop, Action<AudioVO>? started = null)
    {
        if (string.IsNullOrEmpty(clip))
            return;
        Channel.PlayFromAssetBundle(
            clip,
            _assetBundle,
            "",
            volume,
            loop,
            onComplete: sound =>
            {
                sound.SetInWorldSpace(Object);
                started?.Invoke(sound);
            }
        );
    }

    void StopLoops()
    {
        UpdateSkid(false, 0);
        if (_isEngineOn)
            Stop(Config.DriveLoopSFX);
        _isEngineOn = false;
    }

    static void Stop(string? clip)
    {
        if (!string.IsNullOrEmpty(clip))
            Services.Sound?.SFXChannel.Stop(clip);
    }

    protected override void OnDestroyed() => StopLoops();
}
