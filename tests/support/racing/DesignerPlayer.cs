using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Plays the track designer's real screen with a finger.</summary>
public sealed class DesignerPlayer : IDisposable
{
    /// <summary>Opens a track that is named as in a <see cref="DesignerChoice"/>.</summary>
    public DesignerPlayer(
        string? track,
        Difficulty difficulty = Difficulty.Hard,
        Device? device = null,
        string? data = null,
        Action<MenuPlayer>? prepare = null
    )
    {
        Menus = new MenuPlayer(TWScene.MainApp, device, data);
        GameService.FileManager.LoadSaveData();
        GameService.DownloadManager.StartDownloadingPacks();
        prepare?.Invoke(Menus);
        Open(track, difficulty);
    }

    /// <summary>Plays in a game that is on its way to the designer.</summary>
    public DesignerPlayer(MenuPlayer menus)
    {
        Menus = menus;
        UntilOpen();
    }

    public MenuPlayer Menus { get; }
    public GameWorld Game => Menus.Game;
    public World World => Game.World;
    public TrackDesignerView View { get; private set; } = null!;
    public TrackDesignerEngine Engine => View.Object.Require<TrackDesignerEngine>("GameEngine");
    public TrackDesignerGridManager Grid => Engine.Grid;
    public ScrollingList List => View.Object.GetInChildren<ScrollingList>()!;
    public List<TrackDesignerScrollingListItem> Items =>
        [.. List.GetScrollingListItems().Cast<TrackDesignerScrollingListItem>()];
    public bool CanPlay => Menus.Button("PlayButton")!._enabled;
    public static ZVRobotController Guide => ZVRobotController.InScene();

    /// <summary>The carousel's pieces in alphabetical order, with their amounts if these are limited.</summary>
    public string Offered =>
        string.Join(
            ", ",
            Items
                .Select(item => item.Data.Name + (item.AmountInCarousel < 0 ? "" : $" {item.AmountInCarousel}"))
                .Order(StringComparer.Ordinal)
        );

    /// <summary>A screen point beside the grid that has no control.</summary>
    public Vector2 Outside => World.Display.Size * new Vector2(0.97f, 0.55f);

    public void Open(string? track, Difficulty difficulty = Difficulty.Hard)
    {
        Assert.Null(new DesignerChoice(track) { Difficulty = difficulty }.Select());
        Reopen();
    }

    /// <summary>Opens the designer on what is selected, as the show room's back button does.</summary>
    public void Reopen()
    {
        Menus.TakeEvents();
        Menus.Said.Clear();
        Services.Scene.MoveToScene(TWScene.TrackDesigner, immediateLoad: false, manuallyHideLoadingOverlay: false);
        UntilOpen();
    }

    void UntilOpen()
    {
        Menus.Until(() => Services.View.CurrentScreen != View);
        View = Menus.UntilShown<TrackDesignerView>();
        Menus.Until(() => List is { ItemCount: > 0, CanScroll: true });
        Game.Seconds(0.6);
    }

    public Vector2 Cell(int x, int y) =>
        World.FindTagged("MainCamera")!.Require<Camera>().WorldToScreen(GridGeometry.Centre(x, y)).AsVector2();

    /// <summary>Pages to a piece's entry with the arrow buttons, and returns its screen point.</summary>
    public Vector2 Entry(string piece)
    {
        Menus.Until(() => List.CanScroll && Items.Exists(item => item.Data.Name == piece));
        var index = Items.FindIndex(item => item.Data.Name == piece);
        for (var pages = 0; !List.ItemAtIndexVisible(index); pages++)
        {
            Assert.True(pages < 6, $"The arrows don't lead to {piece}.");
            Menus.Tap(index > List.GetCurrentIndex() ? "NextButton" : "PreviousButton");
            Game.Seconds(0.6);
        }
        return ZVRobotController.ScreenPointOf(List.GetItemAtIndex(index)!).AsVector2();
    }

    /// <summary>Presses at one point, pulls upwards and moves to another, without letting go.</summary>
    public void Hold(Vector2 from, Vector2 to)
    {
        World.Input.Press(0, from);
        Game.Frames(1);
        Move(from + new Vector2(0, 40));
        Move(to);
    }

    public void Move(Vector2 to)
    {
        World.Input.Move(0, to);
        Game.Frames(1);
    }

    public void Release()
    {
        World.Input.Release(0, World.Input.Pointer(0).Position);
        Game.Frames(2);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        Hold(from, to);
        Release();
    }

    /// <summary>Presses at one point, moves straight to another and lets go. Along the carousel that scrolls it.</summary>
    public void Swipe(Vector2 from, Vector2 to)
    {
        World.Input.Press(0, from);
        Game.Frames(1);
        Move(to);
        Release();
    }

    public void Tap(Vector2 point)
    {
        World.Input.Press(0, point);
        Game.Frames(2);
        Release();
    }

    public void Place(string piece, int x, int y) => Drag(Entry(piece), Cell(x, y));

    /// <summary>Lays straight road from the sandbox's start piece.</summary>
    public void LayStraight(int length)
    {
        for (var x = 1; x <= length; x++)
            Place("AutoRoadH", x, 3);
    }

    /// <summary>Takes the wrong pieces off a pack's track, and puts the right one into each gap.</summary>
    public void Solve()
    {
        foreach (var wrong in Grid.PrePlacedTiles.Except(Grid.UsableTiles).ToList())
            Drag(Cell(wrong.x, wrong.y), Outside);
        foreach (var gap in Grid.UsableTiles.Where(gap => !Grid.HasTileBeenPlaced(gap.x, gap.y, gap)))
        {
            Game.Seconds(0.6);
            Place(gap.TileDataName!, gap.x, gap.y);
        }
    }

    /// <summary>Presses play, and returns true when the show room has been asked for or false when editing resumes.</summary>
    public bool TestDrive()
    {
        Assert.True(CanPlay);
        Menus.Tap("PlayButton");
        Menus.Until(() => Services.Scene.PreviousScene != TWScene.TrackDesigner || Engine.IsEditing);
        if (Services.Scene.PreviousScene == TWScene.TrackDesigner)
            Game.Seconds(0.6);
        Menus.UntilSettled();
        return Services.Scene.PreviousScene == TWScene.VehicleSelector;
    }

    /// <summary>Agrees to clear the track, as soon as the question has been said.</summary>
    public void AgreeToClear()
    {
        Menus.Until(() => Menus.Button("YesButton")!._enabled);
        Menus.Press("YesButton");
    }

    public void GoBack()
    {
        Menus.Tap("BackButton");
        Menus.Until(() => Services.Scene.PreviousScene != TWScene.TrackDesigner);
        Menus.UntilSettled();
    }

    public void Dispose() => Menus.Dispose();
}
