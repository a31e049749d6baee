namespace Zorvane.Tests;

[Trait("Trial", "Long")]
public sealed class RandomTapsTests
{
    /// <summary>A child hammers on the buttons and the back key, faster than anything slides or fades.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Wild_taps_and_back_keys_never_stack_popups_or_leave_a_dead_end(int seed)
    {
        var random = new Random(seed);
        using var player = new MenuPlayer(TWScene.GameMenu, prepare: _ => MenuPlayer.AddPlayer(0, "avatar-owl", null));
        for (var action = 0; action < 400; action++)
        {
            var buttons = player.World.FindAll<LattixUGUIButton>();
            var kind = random.Next(10);
            if (Services.View.IsChangingScene)
                player.UntilSettled();
            else if (kind < 2)
                player.Key(Key.Escape);
            else if (kind == 2 && Services.View.IsOverlayShowing<ParentsGate>())
                player.AnswerGate();
            else if (kind < 5 || buttons.Count == 0)
                player.Game.Tap(0, 0);
            else
                player.Tap(buttons[random.Next(buttons.Count)].Name);
            player.Game.Frames(random.Next(3) == 0 ? random.Next(60) : 0);
            var popups = Services
                .View.GetCurrentOverlays()
                .Values.Count(static overlay => overlay is { BackKey: not BackKeyRule.StaysOpen, IsHiding: false });
            Assert.True(popups <= 1, MenuPlayer.Showing);
        }

        for (var press = 0; press < 60 && MenuPlayer.Showing != nameof(TitleView); press++)
        {
            player.BackKey();
            player.Until(() => !Services.View.IsChangingScene);
        }
        player.UntilShown<TitleView>();
        player.Game.Seconds(0.5);
        Assert.False(Services.State.IsPaused());
        player.Game.Tap(200, -20);
        player.UntilShown<ProfileSelectView>();
    }
}
