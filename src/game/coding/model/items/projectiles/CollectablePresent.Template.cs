using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class CollectablePresent
{
    /// <summary>Scale of the parcel and parachute sprites.</summary>
    const float Size = 0.62f;

    /// <summary>Distance from the swing's pivot at the parachute down to the parcel, in cells.</summary>
    const float RopeLength = 0.78f;

    internal static SceneObject Template()
    {
        var burst = LevelEffects.CollectionBurst();
        // The effect must keep playing after the present has been hidden.
        burst.Require<SpriteAnimationVFX>().DeparentOnPlay = true;
        return new SceneObject
        {
            new BoxCollider { Size = new Vector3(0.5f, 0.6f, 1) },
            new CollectablePresent { BaseSFX = { Sounds.SndCollect5, Sounds.SndCollect6 } },
            new Animator { Graph = new AnimationGraph(new AnimationState("Swing")), Clips = [Swing()] },
            Picture("parachute", "Parachute"),
            Picture("present", "Parcel"),
            burst,
        };
    }

    static SceneObject Picture(string name, string sprite)
    {
        var picture = LevelArt.SpriteObject(name, sprite, order: LevelArt.ItemOrder - 1);
        picture.LocalScale *= Size;
        picture.Add(new TimeRewinder());
        return picture;
    }

    static AnimationClip Swing()
    {
        const float angle = 7;
        // Both sprites have their origin at the parcel's centre.
        var swing = new ClipTrack
        {
            Rotation = Swing(angle),
            X = Swing(RopeLength * MathF.Sin(angle * MathF.PI / 180)),
        };
        return new AnimationClip
        {
            Name = "Swing",
            Length = 1.6f,
            Loop = true,
            Tracks = { ["parachute"] = swing, ["present"] = swing },
        };
    }

    static ClipKey[] Swing(float amplitude) => [new(0, -amplitude), new(0.8f, amplitude)];
}
