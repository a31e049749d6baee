namespace Zorvane.Core;

/// <summary>Base class of the states in which the player places tiles.</summary>
public abstract class BasePlacingState : GameEngineState
{
    /// <summary>Seconds after entering the state before the player can touch tiles.</summary>
    protected const double StartDelay = 1;

    /// <summary>
    /// Seconds in which even a full bar's tiles have flown back to the palette. The wait that the bar returns grows with
    /// the square of their number.
    /// </summary>
    const float MaxFlightTime = 2;

    const float MusicFadeTime = 1;

    /// <summary>Disables the play button and waits for <see cref="StartDelay"/>. Used by the guided states.</summary>
    protected IEnumerator<Wait> LockPlayButton()
    {
        _gameEngine.DisablePlayButton();
        yield return Wait.Seconds(StartDelay);
        // The view may have opened in the meantime, which enables all its buttons.
        _gameEngine.DisablePlayButton();
    }

    /// <summary>
    /// Returns tiles to the palette (all after a replay, otherwise only wrong ones), then waits until the view releases
    /// <see cref="GameEngine.HoldBeforePlayingLevel"/>.
    /// </summary>
    protected IEnumerator<Wait> PutBackTiles()
    {
        var flight = _gameEngine.ReplayingLevel
            ? _instructionBar.PutBackAllItems(_instructionSelectorBar)
            : _instructionBar.PutBackFailedItems(_instructionSelectorBar);
        if (flight > 0)
        {
            yield return Wait.Seconds(Math.Min(flight, MaxFlightTime));
            _gameEngine.ReEnteteredPlacingState();
        }
        // A player who is replaying has already heard the explanation.
        while (_gameEngine is { HoldBeforePlayingLevel: true, ReplayingLevel: false })
            yield return Wait.Frame;
    }

    protected static void PlayPlacingMusic() => Services.Sound.PlayMusic(Sounds.musicSoft, MusicFadeTime);
}
