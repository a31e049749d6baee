/*
 * Keeps a pool of live particles, moves them each frame and draws each as one quad. OnEnabled or
 * Play calls Start, which resets the clock; from then on OnLate drives Advance, which first moves
 * the living, then emits what the rate and the bursts call for. New particles pass through Add,
 * which gives them their look. Draw only reads this state, so paused particles stay visible.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Sends out particles and draws them turned to the camera. It starts by itself when its object is shown; what it is
/// told, all particles below its object are told too.
/// </summary>
public sealed class Particles : Drawable
{
    [Authored]
    ParticleEffect _effect = new();

    /// <summary>
    /// Only the first _count entries are alive. Move and Add both reorder or replace this storage,
    /// so an index into it doesn't identify a particle for long.
    /// </summary>
    Particle[] _living = new Particle[32];
    int _count;
    /// <summary>
    /// Effect seconds within the current loop; negative while the delay runs.
    /// </summary>
    double _time;
    /// <summary>
    /// The part of a particle that Rate has earned but not yet emitted, carried from step to step.
    /// </summary>
    double _due;
    bool _isOn;
    bool _isPaused;
    Vector3 _lastPlace;

    /// <summary>Its own: changing it leaves others of the same kind alone.</summary>
    public ParticleEffect Effect
    {
        get => _effect;
        // The copy is shallow: arrays such as Bursts and Colors are still shared with the given
        // effect.
        set => _effect = value with { };
    }

    /// <summary>None for plain squares.</summary>
    public Sprite[] Pictures { get; set; } = [];

    /// <summary>Off, it waits to be told.</summary>
    public bool PlaysWhenShown { get; set; } = true;

    /// <summary>Off, time runs on but no new particles come.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Still sends out particles, or some are alive.</summary>
    public bool IsPlaying => _isOn || _count > 0;

    /// <summary>Those alive now, in no order.</summary>
    public Span<Particle> Living => _living.AsSpan(0, _count);

    /// <summary>From the start, or on from where it was paused.</summary>
    public void Play() =>
        TellAll(static particles =>
        {
            // A paused emitter skips Start and so keeps its clock. Start leaves _count alone, so a
            // restart doesn't remove living particles.
            if (!particles._isPaused)
                particles.Start();
            particles._isPaused = false;
        });

    /// <summary>No new ones come; those alive finish.</summary>
    public void Stop() => TellAll(static particles => (particles._isOn, particles._isPaused) = (false, false));

    public void Pause() => TellAll(static particles => particles._isPaused = true);

    /// <summary>Takes away those alive.</summary>
    public void Clear() => TellAll(static particles => particles._count = 0);

    /// <summary>Sends out one with the look of the effect; the caller can change it further.</summary>
    public ref Particle Emit(Vector3 position, Vector3 velocity, float life)
    {
        // Works without a running effect, because a living particle is enough for OnLate to go on.
        // The reference goes stale once Add grows the array.
        ref var particle = ref Add();
        (particle.Position, particle.Velocity, particle.Life) = (position, velocity, life);
        return ref particle;
    }

    void TellAll(Action<Particles> what)
    {
        foreach (var particles in Object.GetAllBelow<Particles>(inactiveToo: true))
            what(particles);
    }

    void Start()
    {
        (_isOn, _time, _due) = (true, -Effect.Delay, 0);
        // Without this, the first particles would be spread along the way from wherever the last
        // run ended.
        _lastPlace = Object.Position;
        if (!Effect.Prewarmed)
            return;
        // Runs the effect in small steps, about 60 for a Duration of 2. Any delay is used up
        // within them.
        const float step = 1 / 30f;
        for (var i = 0; i < Effect.Duration / step; i++)
            Advance(step);
    }

    protected internal override void OnCopied(Component original)
    {
        base.OnCopied(original);
        // Goes through the setter to clone the record, so that a copy doesn't share its settings
        // with the original.
        Effect = _effect;
    }

    protected internal override void OnEnabled()
    {
        if (PlaysWhenShown)
            Start();
    }

    protected internal override void OnDisabled() => (_count, _isOn, _isPaused) = (0, false, false);

    protected internal override void OnLate()
    {
        if (IsPlaying && !_isPaused && World.Time.FrameTime > 0)
            Advance(World.Time.FrameTime * Effect.Pace);
    }

    void Advance(float seconds)
    {
        // Moving comes before emitting, so new particles are first drawn at age 0, where they were
        // born.
        Move(seconds);
        if (!_isOn)
            return;
        var before = _time;
        _time += seconds;
        var place = Object.Position;
        if (_time > 0 && Emits)
        {
            // Only time after the delay counts: a step of 0.03 that ends at 0.02 earns 2 particles
            // at Rate 100, not 3. The tolerance lets a sum just short of a whole number through.
            _due += Math.Min(seconds, _time) * Effect.Rate;
            var steady = (int)(_due + Clock.Tolerance);
            _due -= steady;
            // Spread over the way since the last frame, so that a fast emitter leaves no gaps.
            for (var i = 0; i < steady; i++)
                Emit(Vector3.Lerp(_lastPlace, place, (i + 1f) / steady) - place, World.Random.NextSingle());
            EmitBursts(before, _time);
        }
        // Also kept up to date while nothing is emitted, so that movement in that time isn't
        // filled with particles later.
        _lastPlace = place;
        if (_time < Effect.Duration - Clock.Tolerance)
            return;
        _isOn = Effect.Loop;
        // The excess carries over to the next loop: with Duration 1, 1.02 becomes 0.02, and bursts
        // due in that first 0.02 go out right away.
        _time -= Effect.Duration;
        if (_isOn && Emits)
            EmitBursts(0, _time);
    }

    /// <summary>
    /// Both ends of the window are shifted by the same tolerance, so adjoining steps neither repeat
    /// nor miss a burst, and one at time 0 still fires.
    /// </summary>
    void EmitBursts(double from, double until)
    {
        foreach (var burst in Effect.Bursts)
            if (burst.Time > from - Clock.Tolerance && burst.Time <= until - Clock.Tolerance)
                // Apart from each other, each in a slice of its own.
                for (var i = 0; i < burst.Count; i++)
                    Emit(Vector3.Zero, (i + World.Random.NextSingle()) / burst.Count);
    }

    void Move(float seconds)
    {
        var force = Effect.Force * seconds * (Effect.Attached ? 1 : Scale);
        // The power makes drag independent of the frame rate: Drag 0.9 leaves 0.1 of the speed
        // after one second, whether in one step or many.
        var slowed = MathF.Pow(1 - Math.Clamp(Effect.Drag, 0, 1), seconds);
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _living[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                // The last living particle fills the gap. Stepping i back makes the loop handle it
                // too; otherwise it would miss this step.
                particle = _living[--_count];
                i--;
                continue;
            }
            particle.Velocity = (particle.Velocity + force) * slowed;
            particle.Position += particle.Velocity * seconds;
            particle.Turn += particle.Spin * seconds;
            particle.Tilt += particle.Tumble * seconds;
        }
    }

    /// <summary>
    /// One factor for sizes and forces, taken from the height; a mirrored object still gives a
    /// positive one.
    /// </summary>
    float Scale => MathF.Abs(Object.WorldScale.Y);

    /// <summary>
    /// The offset is in world space and applies only to unattached particles; attached ones stay in
    /// local space, and Draw transforms them.
    /// </summary>
    void Emit(Vector3 behind, float share)
    {
        var (place, direction) = Effect.Shape.Pick(World.Random, share);
        var velocity = direction * Effect.Speed.Pick(World.Random);
        if (!Effect.Attached)
        {
            place = Object.PointToWorld(place) + behind;
            velocity = Vector3.TransformNormal(velocity, Object.ToWorld);
        }
        Emit(place, velocity, Effect.Life.Pick(World.Random));
    }

    /// <summary>
    /// Grows the array before taking the reference, which would otherwise point into the old one.
    /// Colors must not be empty. Position, velocity and life are left for Emit to set.
    /// </summary>
    ref Particle Add()
    {
        if (_count == _living.Length)
            Array.Resize(ref _living, _count * 2);
        var random = World.Random;
        ref var particle = ref _living[_count++];
        particle = new Particle
        {
            Size = Effect.Size.Pick(random) * (Effect.Attached ? 1 : Scale),
            Turn = Effect.Turn.Pick(random),
            Spin = Effect.Spin.Pick(random),
            Tumble = Effect.Tumble.Pick(random),
            Color = Effect.Colors[random.Next(Effect.Colors.Length)],
            Picture = random.Next(Math.Max(1, Pictures.Length)),
        };
        // A random start keeps tumbling particles from turning in step; the others stay flat to
        // the camera.
        if (particle.Tumble != 0)
            particle.Tilt = random.NextSingle() * 360;
        return ref particle;
    }

    protected internal override void Draw(Painter painter)
    {
        var rotation = painter.Camera.Object.Rotation;
        var (right, up) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitY, rotation));
        // Unattached particles were already scaled in Add, so each size is scaled just once.
        var scale = Effect.Attached ? Scale : 1;
        var shown = ShownColor;
        foreach (ref var particle in Living)
        {
            var age = particle.Age / particle.Life;
            var sprite = Pictures.Length > 0 ? Pictures[PictureAt(age, particle.Picture)] : null;
            if (sprite is { Texture.IsDestroyed: true })
                continue;
            var size = particle.Size * Effect.Growth.Over(age) * scale;
            var (sine, cosine) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            // The picture's longer side is the particle's size.
            var half =
                (sprite is null ? Vector2.One : sprite.Size / MathF.Max(sprite.Size.X, sprite.Size.Y)) * size / 2;
            var side = (right * cosine + up * sine) * half.X;
            var top = (up * cosine - right * sine) * half.Y;
            // Fakes the turn in depth by shortening the height: 60 degrees halves it, 90 leaves
            // none, and beyond that the picture is upside down.
            if (particle.Tilt != 0)
                top *= MathF.Cos(particle.Tilt * MathF.PI / 180);
            var at = Effect.Attached ? Object.PointToWorld(particle.Position) : particle.Position;

            var place = sprite?.TexturePlace ?? default;
            var color = (shown * particle.Color * Effect.Tints.Over(age)).Packed;
            var quad = painter.Quads(Material, sprite?.Texture, 1);
            quad[0] = new Vertex(at - side - top, place.Min, color);
            quad[1] = new Vertex(at - side + top, new Vector2(place.X, place.Max.Y), color);
            quad[2] = new Vertex(at + side + top, place.Max, color);
            quad[3] = new Vertex(at + side - top, new Vector2(place.Max.X, place.Y), color);
        }
    }

    /// <summary>
    /// Needs at least one picture, which Draw checks. With 4 pictures, age 0.6 shows index 2, and
    /// age 1 is held at 3. The remainder keeps a particle's own index valid if Pictures has shrunk
    /// since it was emitted.
    /// </summary>
    int PictureAt(float age, int own) =>
        Effect.PlaysPictures ? Math.Min((int)(age * Pictures.Length), Pictures.Length - 1) : own % Pictures.Length;
}
