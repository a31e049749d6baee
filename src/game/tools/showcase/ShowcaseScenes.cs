using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// A scene for each thing that the engine can do, so that a look tells whether all is well. Arrows lead from one to the
/// next.
/// </summary>
public static class ShowcaseScenes
{
    static readonly (string Name, Func<ShowcaseArt, IEnumerable<SceneObject>> Build)[] _scenes =
    [
        ("Heroes", HeroesScene.Build),
        ("Texts", TextScene.Build),
        ("Controls", ControlsScene.Build),
        ("Buttons", ButtonsScene.Build),
        ("Moves", MovesScene.Build),
        ("Effects", EffectsScene.Build),
        ("Space", SpaceScene.Build),
        ("Film", FilmScene.Build),
        ("Sounds", SoundScene.Build),
    ];

    public static IEnumerable<string> Names => _scenes.Select(scene => scene.Name);

    public static void Register(World world)
    {
        var art = new Lazy<ShowcaseArt>(() => new ShowcaseArt(world));
        foreach (var hero in HeroArt.Names)
            world.Templates.Add("showcase", hero, () => HeroesScene.Template(art.Value, hero));
        for (var i = 0; i < _scenes.Length; i++)
        {
            var at = i;
            world.Scenes.Add(_scenes[i].Name, () => [.. _scenes[at].Build(art.Value), Signpost(art.Value, at)]);
        }
    }

    /// <summary>A camera that sees interface units, and a canvas that fills its view.</summary>
    internal static SceneObject Stage(string background, params SceneObject[] elements)
    {
        var camera = new Camera { Background = Color.Hex(background) };
        var canvas = new SceneObject("Canvas", at: new Vector3(0, 0, 100))
        {
            UiRect.Fill(),
            new Canvas { Camera = camera },
        };
        foreach (var element in elements)
            canvas.Add(element);
        return new SceneObject("Camera", at: new Vector3(0, 0, -1000), tag: "MainCamera") { camera, canvas };
    }

    /// <summary>Where the pointer points in a scene that is seen through the main camera.</summary>
    internal static Vector3 Pointed(World world)
    {
        var camera = world.FindTagged("MainCamera")!.Get<Camera>()!;
        return camera.ScreenToWorld(new Vector3(world.Input.Pointer(0).Position, 1000));
    }

    static SceneObject Signpost(ShowcaseArt art, int at)
    {
        SceneObject Arrow(int way, Vector2 corner)
        {
            var to = _scenes[(at + way + _scenes.Length) % _scenes.Length].Name;
            var face = new SceneObject("Face")
            {
                UiRect.Fill(),
                new Image { Sprite = art["back"] },
            };
            // The picture of the arrow points to the left.
            var arrow = new SceneObject(way < 0 ? "Back" : "On")
            {
                UiRect.At(corner, -way * 34, -34, 55, 55),
                new TouchArea(),
                new Button { Face = face, Clicked = { () => World.Current.Scenes.Load(to) } },
                face,
            };
            arrow.LocalScale = new Vector3(-way, 1, 1);
            return arrow;
        }

        var camera = new Camera { Order = 10, Clearing = Clearing.Depth };
        return new SceneObject("Signpost", at: new Vector3(0, 10_000, 0))
        {
            camera,
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = camera, Order = 10 },
                Arrow(-1, new Vector2(0, 1)),
                Arrow(1, new Vector2(1, 1)),
                new SceneObject("Name")
                {
                    UiRect.At(new Vector2(0.5f, 1), 0, -30, 300, 40),
                    new Text
                    {
                        Value = _scenes[at].Name,
                        Font = "Title",
                        Size = 26,
                        Color = Color.White,
                        Outline = 0.12f,
                        OutlineColor = Widgets.Ink,
                    },
                },
            },
        };
    }
}
