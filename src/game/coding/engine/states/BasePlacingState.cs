namespace Zorvane.Core;

/// <summary>The child puts the program together.</summary>
public abstract class BasePlacingState : GameEngineState
{
    /// <summary>Seconds until anything can be touched.</summary>
    protected const double StartDelay = 1;

    const float MusicVolume = 0.8f;
    const float MusicFadeTime = 1;

    /// <summary>After a replay all tiles fly back, else those that are wrong: with them the next run would fail too.</summary>
    /// <returns>Seconds to wait.</returns>
    protected float PutBackItems() =>
        _gameEngine.ReplayingLevel
            ? _instructionBar.PutBackAllItems(_instructionSelectorBar)
            : _instructionBar.PutBackFailedItems(_instructionSelectorBar);

    protected static void PlayPlacingMusic()
    {
        var music = Services.Sound.BGChannel;
        music.SetVolume(MusicVolume, MusicFadeTime);
        music.FadeOutExcept(Sounds.musicSoft, MusicFadeTime);
        music.FadeInAndPlay(Sounds.musicSoft, MusicFadeTime, loop: true);
    }
}
