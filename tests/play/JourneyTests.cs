namespace Zorvane.Play.Tests;

/// <summary>A new player's first session and the next ones, with the mouse in the real window.</summary>
public sealed class JourneyTests : IDisposable
{
    const int Coding = 1;
    const int Racing = 2;

    static readonly (int X, int Y) _newHouse = (0, -40);
    static readonly (int X, int Y) _ownHouse = (-100, -125);
    static readonly (int X, int Y) _ageThree = (-244, -90);
    static readonly (int X, int Y) _centredItem = (0, 110);
    static readonly (int X, int Y) _nextItem = (250, 110);
    static readonly (int X, int Y) _back = (-307, 160);

    static readonly (int X, int Y) _tile = (243, -155);
    static readonly (int X, int Y) _play = (302, -154);
    static readonly (int X, int Y) _pause = (307, 160);
    static readonly (int X, int Y) _resume = (0, 70);
    static readonly (int X, int Y) _sameSection = (-58, -40);
    static readonly (int X, int Y) _nextSection = (40, -36);
    static readonly (int X, int Y) _nextLevel = (0, -78);

    static readonly (int X, int Y) _road = (3, -152);
    static readonly (int X, int Y) _firstGap = (-107, 15);
    static readonly (int X, int Y) _secondGap = (69, 15);
    static readonly (int X, int Y) _choose = (299, -142);
    static readonly (int X, int Y) _left = (-200, 0);
    static readonly (int X, int Y) _right = (200, 0);
    static readonly (int X, int Y) _home = (96, -86);

    static readonly (int X, int Y) _shop = (307, 100);
    static readonly (int X, int Y) _takeALook = (92, -121);

    readonly WindowPlayer _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_child_plays_both_modes_and_keeps_the_results()
    {
        Start();
        _player.UntilScreen("DifficultySelect", () => _player.Click(_newHouse));
        OpenPack(Coding, leaveProfiles: _ageThree);
        Assert.Equal(0, PlayCentredLevel());
        PlayCodingLevel();
        // Like a power cut, right after the result.
        _player.Kill();
        Assert.Equal(3, Stars("DifficultySaveData", 0));

        Start();
        OpenPack(Racing);
        Assert.Equal(0, PlayCentredTrack());
        PlayRace();
        _player.UntilScreen("ProfileSelect", _player.PressBackKey);
        VisitShop();
        Assert.Equal(0, _player.Close());

        Start();
        OpenPack(Coding);
        Assert.Equal(1, PlayCentredLevel());
        _player.UntilScreen("ProfileSelect", _player.PressBackKey);
        OpenPack(Racing);
        Assert.Equal(1, PlayCentredTrack());
        Assert.Equal(0, _player.Close());
        Assert.Equal(3, Stars("DifficultySaveData", 0));
        Assert.InRange(Stars("RacingDifficultySaveData"), 1, 100);
        Assert.Empty(_player.Errors);
    }

    /// <summary>Starts the game and taps through the title.</summary>
    void Start()
    {
        _player.Start();
        _player.UntilScreen("ProfileSelect", () => _player.Click(_centredItem));
    }

    /// <summary>Goes through the hub to a mode's first pack.</summary>
    void OpenPack(int mode, (int X, int Y)? leaveProfiles = null)
    {
        // Racing is the hub's first mode, and coding its last. If the hub was too slow for the step to coding, racing
        // opens and must be left.
        while (ChooseMode(mode, leaveProfiles ?? _ownHouse) != mode)
        {
            _player.UntilScreen("ProfileSelect", _player.PressBackKey);
            leaveProfiles = _ownHouse;
        }
        _player.Until("PackSelected", () => _player.Click(_centredItem));
    }

    int? ChooseMode(int mode, (int X, int Y) leaveProfiles)
    {
        var choose = _player.Tap(_centredItem);
        if (mode == Coding)
            choose = $"{_player.Tap(_nextItem)} sleep 0.7 {choose}";
        choose = $"{_player.Tap(leaveProfiles)} sleep 2 {choose}";
        // Once the mode has been chosen, these taps would hit the list of packs and its shop button.
        return (int?)_player.Until("GameModeSelected", () => _player.Do(choose), pause: 5)?["GameMode"];
    }

    int? PlayCentredLevel() => (int?)_player.Until("LevelStarted", () => _player.Click(_centredItem))?["LevelName"];

    int? PlayCentredTrack() =>
        (int?)_player.Until("RacingLevelStarted", () => _player.Click(_centredItem))?["LevelName"];

    /// <summary>Solves the first level, after a few mistakes and changes of mind.</summary>
    void PlayCodingLevel()
    {
        var (first, second) = (Fill(1), Fill(2));
        _player.Until("FailedInLevelMissingInstruction", () => _player.Click(_play));
        _player.Until(
            "RewindPressed",
            () => _player.Do($"sleep 2 {first} {_player.Tap(_play)} sleep 0.5 {_player.Tap(_back)}")
        );
        _player.Until("PausePopupOpened", () => _player.Click(_pause));
        // A tap beside the section's panel would continue, so the run gets ample time before it is started again.
        var (run, taps) = ($"sleep 1 {_player.Tap(_resume)} sleep 1 {first} {_player.Tap(_play)}", 0);
        _player.Until("ReplayPressed", () => _player.Do(taps++ % 150 == 0 ? run : _player.Tap(_sameSection)));
        _player.Until(
            "LevelComplete",
            () => _player.Do($"{first} {second} {_player.Tap(_play)} {_player.Tap(_nextSection)}")
        );
        _player.UntilScreen("LevelSelect", () => _player.Click(_nextLevel));

        // The level has one kind of tile, and a slot that doesn't want it gives it back.
        string Fill(int slot) => _player.Drag(_tile, (-243 + 54 * slot, -97));
    }

    /// <summary>Completes the first track, chooses a vehicle and a driver, and races.</summary>
    void PlayRace()
    {
        var complete = $"{_player.Drag(_road, _firstGap)} {_player.Drag(_road, _secondGap)} {_player.Tap(_play)}";
        _player.Until("VehicleSelectionStarted", () => _player.Do(complete));
        _player.Until("DrivingStarted", () => _player.Click(_choose));
        _player.Until(
            "RacingLevelCompleted",
            () => _player.Do($"{_player.Tap(_left)} sleep 0.3 {_player.Tap(_right)}")
        );
        _player.UntilScreen("LevelSelect", () => _player.Click(_home));
    }

    /// <summary>Goes from the profiles to the title, and through the parents gate into the shop.</summary>
    void VisitShop()
    {
        // On the title another button has the back button's place, so the first tap gets time to work.
        _player.UntilScreen("MainApp", () => _player.Do($"{_player.Tap(_back)} sleep 3"));
        _player.Until("IAPPopupShown", () => _player.Click(_shop));
        _player.UntilScreen("Shop", () => _player.Do($"{_player.Tap(_takeALook)} sleep 1 key 1 9 9 0 Return sleep 1"));
    }

    /// <summary>Returns the stars of the first pack's first level, read from the profile file.</summary>
    int Stars(string mode, int? difficulty = null)
    {
        var progress = _player.ReadData("user/userprofile0/userprofile0.json")[mode]!;
        if (difficulty is { } index)
            progress = progress[index]!;
        return (int)progress["PackSaveData"]![0]!["Levels"]![0]!["StarsCollected"]!;
    }
}
