using System.Numerics;

namespace Engine;

/// <summary>
/// Emits particles and draws them as camera-facing quads. <see cref="Play"/>, <see cref="Stop"/>, <see cref="Pause"/>
/// and <see cref="Clear"/> also apply to the emitters on all descendants.
/// </summary>
public sealed class ParticleEmitter : Drawable
{
    [Authored]
    ParticleEffect _effect = new();

    Particle[] _particles = new Particle[32];
    int _count;
    double _time;
    double _pendingParticles;
    bool _isRunning;
    bool _isPaused;
    Vector3 _lastPosition;

    /// <summary>
    /// The emitter's settings. The setter makes a shallow copy, so changing them doesn't affect other emitters.
    /// </summary>
    public ParticleEffect Effect
    {
        get => _effect;
        set => _effect = value with { };
    }

    /// <summary>The particles' sprites, or empty for plain squares.</summary>
    public Sprite[] Sprites { get; set; } = [];

    /// <summary>
    /// If true, the effect starts whenever the emitter is enabled; otherwise call <see cref="Play"/>.
    /// </summary>
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>If false, the effect keeps running but emits no new particles.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>True while the effect is running or any of its particles remain.</summary>
    public bool IsPlaying => _isRunning || _count > 0;

    /// <summary>The live particles, in no particular order.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, _count);

    /// <summary>Restarts the effect, or resumes it if it was paused.</summary>
    public void Play() =>
        ForEachEmitter(static emitter =>
        {
            if (!emitter._isPaused)
                emitter.Start();
            emitter._isPaused = false;
        });

    /// <summary>Stops emitting. Existing particles live out their lifetime.</summary>
    public void Stop() => ForEachEmitter(static emitter => (emitter._isRunning, emitter._isPaused) = (false, false));

    public void Pause() => ForEachEmitter(static emitter => emitter._isPaused = true);

    /// <summary>Removes all live particles.</summary>
    public void Clear() => ForEachEmitter(static emitter => emitter._count = 0);

    /// <summary>Emits one particle with the effect's appearance and returns a reference for further changes.</summary>
    public ref Particle Emit(Vector3 position, Vector3 velocity, float lifetime)
    {
        ref var particle = ref Add();
        (particle.Position, particle.Velocity, particle.Lifetime) = (position, velocity, lifetime);
        return ref particle;
    }

    void ForEachEmitter(Action<ParticleEmitter> action)
    {
        foreach (var emitter in Object.GetAllInChildren<ParticleEmitter>(includeInactive: true))
            action(emitter);
    }

    void Start()
    {
        (_isRunning, _time, _pendingParticles) = (true, -Effect.Delay, 0);
        _lastPosition = Object.Position;
        if (!Effect.Prewarmed)
            return;
        const float step = 1 / 30f;
        for (var i = 0; i < Effect.Duration / step; i++)
            Advance(step);
    }

    protected internal override void OnCopied(Component original)
    {
        base.OnCopied(original);
        Effect = _effect;
    }

    protected internal override void OnEnabled()
    {
        if (PlayOnEnable)
            Start();
    }

    protected internal override void OnDisabled() => (_count, _isRunning, _isPaused) = (0, false, false);

    protected internal override void OnLate()
    {
        if (IsPlaying && !_isPaused && World.Time.FrameTime > 0)
            Advance(World.Time.FrameTime * Effect.TimeScale);
    }

    void Advance(float seconds)
    {
        Simulate(seconds);
        if (!_isRunning)
            return;
        var before = _time;
        _time += seconds;
        var position = Object.Position;
        if (_time > 0 && Emits)
        {
            _pendingParticles += Math.Min(seconds, _time) * Effect.Rate;
            var count = (int)(_pendingParticles + Clock.Tolerance);
            _pendingParticles -= count;
            // Spread the particles along the path since the last frame, so that a fast emitter leaves no gaps.
            for (var i = 0; i < count; i++)
                Emit(Vector3.Lerp(_lastPosition, position, (i + 1f) / count) - position, World.Random.NextSingle());
            EmitBursts(before, _time);
        }
        _lastPosition = position;
        if (_time < Effect.Duration - Clock.Tolerance)
            return;
        _isRunning = Effect.Loop;
        _time -= Effect.Duration;
        if (_isRunning && Emits)
            EmitBursts(0, _time);
    }

