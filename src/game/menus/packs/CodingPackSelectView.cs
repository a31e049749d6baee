namespace Zorvane;

/// <summary>Lists the coding packs. All but the tutorial are locked until that has been completed.</summary>
public sealed class CodingPackSelectView : PackSelectView
{
    internal static SceneObject Template() => Template(new CodingPackSelectView());

    protected override void GetPacks()
    {
        var isPastTutorial =
            World.Device.Development
            || Progress.HasCompletedTutorialLevel(false)
            || Progress.HasTutorialLevelBeenRecentlyCompleted;
        foreach (var pack in GameService.FileManager.InstalledPacks.Where(IsListed))
            AddPack(pack, locked: !isPastTutorial && pack != ZVData.TUTORIAL_PACK_NAME);
        ShowEntries(MoveToFirstTile);
    }

    static bool IsListed(string pack) =>
        !pack.Contains("racing", StringComparison.OrdinalIgnoreCase)
        && GameService.FileManager.GetPackDataManifest(pack) is not { IsRacingPack: true }
        && Progress.IsPackWithinExpirationDate(pack)
        && !GameService.FileManager.IsPackUnavailable(pack);

    void MoveToFirstTile()
    {
        var hasJustCompletedTutorial = Progress.HasTutorialLevelBeenRecentlyCompleted;
        Progress.HasTutorialLevelBeenRecentlyCompleted = false;
        if (ScrollToLinkedPack())
            return;
        if (hasJustCompletedTutorial)
        {
            _menu.MoveToStart(1, animate: true);
            return;
        }
        if (Services.View.ScreenCover is null)
            PlayCarouselIntroVO();
        _menu.MoveToStart(0, animate: false);
    }
}
