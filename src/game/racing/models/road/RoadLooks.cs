/*
 * Pairs the names of road pieces with factories that build their scene objects for a theme. All
 * yields the pairs lazily, and a piece is built only when its factory runs. Each run makes new
 * objects, but Toy.Part takes their meshes from a cache keyed by model and theme. Models are
 * therefore passed as static methods and turned by a yaw on the object, so all directions of a
 * piece share one mesh.
 */
using System.Numerics;
using static Zorvane.Racing.RoadShape;

namespace Zorvane.Racing;

/// <summary>Assembles the look of each road piece from a model, a yaw and the world's roadside ornaments.</summary>
static class RoadLooks
{
    /// <summary>The sides of a cell by their letters in piece names; each is a quarter turn on from the last.</summary>
    static readonly (string Letter, string Name)[] _sides = [("U", "Up"), ("R", "Right"), ("D", "Down"), ("L", "Left")];

    public static IEnumerable<(string Name, Func<RaceTheme, SceneObject> Create)> All()
    {
        yield return ("Start", theme => Road(RoadModels.Start, theme, 90, Roadside.Spectators(theme, 1.7f)));
        yield return ("RoadH", theme => Straight(theme, 90));
        yield return ("RoadV", theme => Straight(theme, 0));
        yield return (
            "Road3",
            theme => new("Look") { Straight(theme, 90, -CellSize), Straight(theme, 90), Straight(theme, 90, CellSize) }
        );
        yield return ("BridgeH", theme => Road(RoadModels.Bridge, theme, 90));
        yield return ("BridgeV", theme => Road(RoadModels.Bridge, theme, 0));
        yield return ("Cross", Crossroad);
        for (var i = 0; i < _sides.Length; i++)
        {
            // A factory may run after the loop has moved on, and i is one variable for all passes,
            // so the lambdas capture yaw, which is new in each pass.
            var yaw = i * 90;
            // Models are entered from behind and bends leave to the right, so a bend's name joins
            // its two open sides. For i = 1 the names are RampR, JumpR, CornerDL, BridgeDL and
            // plain Finish, as behind is L.
            var (ahead, right, behind) = (_sides[i].Letter, _sides[(i + 1) % 4].Letter, _sides[(i + 2) % 4].Letter);
            yield return ("Ramp" + ahead, theme => Road(RoadModels.Ramp, theme, yaw));
            yield return ("Jump" + ahead, theme => Road(RoadModels.Jump, theme, yaw));
            yield return ("Corner" + right + behind, theme => Road(RoadModels.Bend, theme, yaw, Roadside.Bend(theme)));
            yield return ("Bridge" + right + behind, theme => Road(RoadModels.RaisedBend, theme, yaw));
            yield return (
                behind == "L" ? "Finish" : "Finish" + behind,
                theme => Road(RoadModels.Finish, theme, yaw, Roadside.Spectators(theme, 3))
            );
        }
    }

    public static SceneObject FinishLine(RaceTheme theme)
    {
        var star = Toy.Part("Star", ItemModels.Star, ToyRole.Item, new Vector3(0, 6.3f, 0))
            .Scaled(2.6f)
            .With(new IdleMotion { Sway = new Vector3(0, 25, 8), Period = 2 });
        // As scenery it keeps its thin posts in the distance, from where the child looks out for it.
        return new("Look")
        {
            Toy.Part("Arch", RoadModels.FinishLine, ToyRole.Scenery, theme: theme).Rotated(0, 90, 0).With(star),
        };
    }

    /// <summary>
    /// The yaw sits on the inner part, so ornaments turn with the road, while the outer object
    /// stays unrotated and Straight can shift it along x whatever the yaw.
    /// </summary>
    static SceneObject Road(Action<Pen> model, RaceTheme theme, float yaw, params SceneObject[] ornaments) =>
        new("Look") { Toy.Part("Road", model, ToyRole.Road, theme: theme).Rotated(0, yaw, 0).With(ornaments) };

    static SceneObject Straight(RaceTheme theme, float yaw, float x = 0)
    {
        var look = Road(RoadModels.StraightRoad, theme, yaw, Roadside.Straight(theme));
        look.LocalPosition = new Vector3(x, 0, 0);
        return look;
    }

    static SceneObject Crossroad(RaceTheme theme)
    {
        var look = Road(RoadModels.Crossroad, theme, 0);
        for (var i = 0; i < _sides.Length; i++)
        {
            // Arms are children of the unrotated look, so each needs this turned offset as well as
            // its own yaw.
            var outwards = Vector3.Transform(Vector3.UnitZ, Space.Rotation(new Vector3(0, i * 90, 0)));
            look.With(Arm("Door", RoadModels.Door, (float)RoadParts.WallOffset), Arm("Entry", RoadModels.Entry, 4.2f));

            SceneObject Arm(string name, Action<Pen> model, float distance) =>
                Toy.Part(name + _sides[i].Name, model, ToyRole.Road, outwards * distance, theme).Rotated(0, i * 90, 0);
        }
        return look;
    }
}
