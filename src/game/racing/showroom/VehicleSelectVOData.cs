using static Zorvane.Racing.RacingVehicleSelectionView;

namespace Zorvane.Racing;

/// <summary>The lines of one step of the show room: when it begins, and when its choice has been made.</summary>
public sealed record VehicleSelectorStepVO(List<string> IntroVO, List<string> SelectedVO);

/// <summary>The show room's lists of voice lines.</summary>
public sealed class VehicleSelectVOData
{
    public VehicleSelectorStepVO SelectVehicleVO { get; } =
        new(VoiceLines.Of("SelectVehicleIntro"), VoiceLines.Of("SelectVehicleSelected"));

    public VehicleSelectorStepVO SelectCharacterVO { get; } =
        new(VoiceLines.Of("SelectCharacterIntro"), VoiceLines.Of("SelectCharacterSelected"));

    public VehicleSelectorStepVO SelectPowerupVO { get; } = new(VoiceLines.Of("SelectPowerupIntro"), []);

    /// <summary>Spoken while the guide points at an arrow.</summary>
    public List<string> CarouselHelpVO { get; } = VoiceLines.Of("CarouselHelpVO");

    /// <summary>Spoken while the guide points at the continue button.</summary>
    public List<string> SelectHelpVO { get; } = VoiceLines.Of("SelectHelpVO");

    public List<string> ReadyToPlayVO { get; } = VoiceLines.Of("ShowRoomReady");

    // The tutorial's introductions of the first vehicle and the first power-up.
    public List<string> SelectTutorial { get; } = VoiceLines.Of("SelectTutorial");
    public List<string> PowerupTutorial { get; } = VoiceLines.Of("PowerupTutorial");

    public VehicleSelectorStepVO GetVOForStep(SelectionStep step) =>
        step switch
        {
            SelectionStep.Vehicle => SelectVehicleVO,
            SelectionStep.Driver => SelectCharacterVO,
            SelectionStep.Powerup => SelectPowerupVO,
            _ => new([], []),
        };
}
