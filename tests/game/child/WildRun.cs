using System.Text.Json.Nodes;
using Zorvane.Racing;

namespace Zorvane.Tests.Child;

/// <summary>
/// A small child alone with the game, in a data folder of its own. A run depends on nothing but its seed, from which its
/// settings follow. What must not happen is collected in <see cref="Faults"/>.
/// </summary>
sealed class WildRun : IDisposable
{
    /// <summary>Game seconds in which a patient player must reach the title from anywhere.</summary>
    const int SecondsToTitle = 120;

    const int MaxFaults = 5;

    /// <summary>The first visits are short, so that they already see much of the game.</summary>
    public const int ShortVisits = 3;

    /// <summary>Where two of three visits begin, so that the deepest scenes get their share.</summary>
    static readonly string[] _shortcuts =
    [
        TWScene.GameScene,
        TWScene.RacingScene,
        TWScene.Shop,
        TWScene.SandboxMenu,
        TWScene.TrackDesigner,
        TWScene.VehicleSelector,
    ];

    static readonly string[] _locales = ["en_GB", "de_DE", "ko_KR", "ru_RU", "zh_Hans_CN", "tr_TR", "pt_BR"];

    readonly int _seed;
    readonly int _store;
    readonly bool _isUnlocked;
    readonly bool _isOnline;

    /// <summary>True for a device whose disk is full during some of the visits.</summary>
    readonly bool _isDiskScarce;

    /// <summary>True for a weak device, on which the game uses small textures and 30 frames a second.</summary>
    readonly bool _isWeak;
    readonly Random _random;
    readonly string _folder = Directory.CreateTempSubdirectory("zorvane-child-").FullName;

    /// <summary>The slots of My Tracks that the child has had open in the designer since the last look.</summary>
    readonly HashSet<string> _editedTracks = [];

    readonly Dictionary<string, int> _events = [];
    World _world = null!;
    SmallChild _child = null!;
    SavedResults _results = new();
    int _kills;
    int _luckyYears;
    double _secondsBefore;

    public WildRun(int seed)
    {
        _seed = seed;
        (_store, _isUnlocked, _isWeak, _isOnline) = (1 - seed % 2, seed / 2 % 2 == 1, seed / 4 % 2 == 0, seed % 9 < 7);
        _isDiskScarce = seed % 5 == 2;
        _random = new Random(seed);
    }

    public List<string> Faults { get; } = [];

    public HashSet<string> Scenes { get; } = [];

    /// <summary>How far the child has come.</summary>
    public string Progress =>
        $"{CountOf("LevelComplete")} levels and {CountOf("RacingLevelCompleted")} races completed, "
        + $"{CountOf(ZorvaneTrackingEvents.EVENT_PARENTS_GATE_FAILED)} wrong and {_luckyYears} lucky years";

    /// <summary>Game seconds since the start of the run, over all starts of the game.</summary>
    public double Seconds => _secondsBefore + (_world?.Time.RealNow ?? 0);

    public string Settings =>
        $"seed {_seed} (Store={_store}, {(_isUnlocked ? "everything unlocked" : "a new player")})";

    int CountOf(string gameEvent) => _events.GetValueOrDefault(gameEvent);

    TestDisk Disk => (TestDisk)_world.Files;

    string Data => Path.Combine(_folder, $"{_kills}");

    /// <summary>Lets the child visit the game again and again. More visits don't change the first ones.</summary>
    public void Play(int visits)
    {
        StartGame();
        if (_isUnlocked)
            UnlockEverything();
        var shortcut = 2 * _seed;
        for (var visit = 0; visit < visits && Faults.Count < MaxFaults; visit++)
        {
            if (visit % 3 > 0)
                TakeShortcut(_shortcuts[shortcut++ % _shortcuts.Length]);
            Disk.IsFull = _isDiskScarce && visit % 2 == 0;
            var end = Seconds + (visit < ShortVisits ? 25 : _random.Next(30, 240));
            while (Seconds < end && Faults.Count < MaxFaults)
            {
                _child.Act();
                Look();
            }
            EndVisit();
        }
    }

