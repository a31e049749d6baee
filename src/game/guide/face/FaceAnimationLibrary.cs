namespace Zorvane;

/// <summary>The cells of a character's eyes. Each is a child of the parts "near-eye" and "far-eye".</summary>
public enum FaceEyes
{
    Open,
    Shut,
    Squeezed,
    Happy,
}

/// <summary>The cells of a character's mouth. Each is a child of the part "mouth"; only Zivvet has the last four.</summary>
public enum FaceMouth
{
    Smile,
    Open,
    Sad,
    Ouch,
    Mm,
    Ah,
    Oh,
    Ee,
}

/// <summary>A cell of the eyes or the mouth, and for how many ticks of 0.025 seconds it shows.</summary>
public readonly record struct FaceFrame<TCell>(TCell Cell, int Duration = 1);

public sealed record FaceAnimationClip(
    string ClipName,
    FaceFrame<FaceEyes>[] EyeFrames,
    FaceFrame<FaceMouth>[] MouthFrames
);

/// <summary>A set of face clips.</summary>
public sealed record FaceAnimationLibrary(params FaceAnimationClip[] Clips)
{
    public const string Idle = nameof(Idle);
    public const string Blink = nameof(Blink);
    public const string Happy = nameof(Happy);
    public const string Ouch = nameof(Ouch);

    /// <summary>Clips that fit all characters, because their faces have the same parts.</summary>
    public static FaceAnimationLibrary Cast { get; } =
        new(
            new FaceAnimationClip(Idle, [new(FaceEyes.Open)], [new(FaceMouth.Smile)]),
            new FaceAnimationClip(Blink, [new(FaceEyes.Shut, 5), new(FaceEyes.Open)], [new(FaceMouth.Smile)]),
            new FaceAnimationClip(Happy, [new(FaceEyes.Happy, 44), new(FaceEyes.Open)], [new(FaceMouth.Open)]),
            new FaceAnimationClip(Ouch, [new(FaceEyes.Squeezed, 24), new(FaceEyes.Open)], [new(FaceMouth.Ouch)])
        );

    /// <summary>Returns the first clip of this name, or null.</summary>
    public FaceAnimationClip? GetClip(string name)
    {
        foreach (var clip in Clips)
            if (clip.ClipName == name)
                return clip;
        return null;
    }

    public List<string> GetAllClips() => [.. Clips.Select(static clip => clip.ClipName)];
}
