using System.Numerics;

namespace Zorvane;

// Morning over the meadow: the game's name rises letter by letter, and the heroes are already there.
public sealed partial class SplashScreenView
{
    const float LetterSize = 96;
    const float HeroSize = 2.5f;

    /// <summary>Letters of the name, with their colours and the width that each takes.</summary>
    static readonly (string Letter, string Color, float Width)[] _name =
    [
        ("Z", "#FF8A3D", 62),
        ("o", "#FFC93C", 62),
        ("r", "#5CCB5F", 42),
        ("v", "#16B8A6", 56),
        ("a", "#4CC3FF", 60),
        ("n", "#7B4FE0", 60),
        ("e", "#FF5D5D", 58),
    ];

    internal static SceneObject Template()
    {
        var rays = new SceneObject("Rays")
        {
            UiRect.Box(0, 20, 900, 900),
            new RawImage { Texture = Picture("rays") },
        };
        var morning = new SceneObject("Morning")
        {
            UiRect.Box(0, 0, Display.Reference.X, Display.Reference.Y),
            new CoversParent(),
            Background("sky"),
            rays,
            Background("land"),
            Hero("rennic", -175, -126, "wave"),
            Hero("tavish", 0, -122, "cheer"),
            Hero("sorvel", 175, -124, "idle"),
        };
        var logo = new CanvasGroup();
        var name = new SceneObject("Name") { UiRect.Fill(), logo };
        var letters = Letters().ToList();
        letters.ForEach(name.Add);
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Transition);
        canvas.Add(morning);
        canvas.Add(name);
        canvas.Add(
            new SceneObject("Build")
            {
                UiRect.At(Vector2.Zero, 50, 12, 80, 16),
                new Text { Size = 9, Color = Color.White },
                new BuildEnvSettings(),
            }
        );
        var view = new SplashScreenView
        {
            ChildrenToCycleThrough = { logo },
            _letters = letters,
            _rays = rays,
        };
        return new SceneObject { view, canvas };
    }

    static Texture? Picture(string name) => World.Current.Resource<Texture>(RenderingPlatform.Sized($"Splash/{name}"));

    static SceneObject Background(string name) =>
        new(name)
        {
            UiRect.Fill(),
            new RawImage { Texture = Picture(name) },
        };

    static IEnumerable<SceneObject> Letters()
    {
        var x = -_name.Sum(letter => letter.Width) / 2;
        for (var i = 0; i < _name.Length; i++)
        {
            var (letter, color, width) = _name[i];
            yield return new SceneObject(letter)
            {
                UiRect.Box(x + width / 2, 96, 110, 130),
                new Text
                {
                    Value = letter,
                    Font = "Title",
                    Size = LetterSize,
                    Color = Color.Hex(color),
                    Outline = 0.05f,
                    OutlineColor = Widgets.Ink,
                },
            };
            x += width;
        }
    }

    static SceneObject Hero(string name, float x, float y, string motion) =>
        new(name, at: new Vector3(x, y, 0), scale: HeroSize)
        {
            HeroArt.Body(name),
            HeroArt.Motions(new AnimationGraph(new AnimationState(motion))),
        };
}
