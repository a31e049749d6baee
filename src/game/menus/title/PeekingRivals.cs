namespace Zorvane;

/// <summary>The rivals behind the title's hedge. One at a time rises, has a look and ducks again.</summary>
public sealed class PeekingRivals : Component
{
    const float HiddenY = -130;
    const float ShownY = -6;

    [Authored]
    List<SceneObject> _rivals = [];

    internal static SceneObject Template()
    {
        var rivals = new PeekingRivals
        {
            _rivals = [Rival("filcha", -75), Rival("dumplock", -135), Rival("tupwick", -90)],
        };
        var hedge = TitleScenery.Picture("title-hedge", -112, 30);
        return MenuParts.Group("Rivals", 0, 0, [.. rivals._rivals, hedge]).AnchoredAt(1, 0).With(rivals);
    }

    static SceneObject Rival(string name, float x)
    {
        var character = HeroArt.CreateCharacter(name, enlarged: true);
        character.FacesLeft = true;
        return new SceneObject(name, at: new(x, HiddenY, 0), scale: 1.55f)
        {
            character,
            HeroArt.CreateAnimator(new AnimationGraph(new AnimationState("idle"))),
        };
    }

    protected override void OnStarted() => Run(TakeTurns());

    IEnumerator<Wait> TakeTurns()
    {
        yield return Wait.Seconds(1);
        for (var turn = 0; ; turn = (turn + 1) % _rivals.Count)
        {
            yield return Wait.Seconds(1.2);
            yield return _rivals[turn].MoveLocalYTo(ShownY, new Motion(0.6f, Ease.OutBack));
            yield return Wait.Seconds(2.6);
            yield return _rivals[turn].MoveLocalYTo(HiddenY, new Motion(0.3f, Ease.InBack));
        }
    }
}
