/*
 * Setup selects the premade mode, GetPacks builds the entries with the track builder after the
 * packs, and MoveToFirstTile runs as the callback of ShowEntries to choose the tile and the voice
 * line. The tutorial's progress in Racing decides both the locks and that choice.
 */
namespace Zorvane.Racing;

/// <summary>
/// Lists the racing packs and the track builder. All but the tutorial are locked until that has been completed.
/// </summary>
public sealed class RacingPackSelectView : PackSelectView
{
    /// <summary>The number of ordinary idle prompts between two that suggest the player's own tracks.</summary>
    const int MY_TRACKS_IDLE_COUNT = 3;

    /// <summary>
    /// Counts the ordinary prompts since the last suggestion. After three of them it is 3, so the
    /// fourth prompt suggests My Tracks and sets it back to 0.
    /// </summary>
    int _idleIndex;

    static ZVRacingData Racing => Progress.Racing;

    static bool IsPastTutorial =>
        Racing.HasCompletedTutorialMenu() || Racing.HasTutorialLevelBeenRecentlyCompleted || Progress.UnlockAllLevels;

    internal static SceneObject Template() => Template(new RacingPackSelectView());

    public override void Setup()
    {
        base.Setup();
        Racing.CurrentMode = RacingEngineMode.Premade;
    }

    protected override void GetPacks()
    {
        var files = GameService.FileManager;
        // Several manifests can name the same pack, which still gets a single tile.
        foreach (var pack in files.GetAllRacingPackManifests().Select(static pack => pack.PackName).Distinct())
        {
            var isUnavailable = files.IsPackUnavailable(pack);
            if (isUnavailable || !Progress.IsPackWithinExpirationDate(pack))
                World.Log.Info($"Hiding pack {pack} {isUnavailable}");
            else
                AddPack(pack, locked: !IsPastTutorial && pack != ZVRacingData.TUTORIAL_PACK);
        }
        AddTrackbuilderButton();
        ShowEntries(MoveToFirstTile);
    }

    void AddTrackbuilderButton()
    {
        var title = Services.CMS.GetText(Strings.trackbuilder_title);
        Data.DataItems.Add(
            new PackSelectDataItem
            {
                ItemName = title,
                LocalisedName = title,
                IsTrackBuilder = true,
                RequiresPackBeforeAvailable = ZVRacingData.TUTORIAL_PACK,
                Locked = !IsPastTutorial,
                Completed = true,
            }
        );
    }

    void MoveToFirstTile()
    {
        // The flag is good for one visit, so it is read and then cleared. IsPastTutorial reads it
        // too, so the clearing has to wait until GetPacks has worked out the locks.
        var hasJustCompletedTutorial = Racing.HasTutorialLevelBeenRecentlyCompleted;
        Racing.HasTutorialLevelBeenRecentlyCompleted = false;
        // A linked pack takes precedence, even over the celebration of a tutorial that was just
        // completed.
        if (ScrollToLinkedPack())
            return;
        if (hasJustCompletedTutorial)
        {
            ScrollToMyTracks();
            VoiceOver.Say(VOData.MyTracksUnlock);
            return;
        }
        if (Services.View.ScreenCover is null)
            PlayCarouselIntroVO();
        // The carousel starts on this tile, and would ignore taps for as long as a scroll takes.
        _menu.MoveToStart(0, animate: false);
    }

    /// <summary>
    /// Finds the tile by its flag, since its index depends on how many packs were hidden.
    /// </summary>
    void ScrollToMyTracks() =>
        _menu.MoveToStart(
            Data.DataItems.FindIndex(static entry => entry is PackSelectDataItem { IsTrackBuilder: true }),
            animate: true
        );

    protected override void PlayCarouselIntroVO() =>
        VoiceOver.Queue(Racing.HasCompletedTutorialMenu() ? VOData.PackPickMission : VOData.DrivingTutorialIdle);

    protected override void PlayIdleVO()
    {
        if (Racing.HasCompletedTutorial(false) && _idleIndex >= MY_TRACKS_IDLE_COUNT)
        {
            _idleIndex = 0;
            // The scroll is wrapped in UnlessLeaving because the queued line may finish after the
            // player has chosen a pack.
            VoiceOver.Queue(VOData.MyTracksIdle, UnlessLeaving(ScrollToMyTracks));
            return;
        }
        base.PlayIdleVO();
        _idleIndex++;
    }
}
