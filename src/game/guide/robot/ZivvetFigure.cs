using System.Numerics;

namespace Zorvane;

/// <summary>
/// Zivvet's character with what he does by himself: he bobs, blinks, turns his rotor and key, and moves his mouth while
/// a voice line plays. <see cref="ZVRobotController"/> adds flight and arms.
/// </summary>
public sealed class ZivvetFigure : Component
{
    /// <summary>Half the width of his head with its ears, in UI units.</summary>
    public const float HalfWidth = 44;

    const string CelebrateTrigger = "Celebrate";
    const float RotorTurnsPerSecond = 5;
    const float KeyTurnsPerSecond = 0.5f;
    const float SyllableSeconds = 0.1f;

    /// <summary>The amplitude below which the voice counts as pausing.</summary>
    const float PauseLevel = 0.015f;

    static readonly FaceMouth[] _syllables = [FaceMouth.Ah, FaceMouth.Ee, FaceMouth.Oh];

    static readonly AnimationGraph _graph = new(
        new AnimationState("hover", new AnimationTransition("celebrate", When: CelebrateTrigger)),
        new AnimationState("celebrate", new AnimationTransition("hover", AtEnd: true))
    );

    [Authored]
    Character _character = null!;

    SceneObject? _blades;
    SceneObject? _key;
    double _nextSyllableTime;
    int _syllable;

    public CharacterFaceAnimator Face => Object.Require<CharacterFaceAnimator>();

    /// <summary>Builds the figure, about 110 UI units tall, with its origin at his chin.</summary>
    public static SceneObject Template()
    {
        var bundle = GuideArt.Bundle;
        var character = new Character
        {
            Data = bundle.Load<CharacterData>("zivvet"),
            Atlas = bundle.Load<Atlas>(RenderingPlatform.WithResolution("zivvet")),
        };
        return new SceneObject("Zivvet")
        {
            character,
            new Animator { Graph = _graph, Clips = bundle.LoadAll<AnimationClip>() },
            new CharacterFaceAnimator { Character = character },
            new ZivvetFigure { _character = character },
        };
    }

    /// <summary>Hops and cheers for a second.</summary>
    public void Celebrate()
    {
        Object.Require<Animator>().Trigger(CelebrateTrigger);
        Face.PlayAnimation(FaceAnimationLibrary.Happy, force: true);
    }

    /// <summary>Turns the pupils to a world position, or to the player for null.</summary>
    public void LookAt(Vector3? position) => _character.LookAt(position);

    protected override void OnStarted() => (_blades, _key) = (_character.Part("blades"), _character.Part("near-ear"));

    protected override void OnFrame()
    {
        // Flat parts seem to spin when their width or height swings through zero.
        _blades?.LocalScale = new Vector3(Swing(RotorTurnsPerSecond), 1, 1);
        _key?.LocalScale = new Vector3(1, Swing(KeyTurnsPerSecond), 1);
        if (World.Time.Now < _nextSyllableTime)
            return;
        _nextSyllableTime = World.Time.Now + SyllableSeconds;
        Face.ShowMouth(NextMouth());
    }

    float Swing(float turnsPerSecond)
    {
        var swing = (float)Math.Cos(World.Time.Now * turnsPerSecond * Math.Tau);
        return MathF.CopySign(MathF.Max(MathF.Abs(swing), 0.3f), swing);
    }

    FaceMouth NextMouth()
    {
        var voice = Services.Sound?.VOChannel.GetNextAvailableAudioSource().Voice;
        if (voice is not { IsPlaying: true })
            return Object.Require<Animator>().State == "celebrate" ? FaceMouth.Open : FaceMouth.Smile;
        if (voice.Level < PauseLevel)
            return FaceMouth.Mm;
        _syllable = (_syllable + World.Random.Next(1, _syllables.Length)) % _syllables.Length;
        return _syllables[_syllable];
    }
}
