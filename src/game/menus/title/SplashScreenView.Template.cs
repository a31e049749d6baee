using System.Numerics;

namespace Zorvane;

// A meadow in the morning with the three heroes, and the logo.
public sealed partial class SplashScreenView
{
    const float HeroSize = 2.5f;

    internal static SceneObject Template()
    {
        var rays = new SceneObject("Rays")
        {
            UiRect.Box(0, 20, 900, 900),
            new RawImage { Texture = LoadTexture("rays") },
            new Turning { DegreesPerSecond = 5 },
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
        var name = TitleScenery.Picture("logo", 0, 116).With(logo).With(new Swaying { Rock = 1.5f });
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
        var view = new SplashScreenView { ChildrenToCycleThrough = { logo } };
        return new SceneObject { view, canvas };
    }

    internal static Texture? LoadTexture(string name) =>
        World.Current.Resource<Texture>(RenderingPlatform.WithResolution($"Splash/{name}"));

    static SceneObject Background(string name) =>
        new(name)
        {
            UiRect.Fill(),
            new RawImage { Texture = LoadTexture(name) },
        };

    static SceneObject Hero(string name, float x, float y, string animation) =>
        new(name, at: new Vector3(x, y, 0), scale: HeroSize)
        {
            HeroArt.CreateCharacter(name),
            HeroArt.CreateAnimator(new AnimationGraph(new AnimationState(animation))),
        };
}
