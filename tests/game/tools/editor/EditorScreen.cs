using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.LevelEditor;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// Opens the level editor and works it with the mouse and the keys. A target is named by the end of its path, such as
/// "OK" or "Slot3/Toggle", and must be what the mouse hits at its centre.
/// </summary>
sealed class EditorScreen : IDisposable
{
    /// <param name="newLevel">True to answer the first popup with a new level in the meadow.</param>
    /// <param name="prepare">Runs before the editor opens.</param>
    /// <param name="data">The data folder; null for a new one.</param>
    public EditorScreen(bool newLevel = true, Action<World>? prepare = null, string? data = null)
    {
        Game = new GameWorld(data, new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });
        prepare?.Invoke(World);
        Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: true, manuallyHideLoadingOverlay: false);
        UntilOnboarding();
        if (!newLevel)
            return;
        Click("New");
        Choose("Dropdown", "meadow");
        Click("Close");
    }

    public GameWorld Game { get; }

    public World World => Game.World;

    public GridManager Grid => World.Require<GridManager>();

    public GridData Level => LevelFile.Read(Grid.GetJSON(), out _)!;

    public SectionData Section => Level.GetLayout(Grid.CurrentDifficulty).Sections![Grid.CurrentSection];

    /// <summary>The banner's title and description.</summary>
    public string Banner =>
        string.Join(
            ": ",
            World.Find<EditorNotification>()?.Object.GetAllInChildren<Text>().Select(text => text.Value) ?? []
        );

    /// <summary>Returns the path of a file in the folder in which the file browser starts.</summary>
    public string PathOf(string file) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Game.Data, "Editor")).FullName, file);

    public static string ShippedLevel(string pack, string level) =>
        Path.Combine(TestPaths.Baked, "Packs", pack, pack, level);

    public static bool IsShowing<T>()
        where T : AbstractView => Services.View.IsOverlayShowing<T>();

    void UntilOnboarding()
    {
        Game.Until(() =>
            Game.Errors.Count > 0
            || Services.View.GetOverlay<EditorOnBoardingPopup>() is { IsShowing: true, IsSettingUp: false }
            || (Banner.StartsWith("RESTORED", StringComparison.Ordinal) && !IsShowing<EditorOnBoardingPopup>())
        );
        Assert.True(Game.Errors.Count == 0, string.Join('\n', Game.Errors));
    }

    /// <summary>Runs until a scene change has ended with this view on the screen.</summary>
    public void UntilScreen<T>()
        where T : AbstractView
    {
        Game.Until(() => Services.View.IsViewShowing<T>() && !Services.View.IsChangingScene);
        Game.Until(() => Services.View.GetOverlay<StateCompleteTransitionOverlay>() is not { Transitioning: true });
        Game.Seconds(1);
    }

    /// <summary>Returns the active object with this path ending. If there are several, the newest wins.</summary>
    public SceneObject Find(string path) =>
        World
            .FindAll<UiRect>()
            .FindLast(rect => rect.Object.Path.EndsWith("/" + path, StringComparison.Ordinal))
            ?.Object
        ?? throw new InvalidOperationException($"\"{path}\" is not on the screen.");

    public bool IsEnabled(string button) => Find(button).Require<Button>().Interactable;

    /// <summary>Returns the names of the entries in the list of the topmost overlay.</summary>
    public static List<string> Entries() =>
        [.. Services.View.GetTopOverlay()!.Object.GetInChildren<EntryList>()!.Entries.Select(entry => entry.Name)];

    public Vector2 PointOf(string path) =>
        World.FindTagged("UICamera")!.Require<Camera>().WorldToScreen(Find(path).Position).AsVector2();

    public Vector2 PointOf(Vector3 position, string camera = "MainCamera") =>
        World.FindTagged(camera)!.Require<Camera>().WorldToScreen(position).AsVector2();

    /// <summary>Presses targets one after the other, each time waiting until all popups have opened or closed.</summary>
    public void Click(params string[] paths)
    {
        foreach (var path in paths)
        {
            ScrollTo(Find(path));
            var hit = World.Ui.HitTest(PointOf(path))?.Object;
            Assert.True(hit?.IsSelfOrDescendantOf(Find(path)), $"\"{path}\" is covered by \"{hit?.Path}\"");
            Click(PointOf(path));
        }
    }

    void ScrollTo(SceneObject target)
    {
        if (target.GetInParents<ScrollView>() is not { } list)
            return;
        list.Content!.AnchoredPosition = new Vector2(
            0,
            Math.Clamp(-target.LocalPosition.Y - 60, 0, MathF.Max(0, list.Content.Size.Y - list.Viewport!.Size.Y))
        );
        Game.Frames(1);
    }

    public void Click(Vector2 point, int button = 0) => Drag(point, point, button);

    public void ClickCell(int x, int y)
    {
        // Sooner after a click that has closed a window there, this one would count as its double click.
        Game.Seconds(0.4);
        Click(PointOf(Grid.GetCellPosition(x, y)));
    }

    public void Drag(string from, string to) => Drag(PointOf(from), PointOf(to));

    public void Drag(Vector2 from, Vector2 to, int button = 0)
    {
        World.Input.Press(button, from);
        Game.Frames(2);
        World.Input.Move(button, to);
        Game.Frames(2);
        World.Input.Release(button, to);
        Settle();
    }

    void Settle()
    {
        Game.Frames(12);
        for (var frame = 0; frame < 120 && Services.View.GetCurrentOverlays().Values.Any(IsMoving); frame++)
            Game.Frames(1);
        Game.Frames(IsShowing<LevelEditorItemInfoPopup>() ? 10 : 3);

        static bool IsMoving(AbstractView view) => view.IsSettingUp || view.IsHiding;
    }

    public void Holding(Key key, Action action)
    {
        World.Input.Press(key);
        action();
        World.Input.Release(key);
        Game.Frames(1);
    }

    /// <summary>Replaces a field's text by typing.</summary>
    public void Type(string field, string text)
    {
        Click(field);
        Holding(Key.LeftControl, () => Holding(Key.A, () => Game.Frames(1)));
        if (text == "")
            Holding(Key.Backspace, () => Game.Frames(1));
        World.Input.Type(text);
        Game.Frames(2);
    }

    public void Choose(string dropDown, string option) => Click(dropDown, "Content/" + option);

    /// <summary>Answers the open file browser with a name or a path.</summary>
    public void ChooseFile(string name)
    {
        Type("FileName", name);
        Click("OK");
        if (IsShowing<EditorAreYouSurePopup>())
            Click("OK");
    }

    /// <summary>Saves the level, and returns the file's path.</summary>
    public string Save(string name)
    {
        Click("MenuButton", "Save");
        ChooseFile(name);
        return PathOf(name + ".json");
    }

    public void Load(string name)
    {
        Click("MenuButton", "Load", "OK");
        ChooseFile(name);
    }

    public void ChooseItem(string item)
    {
        if (!Find("ItemCategoryButton").Require<ItemCategoryButton>().Selected)
            Click("ItemCategoryButton");
        Click("ItemCategoryButton", "Content/" + item, "Close");
    }

    public void Place(string tool, int x, int y)
    {
        Click(tool + "Button");
        ClickCell(x, y);
    }

    public void ShowLastSection() => Click(PointOf("SectionBar") + new Vector2(85, 0));

    public void AddTile(string tile) => Click("AddInstruction", $"Content/{tile}Instruction");

    public void DropTile(string tile, int slot) => Drag($"InstructionSelector/{tile}Instruction", $"Slot{slot}");

    public InstructionSlot Slot(int number) => Find($"Slot{number}").Require<InstructionSlot>();

    public void Dispose() => Game.Dispose();
}
