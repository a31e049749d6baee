using static Zorvane.Racing.RacingVehicleSelectionView;

namespace Zorvane.Racing;

/// <summary>The show room's voice. It listens to the screen on its object, and lets the race start after its last line.</summary>
public sealed class VehicleSelectVOPlayer : Component
{
    /// <summary>The index of the tutorial's first track with a power-up.</summary>
    const int FIRST_POWERUPS_LEVEL_INDEX = 2;

    /// <summary>The line that praised the last choice.</summary>
    string _praise = "";

    public VehicleSelectVOData VOData => field ??= new();

    static ZVData Progress => GameService.Data.ZVData;

    static bool IsInTutorial => !Progress.Racing.HasCompletedTutorial(fullTutorial: true);

    static AudioChannel Channel => Services.Sound.VOChannel;

    protected override void OnStarted()
    {
        Channel.ClearQueue();
        var screen = Object.Require<RacingVehicleSelectionView>();
        screen.OnStepIntro.Add(HandleStepIntro);
        screen.OnSelected.Add(HandleSelected);
        screen.OnIdleHelp.Add(HandleIdleHelp);
        screen.OnReadyToPlay.Add(HandleReadyToPlay);
    }

    void HandleStepIntro(SelectionStep step)
    {
        Channel.ClearQueue();
        var lines = (step, Progress.SelectedLevelIndex) switch
        {
            (SelectionStep.Vehicle, 0) when IsInTutorial => VOData.SelectTutorial,
            (SelectionStep.Powerup, FIRST_POWERUPS_LEVEL_INDEX)
                when IsInTutorial && Progress.Racing.GetCurrentSaveDataForLevel() is not { Completed: true } =>
                VOData.PowerupTutorial,
            _ => VOData.GetVOForStep(step).IntroVO,
        };
        // A step begins a third of a second after the choice before it, in the middle of the praise.
        if (Channel.IsPlaying(_praise))
            VoiceOver.Queue(lines);
        else
            VoiceOver.Say(lines);
    }

    void HandleSelected(SelectionStep step)
    {
        if (VOData.GetVOForStep(step).SelectedVO is { Count: > 0 } lines)
            VoiceOver.Say(_praise = VoiceLines.Choose(lines));
    }

    void HandleIdleHelp(bool carousel)
    {
        if (!Services.Sound.VoiceIsPlaying)
            VoiceOver.Say(carousel ? VOData.CarouselHelpVO : VOData.SelectHelpVO);
    }

    void HandleReadyToPlay(Action startRace)
    {
        // An introduction may still wait behind the praise of a quick player's choice.
        Channel.ClearQueue();
        if (VOData.ReadyToPlayVO.Count > 0 && (!IsInTutorial || Progress.SelectedLevelIndex == 0))
            Run(PlayAndWaitForVOComplete(VoiceLines.Choose(VOData.ReadyToPlayVO), startRace));
        else
            startRace();
    }

    /// <summary>Goes on when the line has ended in any way: also when it is missing, stopped or replaced.</summary>
    static IEnumerator<Wait> PlayAndWaitForVOComplete(string clip, Action continuation)
    {
        VoiceOver.Say(clip);
        yield return Wait.Until(() => !Channel.IsPlaying(clip) && !Services.State.IsPaused());
        continuation();
    }
}
