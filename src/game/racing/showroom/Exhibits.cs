using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// The show room's models. A vehicle is the race's own. A driver or a power-up has a template NAME + "Exhibit" in its
/// bundle, which poses the race's model for the stage.
/// </summary>
static class Exhibits
{
    /// <summary>The height of the container while it shows drivers.</summary>
    public const float DriverOffset = -0.7f;

    /// <summary>The degrees by which the carousel leans back while it shows drivers, so that they face the camera.</summary>
    public const float DriverTilt = 15;

    /// <summary>What the names of exhibits end in.</summary>
    public const string Suffix = "Exhibit";

    static readonly string[] _drivers = ["Rennic", "Tavish", "Sorvel"];

    public static void Register(Templates templates)
    {
        foreach (var name in _drivers)
            templates.Add("racing_driver_" + name.ToLowerInvariant(), "Racing" + name + Suffix, () => Driver(name));
    }

    /// <summary>Calls back with an entry's exhibit or else its own template, or with null if it has neither.</summary>
    public static void Load(SelectorCarouselData entry, Action<SceneObject?> loaded)
    {
        var hasExhibit = World.Current.Templates.Has(entry.AssetBundle, entry.Template + Suffix);
        GameService.Resources.LoadAsync(entry.AssetBundle, entry.Template + (hasExhibit ? Suffix : ""), "", loaded);
    }

    /// <summary>A puppet has no legs, so it sits in a cloud.</summary>
    static SceneObject Driver(string name)
    {
        var seat = new SceneObject("Seat") { DriverLooks.Create(name), Toy.Part("Cloud", Cloud, ToyRole.Vehicle) };
        seat.LocalPosition = Vector3.UnitY * (0.4f - DriverOffset);
        seat.Add(new IdleMotion { Bob = new(0, 0.04f, 0), Period = 2.2f });
        var shadow = ShowRoomStage.Shadow(0.5f).Rotated(-DriverTilt, 0, 0);
        shadow.LocalPosition = Vector3.UnitY * (0.06f - DriverOffset);
        return new SceneObject { seat.Rotated(0, 180, 0), shadow };
    }

    static void Cloud(Pen pen)
    {
        pen = pen.Ink(0.4).At(0, -0.17, 0);
        pen.Ball(Paint.White, 0.42, 0.16, 0.36);
        foreach (var (i, puff) in pen.Around(7).Index())
            puff.At(0, i % 2 * 0.03, 0.36).Ball(Paint.White, 0.2 - i % 3 * 0.02, 0.16, 0.17);
    }

    /// <summary>Builds a power-up's emblem, beside a toy car that shows its effect.</summary>
    public static SceneObject Powerup(SceneObject emblem, string name)
    {
        var holder = new SceneObject("Holder", new Vector3(-1.15f, 1, 0))
        {
            new IdleMotion { Bob = new(0, 0.05f, 0), Period = 2.2f },
            emblem,
        };
        return new SceneObject { holder.Scaled(0.7f), PowerupDemo.Template(name) };
    }
}
