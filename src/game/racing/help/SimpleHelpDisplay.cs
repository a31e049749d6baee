/*
 * Plays a gesture as a chain of tweens and speaks its lines beside it. Play resets the count and
 * calls PlayOnce, which clears the last showing, builds the sequence and speaks; the sequence's
 * end leads to NextPlay, which either starts PlayOnce again or calls back. The voice has a
 * separate callback, which HandleAudioComplete calls when the awaited clip ends, so gesture and
 * speech may finish in either order.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The helping hand, which demonstrates a tap, a swipe or a back-and-forth slide. It takes no input.</summary>
public sealed partial class SimpleHelpDisplay : Component
{
    const float PRESSED_SCALE = 0.8f;

    /// <summary>
    /// The variants made from this with other easings keep its 0.33 seconds, so the steps and the
    /// fades beside them end together.
    /// </summary>
    static readonly Motion _step = new(0.33f, Ease.InQuad);

    /// <summary>The parent of the hand, whose origin is the fingertip. It is what moves and scales.</summary>
    [Authored]
    SceneObject _holder = null!;

    [Authored]
    SpriteRenderer _helpSprite = null!;

    /// <summary>The mark under the fingertip while it slides.</summary>
    [Authored]
    CanvasGroup _dot = null!;

    [Authored]
    CanvasGroup _fullArrows = null!;

    [Authored]
    CanvasGroup _leftArrow = null!;

    [Authored]
    CanvasGroup _rightArrow = null!;

    Sequence? _sequence;
    int _plays;

    /// <summary>The clip whose end calls <see cref="_onHelpVOComplete"/>.</summary>
    string? _lastVO;
    Action? _onHelpVOComplete;

    static AudioChannel Channel => Services.Sound.VOChannel;

    protected override void OnCreated() => Channel.OnAudioComplete.Add(HandleAudioComplete);

    protected override void OnDestroyed() => Services.Sound?.VOChannel.OnAudioComplete.Remove(HandleAudioComplete);

    /// <summary>Shows a gesture with its voice lines, and calls back after its last repeat.</summary>
    public void Play(HelpActionData data, Action? callback)
    {
        // The count is cleared here and not in PlayOnce, which runs again for each repeat.
        _plays = 0;
        PlayOnce(data, callback);
    }

    /// <summary>Ends the gesture and fades the hand out. A voice line plays on.</summary>
    public void Stop()
    {
        _sequence?.Stop();
        _helpSprite.FadeTo(0, _step);
        foreach (var part in (CanvasGroup[])[_dot, _fullArrows, _leftArrow, _rightArrow])
            part.FadeTo(0, _step);
    }

    void PlayOnce(HelpActionData data, Action? callback)
    {
        Reset();
        // Without a gesture no sequence is built, so the callback isn't called, but the lines are
        // still spoken.
        if (data.Action != SimpleHelpAction.None)
        {
            _sequence = BuildGesture(data);
            _sequence.Done = () => NextPlay(data, callback);
        }
        Speak(data);
    }

    void NextPlay(HelpActionData data, Action? callback)
    {
        // The increment inside this message is the only one, so the repeats depend on it. With
        // repeats = 2, counts 1 and 2 play again and 3 calls back: three showings in all.
        World.Log.Warning($"Help Queue complete --> {++_plays}/{data.repeats + 1} plays");
        if (_plays > data.repeats)
            callback?.Invoke();
        else
            PlayOnce(data, callback);
    }

    void Reset()
    {
        _sequence?.Stop();
        // The fades begun by Stop don't belong to the sequence. They are halted one by one, or
        // they would go on changing the alpha after the reset.
        World.Tweens.Stop(_helpSprite);
        (_helpSprite.Color, _holder.LocalScale) = (Color.White.WithAlpha(0), Vector3.One);
        foreach (var part in (CanvasGroup[])[_dot, _fullArrows, _leftArrow, _rightArrow])
        {
            World.Tweens.Stop(part);
            part.Alpha = 0;
        }
    }

    Sequence BuildGesture(HelpActionData data)
    {
        var (start, end) = (ToWorld(data.start), ToWorld(data.end));
        var middle = (start + end) / 2;
        // A tap has no path and no arrow. An idle slide between 0.3 and 0.7 of the width starts at
        // 0.5 and visits 0.7, 0.3 and 0.5, each move taking the full time. The remaining kinds
        // make one move, and equal x values get the left arrow.
        var (origin, path, arrow) = data.Action switch
        {
            SimpleHelpAction.Tap => (start, [], null),
            SimpleHelpAction.Idle => (middle, [end, start, middle], _fullArrows),
            _ => (start, new[] { end }, (CanvasGroup?)(start.X < end.X ? _rightArrow : _leftArrow)),
        };
        _holder.Position = origin;
        arrow?.Object.Position = origin;
        var dot = arrow is null ? null : _dot;
        var smooth = _step with { Ease = Ease.InOutQuad };

        var sequence = World.Tweens.Sequence(this);
        // Fade in, press, move, lift, fade out: with a time of 0.5, a swipe lasts 4 * 0.33 + 0.5 =
        // 1.82 seconds and a tap 1.32.
        Add(() => _helpSprite.FadeTo(1, _step), arrow, alpha: 1, _step);
        Add(() => _holder.ScaleTo(PRESSED_SCALE, _step), dot, alpha: 1, smooth);
        foreach (var point in path)
            sequence.Then(() => _holder.MoveTo(point, smooth with { Seconds = data.time }));
        Add(() => _holder.ScaleTo(1, _step with { Ease = Ease.OutQuad }), dot, alpha: 0, smooth);
        Add(() => _helpSprite.FadeTo(0, _step), arrow, alpha: 0, _step);
        return sequence;

        void Add(Func<Tween> step, CanvasGroup? fading, float alpha, Motion fade)
        {
            sequence.Then(step);
            if (fading is not null)
                sequence.With(() => fading.FadeTo(alpha, fade));
        }
    }

    /// <summary>
    /// Keeps the holder's own depth, so the hand stays in its plane. It needs a parent canvas that
    /// has a camera.
    /// </summary>
    Vector3 ToWorld(Vector3 screenPoint) =>
        Object.RequireInParents<Canvas>().Camera!.ScreenToWorld(screenPoint) with
        {
            Z = _holder.Position.Z,
        };

    void Speak(HelpActionData data)
    {
        if (data.VO is not [var first, ..] clips)
            return;
        Channel.ClearQueue();
        _onHelpVOComplete = data.OnVOComplete;
        if (data.QueueVO)
        {
            VoiceOver.Say(first);
            foreach (var clip in clips.Skip(1))
                VoiceOver.Queue(clip);
            // Only the end of the last clip counts, so the callback waits for the whole list.
            _lastVO = clips[^1];
        }
        else if (!Services.Sound.VoiceIsPlaying)
        {
            VoiceOver.Say(_lastVO = VoiceLines.Choose(clips));
        }
    }

    void HandleAudioComplete(string clip)
    {
        // The channel also reports clips that others play on it.
        if (clip != _lastVO)
            return;
        // The field is cleared before the call, so the callback runs once, and a new one set from
        // within it isn't wiped.
        var callback = _onHelpVOComplete;
        _onHelpVOComplete = null;
        callback?.Invoke();
    }
}