    void EmitBursts(double from, double until)
    {
        foreach (var burst in Effect.Bursts)
            if (burst.Time > from - Clock.Tolerance && burst.Time <= until - Clock.Tolerance)
                // Each particle gets its own slice of the shape, so that a burst is spread evenly.
                for (var i = 0; i < burst.Count; i++)
                    Emit(Vector3.Zero, (i + World.Random.NextSingle()) / burst.Count);
    }

    void Simulate(float seconds)
    {
        var acceleration = Effect.Acceleration * seconds * (Effect.LocalSpace ? 1 : Scale);
        var damping = MathF.Pow(1 - Math.Clamp(Effect.Drag, 0, 1), seconds);
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                particle = _particles[--_count];
                i--;
                continue;
            }
            particle.Velocity = (particle.Velocity + acceleration) * damping;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
            particle.Tilt += particle.Tumble * seconds;
        }
    }

    float Scale => MathF.Abs(Object.WorldScale.Y);

    void Emit(Vector3 offset, float fraction)
    {
        var (position, direction) = Effect.Shape.Pick(World.Random, fraction);
        var velocity = direction * Effect.Speed.Pick(World.Random) + Effect.Velocity;
        if (!Effect.LocalSpace)
        {
            position = Object.PointToWorld(position) + offset;
            velocity = Vector3.TransformNormal(velocity, Object.LocalToWorld);
        }
        Emit(position, velocity, Effect.Lifetime.Pick(World.Random));
    }

    ref Particle Add()
    {
        if (_count == _particles.Length)
            Array.Resize(ref _particles, _count * 2);
        var random = World.Random;
        ref var particle = ref _particles[_count++];
        particle = new Particle
        {
            Size = Effect.Size.Pick(random) * (Effect.LocalSpace ? 1 : Scale),
            Rotation = Effect.Rotation.Pick(random),
            Spin = Effect.Spin.Pick(random),
            Tumble = Effect.Tumble.Pick(random),
            Color = Effect.Colors[random.Next(Effect.Colors.Length)],
            SpriteIndex = random.Next(Math.Max(1, Sprites.Length)),
        };
        if (particle.Tumble != 0)
            particle.Tilt = random.NextSingle() * 360;
        return ref particle;
    }

    protected internal override void Draw(DrawContext context)
    {
        var rotation = context.Camera.Object.Rotation;
        var (right, up) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitY, rotation));
        var scale = Effect.LocalSpace ? Scale : 1;
        var tint = EffectiveColor;
        foreach (ref var particle in Particles)
        {
            var age = particle.Age / particle.Lifetime;
            var sprite = Sprites.Length > 0 ? Sprites[SpriteIndexAt(age, particle.SpriteIndex)] : null;
            if (sprite is { Texture.IsDestroyed: true })
                continue;
            var size = particle.Size * Effect.SizeOverLifetime.Sample(age) * scale;
            var (sine, cosine) = MathF.SinCos(particle.Rotation * MathF.PI / 180);
            // The particle's size is the length of the sprite's longer side.
            var half =
                (sprite is null ? Vector2.One : sprite.Size / MathF.Max(sprite.Size.X, sprite.Size.Y)) * size / 2;
            var side = (right * cosine + up * sine) * half.X;
            var top = (up * cosine - right * sine) * half.Y;
            if (particle.Tilt != 0)
                top *= MathF.Cos(particle.Tilt * MathF.PI / 180);
            var center = Effect.LocalSpace ? Object.PointToWorld(particle.Position) : particle.Position;

            var uvs = sprite?.UvRect ?? default;
            var color = (tint * particle.Color * Effect.TintOverLifetime.Sample(age)).Packed;
            var quad = context.AllocateQuads(Material, sprite?.Texture, 1);
            quad[0] = new Vertex(center - side - top, uvs.Min, color);
            quad[1] = new Vertex(center - side + top, new Vector2(uvs.X, uvs.Max.Y), color);
            quad[2] = new Vertex(center + side + top, uvs.Max, color);
            quad[3] = new Vertex(center + side - top, new Vector2(uvs.Max.X, uvs.Y), color);
        }
    }

    int SpriteIndexAt(float age, int ownIndex) =>
        Effect.AnimateSprites ? Math.Min((int)(age * Sprites.Length), Sprites.Length - 1) : ownIndex % Sprites.Length;
}
