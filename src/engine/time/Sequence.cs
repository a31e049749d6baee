namespace Engine;

/// <summary>
/// Tweens, pauses and calls one after the other. Each tween is made when its turn comes, so it starts from where things
/// stand then. Stopping one of its tweens ends the whole sequence.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<Step> _steps = [];
    readonly List<Tween> _running = [];
    int _next;
    int _run;
    double _origin;
    double _runOrigin = double.NaN;

    /// <summary>How often it runs in all; <see cref="Motion.Forever"/> for one without an end.</summary>
    public int Times { get; set; } = 1;

    public Action? Done { get; set; }

    /// <summary>After all before it.</summary>
    public Sequence Then(Func<Tween> begin) => Add(new Step(begin, null, 0, false));

    /// <summary>Together with the step before it.</summary>
    public Sequence With(Func<Tween> begin) => Add(new Step(begin, null, 0, true));

    public Sequence Then(Action call) => Add(new Step(null, call, 0, false));

    public Sequence ThenWait(float seconds) => Add(new Step(null, null, seconds, false));

    Sequence Add(Step step)
    {
        _steps.Add(step);
        return this;
    }

    public override bool Paused
    {
        get => base.Paused;
        set
        {
            base.Paused = value;
            foreach (var tween in _running)
                tween.Paused = value;
        }
    }

    /// <summary>How far it has come: where its next step begins.</summary>
    internal override double End => _origin;

    public override float Remaining =>
        _running.Count == 0 ? base.Remaining : _running.Max(static step => step.Remaining);

    private protected override void Postpone(double seconds) => _origin += seconds;

    private protected override void Halt(bool complete)
    {
        complete &= Times != Motion.Forever;
        IsRunning = false;
        while (true)
        {
            foreach (var tween in _running)
                tween.Stop(complete);
            _running.Clear();
            if (!complete || !BeginNext())
                break;
        }
        if (complete)
            Finish();
    }

    internal void Begin() => _origin = World.Tweens.Origin(RealTime);

    internal override void Advance()
    {
        if (Owner is { IsDestroyed: true })
            Stop();
        while (IsRunning && !Paused)
        {
            foreach (var tween in _running)
                if (tween.IsRunning)
                    return;
            if (_running.Exists(static tween => !tween.IsComplete))
            {
                IsRunning = false;
                return;
            }
            foreach (var tween in _running)
                _origin = Math.Max(_origin, tween.End);
            _running.Clear();
            if (World.Time.At(RealTime) < _origin - Clock.Tolerance)
                return;
            if (!BeginNext())
            {
                IsRunning = false;
                Finish();
            }
            else if (_next == _steps.Count && _running.Count == 0)
            {
                // A run that takes no time would otherwise repeat for ever within this frame.
                if (_origin == _runOrigin)
                    return;
                _runOrigin = _origin;
            }
        }
    }

    /// <summary>False when there is nothing left to begin.</summary>
    bool BeginNext()
    {
        if (_next == _steps.Count)
        {
            if (_steps.Count == 0 || ++_run == Times)
                return false;
            _next = 0;
        }
        do
        {
            var step = _steps[_next++];
            step.Call?.Invoke();
            _origin += step.Pause;
            if (step.Begin is not null)
                _running.Add(World.Tweens.Begin(step.Begin, this));
        } while (_next < _steps.Count && _steps[_next].Together);
        return true;
    }

    void Finish()
    {
        IsComplete = true;
        Done?.Invoke();
    }

    readonly record struct Step(Func<Tween>? Begin, Action? Call, float Pause, bool Together);
}
