using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

// The three steps: what each offers, and what a choice does.
public sealed partial class RacingVehicleSelectionView
{
    const int SCREENSHOT_SIZE = 256;
    const float VehicleYaw = 130;

    SelectionStep _currentSelectionStep;

    SelectionBox CurrentBox => _boxes[(int)_currentSelectionStep];

    void SetStep(SelectionStep step)
    {
        _currentSelectionStep = step;
        _pressedArrowButton = _carousel.IsHeld = false;
        OnStepIntro.Raise(step);

        var (catalogue, allowed, stored) = OfferOf(step);
        var entries = catalogue.FindAll(entry => allowed?.Contains(entry.Template) == true);
        ShowArrows(entries.Count != 1);
        // A list that names nothing known is like an empty one, which allows everything.
        if (entries.Count == 0)
            entries = catalogue;
        var start = entries.FindIndex(entry =>
            (step == SelectionStep.Powerup ? entry.DataName : entry.Template) == stored
        );

        (var tilt, _carousel.RotationOffset, _carousel.ContainerOffset) = step switch
        {
            SelectionStep.Vehicle => (0f, VehicleYaw, 0f),
            SelectionStep.Driver => (Exhibits.DriverTilt, 0, Exhibits.DriverOffset),
            _ => (0, 5, 0),
        };
        _carousel.Object.LocalAngles = new Vector3(tilt, 0, 0);
        _carousel.SetupData(entries, Math.Max(start, 0));

        CurrentBox.Empty();
        _boxes.ForEach(box => box.SetCurrent(box == CurrentBox));
        SetBoxesInteractable(below: step);
    }

    /// <summary>Returns a step's catalogue, the names that the track allows, and the player's last choice.</summary>
    (List<SelectorCarouselData> Catalogue, List<string>? Allowed, string Stored) OfferOf(SelectionStep step)
    {
        var files = GameService.FileManager;
        return step switch
        {
            SelectionStep.Vehicle => (
                files.GetAllVehicleManifests().ConvertAll(static car => Entry(car, car.VehicleName, car.TrackingID)),
                _track!.UsableVehicles,
                Racing.GetCurrentSelectedCar()
            ),
            SelectionStep.Driver => (
                files.GetAllDriverManifests().ConvertAll(static it => Entry(it, it.DriverName, it.TrackingID)),
                _track!.UseableDrivers,
                Racing.GetCurrentDriver()
            ),
            _ => (
                files
                    .GetAllPowerupManifests()
                    .ConvertAll(static it => Entry(it, it.PowerupName, it.TrackingID, it.PowerupDataName)),
                _track!.UseablePowerups,
                Racing.GetCurrentSelectedPowerup()
            ),
        };

        static SelectorCarouselData Entry(RacingCatalogueData record, string template, int id, string data = "") =>
            new(record.AssetBundle, template, id, data);
    }

    /// <summary>Takes no further choice, move or step back until the next step has been set.</summary>
    void StopChoosing()
    {
        _carousel.IsHeld = true;
        SetCanContinue(false);
        _zvRobotController.Hide();
    }

    void Choose()
    {
        StopChoosing();
        MonetisationTriggers.Send("RacingVehicleSelection", _currentSelectionStep.ToString(), ContinueAfterAd);
    }

    void ContinueAfterAd(bool success)
    {
        if (!IsShowing || !this.Exists())
            return;
        if (!success)
        {
            _carousel.IsHeld = false;
            // With one entry, no other can arrive and switch the button on again.
            SetCanContinue(_carousel.ItemCount < 2);
            return;
        }
        Services.Sound.SFXChannel.Play(Sounds.SndCarouselSelect1, volume: 0.7f);
        if (!IsLastStep)
            OnSelected.Raise(_currentSelectionStep);
        Store(_carousel.GetActiveCarouselData());
        HideStats();
        _carousel.GetScreenShotOfSelection(SCREENSHOT_SIZE, SCREENSHOT_SIZE, FlyToBox);
    }

    bool IsLastStep => _currentSelectionStep == (CanUsePowerups ? SelectionStep.Powerup : SelectionStep.Driver);

    void Store(SelectorCarouselData entry)
    {
        switch (_currentSelectionStep)
        {
            case SelectionStep.Vehicle:
                Racing.SetSelectedVehicle(entry.AssetBundle, entry.Template);
                Track(EVENT_VEHICLE_SELECTED, PARAM_VEHICLE);
                break;
            case SelectionStep.Driver:
                Racing.SetSelectedDriver(entry.AssetBundle, entry.Template);
                Track(EVENT_DRIVER_SELECTED, PARAM_DRIVER);
                break;
            default:
                Racing.SetSelectedPowerup(entry.AssetBundle, entry.DataName);
                Track(EVENT_POWERUP_SELECTED, PARAM_POWERUP);
                break;
        }

        void Track(string name, string parameter) =>
            RacingAnalytics.Track(name, new TrackingParams(parameter, entry.TrackingID));
    }

    void FlyToBox(Texture picture)
    {
        var depth = _currentSelectionStep == SelectionStep.Driver ? 4 : 3;
        var target = MainCamera.ScreenToWorld(ZVRobotController.ScreenPointOf(CurrentBox.Object) with { Z = depth });
        _carousel.HideAtTarget(target, Land);

        void Land()
        {
            CurrentBox.Fill(picture);
            if (IsLastStep)
                GoToRace();
            else
                SetStep(_currentSelectionStep + 1);
        }
    }

    void GoBackTo(SelectionStep step)
    {
        if (step >= _currentSelectionStep || _carousel.IsHeld)
            return;
        StopChoosing();
        _carousel.Hide(() => SetStep(step));
    }

    void GoToRace()
    {
        CurrentBox.SetCurrent(false);
        ShowArrows(false);
        _carousel.Stop();
        SetBoxesInteractable(below: SelectionStep.Vehicle);
        _continueButton.Object.Active = _canPlayIdle = false;
        ShowTeam();
        OnReadyToPlay.Raise(static () =>
            Services.Scene.MoveToScene(TWScene.RacingScene, immediateLoad: false, manuallyHideLoadingOverlay: true)
        );
    }

    /// <summary>Fills the stage while the guide speaks his last line: the chosen driver sits in the chosen vehicle.</summary>
    void ShowTeam()
    {
        (_carousel.Object.LocalAngles, _carousel.RotationOffset, _carousel.ContainerOffset) = (
            Vector3.Zero,
            VehicleYaw,
            0
        );
        _carousel.OnItemCentered.Remove(HandleItemCentered);
        _carousel.SetupData([new(Racing.GetCurrentSelectedCarAssetBundle(), Racing.GetCurrentSelectedCar(), 0)], 0);
        if (_carousel.Object.GetInChildren<BaseRacingGameVehicle>() is { } vehicle)
            VehicleTemplates.SeatDriver(vehicle, Racing.GetCurrentDriver());
        Object.Require<Confetti>("UICanvas/Confetti").Play();
    }
}
