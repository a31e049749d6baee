namespace Zorvane.Tests;

public sealed class SplashTests
{
    [Theory]
    [InlineData(1, 2.3)]
    [InlineData(2, 4.6)]
    public void The_splash_shows_each_logo_in_turn_and_stays_until_the_title_has_shown(int logos, double seconds)
    {
        using var game = new GameWorld();
        game.AddCamera();
        var splash = Services.View.RequestOverlay<SplashScreenView>();
        var groups = splash.ChildrenToCycleThrough;
        while (groups.Count < logos)
            groups.Add(groups[0].Object.Copy(groups[0].Object.Parent).Require<CanvasGroup>());
        game.Seconds(seconds - 0.5);
        Assert.Equal((1, 1), (groups[^1].Alpha, groups.Sum(static logo => logo.Alpha)));
        game.Seconds(0.4);
        Assert.False(Services.View.IsChangingScene);
        game.Seconds(0.2);
        Assert.True(Services.View.IsChangingScene);
        game.Until(() => !splash.Exists());
        Assert.IsType<TitleView>(Services.View.CurrentScreen);
    }
}
