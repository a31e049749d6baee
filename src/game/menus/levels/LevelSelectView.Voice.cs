namespace Zorvane;

// What the guide says and points at.
public sealed partial class LevelSelectView
{
    /// <summary>The number of ordinary idle prompts between two that suggest the player's own tracks.</summary>
    const int MY_TRACKS_IDLE_COUNT = 3;

    int _idleIndex;

    void ContinueLevelVO()
    {
        if (Progress.NewLevelUnlocked)
            VoiceOver.Queue(VOData.LevelSelectUnlockLevel);
        VoiceOver.Queue(VOData.LevelSelectPickLevel);
    }

    void SpeakRacingIntro()
    {
        if (_list.LastJustUnlocked)
            VoiceOver.Queue(VOData.MyTracksUnlock);
        if (!_list.AllCompleted)
        {
            if (!Progress.Racing.HasCompletedTutorial(false))
                VOData.DrivingTutorialLevelSelectIntro.ForEach(static line => VoiceOver.Queue([line]));
            return;
        }
        VoiceOver.Queue(VOData.LevelSelectAllLevelsComplete);
        VoiceOver.Queue([VOData.DrivingLevelSelectPlayAgain[_list.HasAllObjectives ? 0 : 1]]);
    }

    /// <summary>Has the robot point at the centred tile when a scroll that starts now is nearly over.</summary>
    void PulseSoon() => CallLater(_menu.PulseSelected, 1.25f);

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        if (_data.IsRacingPack && Progress.Racing.HasCompletedTutorial(true) && _idleIndex >= MY_TRACKS_IDLE_COUNT)
        {
            _menu.MoveToStart(_menu.Count - 1, animate: true);
            VoiceOver.Queue(VOData.MyTracksIdle);
            _idleIndex = 0;
            return;
        }
        _menu.PulseSelected();
        VoiceOver.Say(VOData.LevelSelectIdle);
        _idleIndex++;
    }
}
