using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class ReactsToActorEnteringCollumn
{
    /// <summary>Template for a fern that unrolls when the hero reaches its column.</summary>
    internal static SceneObject Fern()
    {
        var curled = Plant("curled", "FernCurled");
        var open = Plant("open", "FernOpen");
        open.Add(new Animator { Graph = new AnimationGraph(new AnimationState("Unroll")), Clips = [Unroll()] });
        return new SceneObject
        {
            new ReactsToActorEnteringCollumn { InActiveObject = curled, ActiveObject = open },
            curled,
            open,
        };
    }

    /// <summary>Creates a plant with its pivot at the bottom of the cell, so that it scales from the ground.</summary>
    static SceneObject Plant(string name, string sprite) =>
        new(name, at: new Vector3(0, -0.5f, 0))
        {
            new TimeRewinder(),
            LevelArt.SpriteObject("picture", sprite, new Vector3(0, 0.5f, 0), LevelArt.ItemOrder - 1),
        };

    static AnimationClip Unroll() =>
        new()
        {
            Name = "Unroll",
            Length = 0.9f,
            Tracks =
            {
                [""] = new ClipTrack
                {
                    Scale = [new(0, 0.5f), new(0.35f, 1.08f), new(0.6f, 0.97f), new(0.9f, 1)],
                    Rotation = [new(0, -16), new(0.3f, 7), new(0.55f, -3), new(0.9f, 0)],
                },
            },
        };
}
