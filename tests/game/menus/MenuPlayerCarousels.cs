namespace Zorvane.Tests;

/// <summary>Plays the carousel of the current screen.</summary>
static class MenuPlayerCarousels
{
    public static BaseScrollMenu Carousel => Services.View.CurrentScreen!.Object.GetInChildren<BaseScrollMenu>()!;

    public static List<T> Entries<T>() => [.. Carousel.DataToLoad!.DataItems.Cast<T>()];

    /// <summary>Runs until the current screen's carousel takes input.</summary>
    public static void UntilCarouselRests(this MenuPlayer player)
    {
        player.UntilSettled();
        player.Until(() => Carousel.Object.Require<ScrollView>().Enabled);
        player.Game.Seconds(0.6);
    }

    /// <summary>Taps the neighbours until the entry with this name is in the centre.</summary>
    public static void StepTo(this MenuPlayer player, string name)
    {
        player.UntilCarouselRests();
        var index = Carousel.DataToLoad!.DataItems.FindIndex(entry => entry.ItemName == name);
        Assert.True(index >= 0, $"There is no entry \"{name}\".");
        for (var steps = Math.Abs(index - Carousel.SelectedIndex); steps > 0; steps--)
        {
            player.Game.Tap(185 * Math.Sign(index - Carousel.SelectedIndex), 0);
            player.Game.Seconds(0.5);
        }
        Assert.Equal(name, Carousel.GetSelected()!.ItemName);
    }

    public static void Choose(this MenuPlayer player, string name)
    {
        player.StepTo(name);
        player.Game.Tap(0, 0);
    }

    /// <summary>Records the first levels of a coding pack as completed with two stars, as if just played.</summary>
    public static void Complete(string pack, int levels = int.MaxValue, int keys = 0)
    {
        GameService.FileManager.LoadSaveData();
        var progress = MenuPlayer.Progress;
        progress.SelectedPack = pack;
        foreach (var level in GameService.FileManager.GetPackDataManifest(pack)!.Pack.Take(levels))
            progress.SaveLevelCompleted(pack, progress.SelectedLevel = level, stars: 2, emblems: 1, keys);
    }

    /// <summary>Records the first tracks of the racing tutorial as completed with 40 stars, as if just raced.</summary>
    public static void CompleteTracks(int levels, int objectives = 1)
    {
        GameService.FileManager.LoadSaveData();
        var progress = MenuPlayer.Progress;
        progress.SelectedPack = ZVRacingData.TUTORIAL_PACK;
        foreach (var level in GameService.FileManager.GetPackDataManifest(progress.SelectedPack)!.Pack.Take(levels))
            progress.Racing.LevelCompleted(progress.SelectedLevel = level, 40, objectives, 30, static (_, _) => { });
    }
}
