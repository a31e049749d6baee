using System.Numerics;

namespace Zorvane;

/// <summary>
/// Plays face clips on a character by switching its eye and mouth parts, and blinks every few seconds. Don't combine it
/// with body clips that switch the same parts.
/// </summary>
public sealed class CharacterFaceAnimator : Component
{
    const float TickSeconds = 0.025f;

    static readonly string[] _eyeParts = ["near-eye", "far-eye"];

    // The endings of the cells' part names, in the order of their enums.
    static readonly string[] _eyeCells = Suffixes<FaceEyes>();
    static readonly string[] _mouthCells = Suffixes<FaceMouth>();

    public Character Character = null!;
    public FaceAnimationLibrary AnimationLibrary = FaceAnimationLibrary.Cast;

    /// <summary>If true, the pupils move the opposite way.</summary>
    public bool InversePupilLook;

    /// <summary>How far a glance moves the pupils, as a fraction of their range.</summary>
    public float PupilLookAmount = 1;

    /// <summary>Where the pupils return to after a glance, from -1 (left) to 1 (right).</summary>
    public float EyeIdlePos;

    /// <summary>The clip being played, or null.</summary>
    FaceAnimationClip? _clip;
    double _clipStartTime;

    /// <summary>Seconds until the next blink.</summary>
    float _t;

    /// <summary>True while the mouth keeps the pose of <see cref="PlayAndHold"/>.</summary>
    bool _holding;

    public FaceEyes Eyes { get; private set; }
    public FaceMouth Mouth { get; private set; }

    /// <summary>The pupils' sideways position, from -1 (left) to 1 (right).</summary>
    public float PupilX { get; private set; }

    protected override void OnStarted() => _t = NextBlinkDelay();

    float NextBlinkDelay() => World.Random.Next(4, 7);

    /// <summary>Plays a clip on the eyes. An inactive character only shows its first frame. Ignores unknown names.</summary>
    /// <param name="clipName">The name of a clip in the library.</param>
    /// <param name="force">True to replace a clip that is playing; otherwise the request is dropped.</param>
    public void PlayAnimation(string clipName, bool force)
    {
        _holding &= clipName == FaceAnimationLibrary.Blink;
        if (_clip is not null && !force || AnimationLibrary.GetClip(clipName) is not { EyeFrames.Length: > 0 } clip)
            return;
        ShowEyes(clip.EyeFrames[0].Cell);
        if (IsActive)
            (_clip, _clipStartTime) = (clip, World.Time.Now);
    }

    public void PlayRandomAnimation() => PlayAnimation(AnimationLibrary.GetAllClips().Random(), force: true);

    /// <summary>Shows one frame of a clip's eyes or mouth.</summary>
    /// <exception cref="ArgumentException">The library has no such clip.</exception>
    public void SetFrame(string clipName, int frame, bool eyes)
    {
        var clip = AnimationLibrary.GetClip(clipName) ?? throw new ArgumentException($"No face clip \"{clipName}\".");
        if (eyes)
            ShowEyes(clip.EyeFrames[frame].Cell);
        else
            SetMouth(clip.MouthFrames[frame].Cell);
    }

    /// <summary>Shows a clip's first mouth frame, and keeps it until a clip other than a blink is played.</summary>
    public void PlayAndHold(string clipName)
    {
        SetFrame(clipName, 0, eyes: false);
        _holding = true;
    }

    /// <summary>Shows a mouth, unless one is being held.</summary>
    public void ShowMouth(FaceMouth mouth)
    {
        if (!_holding)
            SetMouth(mouth);
    }

    /// <summary>Glances to a random side, and back after a second or two.</summary>
    public void AnimatePupil()
    {
        World.Tweens.Stop(this);
        var side = World.Random.Next(2) == 0 != InversePupilLook ? 1 : -1;
        var glance = new Motion(0.1f + 0.2f * World.Random.NextSingle(), Ease.InOutQuad);
        MovePupils(side * PupilLookAmount, glance);
        MovePupils(EyeIdlePos, glance with { Delay = 1 + World.Random.NextSingle() });
    }

    void MovePupils(float x, Motion motion) =>
        World.Tweens.Start(this, static face => face.PupilX, static (face, value) => face.SetPupils(value), x, motion);

    void SetPupils(float x)
    {
        PupilX = x;
        Character.LookAt(Character.Part("eyes")?.PointToWorld(new Vector3(x * Character.FullLookDistance, 0, 0)));
    }

    protected override void OnFrame()
    {
        if (_t <= 0)
        {
            PlayAnimation(FaceAnimationLibrary.Blink, force: false);
            _t = NextBlinkDelay();
        }
        _t -= World.Time.FrameTime;
        if (_clip is null)
            return;
        var ticks = (World.Time.Now - _clipStartTime + Clock.Tolerance) / TickSeconds;
        foreach (var frame in _clip.EyeFrames)
        {
            ticks -= frame.Duration;
            if (ticks >= 0)
                continue;
            ShowEyes(frame.Cell);
            return;
        }
        EndClip();
    }

    void EndClip()
    {
        if (_clip is not null)
            ShowEyes(_clip.EyeFrames[^1].Cell);
        _clip = null;
    }

    protected override void OnDisabled()
    {
        EndClip();
        World.Tweens.Stop(this);
    }

    void ShowEyes(FaceEyes eyes)
    {
        Eyes = eyes;
        foreach (var part in _eyeParts)
            ShowCell(part, _eyeCells[(int)eyes]);
    }

    void SetMouth(FaceMouth mouth)
    {
        Mouth = mouth;
        ShowCell("mouth", _mouthCells[(int)mouth]);
    }

    void ShowCell(string partName, string suffix)
    {
        if (Character.Part(partName) is not { Children: var cells })
            return;
        for (var i = 0; i < cells.Count; i++)
            cells[i].Active = cells[i].Name.EndsWith(suffix, StringComparison.OrdinalIgnoreCase);
    }

    static string[] Suffixes<TCell>()
        where TCell : struct, Enum => [.. Enum.GetNames<TCell>().Select(static name => "-" + name)];
}
