using System.Numerics;

namespace Zorvane;

// A meadow in the morning with the three heroes, and the game's name as separate letters.
public sealed partial class SplashScreenView
{
    const float LetterSize = 96;
    const float HeroSize = 2.5f;

    /// <summary>The letters of the game's name, each with its colour and its width in UI units.</summary>
    static readonly (string Letter, string Color, float Width)[] _logoLetters =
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
            new RawImage { Texture = LoadTexture("rays") },
        };
        var morning = new SceneObject("Morning")
        {
            UiRect.Box(0, 0, Display.ReferenceSize.X, Display.ReferenceSize.Y),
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

    static Texture? LoadTexture(string name) =>
        World.Current.Resource<Texture>(RenderingPlatform.WithResolution($"Splash/{name}"));

    static SceneObject Background(string name) =>
        new(name)
        {
            UiRect.Fill(),
            new RawImage { Texture = LoadTexture(name) },
        };

    static IEnumerable<SceneObject> Letters()
    {
        var x = -_logoLetters.Sum(letter => letter.Width) / 2;
        for (var i = 0; i < _logoLetters.Length; i++)
        {
            var (letter, color, width) = _logoLetters[i];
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

    static SceneObject Hero(string name, float x, float y, string animation) =>
        new(name, at: new Vector3(x, y, 0), scale: HeroSize)
        {
            HeroArt.CreateCharacter(name),
            HeroArt.CreateAnimator(new AnimationGraph(new AnimationState(animation))),
        };
}
