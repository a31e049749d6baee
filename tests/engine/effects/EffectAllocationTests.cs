/*
 * Guards the frame loop against memory allocation: a character with a looping animation, a trail,
 * a line and a particle emitter runs until its buffers have settled. Further frames, covering both
 * stepping the world and building the draw list, must then allocate zero bytes.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class EffectAllocationTests
{
    [Fact]
    public void Running_animations_and_effects_allocate_nothing()
    {
        using var test = new TestWorld();
        test.World.Add(new SceneObject("Camera", at: new Vector3(0, 0, -10)) { new Camera() });
        var swing = new AnimationClip
        {
            Name = "swing",
            Loop = true,
            Tracks =
            {
                ["arm"] = new ClipTrack { Rotation = [new(0, 0), new(0.5f, 40)], Alpha = [new(0, 1), new(0.5f, 0.5f)] },
                ["face"] = new ClipTrack { ActiveChild = [new(0, "awake"), new(0.9f, "asleep")] },
            },
        };
        var animator = new Animator { Graph = new AnimationGraph(new AnimationState("swing")), Clips = [swing] };
        var puppet = TestCharacter.Build(animator);
        puppet.Add(new TrailRenderer());
        puppet.Add(new LineRenderer { Points = [default, new Vector3(9, 0, 0), new Vector3(9, 9, 0)] });
        puppet.Add(
            new ParticleEmitter
            {
                Effect = new ParticleEffect { Rate = 60, Loop = true },
            }
        );
        test.World.Add(puppet);

        // Moving the puppet each frame gives the trail new points to store, so the measurement
        // covers a trail that really changes.
        void Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                puppet.Position += new Vector3(1, 0, 0);
                test.World.Step();
                test.World.Rendering.BuildDrawList();
            }
        }

        // Warm-up: one-time costs and growing buffers belong to these 300 frames, outside the 120
        // that are measured.
        Frames(300);
        Assert.Equal(0, Allocations.Measure(() => Frames(120)));
    }
}
