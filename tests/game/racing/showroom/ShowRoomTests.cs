using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Tests.MenuPlayer;

namespace Zorvane.Tests;

/// <summary>Plays the show room with a finger.</summary>
public sealed class ShowRoomTests
{
    const string Car = "RacingRennicCar";
    const string Marrow = "RacingSorvelMarrow";
    const string Tub = "RacingTavishTub";

    static ZVRacingData Racing => Progress.Racing;

    static SceneObject Screen => Services.View.CurrentScreen!.Object;

    static SelectorCarousel Carousel => Screen.Require<SelectorCarousel>("Carousel");

    static string OnShow => Carousel.GetActiveCarouselData().Template;

    static bool HasLeft => Services.Scene.PreviousScene != TWScene.VehicleSelector;

    /// <summary>The names of the boxes that hold a picture.</summary>
    static string Pictures =>
        string.Join(
            " ",
            Screen
                .GetAllInChildren<SelectionBox>()
                .Where(static box => box.Object.Require("Look/ScreenShot").Active)
                .Select(static box => box.Object.Name.Replace("SelectionBox", "", StringComparison.Ordinal))
        );

    /// <summary>Opens a track of the tutorial pack, which allows everything unless it is changed.</summary>
    static MenuPlayer Open(int level = 6, Action<SerializedRacingGrid>? change = null, Action? prepare = null)
    {
        var player = new MenuPlayer(
            TWScene.VehicleSelector,
            prepare: _ =>
            {
                GameService.FileManager.LoadSaveData();
                prepare?.Invoke();
                Assert.Null(new RaceChoice($"{ZVRacingData.TUTORIAL_PACK}/Level{level}").Select());
                var track = SerializedRacingGrid.Parse(Racing.CurrentTrack)!;
                (track.UsableVehicles, track.UseableDrivers, track.UseablePowerups) = (null, [], []);
                track.CanUsePowerups = true;
                change?.Invoke(track);
                Racing.CurrentTrack = track.ToJson();
            }
        );
        UntilCentred(player);
        return player;
    }

    static void UntilCentred(MenuPlayer player) =>
        player.Until(() => HasLeft || player.Button("ContinueButton") is null or { _enabled: true });

