/*
 * Builds a single stage with a caption and leaves the reaction to presses to a PlayConfetti
 * component, which holds the confetti template.
 */
namespace Zorvane.Showcase;

/// <summary>Bursts confetti wherever it is pressed.</summary>
static class ConfettiScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var stage = ShowcaseScenes.Stage("#B0EAFF", ShowcaseScenes.Caption("Press anywhere", 0, -150));
        stage.Name = "ConfettiCamera";
        stage.Add(new PlayConfetti { confetti = Confetti.Template(below: 0, aside: 10) });
        return [stage];
    }
}