    void StartGame()
    {
        // The date follows the game's clock, so that a run is the same on any day.
        var device = new Device
        {
            Locale = _locales[_seed % _locales.Length],
            Store = _store,
            Touch = _seed % 3 == 0,
            GraphicsMegabytes = _isWeak ? 256 : 2048,
            KilobytesASecond = _isOnline ? 4000 : 0,
            IsOnline = _isOnline,
            Now = () => new DateTimeOffset(2026, 6, 1, 12, 0, 0, TimeSpan.Zero).AddSeconds(Seconds),
        };
        _world = new World
        {
            Random = new Random(_random.Next()),
            Device = device,
            ChecksCopies = true,
            Files = new TestDisk(TestPaths.Baked, Data),
        };
        _world.Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error && !(Disk.IsFull && text.Contains(TestDisk.Refusal, StringComparison.Ordinal)))
                Report(text);
        };
        _world.Scenes.SceneLoaded.Add(scene => Scenes.Add(scene.Name));
        _world.BrowserRequested.Add(page => Report($"The browser was asked for {page}, which lies behind a gate."));
        _child = new SmallChild(_world, _random, Frames);
        Game.Begin(_world);
        WaitFor("the title after the start", IsAtTitle, () => { });
    }

    void Report(string fault)
    {
        if (Faults.Count < MaxFaults)
            Faults.Add($"{fault}\n    {Settings}, {Seconds:0} s, {MenuPlayer.Showing}\n    {_child.LastActions}");
    }

    void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            _world.Step();
            if (_world.Time.Frame % 50 == 0)
                _world.Rendering.BuildDrawList();
            TakeBackLuckyYear();
        }
    }

    /// <summary>
    /// Erases the last digit of an adult's year. One in 75 numbers of four digits is such a year and passes the gates,
    /// as it must: a child who hammers on the number pad comes through about once in 1,800 openings. Every other way
    /// through is a fault.
    /// </summary>
    void TakeBackLuckyYear()
    {
        if (_world.Ui.Focused is not { } field || !int.TryParse(field.Value, out var year) || !YearPanel.IsAdult(year))
            return;
        field.Backspace();
        _luckyYears++;
    }

    void AddPlayer() => MenuPlayer.AddPlayer(0, "avatar-owl", (Difficulty)_random.Next(3));

    void UnlockEverything()
    {
        AddPlayer();
        var profile = Services.Save.GetActiveProfile();
        foreach (var pack in profile.DifficultySaveData!.SelectMany(static difficulty => difficulty.PackSaveData))
        {
            pack.EasterEggUnlocked = true;
            foreach (var level in pack.Levels)
                (level.Unlocked, level.Completed, level.StarsCollected) = (true, true, 1);
        }
        foreach (var level in profile.RacingDifficultySaveData!.PackSaveData!.SelectMany(static pack => pack.Levels!))
        {
            (level.Unlocked, level.Completed) = (true, true);
            level.ObejctivesCollected = ZVRacingData.ObjectivesPerLevel;
        }
        GameService.Data.Save();
    }

    void TakeShortcut(string scene)
    {
        // On GooglePlay the way to the shop leads through a gate.
        if (scene == TWScene.Shop && _store == (int)TW_BuildPlatforms.GooglePlay)
            return;
        if (string.IsNullOrEmpty(Services.Save.GetActiveProfile().ProfileImage))
            AddPlayer();
        GameService.FileManager.LoadSaveData();
        if (scene == TWScene.GameScene)
            SelectLevel();
        else if (scene == TWScene.TrackDesigner)
            Assert.Null(new DesignerChoice(_random.Next(2) == 0 ? "1" : AnyTrack()).Select());
        else
            Assert.Null(AnyRace().Select());
        GameService.DownloadManager.StartDownloadingPacks();
        Services.Scene.MoveToScene(
            scene,
            immediateLoad: false,
            manuallyHideLoadingOverlay: scene is TWScene.RacingScene or TWScene.GameScene
        );
    }

    /// <summary>Selects a coding level that the player can open.</summary>
    void SelectLevel()
    {
        var pack = AnyPack(isRacing: false);
        MenuPlayer.Progress.SelectLevel(pack.PackName, Any(pack.Pack.Concat(pack.EasterEggLevels)));
    }

    /// <summary>Returns a pack that has been downloaded. The menus don't open any other.</summary>
    PackData AnyPack(bool isRacing)
    {
        var files = GameService.FileManager;
        return Any(
            files
                .InstalledPacks.Select(id => files.GetPackDataManifest(id)!)
                .Where(pack =>
                    pack.IsRacingPack == isRacing
                    && pack.AssetBundles.TrueForAll(GameService.Resources.AssetBundleExists)
                )
        );
    }

    string AnyTrack()
    {
        var pack = AnyPack(isRacing: true);
        return $"{pack.PackName}/{Path.GetFileNameWithoutExtension(Any(pack.Pack))}";
    }

    RaceChoice AnyRace()
    {
        var files = GameService.FileManager;
        return new RaceChoice(AnyTrack())
        {
            Vehicle = Any(files.GetAllVehicleManifests()).VehicleName,
            Driver = Any(files.GetAllDriverManifests()).DriverName,
            Powerup = Any(files.GetAllPowerupManifests()).PowerupName,
        };
    }

    /// <summary>Returns any of the choices or, for a new player, the first: the menus don't open a locked level.</summary>
    T Any<T>(IEnumerable<T> choices) =>
        choices.ElementAt(
            _isUnlocked && Services.Save.GetActiveProfile().ProfileID == 0 ? _random.Next(choices.Count()) : 0
        );

    /// <summary>Looks at what may change at any moment.</summary>
    void Look()
    {
        if (Services.Scene.PreviousScene == TWScene.TrackDesigner && MenuPlayer.Progress.Racing.IsSandbox)
            _editedTracks.Add(MenuPlayer.Progress.SelectedLevel!);
        var stars = _results.Stars;
        RememberProgress();
        // A power cut right after a success must not cost it, if the disk could take it.
        if (_results.Stars > stars && _random.Next(4) == 0 && !Disk.IsFull)
            Kill();
    }

    /// <summary>Adds what the game knows of the active player to what must still be there after a restart.</summary>
    void RememberProgress()
    {
        if (Services.Save.GetActiveProfile() is not { IsFallback: false } profile)
            return;
        MenuPlayer.Progress.SaveData(profile);
        _results.Add(profile);
    }

    bool IsAtTitle() =>
        Services.View
            is { IsChangingScene: false, CurrentScreen: TitleView { IsSettingUp: false, IsHiding: false } } views
        && !views.GetCurrentOverlays().Values.Any(static overlay => overlay.BackKey != BackKeyRule.StaysOpen)
        && _world.Find<BackKeyCatcher>() is null
        && !Services.State.IsPaused();

    /// <summary>Leaves whatever is open, by the back key or by taps alone, and starts again.</summary>
    void GoToTitle()
    {
        _world.Input.ReleaseAll();
        var byKey = _random.Next(2) == 0;
        WaitFor(
            $"the title {(byKey ? "with the back key" : "by taps alone")}",
            IsAtTitle,
            () => _child.TryToLeave(byKey)
        );
        // The title must also hear the tap that starts the next game.
        WaitFor(
            "the players' screen",
            () => Services.View is { IsChangingScene: false, CurrentScreen: ProfileSelectView { IsSettingUp: false } },
            _child.TapBesideTheMiddle
        );
    }

    void WaitFor(string what, Func<bool> condition, Action attempt)
    {
        var end = Seconds + SecondsToTitle;
        while (!condition() && Seconds < end)
        {
            attempt();
            Frames(60);
        }
        if (!condition())
            Report($"There is no way to {what}.");
    }

    /// <summary>Closes the game on the spot and starts it again, or leads the child back to the title.</summary>
    void EndVisit()
    {
        FreeDisk();
        switch (_random.Next(5))
        {
            case 0:
                Kill();
                break;
            case 1:
                RememberProgress();
                _world.Quit();
                CloseAndStart();
                break;
            default:
                GoToTitle();
                RememberProgress();
                CheckFiles();
                break;
        }
    }

    /// <summary>
    /// Chooses the same player again while the disk is full, which reads the progress back, and then lets the disk take
    /// what it has refused. The game tries that again whenever it saves, such as when it is minimised.
    /// </summary>
    void FreeDisk()
    {
        if (!Disk.IsFull)
            return;
        RememberProgress();
        GameService.Data.SwitchProfile(Services.Save.GetActiveProfile().ProfileID);
        Disk.IsFull = false;
        _world.SetPaused(true);
        _world.SetPaused(false);
    }

    /// <summary>Ends the game between two frames, as a power cut does: nothing is written from then on.</summary>
    void Kill()
    {
        RememberProgress();
        var old = Data;
        _kills++;
        Directory.Move(old, Data);
        CloseAndStart();
    }

    void CloseAndStart()
    {
        CheckFiles();
        _secondsBefore += _world.Time.RealNow;
        _world.Dispose();
        StartGame();
    }

    void CheckFiles()
    {
        var saved = SavedResults.Read(Data);
        var losses = saved.LostSince(_results, _editedTracks).ToList();
        if (losses.Count > 0)
            Report($"{losses.Count} results got worse: {string.Join(", ", losses.Take(5))}");
        _results = saved;
        _editedTracks.Clear();
        if (
            Scenes.Contains(TWScene.ParentsArea)
            || (_store == (int)TW_BuildPlatforms.GooglePlay && Scenes.Contains(TWScene.Shop))
        )
            Report("A gate has been passed.");
        CountEvents(Path.Combine(Data, "events.jsonl"));
        if (CountOf(ZorvaneTrackingEvents.EVENT_PARENTS_GATE_SUCCESS) > 0)
            Report("A gate has been passed.");
    }

    /// <summary>Takes the game's event log.</summary>
    void CountEvents(string log)
    {
        foreach (var line in File.Exists(log) ? File.ReadLines(log) : [])
        {
            var name = (string)JsonNode.Parse(line)!["Event"]!;
            _events[name] = CountOf(name) + 1;
        }
        File.Delete(log);
    }

    public void Dispose()
    {
        _world?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