    /// <summary>Presses buttons, and waits after each for the next model or for the last choice to land.</summary>
    static void Press(MenuPlayer player, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            player.Tap(button);
            UntilCentred(player);
        }
    }

    [Fact]
    public void Each_choice_is_stored_and_pictured_and_the_race_starts_after_the_last_line()
    {
        using var player = Open(prepare: static () => MenuPlayerCarousels.CompleteTracks(levels: 6));
        Press(player, "LeftArrow", "ContinueButton");
        Assert.Equal(
            (Tub, "racing_vehicle_tavishtub"),
            (Racing.GetCurrentSelectedCar(), Racing.GetCurrentSelectedCarAssetBundle())
        );
        player.Until(() => player.Said.Contains("SelectCharacterIntro"));
        Press(player, "RightArrow", "ContinueButton");
        Assert.Equal(("RacingSorvel", "Car Driver"), (Racing.GetCurrentDriver(), Pictures));
        player.Until(() => player.Said.Contains("SelectPowerupIntro"));
        Press(player, "RightArrow");
        var powerup = OnShow;
        Assert.NotEqual("RennicFurBall", powerup);
        Press(player, "ContinueButton");
        Assert.Equal((powerup + "Data", "Car Driver Powerup"), (Racing.GetCurrentSelectedPowerup(), Pictures));
        Assert.NotNull(Carousel.Object.GetInChildren<BaseRacingGameVehicle>()?.Object.GetInChildren<DriverPuppet>());
        player.Game.Seconds(0.8);
        Assert.False(HasLeft);
        Assert.Equal("VehicleSelectionStarted VehicleSelected DriverSelected PowerupSelected", player.TakeEvents());
        Assert.Equal(
            "SelectVehicleIntro SelectVehicleSelected SelectCharacterIntro SelectCharacterSelected SelectPowerupIntro ShowRoomReady",
            string.Join(" ", player.Said)
        );
        player.Until(static () => HasLeft);
        Assert.Equal(TWScene.RacingScene, Services.Scene.PreviousScene);
    }

    [Fact]
    public void Every_entry_has_a_model_and_each_vehicle_has_its_own_bars_and_badge()
    {
        using var player = Open();
        List<string> bars = [];
        for (var step = 0; step < 3; step++)
        {
            var first = Carousel.CurrentIndex;
            for (var entry = Carousel.ItemCount; entry > 0; entry--)
            {
                Assert.NotNull(Carousel.Object.GetInChildren<LodMeshRenderer>());
                Assert.Equal(step == 0, Carousel.Object.Require("Canvas/BadgeSprite").Active);
                player.Game.Seconds(0.6);
                var shown = Screen.GetAllInChildren<StatBox>().Where(static box => box.Object.LocalScale.X > 0.9f);
                bars.Add(
                    string.Concat(shown.Select(box => MathF.Round(box.Object.Require<Image>("StatBar").FillAmount * 6)))
                );
                Press(player, "RightArrow");
            }
            Assert.Equal(first, Carousel.CurrentIndex);
            Press(player, "ContinueButton");
        }
        Assert.Equal(["6564", "3656", "4562"], bars.Where(static levels => levels != ""));
    }

    [Theory]
    [InlineData(Tub, Tub, 1, false)]
    [InlineData(Tub + " " + Marrow, Marrow, 2, true)]
    [InlineData("Unknown " + Tub, Tub, 1, false)]
    [InlineData("Unknown", Car, 3, true)]
    public void The_track_limits_the_offer(string allowed, string first, int count, bool hasArrows)
    {
        using var player = Open(change: track => track.UsableVehicles = [.. allowed.Split(' ')]);
        Assert.Equal((first, count, hasArrows), (OnShow, Carousel.ItemCount, player.Button("LeftArrow") is not null));
        // As high as a driver's face.
        player.Game.Tap(0, 50);
        Assert.Equal(count > 1, player.TakeEvents().Contains("VehicleSelected", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(0.5f, 0.1f, Car)]
    [InlineData(0.5f, 0.2f, Marrow)]
    [InlineData(0.5f, -0.2f, Tub)]
    [InlineData(0.5f, 0.45f, Marrow)]
    [InlineData(0.75f, 0.3f, Car)]
    public void A_drag_moves_on_by_one_entry_or_springs_back(float height, float distance, string expected)
    {
        using var player = Open();
        var (input, size) = (player.World.Input, player.World.Display.Size);
        var container = Carousel.Object.Require("Container");
        input.Press(0, size * new Vector2(0.5f, height));
        for (var frame = 0; frame <= 20; frame++)
        {
            input.Move(0, size * new Vector2(0.5f + distance * frame / 20, height));
            player.Game.Frames(1);
        }
        Assert.Equal(height < 0.7f ? MathF.Sign(distance) : 0, MathF.Sign(container.LocalPosition.X));
        input.Release(0, input.Pointer(0).Position);
        player.Game.Seconds(1.2);
        Assert.Equal((expected, 0, ""), (OnShow, container.LocalPosition.X, Pictures));
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2400, 1080)]
    public void From_the_edge_a_slow_tap_moves_on_by_one_entry_and_a_swipe_chooses_nothing(int width, int height)
    {
        using var player = Open();
        player.World.Display.Resize(width, height);
        (float From, float To, float Y, string Expected)[] touches =
        [
            (0.95f, 0.95f, 0.5f, Marrow),
            (0.05f, 0.05f, 0.5f, Car),
            (0.05f, 0.05f, 0.75f, Car),
            (0.95f, 0.5f, 0.5f, Car),
        ];
        foreach (var (from, to, y, expected) in touches)
        {
            var (input, size) = (player.World.Input, player.World.Display.Size);
            var end = size * new Vector2(to, y) + new Vector2(0, 10);
            input.Press(0, size * new Vector2(from, y));
            player.Game.Seconds(0.4);
            input.Move(0, end);
            player.Game.Frames(1);
            input.Release(0, end);
            player.Game.Seconds(1.2);
            Assert.Equal((expected, ""), (OnShow, Pictures));
        }
    }

    [Fact]
    public void A_model_that_is_dragged_aside_and_back_is_not_chosen()
    {
        using var player = Open();
        var (input, size) = (player.World.Input, player.World.Display.Size);
        input.Press(0, size / 2);
        foreach (var x in (float[])[0.5f, 0.6f, 0.65f, 0.6f, 0.5f])
        {
            input.Move(0, size * new Vector2(x, 0.5f));
            player.Game.Frames(3);
        }
        input.Release(0, size / 2);
        player.Game.Seconds(1.2);
        Assert.Equal((Car, ""), (OnShow, Pictures));
    }

    [Fact]
    public void A_tap_at_the_edge_leaves_a_model_that_another_finger_holds()
    {
        using var player = Open();
        var (input, size) = (player.World.Input, player.World.Display.Size);
        var edge = size * new Vector2(0.95f, 0.5f);
        input.Press(1, edge);
        player.Game.Frames(3);
        input.Press(2, size / 2);
        player.Game.Frames(6);
        input.Release(1, edge);
        player.Game.Seconds(1.2);
        Assert.Equal(Car, OnShow);
    }

    [Fact]
    public void Back_and_the_boxes_reopen_earlier_steps_with_their_choices()
    {
        using var player = Open();
        Press(player, "RightArrow", "ContinueButton", "LeftArrow", "ContinueButton", "PowerupSelectionBox");
        Assert.Equal("RennicFurBall", OnShow);
        Press(player, "BackButton");
        Assert.Equal(("RacingTavish", "Car"), (OnShow, Pictures));
        Press(player, "ContinueButton", "CarSelectionBox");
        Assert.Equal((Marrow, "Driver"), (OnShow, Pictures));
        player.TakeEvents();
        player.Key(Key.Escape);
        Assert.Equal(
            (TWScene.TrackDesigner, "RacingLevelVehicleSelectBackButton"),
            (Services.Scene.PreviousScene, player.TakeEvents())
        );
    }

    [Theory]
    [InlineData(1, true, "SelectTutorial", "ShowRoomReady")]
    [InlineData(2, false, "SelectVehicleIntro", null)]
    [InlineData(3, true, "PowerupTutorial", null)]
    public void The_tutorial_has_lines_of_its_own(int level, bool hasPowerups, string line, string? lastLine)
    {
        using var player = Open(level, track => track.CanUsePowerups = hasPowerups);
        Assert.Equal(hasPowerups, player.Button("PowerupSelectionBox") is not null);
        for (var steps = hasPowerups ? 3 : 2; steps > 0; steps--)
        {
            player.Until(static () => !VoiceOver.IsBusy);
            Press(player, "ContinueButton");
        }
        Assert.Equal(lastLine is null, HasLeft);
        player.Until(static () => HasLeft);
        Assert.Contains(line, player.Said);
        Assert.Equal(hasPowerups, player.Said.Contains("SelectCharacterSelected"));
        Assert.Equal(lastLine is not null, player.Said.Contains("ShowRoomReady"));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("no lines")]
    [InlineData("stopped")]
    [InlineData("replaced")]
    public void The_race_starts_whatever_becomes_of_the_last_line(string fate)
    {
        using var player = Open(level: 1, static track => track.CanUsePowerups = false);
        var lines = Screen.Require<VehicleSelectVOPlayer>().VOData.ReadyToPlayVO;
        if (fate is "missing" or "no lines")
            lines.Clear();
        if (fate == "missing")
            lines.Add("NoSuchClip");
        Press(player, "ContinueButton", "ContinueButton");
        if (fate == "stopped")
            VoiceOver.StopAll();
        if (fate == "replaced")
            VoiceOver.Say("PowerupTutorial_1");
        for (var frame = 0; frame < 60 && !HasLeft; frame++)
            player.Game.Frames(1);
        Assert.Equal(TWScene.RacingScene, Services.Scene.PreviousScene);
    }

    [Theory]
    [InlineData(Car, true)]
    [InlineData(Car + " " + Tub, false)]
    public void A_refused_choice_leaves_a_way_on(string allowed, bool canContinue)
    {
        using var player = Open(change: track => track.UsableVehicles = [.. allowed.Split(' ')]);
        Monetisation.Refuses = true;
        player.Press("ContinueButton");
        Assert.Equal("RacingVehicleSelection:Vehicle", Monetisation.Asked[^1]);
        Assert.Equal((Car, canContinue), (OnShow, player.Button("ContinueButton")!._enabled));
        Monetisation.Refuses = false;
        Press(player, canContinue ? ["ContinueButton"] : ["RightArrow", "ContinueButton"]);
        Assert.Equal("Car", Pictures);
    }

    [Fact]
    public void The_guide_shows_the_arrows_and_after_a_move_the_continue_button()
    {
        using var player = Open();
        var guide = ZVRobotController.InScene().ZVRobot;
        player.Game.Seconds(3.5);
        Assert.False(guide.Active);
        player.Until(() => player.Said.Contains("CarouselHelpVO"));
        Assert.True(guide.Active);
        Press(player, "RightArrow");
        player.Until(() => !guide.Active);
        player.Game.Seconds(6.5);
        Assert.False(guide.Active);
        player.Game.Seconds(1);
        Assert.Equal((true, "SelectHelpVO"), (guide.Active, player.Said[^1]));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ damaged")]
    public void Without_a_track_it_leads_to_the_packs(string track)
    {
        using var player = new MenuPlayer(TWScene.VehicleSelector, prepare: _ => Racing.CurrentTrack = track);
        player.UntilShown<RacingPackSelectView>();
    }

    [Fact]
    public void A_replay_counts_as_a_level_that_started_here()
    {
        using var player = Open(prepare: static () => Racing.ReplayingLevel = true);
        Assert.Equal("RacingLevelStarted VehicleSelectionStarted", player.TakeEvents());
        Assert.Equal((2, false), (Racing.SectionLevelStartedIn, Racing.ReplayingLevel));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Wild_tapping_never_skips_a_step_or_leaves_the_screen_stuck(int seed)
    {
        using var player = Open();
        var random = new Random(seed);
        string[] buttons = ["ContinueButton", "LeftArrow", "RightArrow", "CarSelectionBox", "DriverSelectionBox"];
        for (var tap = 0; tap < 150 && !HasLeft; tap++)
        {
            if (buttons.ElementAtOrDefault(random.Next(7)) is { } name && player.Button(name) is not null)
                player.Tap(name);
            else
                player.Game.Tap(0, 0);
            player.Game.Frames(random.Next(8));
        }
        UntilCentred(player);
        for (var step = 0; step < 3 && !HasLeft; step++)
            Press(player, "ContinueButton");
        Assert.Equal((TWScene.RacingScene, "Car Driver Powerup"), (Services.Scene.PreviousScene, Pictures));
        Assert.Single(player.TakeEvents().Split(' '), "PowerupSelected");
    }

    [Fact]
    public void Each_power_up_is_shown_on_a_toy_car_that_comes_back_to_its_place()
    {
        using var game = new GameWorld();
        game.World.RenderBackend = new NullScreen();
        foreach (var name in PowerupTemplates.Names)
        {
            var exhibit = game.World.Templates.Find($"racing_powerups_{name.ToLowerInvariant()}", name + "Exhibit")!;
            var demo = exhibit.Copy(game.World.Add(new SceneObject("Stage"))).Require("Demo");
            var (car, moved) = (demo.Require("Car"), false);
            var rest = (car.LocalPosition, car.LocalScale);
            bool IsAtRest() => (car.LocalPosition, car.LocalScale) == rest && demo.Find("Prop") is null;
            for (var frame = 0; frame < 60 * 12 && !(moved && IsAtRest()); frame++)
            {
                game.Frames(1);
                moved |= !IsAtRest();
            }
            Assert.True(moved && IsAtRest(), name);
            demo.Destroy(immediately: true);
        }
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        using var player = Open();
        player.Game.Seconds(0.7);
        Assert.Equal(0, Allocations.Measure(() => player.Game.Frames(10)));
    }
}
