using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// One of the game's own levels on its screen, used as a child does: with a finger and the back key. Tiles are named
/// without their last word, with the passes of a loop behind its end: "LoopEnd3".
/// </summary>
public sealed class GameScreen : IDisposable, IAnalytics
{
    /// <summary>Game seconds that nothing on it outlasts.</summary>
    const int Patience = 60;

    readonly List<(string Name, string Facts)> _events = [];

    /// <param name="level">Its number in the tutorial, or a pack and a file.</param>
    /// <param name="difficulty">Hard leaves the child alone.</param>
    /// <param name="prepare">Before the screen opens.</param>
    public GameScreen(object level, Difficulty difficulty = Difficulty.Hard, Action<GameScreen>? prepare = null)
    {
        Services.Tracking.Analytics = this;
        World.Templates.Add("resources", nameof(MonetisationManager), () => new SceneObject { new Adverts() });
        GameService.LoadMonetisation(() => { });
        Services.View.RequestOverlay<StateCompleteTransitionOverlay>();
        Game.Seconds(0.5);
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        var path = (level is int number ? $"TutorialPack/Level{number}.json" : (string)level).Split('/');
        var pack = GameService.FileManager.GetPackDataManifest(path[0])!;
        (Progress.SelectedPack, Progress.SelectedLevel) = (path[0], path[1]);
        Progress.SelectedLevelIndex = Math.Max(0, pack.Pack.IndexOf(path[1]));
        Progress.IsEasterEggLevel = pack.EasterEggLevels.Contains(path[1]);
        prepare?.Invoke(this);
        Services.Scene.Reset();
        GameService.DownloadManager.StartDownloadingPacks();
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        UntilUncovered();
    }

    public static ZVData Progress => GameService.Data.ZVData;
    public GameWorld Game { get; } = new(device: new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });
    public World World => Game.World;
    public GameEngine Engine => World.Find<GameEngine>()!;
    public InstructionBar Bar => World.Find<InstructionBar>()!;
    public InstructionSelectorBar Palette => World.Find<InstructionSelectorBar>()!;
    public SceneObject Hand => Palette.DraggableInstruction.Object;
    public Adverts Adverts => (Adverts)Services.monetisationManager!;

    /// <summary>The level that is selected, as "OrchardPack/Level1.json".</summary>
    public static string Level => $"{Progress.SelectedPack}/{Progress.SelectedLevel}";

    public InstructionSlot Slot(int number) => Bar.GetSlot(number).Require<InstructionSlot>();

    /// <summary>What lies in a slot; "Default" for nothing.</summary>
    public string TileIn(int slot) => Slot(slot).GetInstructionName().Replace("Instruction", "");

    public InstructionBarItem Item(string tile) =>
        Palette
            .Object.GetAllBelow<InstructionBarItem>()
            .Single(item => Name(item.GetInstruction(), item.RepetitionNumber) == tile);

    static string Name(string instruction, int passes) =>
        instruction.Replace("Instruction", "") + (instruction == "LoopEndInstruction" ? passes : "");

    /// <summary>The one of this name that can be seen, on the view opened last.</summary>
    public LattixUGUIButton? Button(string name) =>
        World.FindAll<LattixUGUIButton>().FindLast(each => each.Name == name);

    public static bool Shows<T>()
        where T : AbstractView => Services.View.IsOverlayShowing<T>();

    /// <summary>Where something of the interface is on the screen.</summary>
    public Vector2 PointOf(SceneObject thing) =>
        World.FindTagged("UICamera")!.Require<Camera>().WorldToScreen(thing.Position).AsVector2();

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

    public void Tap(SceneObject thing)
    {
        var point = PointOf(thing);
        Press(point);
        Release(point);
    }

    public void Tap(string button) => Tap(Button(button)!.Object);

    public void Drag(string tile, int slot)
    {
        Press(PointOf(Item(tile).Object));
        Release(PointOf(Slot(slot).Object));
    }

    public void BackKey()
    {
        World.Input.Press(Key.Escape);
        World.Input.Release(Key.Escape);
        Game.Frames(2);
    }

    public void Until(Func<bool> isSo)
    {
        for (var frame = 0; frame < Patience * 60 && !isSo(); frame++)
            Game.Frames(1);
        Assert.True(isSo());
    }

    /// <summary>Until a cover has come and gone, and tiles can be taken where nobody leads the child.</summary>
    public void UntilUncovered()
    {
        var cover = Services.View.GetOverlay<StateCompleteTransitionOverlay>()!;
        Until(() => cover.Transitioning);
        Game.Until(() => !cover.Transitioning);
        Game.Seconds(1);
    }

    /// <summary>Drags the solution into the slots, each tile when it can be taken, and waits until play can be pressed.</summary>
    public void Lay()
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

    /// <summary>Up to the moment in which the child can say how to go on.</summary>
    public void SolveSection()
    {
        Lay();
        Tap("PlayButton");
        Until(() => Button("ContinueButton") is { _enabled: true });
        Game.Seconds(0.4);
    }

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

    /// <summary>The names of the events that were noted since the last call, but for changes of scene.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(
            " ",
            _events.Select(static each => each.Name).Where(name => name is not ("ScreenChange" or "AppOpen"))
        );
        _events.Clear();
        return taken;
    }

    /// <summary>What the last event of this name has said, as "Name=Value" each.</summary>
    public string Facts(string name) => _events.Last(each => each.Name == name).Facts;

    Task<AnalyticsStatus> IAnalytics.CheckAsync() => Task.FromResult(AnalyticsStatus.Available);

    void IAnalytics.Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
        _events.Add((eventName, string.Join(" ", parameters.Select(static fact => $"{fact.Key}={fact.Value:0}"))));

    public void Dispose() => Game.Dispose();
}

/// <summary>A publisher's layer that notes what it is asked, and can say no.</summary>
public sealed class Adverts : MonetisationManager
{
    public List<string> Asked { get; } = [];
    public bool Refuses { get; set; }

    public override void EventTrigger(string trigger, string subTrigger, Action<bool> callback)
    {
        Asked.Add($"{trigger}:{subTrigger}");
        callback(!Refuses);
    }
}
