/*
 * Plays several scenes with random input and then checks that the back key still leads out. Each
 * round of Act sends one burst of input and lifts all fingers, and Wait lets scene changes finish
 * before time goes on. After the play time the test presses back until the title shows, and the
 * list of screens it passed becomes the failure message.
 */
using System.Numerics;

namespace Zorvane.Tests;

/// <summary>
/// Plays like a very young child: taps and drags everywhere, with up to three fingers, while the window is minimised and
/// resized. Any error that is logged fails the test.
/// </summary>
public sealed class RestlessPlayerTests
{
    const int PlaySeconds = 40;

    /// <summary>
    /// The fixed seed and a new instance for each row give every scene the same sequence of random
    /// numbers.
    /// </summary>
    readonly Random _random = new(1);

    [Theory]
    [InlineData(TWScene.GameMenu, "TutorialPack")]
    [InlineData(TWScene.LevelSelect, "TutorialPack")]
    [InlineData(TWScene.GameScene, "TutorialPack")]
    [InlineData(TWScene.RacingScene, "RacingTutorialPack")]
    [InlineData(TWScene.TrackDesigner, "RacingTutorialPack")]
    public void Whatever_was_tapped_the_back_key_leads_to_the_title_screen(string scene, string pack)
    {
        using var player = new MenuPlayer(
            scene,
            MenuPlayer.Device with
            {
                Touch = true,
            },
            prepare: _ =>
            {
                MenuPlayer.AddPlayer(0, "avatar-owl");
                if (pack == "RacingTutorialPack")
                    GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
                (MenuPlayer.Progress.SelectedPack, MenuPlayer.Progress.SelectedLevel) = (pack, "Level2.json");
            }
        );
        // Measured in RealNow, because game time stops whenever a tap pauses the game.
        for (var end = player.World.Time.RealNow + PlaySeconds; player.World.Time.RealNow < end; )
        {
            Act(player.World);
            Wait(player, _random.NextSingle());
        }

        var path = MenuPlayer.Showing;
        // Fifteen presses, two seconds apart, are the limit for getting back from any depth of
        // screens and popups.
        for (var presses = 0; presses < 15 && Services.View.CurrentScreen is not TitleView; presses++)
        {
            player.BackKey();
            Wait(player, 2);
            path += " > " + MenuPlayer.Showing;
        }
        Assert.True(Services.View.CurrentScreen is TitleView, path);
    }

    static void Wait(MenuPlayer player, float seconds)
    {
        // A scene that loads in the background needs real time.
        if (Services.View.IsChangingScene)
            player.Game.Until(() => !Services.View.IsChangingScene);
        player.Game.Seconds(seconds);
    }

    void Act(World world)
    {
        // Of 20 values, 0 pauses the world for a step, 1 resizes the display, 2 to 5 press three
        // fingers and the other 14 press one.
        var action = _random.Next(20);
        if (action == 0)
        {
            world.SetPaused(true);
            world.Step();
            world.SetPaused(false);
        }
        else if (action == 1)
            world.Display.Resize(_random.Next(800, 1920), _random.Next(600, 1080));
        else
            for (var finger = action < 6 ? 2 : 0; finger >= 0; finger--)
                world.Input.Press(finger, Target(world));

        // Holds the fingers for 1 to 19 frames, with a chance of 1 in 20 per frame that pointer 0
        // jumps elsewhere, which makes a drag if it is down.
        for (var frames = _random.Next(1, 20); frames > 0; frames--)
        {
            if (_random.Next(20) == 0)
                world.Input.Move(0, Target(world));
            world.Step();
        }
        // Lifts whatever is still down, so that no press carries over into the next round.
        foreach (var finger in world.Input.Pointers)
            world.Input.Release(finger.Id, finger.Position);
    }

    /// <summary>Returns the place of a button or, less often, any place on the screen.</summary>
    Vector2 Target(World world)
    {
        // Looked up for every target, because the buttons change with the screen. If there are
        // any, two targets in three on average are buttons.
        var buttons = world.FindAll<LattixUGUIButton>();
        return buttons.Count > 0 && _random.Next(3) > 0
            ? ZVRobotController.ScreenPointOf(buttons[_random.Next(buttons.Count)].Object).AsVector2()
            : new Vector2(_random.NextSingle(), _random.NextSingle()) * world.Display.Size;
    }
}
