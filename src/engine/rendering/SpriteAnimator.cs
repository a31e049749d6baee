namespace Engine;

/// <summary>A flipbook animation: a sequence of sprites shown at a fixed rate.</summary>
public sealed record SpriteClip(string Name, Sprite[] Sprites, float FrameRate = 12, bool Loop = false);

/// <summary>
/// Plays flipbook animations on its object's <see cref="SpriteRenderer"/> or <see cref="Image"/>, in game time.
/// </summary>
public sealed class SpriteAnimator : Component
{
    SpriteClip? _clip;
    double _startTime;

    /// <summary>The clips that can be played, by index or by name.</summary>
    public List<SpriteClip> Clips { get; set; } = [];

    public bool IsPlaying { get; private set; }

    /// <summary>Raised when a non-looping clip has shown its last sprite for the full duration.</summary>
    public Signal Ended { get; } = new();

    public void Play(int clip)
    {
        (_clip, _startTime, IsPlaying) = (Clips[clip], World.Time.Now, true);
        Show(clip, 0);
    }

    /// <summary>Plays the named clip from its start. Does nothing if there is no such clip.</summary>
    public void Play(string name)
    {
        if (Clips.FindIndex(clip => clip.Name == name) is >= 0 and var found)
            Play(found);
    }

    /// <summary>Stops playback and keeps the current sprite.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Shows one sprite of a clip, for callers that do their own timing.</summary>
    public void Show(int clip, int index) => Show(Clips[clip].Sprites[index]);

    protected internal override void OnAnimate()
    {
        if (!IsPlaying)
            return;
        var sprites = _clip!.Sprites;
        var index = (int)((World.Time.Now - _startTime + Clock.Tolerance) * _clip.FrameRate);
        if (index < sprites.Length || _clip.Loop)
        {
            Show(sprites[index % sprites.Length]);
            return;
        }
        IsPlaying = false;
        Show(sprites[^1]);
        Ended.Raise();
    }

    void Show(Sprite sprite)
    {
        if (Object.Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = sprite;
        else if (Object.Get<Image>() is { } image)
            image.Sprite = sprite;
    }
}
