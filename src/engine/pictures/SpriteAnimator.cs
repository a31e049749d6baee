namespace Engine;

/// <summary>Pictures that follow one another like the pages of a flipbook.</summary>
public sealed record SpriteClip(string Name, Sprite[] Pictures, float PicturesASecond = 12, bool Loop = false);

/// <summary>Plays clips of whole pictures in the sprite or image of its object, on game time.</summary>
public sealed class SpriteAnimator : Component
{
    SpriteClip? _clip;
    double _begun;

    /// <summary>Played by their place in this list or by their names.</summary>
    public List<SpriteClip> Clips { get; set; } = [];

    public bool IsPlaying { get; private set; }

    /// <summary>Raised when a clip that doesn't loop has shown its last picture for its time.</summary>
    public Signal Ended { get; } = new();

    public void Play(int clip)
    {
        (_clip, _begun, IsPlaying) = (Clips[clip], World.Time.Now, true);
        Show(clip, 0);
    }

    /// <summary>Does nothing when there is no clip of that name.</summary>
    public void Play(string name)
    {
        if (Clips.FindIndex(clip => clip.Name == name) is >= 0 and var found)
            Play(found);
    }

    /// <summary>Stays at the picture that shows.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>One picture of a clip, for those who keep the time themselves.</summary>
    public void Show(int clip, int picture) => Show(Clips[clip].Pictures[picture]);

    protected internal override void OnAnimate()
    {
        if (!IsPlaying)
            return;
        var pictures = _clip!.Pictures;
        var number = (int)((World.Time.Now - _begun + Clock.Tolerance) * _clip.PicturesASecond);
        if (number < pictures.Length || _clip.Loop)
        {
            Show(pictures[number % pictures.Length]);
            return;
        }
        IsPlaying = false;
        Show(pictures[^1]);
        Ended.Raise();
    }

    void Show(Sprite picture)
    {
        if (Object.Get<SpriteRenderer>() is { } sprite)
            sprite.Sprite = picture;
        else if (Object.Get<Image>() is { } image)
            image.Sprite = picture;
    }
}
