/*
 * Keeps a table of exhibits, each with a name, a size and a function that builds the model for a
 * given world. Show destroys the current exhibit, builds the chosen one with its surroundings and
 * updates the caption; the buttons and OnStarted both go through it. OnFrame turns pointer
 * movement into orbit angles and places the camera at a distance that depends on the exhibit's
 * size. The component sits on the same object as its camera, while the buttons live on a separate
 * stage with a second camera.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Showcase;

/// <summary>
/// Shows each of the race's models alone. The lower buttons choose the model and its world, and dragging turns the
/// camera around it.
/// </summary>
sealed class ToysScene : Component
{
    /// <summary>
    /// Size is in world units and only steers the camera: a vehicle of 1.9 is seen from 3.61 away,
    /// a lake of 14 from 26.6. Create runs anew at each Show, so no model is kept between visits.
    /// </summary>
    readonly (string Name, float Size, Func<RaceTheme, SceneObject> Create)[] _exhibits = [.. Exhibits()];
    SceneObject? _shown;
    int _index;
    RaceTheme _theme;
    /// <summary>
    /// X is the yaw and Y the pitch, in degrees.
    /// </summary>
    Vector2 _orbit = new(150, 16);
    Vector2 _lastPointer;

    public required Camera Camera { get; set; }
    public required Text Caption { get; set; }

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var caption = new Text
        {
            Font = "Title",
            Size = 20,
            Color = Color.White,
            Outline = 0.12f,
            OutlineColor = Widgets.Ink,
        };
        // The button handlers below capture this component and read its index and theme when
        // clicked, not when the stage is built.
        var scene = new ToysScene
        {
            Camera = new Camera { Order = -1, FieldOfView = 40 },
            Caption = caption,
        };
        TrackLooks.SetUpCamera(scene.Camera);
        var controls = ShowcaseScenes.Stage(
            "#000000",
            new SceneObject("Caption") { UiRect.At(new Vector2(0.5f, 0), 0, 30, 300, 40), caption },
            Button("Previous", art["back"], new Vector2(0, 0), 34, () => scene.Show(scene._index - 1, scene._theme)),
            Button("Next", art["back"], new Vector2(0, 0), 94, () => scene.Show(scene._index + 1, scene._theme)),
            Button("World", art["play"], new Vector2(1, 0), -34, () => scene.Show(scene._index, scene.NextTheme))
        );
        // Next reuses the "back" sprite, so it is mirrored to point the other way.
        controls.Require("Canvas/Next").LocalScale = new Vector3(-1, 1, 1);
        // It looks away from the models, and leaves the main camera's tag to the one that sees them.
        (controls.Tag, controls.LocalPosition) = ("", new Vector3(0, -10_000, 0));
        // The viewer's camera has Order -1 and draws first. Clearing only depth here keeps its
        // picture behind the buttons.
        controls.Require<Camera>().ClearMode = ClearMode.Depth;
        return [new SceneObject("Viewer", tag: "MainCamera") { scene.Camera, scene }, controls];
    }

    /// <summary>
    /// Wraps from the last theme to the first, which relies on the enum's values running from 0
    /// without gaps.
    /// </summary>
    RaceTheme NextTheme => (RaceTheme)(((int)_theme + 1) % Enum.GetValues<RaceTheme>().Length);

    static SceneObject Button(string name, Sprite sprite, Vector2 corner, float x, Action clicked) =>
        new(name)
        {
            UiRect.At(corner, x, 34, 55, 55),
            new Image { Sprite = sprite },
            new Button { Clicked = { clicked } },
        };

    /// <summary>
    /// Each row delays its building to a lambda, since the templates and models depend on the theme
    /// and on a current world. The last argument of OnRoad lifts the model: 0 for things that stand
    /// on the road, 0.5 for a star that floats above it.
    /// </summary>
    static IEnumerable<(string, float, Func<RaceTheme, SceneObject>)> Exhibits()
    {
        foreach (var kind in Enum.GetValues<VehicleKind>())
            yield return (kind.ToString(), 1.9f, theme => OnRoad(theme, Vehicle(kind), 0));
        yield return ("Star", 2, theme => OnRoad(theme, ItemLooks.Star(), 0.5f));
        yield return ("MegaStar", 2, theme => OnRoad(theme, ItemLooks.MegaStar(), 0.5f));
        yield return ("Objective", 2.2f, theme => OnRoad(theme, Objective(theme), 0.5f));
        yield return ("Loose 1", 1.6f, theme => OnRoad(theme, ItemLooks.Loose(theme, 0), 0));
        yield return ("Loose 2", 1.6f, theme => OnRoad(theme, ItemLooks.Loose(theme, 1), 0));
        yield return ("FinishLine", 9, theme => OnRoad(theme, Celebration(theme), 0));
        foreach (var name in TrackLooks.PieceNames)
            yield return (
                name,
                name is "Lake" or "Lighthouse" or "Mill" ? 14 : 9,
                theme => TrackLooks.Piece(theme, name)!
            );
        yield return ("SpeedBoostArea", 5, theme => OnRoad(theme, Copy("SpeedBoostArea").Rotated(0, -90, 0), 0));
        yield return ("Pad", 3.5f, theme => OnRoad(theme, Pad(), 0));
        yield return ("Power-ups", 3.2f, theme => OnRoad(theme, Rows(PowerupTemplates.Names.Select(Copy), 1.3f), 0.8f));
        yield return ("Obstacles", 3, theme => OnRoad(theme, Rows(Obstacles(theme), 2.2f).Scaled(0.65f), 0.05f));
    }

    static SceneObject Pad()
    {
        // Hides the "Medium" and "Hard" children so that they don't show together with the rest of
        // the pad.
        var pad = PowerupLooks.Pad(PowerupModels.FurBall, Paint.Ember);
        pad.Require("Medium").Active = pad.Require("Hard").Active = false;
        return pad;
    }

    /// <summary>
    /// The template must be registered in the current world, as a missing one is not handled here.
    /// </summary>
    static SceneObject Copy(string template) => World.Current.Templates.Find(template)!.Copy(new SceneObject());

    static IEnumerable<SceneObject> Obstacles(RaceTheme theme) =>
        ObstacleTemplates.All.Where(kind => kind.Theme == theme).Select(kind => Copy(kind.Type).Rotated(0, -90, 0));

    /// <summary>Lines models up in rows of four, one above the other, with their -z sides to the camera.</summary>
    static SceneObject Rows(IEnumerable<SceneObject> models, float spacing)
    {
        // Columns lie at -1.5, -0.5, 0.5 and 1.5 times the spacing, and integer division gives the
        // row. With a spacing of 1.3, model 5 lands at x -0.65 and y 1.3. An incomplete row starts
        // at the same side and is not centred.
        var rows = new SceneObject().Rotated(0, 170, 0);
        foreach (var (i, model) in models.Index())
        {
            model.LocalPosition = new Vector3(i % 4 - 1.5f, i / 4, 0) * spacing;
            // The position was set for the new parent, so keeping the world transform would undo
            // the layout.
            model.SetParent(rows, keepWorldTransform: false);
        }
        return rows;
    }

    static SceneObject OnRoad(RaceTheme theme, SceneObject model, float height)
    {
        model.LocalPosition = new Vector3(0, height, 0);
        return new SceneObject { TrackLooks.Piece(theme, "RoadV")!, model };
    }

    static SceneObject Vehicle(VehicleKind kind)
    {
        var model = VehicleLooks.Create(kind, floorOffset: 0.5f);
        var seat = model.Require<VehicleLook>().Seat;
        // Gives an empty seat the driver whose place in Names equals the kind's number. Names
        // therefore needs an entry for each such kind, or ElementAt throws.
        if (seat.Children.Count == 0)
            seat.Add(DriverLooks.Create(DriverLooks.Names.ElementAt((int)kind)));
        return model;
    }

    static SceneObject Objective(RaceTheme theme)
    {
        var objective = ItemLooks.Objective(theme);
        // Leaves only the holder's first look visible.
        foreach (var look in objective.Require("Holder").Children.Skip(1))
            look.Active = false;
        return objective;
    }

    static SceneObject Celebration(RaceTheme theme) =>
        TrackLooks.FinishLine(theme).With(EffectLooks.RaceComplete()).Rotated(0, -90, 0);

    protected override void OnStarted() => Show(0, RaceTheme.Meadow);

    void Show(int index, RaceTheme theme)
    {
        (_index, _theme) = ((index + _exhibits.Length) % _exhibits.Length, theme);
        // The old exhibit goes at once, so the two never stand in the same place. The index above
        // has wrapped by then: -1 becomes the last exhibit and the length becomes 0.
        _shown?.Destroy(immediately: true);
        _shown = World.Add(
            new SceneObject("Exhibit") { TrackLooks.Surroundings(theme), _exhibits[_index].Create(theme) }
        );
        Caption.Value = $"{theme}: {_exhibits[_index].Name}";
    }

    protected override void OnFrame()
    {
        var pointer = World.Input.Pointer(0);
        // A press that hits no button plays the model. The frame of the press doesn't turn the
        // camera, because the last pointer position may be from somewhere else and would make it
        // jump.
        if (pointer.WasPressed && World.Ui.HitTest(pointer.Position) is null)
            Perform();
        else if (pointer.IsDown && !pointer.WasPressed)
            _orbit += (pointer.Position - _lastPointer) * new Vector2(0.3f, -0.2f);
        _lastPointer = pointer.Position;
        // Keeps the camera above the ground and short of looking straight down, where the yaw
        // would lose its meaning.
        _orbit.Y = Math.Clamp(_orbit.Y, 2, 80);
        var size = _exhibits[_index].Size;
        // The angles must be set first, because the position is found by stepping back along
        // Forward. The camera then looks at a point a third of the size above the ground.
        Object.LocalAngles = new Vector3(_orbit.Y, _orbit.X, 0);
        Object.Position = new Vector3(0, size * 0.33f, 0) - Object.Forward * size * 1.9f;
    }

    /// <summary>Plays what the model can do.</summary>
    void Perform()
    {
        _shown!.GetInChildren<DriverPuppet>()?.Cheer();
        foreach (var emitter in _shown.GetAllInChildren<ParticleEmitter>())
            emitter.Play();
    }
}
