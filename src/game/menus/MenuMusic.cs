namespace Zorvane;

static class MenuMusic
{
    const float FadeSeconds = 2;

    /// <summary>Fades over from any other music to the main theme. If that is playing already, it goes on.</summary>
    public static void Play()
    {
        var music = Services.Sound.BGChannel;
        music.FadeOutAndStopExcept(Sounds.mainMusicLoop, FadeSeconds);
        // This also rescues a theme that is still fading out.
        music.FadeInAndPlay(Sounds.mainMusicLoop, FadeSeconds, loop: true);
    }
}
