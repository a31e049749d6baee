/*
 * Opens each screen in several window shapes, waits for the guide to appear and measures whether
 * he covers something the player needs. Open brings the wanted screen up through the matching
 * driver for levels, designer, races or menus, and returns it for the test to dispose. The tests
 * then step the world themselves, let the guide settle for 70 frames and compare his position with
 * the controls on the screen. Both are compared in the guide's units, into which ToUnits converts
 * screen points.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Asks on each screen where the guide stands while he points at something.</summary>
public sealed class GuidePlaceTests
{
    /// <summary>
    /// The shapes are 16:9, 4:3 and 7:3, from nearly square to very wide, as the room beside a
    /// control depends on them.
    /// </summary>
    static readonly Vector2[] _sizes = [new(1280, 720), new(1024, 768), new(1680, 720)];

    /// <summary>
    /// These names are the ones that Open and OpenMenu tell apart, so a new one usually needs a
    /// branch there too.
    /// </summary>
    [Theory]
    [InlineData("section")]
    [InlineData("level")]
    [InlineData("hidden")]
    [InlineData("play")]
    [InlineData("hub")]
    [InlineData("packs")]
    [InlineData("shop")]
    [InlineData("racing packs")]
    [InlineData("levels")]
    [InlineData("racing levels")]
    [InlineData("my tracks")]
    [InlineData("profiles")]
    [InlineData("difficulty")]
    [InlineData("designer")]
    [InlineData("sandbox")]
    [InlineData("show room")]
    [InlineData("race result")]
    [InlineData("replay")]
    public void He_covers_neither_his_target_nor_another_control(string screen)
    {
        foreach (var size in _sizes)
        {
            using var game = Open(screen, size);
            var world = World.Current;
            var guide = ZVRobotController.InScene();
            // He shows two things, one after the other.
            for (var hint = 0; hint < 2; hint++)
            {
                // He appears first and takes his place after that, so his position is measured 70
                // frames later.
                StepUntil(world, () => guide.ZVRobot.Active);
                Step(world, 70);
                // Makes sure that he hasn't left during those frames, as a measurement without him
                // would prove nothing.
                Assert.True(guide.ZVRobot.Active);
                SoftwareRenderer.SaveIfRequested(world, $"guide-{screen}-{size.X}-{hint}");
                AssertHidesNothing(world, guide);
                // Waits until he has gone, so that the next pass meets a new hint and not the same
                // one again.
                StepUntil(world, () => !guide.ZVRobot.Active);
            }
        }
    }

    [Theory]
    [InlineData("first player")]
    [InlineData("racing levels")]
    public void He_comes_back_to_the_same_place(string screen)
    {
        foreach (var size in _sizes)
        {
            using var game = Open(screen, size);
            var (world, guide) = (World.Current, ZVRobotController.InScene());
            var places = new List<Vector2>();
            while (places.Count < 3)
            {
                // Measured at the same moment of each appearance, after 70 frames, so that his
                // movement doesn't count as a difference.
                StepUntil(world, () => guide.ZVRobot.Active);
                Step(world, 70);
                places.Add(guide.ZVRobot.Position.AsVector2());
                StepUntil(world, () => !guide.ZVRobot.Active);
            }
            // Each place is compared with the first one, so a slow drift over the three visits
            // can't add up unnoticed.
            Assert.All(places, place => Assert.InRange(Vector2.Distance(place, places[0]), 0, 25));
        }
    }

    [Fact]
    public void He_leaves_what_the_show_room_shows_in_sight()
    {
        foreach (var size in _sizes)
        {
            using var game = Open("show room", size);
            var (world, guide) = (World.Current, ZVRobotController.InScene());
            StepUntil(world, () => guide.ZVRobot.Active);
            foreach (var button in (string[])["LeftArrow", "RightArrow", "ContinueButton"])
            {
                // Points him at each button directly instead of waiting for the hints he gives by
                // himself.
                guide.TapOn(Services.View.CurrentScreen!.GetButtonForName(button));
                Step(world, 70);
                SoftwareRenderer.SaveIfRequested(world, $"guide-show-room-{size.X}-{button}");
                AssertHidesNothing(world, guide);
                var places = guide.PlacesToKeepClear!().ToList();
                // With an empty list the loop below would pass without checking anything.
                Assert.True(places.Count > 7);
                foreach (var place in places)
                {
                    // The places are screen points, so they are converted before his position is
                    // subtracted.
                    var distance = ToUnits(world, place.AsVector2()) - guide.ZVRobot.Position.AsVector2();
                    // Uses the same centre as AssertHidesNothing, 12 units above his position, but
                    // a larger box. A place 20 units beside him and 55 above is hidden, since 20
                    // is below 34 and 55 - 12 = 43 is below 50. A place 40 units beside him is in
                    // sight at any height.
                    Assert.False(
                        IsWithin(distance - new Vector2(0, 12), new Vector2(34, 50)),
                        $"Pointing at {button}, he hides what is at {place}."
                    );
                }
            }
        }
    }

    static void Step(World world, int frames)
    {
        for (var frame = 0; frame < frames; frame++)
            world.Step();
    }

    /// <summary>
    /// Tests the condition before each step, so one that already holds costs no frame. It gives up
    /// after 3600 steps and fails. The condition is evaluated once more at the end and therefore
    /// must have no side effects.
    /// </summary>
    static void StepUntil(World world, Func<bool> condition)
    {
        for (var frame = 0; frame < 60 * 60 && !condition(); frame++)
            world.Step();
        Assert.True(condition());
    }

    /// <summary>
    /// Treats him as two boxes, body and sprout, and samples the pictures of each control against
    /// both. The body may cover a little of a picture, the sprout nothing.
    /// </summary>
    static void AssertHidesNothing(World world, ZVRobotController guide)
    {
        var (camera, popup) = (world.FindTagged("UICamera")!.Require<Camera>(), Services.View.TopPopup?.Object);
        var place = guide.ZVRobot.Position.AsVector2();
        // His head and his belly, and the sprout on his cap.
        var (body, half) = (place + new Vector2(0, 12), new Vector2(30, 36));
        var (sprout, sproutHalf) = (place + new Vector2(1, 66), new Vector2(13, 7));
        // The origin of the guide's space is the middle of the window, so half the height in units
        // is its upper edge.
        var top = world.Display.Size.Y / Display.PointsPerUnit / 2;
        Assert.True(sprout.Y + sproutHalf.Y <= top, $"The window cuts off his sprout at {sprout}.");
        // Headers are no controls but have to stay readable too.
        var controls = world.FindAll<IControl>().Cast<Component>().Concat(world.FindAll<HeaderText>());
        foreach (var control in controls.Select(static each => each.Object))
        {
            // While a popup is open, only what lies inside it counts.
            if (popup is not null && !control.IsSelfOrDescendantOf(popup))
                continue;
            foreach (var picture in control.GetAllInChildren<Image>())
            {
                var (rect, hidden, touched) = (picture.Object.Rect!, 0, 0);
                // Pictures that are less than half opaque and backdrops may be covered, since he
                // would otherwise find no room.
                if (picture.EffectiveColor.A < 0.5f || picture.Object.Get<Backdrop>() is not null)
                    continue;
                // Most of a grid of points on the picture must stay in sight.
                for (var point = 0; point < 100; point++)
                {
                    // Spreads the points over a grid of ten by ten, each in the middle of its
                    // cell. Point 37 becomes (7.5, 3.5) / 10 = (0.75, 0.35) of the picture's size.
                    var part = new Vector2(point % 10 + 0.5f, point / 10 + 0.5f) / 10;
                    var local = rect.Rect.Min + rect.Size * part;
                    var screen = camera.WorldToScreen(picture.Object.PointToWorld(new Vector3(local, 0))).AsVector2();
                    var at = ToUnits(world, screen);
                    hidden += IsWithin(at - body, half) ? 1 : 0;
                    // Nearly all buttons are round.
                    touched += IsWithin(at - sprout, sproutHalf) && (part - new Vector2(0.5f)).Length() < 0.5f ? 1 : 0;
                }
                // With 100 points the count is a percentage: 11 passes and 12 fails.
                Assert.True(hidden < 12, $"He hides {hidden}% of {picture.Object} on {control}.");
                // Points outside the ellipse that fits the picture aren't counted. Point 0 lies at
                // (0.05, 0.05), about 0.64 from the middle, so a sprout over that empty corner of
                // a round button is allowed.
                Assert.True(touched == 0, $"His sprout touches {picture.Object} on {control}.");
            }
        }
    }

    /// <summary>Converts a screen point to the guide's space.</summary>
    static Vector2 ToUnits(World world, Vector2 point) => (point - world.Display.Size / 2) / Display.PointsPerUnit;

    /// <summary>
    /// Takes half the size of a box and the distance from its centre. A point exactly on the edge
    /// counts as outside.
    /// </summary>
    static bool IsWithin(Vector2 distance, Vector2 half) =>
        MathF.Abs(distance.X) < half.X && MathF.Abs(distance.Y) < half.Y;

    /// <summary>
    /// The caller owns the returned driver and has to dispose it before it opens the next size.
    /// Every driver gets the window size through a callback that resizes the display.
    /// </summary>
    static IDisposable Open(string screen, Vector2 size)
    {
        switch (screen)
        {
            case "section":
            case "level":
            case "play":
            case "hidden":
                // A level is named by a path or by a number. Only "play" uses Easy; the other
                // three use Hard.
                var level = new GameScreen(
                    screen == "hidden" ? "TutorialPack/EasterEgg1.json" : 2,
                    screen == "play" ? Difficulty.Easy : Difficulty.Hard,
                    s => s.World.Display.Resize((int)size.X, (int)size.Y)
                );
                if (screen == "section")
                {
                    // Solving the section leaves him on screen. Without the wait below, a test
                    // would take that appearance for his next hint.
                    level.SolveSection();
                    // He has yet to leave the celebration.
                    level.Game.Until(() => !ZVRobotController.InScene().ZVRobot.Active);
                }
                else if (screen == "play")
                    level.PlaceSolution();
                else
                    level.SolveLevel();
                return level;
            case "designer":
            case "sandbox":
                var designer = new DesignerPlayer(
                    screen == "designer" ? "RacingTutorialPack/Level5" : "1",
                    Difficulty.Easy,
                    prepare: s => s.World.Display.Resize((int)size.X, (int)size.Y)
                );
                return designer;
            case "race result":
            case "replay":
                var race = new RaceScreen(
                    track: RaceScreen.Short(),
                    prepare: s => s.World.Display.Resize((int)size.X, (int)size.Y)
                );
                race.DriveUntil<RacingCompleteOverlay>();
                // The replay is reached from the result overlay, so the race has to be driven to
                // its end for both names.
                if (screen == "replay")
                    race.Player.Press("ReplayButton");
                return race;
            default:
                // Any name without a case of its own is taken for a menu screen.
                var player = new MenuPlayer(
                    TWScene.MainApp,
                    prepare: s => s.World.Display.Resize((int)size.X, (int)size.Y)
                );
                OpenMenu(player, screen);
                return player;
        }
    }

    /// <summary>
    /// Sets up the progress first, then moves to the scene, and opens popups last. A name without a
    /// branch, such as "profiles", ends in the game menu with two players.
    /// </summary>
    static void OpenMenu(MenuPlayer player, string screen)
    {
        var progress = MenuPlayer.Progress;
        // Must return before the players are added below, as this screen is for a game that has
        // none yet.
        if (screen == "first player")
        {
            Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
            player.UntilShown<ProfileSelectView>();
            return;
        }
        MenuPlayer.AddPlayer(0, "avatar-owl");
        MenuPlayer.AddPlayer(1, "avatar-cat");
        MenuPlayerCarousels.Complete("TutorialPack", 3);
        MenuPlayerCarousels.CompleteTracks(3);
        var scene = TWScene.GameMenu;
        if (screen == "hub")
            progress.LoadCarvollSelect = true;
        else if (screen == "shop" || screen.EndsWith("packs", StringComparison.Ordinal))
        {
            // The shop is reached through the pack selection as well, in coding mode.
            progress.LoadPackSelect = true;
            GameService.Data.CurrentGameMode =
                screen == "racing packs" ? GameData.GameModes.Racing : GameData.GameModes.Coding;
        }
        else if (screen.EndsWith("levels", StringComparison.Ordinal) || screen == "difficulty")
        {
            // "difficulty" and "levels" share the tutorial pack's level selection; the popup comes
            // on top of it later.
            progress.SelectedPack = screen == "racing levels" ? ZVRacingData.TUTORIAL_PACK : "TutorialPack";
            scene = TWScene.LevelSelect;
        }
        else if (screen == "my tracks")
            scene = TWScene.SandboxMenu;
        else if (screen == "show room")
        {
            // Select returns null when the choice is accepted. The show room needs a chosen race,
            // so a refusal should fail here and not in a later wait.
            Assert.Null(new RaceChoice($"{ZVRacingData.TUTORIAL_PACK}/Level6").Select());
            scene = TWScene.VehicleSelector;
        }
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilSettled();
        // Looks the button up by its text from the CMS, so the wording can change without breaking
        // this.
        if (screen == "shop")
            player.StepTo(Services.CMS.GetText(Strings.buy_button));
        if (screen == "difficulty")
        {
            // The new difficulty is set before the popup that asks about it is requested.
            progress.DifficultyToChangeTo = Difficulty.Medium;
            Services.View.RequestOverlay<DifficultyChangePopup>();
        }
    }
}
