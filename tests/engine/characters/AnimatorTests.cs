using System.Numerics;

namespace Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    // "rest" animates only the face, so other code is free to move the arm.
    static readonly AnimationClip _rest = new()
    {
        Name = "rest",
        Loop = true,
        Tracks = { ["face"] = new ClipTrack { ActiveChild = [new(0, "awake"), new(0.5f, "asleep")] } },
    };
    static readonly AnimationClip _wave = new()
    {
        Name = "wave",
        Loop = true,
        Length = 0.5f,
        Tracks = { ["arm"] = new ClipTrack { Rotation = [new(0, 90), new(0.25f, 60)] } },
    };
    static readonly AnimationClip _hit = new()
    {
        Name = "hit",
        Length = 0.2f,
        Tracks =
        {
            ["whole"] = new ClipTrack { X = [new(0, 5), new(0.2f, 10)], Stretch = [new(0, 0.5f)] },
        },
    };
    static readonly AnimationGraph _graph = new(
        new AnimationState("rest", new AnimationTransition("wave", When: "Move")),
        new AnimationState("wave", new AnimationTransition("rest", Unless: "Move")),
        new AnimationState("hit", new AnimationTransition("rest", AtEnd: true))
    )
    {
        AnyStateTransitions = [new AnimationTransition("hit", When: "Hit")],
    };

    readonly TestWorld _test = new();
    readonly Animator _animator = new() { Graph = _graph, Clips = [_rest, _wave, _hit] };
    readonly Character _character;

    public AnimatorTests()
    {
        _character = _test.World.Add(TestCharacter.Build(_animator)).Require<Character>();
        _test.Frames(1);
    }

    SceneObject Arm => _character.Part("arm")!;

    [Fact]
    public void Triggers_are_consumed_and_flags_of_the_same_name_persist()
    {
        _animator.Trigger("Nonsense");
        _animator.Trigger("");
        _animator.Set("Nonsense", true);
        _animator.Trigger("Move");
        _test.Frames(1);
        Assert.Equal("wave", _animator.State);
        _test.Frames(1);
        Assert.Equal("rest", _animator.State);

        _animator.Set("Move", true);
        _test.Frames(5);
        Assert.Equal("wave", _animator.State);
        _animator.Set("Move", false);
        _test.Frames(1);
        Assert.Equal("rest", _animator.State);

        _animator.Trigger("Move");
        _animator.ClearTrigger("Move");
        _test.Frames(1);
        Assert.Equal("rest", _animator.State);
    }

    [Fact]
    public void An_any_state_trigger_restarts_its_state_and_the_clip_s_end_leaves_it()
    {
        _animator.Trigger("Hit");
        _test.Frames(8);
        _animator.Trigger("Hit");
        _test.Frames(8);
        Assert.Equal("hit", _animator.State);
        _test.Frames(5);
        Assert.Equal("rest", _animator.State);
    }

    [Theory]
    [InlineData(0f, 1f, false, "rest")]
    [InlineData(1f, 0f, false, "rest")]
    [InlineData(1f, 0f, true, "wave")]
    [InlineData(1f, 1f, false, "wave")]
    public void A_frozen_or_paused_animator_takes_no_transition(
        float speed,
        float timeScale,
        bool realTime,
        string state
    )
    {
        (_animator.Speed, _animator.RealTime, _test.World.Time.Scale) = (speed, realTime, timeScale);
        _animator.Trigger("Move");
        _animator.Set("Move", true);
        _test.Frames(3);
        Assert.Equal(state, _animator.State);

        (_animator.Speed, _test.World.Time.Scale) = (1, 1);
        _test.Frames(1);
        Assert.Equal("wave", _animator.State);
    }

    [Fact]
    public void Clips_cross_fade_and_then_release_channels_that_are_no_longer_animated()
    {
        var before = Arm.LocalAngleZ;
        var fastest = 0f;
        void Watch(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                _test.Frames(1);
                fastest = MathF.Max(fastest, MathF.Abs(Arm.LocalAngleZ - before));
                before = Arm.LocalAngleZ;
            }
        }

        _animator.Set("Move", true);
        Watch(4);
        _animator.Set("Move", false);
        Watch(2);
        _animator.Set("Move", true);
        Watch(20);
        Assert.InRange(Arm.LocalAngleZ, 60, 90);
        _animator.Set("Move", false);
        Watch(20);
        Assert.Equal(0, Arm.LocalAngleZ, 0.001);
        Assert.InRange(fastest, 5, 20);

        Arm.LocalAngleZ = 33;
        _test.Frames(5);
        Assert.Equal(33, Arm.LocalAngleZ);
    }

    [Fact]
    public void A_reactivated_animator_restarts_from_the_rest_pose()
    {
        _animator.Trigger("Hit");
        _animator.Set("Move", true);
        _test.Frames(10);
        Assert.NotEqual(Vector3.One, _character.Part("whole")!.LocalScale);

        _character.Object.Active = false;
        _character.Object.Active = true;
        TestWorld.AssertNear(Vector3.One, _character.Part("whole")!.LocalScale);
        TestWorld.AssertNear(Vector3.Zero, _character.Part("whole")!.LocalPosition);
        _test.Frames(2);
        Assert.Equal("rest", _animator.State);
    }

    [Fact]
    public void A_copy_made_during_a_clip_starts_from_the_rest_pose()
    {
        _animator.Trigger("Hit");
        _test.Frames(10);
        var copy = _character.Object.Copy();
        TestWorld.AssertNear(Vector3.Zero, copy.Require<Character>().Part("whole")!.LocalPosition);

        copy.Require<Animator>().Play("hit");
        copy.Require<Animator>().Advance(0.2);
        TestWorld.AssertNear(new Vector3(10, 0, 0), copy.Require<Character>().Part("whole")!.LocalPosition);
        Assert.Equal("hit", _animator.State);
    }

    [Fact]
    public void A_number_parameter_sets_the_clip_s_speed()
    {
        var belt = new Animator
        {
            Graph = new AnimationGraph(new AnimationState("run") { SpeedParameter = "Speed" }),
            Clips =
            [
                new AnimationClip
                {
                    Name = "run",
                    Tracks = { [""] = new ClipTrack { X = [new(0, 0), new(1, 60, Ease.Linear)] } },
                },
            ],
        };
        var beltObject = _test.World.Add(new SceneObject("Belt", at: new Vector3(7, 0, 0)) { belt });
        belt.Set("Speed", 0.5f);
        _test.Frames(10);
        Assert.Equal(12, beltObject.LocalPosition.X, 0.001);
        belt.Set("Speed", 0);
        _test.Frames(10);
        Assert.Equal(12, beltObject.LocalPosition.X, 0.001);
    }

    public void Dispose() => _test.Dispose();
}
