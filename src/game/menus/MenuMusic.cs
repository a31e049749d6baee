/*
 * Starts the looping menu music with a fade of two seconds.
 */
namespace Zorvane;

static class MenuMusic
{
    const float FadeSeconds = 2;

    public static void Play() => Services.Sound.PlayMusic(Sounds.mainMusicLoop, FadeSeconds);
}
