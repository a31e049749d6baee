using System.Numerics;

namespace Zorvane.Tests;

public sealed class DoubleTapTests
{
    [Theory]
    [InlineData(TWScene.MainApp, "InfoButton", 0.2)]
    [InlineData(TWScene.MainApp, "SettingsButton", 0.3)]
    [InlineData(TWScene.MainApp, "ParentsButton", 0.3)]
    [InlineData(TWScene.GameMenu, "SettingsButton", 0.3)]
    public void A_double_tap_opens_a_popup_and_another_on_its_close_button_only_closes_it(
        string scene,
        string button,
        double interval
    )
    {
        using var player = new MenuPlayer(scene, prepare: _ => MenuPlayer.AddPlayer(0, "avatar-owl"));
        player.Game.Seconds(1);
        var before = (MenuPlayer.Showing, player.World.Find<BaseScrollMenu>()?.SelectedIndex);
        DoubleTap(player, button, interval);
        Assert.NotEqual(before.Showing, MenuPlayer.Showing);
        DoubleTap(player, "CloseButton", interval);
        Assert.Equal(before, (MenuPlayer.Showing, player.World.Find<BaseScrollMenu>()?.SelectedIndex));
        Assert.False(Services.View.IsChangingScene);
    }

    static void DoubleTap(MenuPlayer player, string button, double interval)
    {
        var place = ZVRobotController.ScreenPointOf(player.Button(button)!.Object).AsVector2();
        foreach (var point in (Vector2[])[place, place + new Vector2(15, -10)])
        {
            player.World.Input.Press(0, point);
            player.Game.Frames(3);
            player.World.Input.Release(0, point);
            player.Game.Seconds(interval - 0.05);
        }
        player.Game.Seconds(1);
    }
}
