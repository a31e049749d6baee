namespace Zorvane.Core;

/// <summary>The child puts the program together.</summary>
public abstract class BasePlacingState : GameEngineState
{
    /// <summary>Seconds until anything can be touched.</summary>
    protected const double StartDelay = 1;

    const float MusicVolume = 0.8f;
    const float MusicFadeTime = 1;

    protected static void PlayPlacingMusic()
    {
        var music = Services.Sound.BGChannel;
        music.SetVolume(MusicVolume, MusicFadeTime);
        music.FadeOutExcept(Sounds.musicSoft, MusicFadeTime);
        music.FadeInAndPlay(Sounds.musicSoft, MusicFadeTime, loop: true);
    }
}
