using Zorvane.Core;

namespace Zorvane;

/// <summary>
/// A rival at the edge of a level. It follows the hero with its eyes, gloats when a run fails and sulks when one
/// succeeds.
/// </summary>
public sealed partial class Rival : Component
{
    /// <summary>The rivals' names, which a level's <c>SelectedEnemy</c> can have.</summary>
    public static readonly IReadOnlyList<string> Names = ["Filcha", "Dumplock", "Tupwick"];

    /// <summary>
    /// The other values of <c>SelectedEnemy</c>: hidden levels with a picture of their own for the result. One that begins
    /// with a rival's name has that rival too.
    /// </summary>
    public static readonly IReadOnlyList<string> Finales =
    [
        "FirstStepsFinale",
        "FilchaFinale",
        "TupwickFinale",
        "DumplockFinale",
    ];

    /// <summary>Returns the name of the rival who stands in a level with this <c>SelectedEnemy</c>, or null.</summary>
    public static string? FigureOf(string enemy) =>
        Names.FirstOrDefault(name => enemy.StartsWith(name, StringComparison.Ordinal));

    // Animator triggers. A rival's sounds are named after it and the trigger: "FilchaGloat".
    const string Idle = nameof(Idle);
    const string Gloat = nameof(Gloat);
    const string Sulk = nameof(Sulk);
    const string Preen = nameof(Preen);

    /// <summary>Seconds that a rival's sound waits, so that the hero's is heard first.</summary>
    const float SoundDelay = 0.55f;

    public string RivalName = "";
    public Character Figure = null!;
    public Animator Animator = null!;

    GameEngine? _engine;

    protected override void OnStarted()
    {
        _engine = World.Find<GameEngine>();
        _engine?.EventLevelFailed.Add(HandleFailure);
        _engine?.GameCelebrate.Add(HandleSuccess);
        _engine?.EventRewindOnComplete.Add(HandleReplay);
    }

    void HandleFailure() => React(Gloat);

    void HandleSuccess() => React(Sulk);

    void HandleReplay() => Animator.Trigger(Idle);

    void React(string trigger)
    {
        Animator.Trigger(trigger);
        Services.Sound.SFXChannel.PlayFromAssetBundle(
            RivalName + trigger,
            HeroArt.Bundle,
            variant: "",
            delay: SoundDelay
        );
    }

    /// <summary>Runs after the animator, to override the idle clip's own glances.</summary>
    protected override void OnLate()
    {
        if (Animator.State == IdleState && _engine.OrNull()?.Actors is [var hero, ..] && hero.Exists())
            Figure.LookAt(hero.Object.Position);
    }
}
