using System.Numerics;
using Zorvane.Racing;
using Zorvane.UI;

namespace Zorvane.Tests.Child;

/// <summary>
/// Plays at random, as a child of three does: taps, presses for long, drags tiles to slots, pokes at whatever moves, and
/// doesn't wait for anything. What it does depends only on its random numbers and on the game.
/// </summary>
/// <param name="frames">Runs this many frames of the game.</param>
sealed class SmallChild(World world, Random random, Action<int> frames)
{
    const int RememberedActions = 15;

    /// <summary>Beginnings of the names of buttons that lead back.</summary>
    static readonly string[] _exits = ["Back", "Close", "Home", "Leave", "Menu", "Pause"];

    /// <summary>Beginnings of the names of buttons that lead away from play.</summary>
    static readonly string[] _distractions = [.. _exits, "Cross", "Info", "Parents", "Settings"];

    static readonly (int Width, int Height)[] _windows =
    [
        (1280, 720),
        (1024, 768),
        (2560, 1080),
        (640, 360),
        (300, 900),
        (1920, 1080),
    ];

    readonly Queue<string> _actions = new();

    /// <summary>The last actions, each with the second in which it began.</summary>
    public string LastActions => string.Join("; ", _actions);

    /// <summary>Does one thing, and then waits for a moment.</summary>
    public void Act()
    {
        switch (random.Next(1000))
        {
            case < 245:
                Tap("tap", Point());
                break;
            case < 260:
                DoubleTap();
                break;
            case < 310:
                var (again, times) = (Point(), random.Next(2, 8));
                Tap($"tap {times} times", again);
                while (--times > 0)
                    Tap(null, again);
                break;
            case < 360:
                Hold("press long", Point(), random.Next(30, 150));
                break;
            case < 430:
                // Sometimes the finger ends up outside the window.
                Drag("drag", Point(), random.Next(6) == 0 ? Point() * 3 - world.Display.Size : Point());
                break;
            case < 830:
                DoWhatTheSceneIsFor();
                break;
            case < 880:
                Tap("tap what moved", MovingPoint());
                break;
            case < 910:
                PressWithTwoFingers();
                break;
            case < 915:
                PressBackKey();
                break;
            case < 922:
                Minimise();
                break;
            case < 930:
                Resize();
                break;
            case < 935:
                UseOtherWindow();
                break;
            case < 960:
                Remember("watch");
                frames(random.Next(60, 400));
                break;
            default:
                break;
        }
        frames(random.Next(3) == 0 ? random.Next(90) : random.Next(1, 12));
    }

    /// <summary>Tries to leave the screen, as a patient player would.</summary>
    /// <param name="byKey">True for the back key or any button, false for taps alone, mostly on the way back.</param>
    public void TryToLeave(bool byKey)
    {
        if (byKey && random.Next(3) > 0)
        {
            PressBackKey();
            return;
        }
        var controls = Controls();
        var exits = controls.FindAll(static control => IsOneOf(_exits, control));
        if (!byKey && exits.Count > 0 && random.Next(4) > 0)
            controls = exits;
        if (controls.Count > 0)
            Tap("tap to leave", PointOf(Any(controls)));
    }

    public void TapBesideTheMiddle() => Tap("tap", world.Display.Size * new Vector2(0.65f, 0.45f));

