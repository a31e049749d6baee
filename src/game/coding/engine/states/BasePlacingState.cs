namespace Zorvane.Core;

/// <summary>The child puts the program together.</summary>
public abstract class BasePlacingState : GameEngineState
{
    /// <summary>Seconds until anything can be touched.</summary>
    protected const double StartDelay = 1;

    const float MusicVolume = 0.8f;
    const float MusicFadeTime = 1;

    /// <summary>Until the child has been led through the slots there is nothing to play.</summary>
    protected IEnumerator<Wait> LockPlayButton()
    {
        _gameEngine.DisablePlayButton();
        yield return Wait.Seconds(StartDelay);
        // Meanwhile the screen may have opened, with all its buttons on.
        _gameEngine.DisablePlayButton();
    }

    /// <summary>After a replay all tiles fly back, else those with which the next run would fail too.</summary>
    protected IEnumerator<Wait> PutBackTiles()
    {
        var flight = _gameEngine.ReplayingLevel
            ? _instructionBar.PutBackAllItems(_instructionSelectorBar)
            : _instructionBar.PutBackFailedItems(_instructionSelectorBar);
        if (flight > 0)
        {
            yield return Wait.Seconds(flight);
            _gameEngine.ReEnteteredPlacingState();
        }
        // Whoever plays it again has heard the explanation.
        while (_gameEngine is { HoldBeforePlayingLevel: true, ReplayingLevel: false })
            yield return Wait.Frame;
    }

    protected static void PlayPlacingMusic()
    {
        var music = Services.Sound.BGChannel;
        music.SetVolume(MusicVolume, MusicFadeTime);
        music.FadeOutExcept(Sounds.musicSoft, MusicFadeTime);
        music.FadeInAndPlay(Sounds.musicSoft, MusicFadeTime, loop: true);
    }
}
