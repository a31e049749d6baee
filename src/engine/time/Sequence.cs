namespace Engine;

/// <summary>
/// Plays tweens, waits and calls one after another. Each tween is created when its step begins, so it starts from the
/// value at that time. Stopping one of its tweens stops the whole sequence.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<Step> _steps = [];
    readonly List<Tween> _running = [];
    int _next;
    int _loop;
    double _stepStartTime;
    double _lastLoopEndTime = double.NaN;

    /// <summary>How many times the sequence plays in total, or <see cref="Motion.Forever"/>.</summary>
    public int Loops { get; set; } = 1;

    public Action? Done { get; set; }

    /// <summary>Appends a tween that starts when all earlier steps have ended.</summary>
    public Sequence Then(Func<Tween> begin) => Add(new Step(begin, null, 0, false));

    /// <summary>Appends a tween that starts together with the previous step.</summary>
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

    /// <summary>The clock time at which the sequence's next step begins.</summary>
    internal override double EndTime => _stepStartTime;

    public override float Remaining =>
        _running.Count == 0 ? base.Remaining : _running.Max(static step => step.Remaining);

    private protected override void Postpone(double seconds) => _stepStartTime += seconds;

    private protected override void Halt(bool complete)
    {
        complete &= Loops != Motion.Forever;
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

    internal void Begin() => _stepStartTime = World.Tweens.GetStartTime(RealTime);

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
                _stepStartTime = Math.Max(_stepStartTime, tween.EndTime);
            _running.Clear();
            if (World.Time.GetTime(RealTime) < _stepStartTime - Clock.Tolerance)
                return;
            if (!BeginNext())
            {
                IsRunning = false;
                Finish();
            }
            else if (_next == _steps.Count && _running.Count == 0)
            {
                // A loop of zero duration would otherwise repeat forever within this frame.
                if (_stepStartTime == _lastLoopEndTime)
                    return;
                _lastLoopEndTime = _stepStartTime;
            }
        }
    }

    /// <summary>Begins the next step and those that play with it. Returns false if no step is left.</summary>
    bool BeginNext()
    {
        if (_next == _steps.Count)
        {
            if (_steps.Count == 0 || ++_loop == Loops)
                return false;
            _next = 0;
        }
        do
        {
            var step = _steps[_next++];
            step.Call?.Invoke();
            _stepStartTime += step.Pause;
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
