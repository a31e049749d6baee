namespace Tarnwick;

/// <summary>Plays the particle emitters among its object's descendants as a group of loops.</summary>
public class BaseParticleFX : Component
{
    readonly List<ParticleEmitter> _playingFX = [];
    List<ParticleEmitter> _particleFXObjects = [];

    protected override void OnStarted() =>
        _particleFXObjects = Object.GetAllInChildren<ParticleEmitter>(includeInactive: true);

    /// <summary>Plays every emitter whose object has one of the names.</summary>
    public virtual void PlayFX(IEnumerable<string> names)
    {
        foreach (var name in names)
            _particleFXObjects.FindAll(emitter => emitter.Name == name).ForEach(Play);
    }

    public virtual void StartAll() => _particleFXObjects.ForEach(Play);

    public virtual void PauseAll() => _playingFX.ForEach(static emitter => emitter.Pause());

    /// <summary>Stops the emitters that this group has started, and forgets them.</summary>
    /// <param name="force">True to stop at once; false to let each finish its cycle.</param>
    public virtual void StopAll(bool force)
    {
        foreach (var emitter in _playingFX)
            if (force)
                emitter.Stop();
            else
                emitter.Effect.Loop = false;
        _playingFX.Clear();
    }

    void Play(ParticleEmitter emitter)
    {
        emitter.Effect.Loop = true;
        emitter.Play();
        _playingFX.Add(emitter);
    }
}
