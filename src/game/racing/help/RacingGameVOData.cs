namespace Zorvane.Racing;

/// <summary>What is said when the car touches a kind of thing. A line interrupts only one of a lower priority.</summary>
public readonly record struct RacingInteractionVO(
    RacingInteractable Interaction,
    int Priority,
    List<string>? InteractVO
);

/// <summary>The voice lines of a race and of its overlays.</summary>
public sealed class RacingGameVOData
{
    public List<string> ReadyToPlayVO = VoiceLines.Of(nameof(ReadyToPlayVO));
    public List<string> RaceStartVO = VoiceLines.Of(nameof(RaceStartVO));
    public List<string> CompleteVO = VoiceLines.Of(nameof(CompleteVO));

    /// <summary>Plain stars have no entry: there are too many of them to comment on.</summary>
    public List<RacingInteractionVO> InteractionVO =
    [
        new(RacingInteractable.Roadside, 1, VoiceLines.Of("RaceRoadside")),
        new(RacingInteractable.Opponent, 2, VoiceLines.Of("RaceOpponent")),
        new(RacingInteractable.MegaStar, 2, VoiceLines.Of("RaceMegaStar")),
        new(RacingInteractable.Obstacle, 3, VoiceLines.Of("RaceObstacle")),
        new(RacingInteractable.Powerup, 3, VoiceLines.Of("RacePowerup")),
        new(RacingInteractable.Objective, 4, VoiceLines.Of("RaceObjective")),
    ];

    // The lessons' lines are all said, in order.
    public List<string> TutorialStep1 = VoiceLines.Of(nameof(TutorialStep1));
    public List<string> TutorialStep2 = VoiceLines.Of(nameof(TutorialStep2));

    public List<string> OutroStarsSuccess = VoiceLines.Of(nameof(OutroStarsSuccess));
    public List<string> OutroObjectivesSuccess = VoiceLines.Of(nameof(OutroObjectivesSuccess));
    public List<string> OutroObjectivesFail = VoiceLines.Of(nameof(OutroObjectivesFail));
    public List<string> OutroNextLevelIdle = VoiceLines.Of(nameof(OutroNextLevelIdle));
    public List<string> OutroReplayIdle = VoiceLines.Of(nameof(OutroReplayIdle));
    public List<string> OutroReplayWhichIdle = VoiceLines.Of(nameof(OutroReplayWhichIdle));

    /// <summary>One line for each button of the replay popup: track, vehicle, race.</summary>
    public List<string> OutroReplaySpecific = VoiceLines.Of(nameof(OutroReplaySpecific));
    public List<string> OutroReward = VoiceLines.Of(nameof(OutroReward));

    /// <summary>Returns the entry for a kind of thing, or an empty one.</summary>
    public RacingInteractionVO GetVOForInteraction(RacingInteractable interactable) =>
        InteractionVO.Find(entry => entry.Interaction == interactable);
}