    void PressBackKey()
    {
        Remember("back key");
        world.Input.Press(Key.Escape);
        world.Input.Release(Key.Escape);
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    void Remember(string action)
    {
        _actions.Enqueue($"{world.Time.RealNow:0.0} {action}");
        if (_actions.Count > RememberedActions)
            _actions.Dequeue();
    }

    void Tap(string? kind, Vector2 point) => Hold(kind, point, random.Next(1, 10));

    void Hold(string? kind, Vector2 point, int length)
    {
        if (kind is not null)
            Remember($"{kind} {point.X:0},{point.Y:0} {world.Ui.HitTest(point)?.Object.Name}");
        world.Input.Press(0, point);
        frames(length);
        world.Input.Release(0, point);
        frames(random.Next(1, 4));
    }

    /// <summary>Taps any control twice, also one that leads away from play. The second tap is a little off.</summary>
    void DoubleTap()
    {
        var controls = Controls();
        var point = controls.Count > 0 ? PointOf(Any(controls)) : Point();
        Tap("double tap", point);
        frames(random.Next(10));
        Tap(null, point + new Vector2(random.Next(-20, 20), random.Next(-20, 20)));
    }

    void Drag(string kind, Vector2 from, Vector2 to)
    {
        Remember($"{kind} {from.X:0},{from.Y:0} to {to.X:0},{to.Y:0} {world.Ui.HitTest(from)?.Object.Name}");
        world.Input.Press(0, from);
        frames(1);
        // The designer's carousel gives a piece up only to a finger that moves upwards.
        world.Input.Move(0, from + new Vector2(0, 40));
        frames(1);
        var steps = random.Next(1, 12);
        for (var step = 1; step <= steps; step++)
        {
            world.Input.Move(0, Vector2.Lerp(from, to, (float)step / steps));
            frames(1);
        }
        if (random.Next(10) == 0)
            Interrupt();
        world.Input.Release(0, to);
        frames(1);
    }

    void PressWithTwoFingers()
    {
        var (first, second) = (Point(), Point());
        Remember($"two fingers {first.X:0},{first.Y:0} and {second.X:0},{second.Y:0}");
        world.Input.Press(0, first);
        frames(random.Next(1, 5));
        world.Input.Press(1, second);
        frames(random.Next(1, 30));
        world.Input.Release(0, first);
        frames(random.Next(5));
        world.Input.Release(1, second);
        frames(1);
    }

    /// <summary>Interrupts a drag, as a resting hand, a parent or the window's system can do.</summary>
    void Interrupt()
    {
        switch (random.Next(5))
        {
            case 0:
                Minimise();
                break;
            case 1:
                Resize();
                break;
            case 2:
                UseOtherWindow();
                break;
            case 3:
                PressBackKey();
                break;
            default:
                var second = Point();
                Remember($"second finger {second.X:0},{second.Y:0}");
                world.Input.Press(1, second);
                frames(random.Next(1, 10));
                world.Input.Release(1, second);
                break;
        }
    }

    void Resize()
    {
        var (width, height) = Any(_windows);
        Remember($"resize {width}x{height}");
        world.Display.FitWindow(width, height);
    }

    void UseOtherWindow()
    {
        Remember("another window");
        world.Input.ReleaseAll();
        world.SetFocused(false);
        frames(random.Next(120));
        world.SetFocused(true);
    }

    void Minimise()
    {
        Remember("minimise");
        world.Input.ReleaseAll();
        world.SetFocused(false);
        world.SetPaused(true);
        world.SetPaused(false);
        world.SetFocused(true);
    }

    /// <summary>Returns any point, or one on a control. The child avoids what leads away from play, to get deep into it.</summary>
    Vector2 Point()
    {
        if (random.Next(2) == 0)
        {
            var controls = Controls();
            if (random.Next(20) > 0)
                controls.RemoveAll(static control => IsOneOf(_distractions, control));
            if (controls.Count > 0)
                return PointOf(Any(controls));
        }
        return world.Display.Size * new Vector2(random.NextSingle(), random.NextSingle());
    }

    static bool IsOneOf(string[] beginnings, SceneObject control) =>
        beginnings.Any(beginning => control.Name.StartsWith(beginning, StringComparison.Ordinal));

    static Vector2 PointOf(SceneObject target) => ZVRobotController.ScreenPointOf(target).AsVector2();

    /// <summary>Returns the buttons that a tap on their centre would press.</summary>
    List<SceneObject> Controls()
    {
        var controls = new List<SceneObject>();
        foreach (var button in world.FindAll<Button>())
            if (
                button.InteractableInTree
                && world.Ui.HitTest(PointOf(button.Object))?.Object is { } hit
                && (hit == button.Object || hit.GetInParents<Button>() == button)
            )
                controls.Add(button.Object);
        return controls;
    }

    /// <summary>Returns where something is that has moved within a few frames, such as a figure or a carousel's item.</summary>
    Vector2 MovingPoint()
    {
        var before = world.FindAll<Drawable>().ToDictionary(each => each, each => each.Object.Position);
        frames(4);
        var moving = before.Where(each => each.Key.Exists() && each.Key.Object.Position != each.Value).ToList();
        if (moving.Count == 0)
            return Point();
        var point = PointOf(Any(moving).Key.Object);
        return Vector2.Clamp(point, Vector2.Zero, world.Display.Size);
    }

    void DoWhatTheSceneIsFor()
    {
        if (world.Find<InstructionBar>() is { } bar)
            Program(bar);
        else if (world.Find<TrackDesignerEngine>() is { IsEditing: true } designer)
            LayRoad(designer.Grid);
        else if (world.Find<RacingGameEngine>() is not null)
            Hold("steer", world.Display.Size * new Vector2(random.Next(2) * 0.6f + 0.2f, 0.4f), random.Next(10, 60));
        else if (world.Find<BaseScrollMenu>() is { Count: > 0 } menu)
            Tap("choose", PointOf(menu.GetItem(Math.Clamp(menu.SelectedIndex, 0, menu.Count - 1)).Object));
        else
            Tap("tap", Point());
    }

    /// <summary>Drags a tile to a free slot, mostly the right one; presses play when there is none.</summary>
    void Program(InstructionBar bar)
    {
        var tiles = world.FindAll<InstructionBarItem>().FindAll(static item => item.InteractionEnabled);
        var slots = bar
            .Object.GetAllInChildren<InstructionSlot>()
            .Where(static slot => slot.IsAvailable && !slot.HoldsSolution)
            .ToList();
        if (tiles.Count == 0 || slots.Count == 0)
        {
            TapButton("PlayButton");
            return;
        }
        var slot = Any(slots);
        var right = tiles.Find(tile => tile.GetInstruction() == slot.GetHelpInstructionForSlot());
        var tile = random.Next(4) > 0 && right is not null ? right : Any(tiles);
        Drag("tile to slot", PointOf(tile.Object), PointOf(slot.Object));
    }

    /// <summary>Drags a piece from the carousel to a gap or, on a free track, next to the road.</summary>
    void LayRoad(TrackDesignerGridManager grid)
    {
        var gaps = grid.UsableTiles.Where(gap => !grid.HasTileBeenPlaced(gap.x, gap.y, gap)).ToList();
        if ((grid.UsableTiles.Count > 0 && gaps.Count == 0) || random.Next(10) == 0)
        {
            TapButton("PlayButton");
            return;
        }
        var list = world.Find<ScrollingList>();
        var pieces = (list?.GetScrollingListItems() ?? []).Cast<TrackDesignerScrollingListItem>().Index().ToList();
        var visible = pieces.Where(piece => list!.ItemAtIndexVisible(piece.Index)).ToList();
        if (visible.Count == 0)
            return;
        var gap = gaps.Count > 0 ? Any(gaps) : default;
        var (x, y) = gaps.Count > 0 ? (gap.x, gap.y) : grid.NextTileCoords;
        if (x < 0 || random.Next(6) == 0)
            (x, y) = (random.Next(GridGeometry.MAX_X_TILES), random.Next(GridGeometry.MAX_Y_TILES));
        var right = pieces.FindIndex(piece =>
            piece.Item.Suggested || (gaps.Count > 0 && piece.Item.Data.Name == gap.TileDataName)
        );
        if (right >= 0 && !list!.ItemAtIndexVisible(right))
        {
            TapButton(right > list.GetCurrentIndex() ? "NextButton" : "PreviousButton");
            return;
        }
        var chosen = right >= 0 && random.Next(4) > 0 ? right : Any(visible).Index;
        var cell = world.FindTagged("MainCamera")!.Require<Camera>().WorldToScreen(GridGeometry.Centre(x, y));
        Drag("piece to cell", PointOf(list!.GetItemAtIndex(chosen)!), cell.AsVector2());
    }

    /// <summary>Taps the button with this name or, if it can't be pressed now, whatever the child likes.</summary>
    void TapButton(string name) =>
        Tap("tap", Controls().Find(control => control.Name == name) is { } button ? PointOf(button) : Point());
}
