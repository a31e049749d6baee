using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// Opens one of the game's levels on the real game screen, and plays it with a finger and the back key. Tiles are named
/// without the suffix "Instruction"; a loop's end carries its repeat count, as in "LoopEnd3".
/// </summary>
public sealed class GameScreen : IDisposable, IAnalytics
{
    /// <summary>Game seconds after which <see cref="Until"/> fails.</summary>
    const int TimeoutSeconds = 60;

    readonly List<(string Name, string Facts)> _events = [];

    /// <summary>Starts the game and waits until the level can be played.</summary>
    /// <param name="level">The number of a tutorial level, or a path such as "OrchardPack/Level1.json".</param>
    /// <param name="difficulty">The default, hard, gives no guidance.</param>
    /// <param name="prepare">Runs before the screen opens.</param>
    public GameScreen(object level, Difficulty difficulty = Difficulty.Hard, Action<GameScreen>? prepare = null)
        : this(new GameWorld(device: new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue }))
    {
        Services.Tracking.Analytics = this;
        World.Templates.Add(
            "resources",
            nameof(MonetisationManager),
            () => new SceneObject { new RecordingMonetisation() }
        );
        GameService.LoadMonetisation(() => { });
        Services.View.RequestOverlay<StateCompleteTransitionOverlay>();
        Game.Seconds(0.5);
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        var path = (level is int number ? $"TutorialPack/Level{number}.json" : (string)level).Split('/');
        Progress.SelectLevel(path[0], path[1]);
        prepare?.Invoke(this);
        Services.Scene.Reset();
        GameService.DownloadManager.StartDownloadingPacks();
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        UntilUncovered();
    }

    /// <summary>Plays in a game that the test takes to the game screen itself.</summary>
    public GameScreen(GameWorld game) => Game = game;

    public static ZVData Progress => GameService.Data.ZVData;
    public GameWorld Game { get; }
    public World World => Game.World;
    public GameEngine Engine => World.Find<GameEngine>()!;
    public InstructionBar Bar => World.Find<InstructionBar>()!;
    public InstructionSelectorBar Palette => World.Find<InstructionSelectorBar>()!;
    public SceneObject DraggedTile => Palette.DraggableInstruction.Object;
    public RecordingMonetisation Monetisation => (RecordingMonetisation)Services.monetisationManager!;

    /// <summary>The selected level, such as "OrchardPack/Level1.json".</summary>
    public static string Level => $"{Progress.SelectedPack}/{Progress.SelectedLevel}";

    public InstructionSlot Slot(int number) => Bar.GetSlot(number).Require<InstructionSlot>();

    /// <summary>Returns the name of the tile in a slot, or "Default" if the slot is empty.</summary>
    public string TileIn(int slot) => Slot(slot).GetInstructionName().Replace("Instruction", "");

    public InstructionBarItem Item(string tile) =>
        Palette
            .Object.GetAllInChildren<InstructionBarItem>()
            .Single(item => Name(item.GetInstruction(), item.RepetitionNumber) == tile);

    public static string Name(string instruction, int repeats) =>
        instruction.Replace("Instruction", "") + (instruction == "LoopEndInstruction" ? repeats : "");

    /// <summary>
    /// Returns the active button with this name, or null. If there are several, the newest view's wins.
    /// </summary>
    public LattixUGUIButton? Button(string name) =>
        World.FindAll<LattixUGUIButton>().FindLast(each => each.Name == name);

    public static bool IsShowing<T>()
        where T : AbstractView => Services.View.IsOverlayShowing<T>();

    /// <summary>Returns the screen position of a UI object.</summary>
    public Vector2 ScreenPointOf(SceneObject target) =>
        World.FindTagged("UICamera")!.Require<Camera>().WorldToScreen(target.Position).AsVector2();

    public void Press(Vector2 point, int finger = 0)
    {
        World.Input.Press(finger, point);
        Game.Frames(1);
    }

    public void Move(Vector2 point)
    {
        World.Input.Move(0, point);
        Game.Frames(1);
    }

    public void Release(Vector2 point, int finger = 0)
    {
        World.Input.Release(finger, point);
        Game.Frames(1);
    }

    public void Tap(SceneObject target)
    {
        var point = ScreenPointOf(target);
        Press(point);
        Release(point);
    }

    public void Tap(string button) => Tap(Button(button)!.Object);

    public void Drag(string tile, int slot)
    {
        Press(ScreenPointOf(Item(tile).Object));
        Release(ScreenPointOf(Slot(slot).Object));
    }

    public void BackKey()
    {
        World.Input.Press(Key.Escape);
        World.Input.Release(Key.Escape);
        Game.Frames(2);
    }

    public void Until(Func<bool> condition)
    {
        for (var frame = 0; frame < TimeoutSeconds * 60 && !condition(); frame++)
            Game.Frames(1);
        Assert.True(condition());
    }

    /// <summary>
    /// Runs until the cover has closed and opened again, and then one second more for the palette to accept input.
    /// </summary>
    public void UntilUncovered()
    {
        var cover = Services.View.GetOverlay<StateCompleteTransitionOverlay>()!;
        Until(() => cover.Transitioning);
        Game.Until(() => !cover.Transitioning);
        Game.Seconds(1);
    }

    /// <summary>Runs until the level list has opened, and taps the level that it has centred.</summary>
    public void PlayOnFromTheList()
    {
        UntilUncovered();
        var list = Assert.IsType<LevelSelectView>(Services.View.CurrentScreen).Object;
        var menu = list.GetInChildren<BaseScrollMenu>()!;
        Until(() => menu.Object.Require<ScrollView>().Enabled && menu.GetItem(menu.SelectedIndex).Unlocked);
        Tap(menu.GetItem(menu.SelectedIndex).Object);
        UntilUncovered();
    }

    /// <summary>
    /// Drags the solution's tiles into the slots as they become available, and waits until the play button is enabled.
    /// </summary>
    public void PlaceSolution()
    {
        for (var number = 0; number < Bar.Collumns; number++)
        {
            var slot = Slot(number);
            if (slot.HoldsSolution || !slot.SlotActive)
                continue;
            Game.Frames(2);
            Until(() => slot.IsAvailable);
            Drag(Name(slot.GetHelpInstructionForSlot(), slot.GetHelpInstructionCountForSlot()), number);
            Assert.True(slot.HoldsSolution);
        }
        Until(() => Button("PlayButton")!._enabled);
    }

    /// <summary>Solves the current section, and waits until its result overlay accepts a choice.</summary>
    public void SolveSection()
    {
        PlaceSolution();
        Tap("PlayButton");
        Until(() => Button("ContinueButton") is { _enabled: true });
        Game.Seconds(0.4);
    }

    /// <summary>Runs until no download allocates memory any more.</summary>
    public void UntilPacksAreInstalled() =>
        Game.Until(() =>
            !GameService
                .FileManager.InstalledPacks.Where(id => !GameService.FileManager.GetPackDataManifest(id)!.IsRacingPack)
                .Any(GameService.DownloadManager.IsDownloadingPack)
        );

    public void GoToLastSection()
    {
        while (Engine.CurrentSection < Engine.TotalSections)
        {
            SolveSection();
            Tap("ContinueButton");
            UntilUncovered();
        }
    }

    public void SolveLevel()
    {
        GoToLastSection();
        SolveSection();
    }

    /// <summary>
    /// Returns the names of the analytics events since the last call, except "ScreenChange" and "AppOpen".
    /// </summary>
    public string TakeEvents()
    {
        var taken = string.Join(
            " ",
            _events.Select(static each => each.Name).Where(name => name is not ("ScreenChange" or "AppOpen"))
        );
        _events.Clear();
        return taken;
    }

    /// <summary>Returns the parameters of the last analytics event with this name, as "Name=Value" pairs.</summary>
    public string EventParameters(string name) => _events.Last(each => each.Name == name).Facts;

    Task<AnalyticsStatus> IAnalytics.CheckAsync() => Task.FromResult(AnalyticsStatus.Available);

    void IAnalytics.Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
        _events.Add((eventName, string.Join(" ", parameters.Select(static fact => $"{fact.Key}={fact.Value:0}"))));

    public void Dispose() => Game.Dispose();
}

/// <summary>A monetisation layer that records its triggers and can refuse them.</summary>
public sealed class RecordingMonetisation : MonetisationManager
{
    public List<string> Asked { get; } = [];
    public bool Refuses { get; set; }

    public override void Init(string platform, Action initComplete) => initComplete();

    public override void EventTrigger(string triggerID, string subTriggerID, Action<bool>? callback)
    {
        Asked.Add($"{triggerID}:{subTriggerID}");
        callback?.Invoke(!Refuses);
    }
}
