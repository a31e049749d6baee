/*
 * Checks decorative components: seasonal objects, hovering, idle animations, belts, rotators,
 * random variants and deparenting. Each test builds its own GameWorld, adds objects that carry the
 * component, advances the game by frames or seconds and compares positions, angles or states.
 * Results with a random part are checked against ranges, or against a second object, instead of
 * exact values.
 */
using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Small, purely decorative components.</summary>
public class DecorationTests
{
    static readonly Color _red = new(1, 0, 0);

    /// <summary>
    /// An object goes in November if it is only for Christmas, and in December if it is never for
    /// Christmas, even when both flags are set. The colour is expected only in December, on an
    /// object that stays.
    /// </summary>
    [Theory]
    [InlineData(12, true, false, false)]
    [InlineData(11, true, false, true)]
    [InlineData(12, false, true, true)]
    [InlineData(11, false, true, false)]
    [InlineData(12, true, true, true)]
    public void SeasonalObjectsDependOnDecember(int month, bool onlyThen, bool neverThen, bool goes)
    {
        // Half past midnight at +02:00 still belongs to the previous month in UTC, so the cases
        // hold only if the device's local date is used.
        var night = new DateTimeOffset(2026, month, 1, 0, 30, 0, TimeSpan.FromHours(2));
        using var game = new GameWorld(device: new Device { Now = () => night });
        var sprite = new SpriteRenderer();
        var thing = game.World.Add(
            new SceneObject
            {
                new ChristmasComponent
                {
                    DestroyIfNotChristmas = onlyThen,
                    DestroyIfChristmas = neverThen,
                    SetColour = true,
                    ChristmasColour = _red,
                    SpriteToColour = sprite,
                },
                sprite,
            }
        );
        game.Frames(1);
        Assert.Equal((goes, month == 12 && !goes), (thing.IsDestroyed, sprite.Color == _red));
    }

    /// <summary>
    /// The component moves its child between the child's own height, 2, and 2 + 3 = 5. Both objects
    /// have the same settings, so a gap above 0.1 in some frame shows that they are not in step.
    /// </summary>
    [Fact]
    public void HoveringObjectsFloatOutOfSync()
    {
        using var game = new GameWorld();
        var heights = new List<float>();
        var first = Hovering();
        var second = Hovering();
        var differ = false;
        for (var frame = 0; frame < 300; frame++)
        {
            game.Frames(1);
            heights.Add(first.LocalPosition.Y);
            differ |= MathF.Abs(first.LocalPosition.Y - second.LocalPosition.Y) > 0.1f;
        }
        Assert.True(differ);
        Assert.Equal((2, 5), (heights.Min(), MathF.Round(heights.Max(), 2)));

        SceneObject Hovering()
        {
            var child = new SceneObject("child", at: new Vector3(0, 2, 0));
            game.World.Add(
                new SceneObject
                {
                    new HoveringObjectAnimation { AnimationHeight = 3, AnimationSpeed = 0.5f },
                    child,
                }
            );
            return child;
        }
    }

    [Fact]
    public void AnIdleAnimationPlaysPeriodically()
    {
        using var game = new GameWorld();
        var animator = new Animator
        {
            Graph = new AnimationGraph(
                new AnimationState("Rest", new AnimationTransition("Wave", When: "Wave")),
                new AnimationState("Wave", new AnimationTransition("Rest", AtEnd: true))
            ),
            Clips = [new AnimationClip { Name = "Wave", Length = 0.5f }],
        };
        game.World.Add(
            new SceneObject
            {
                new PlayAnimationOnIdle { AnimationTriggerToPlay = "Wave" },
                animator,
            }
        );
        var times = new List<double>();
        // 3600 frames make one minute. waved holds the state of the previous frame, so a wave that
        // lasts half a second is recorded once, at its start.
        for (var (frame, waved) = (0, false); frame < 60 * 60; frame++)
        {
            game.Frames(1);
            var waves = animator.State == "Wave";
            if (waves && !waved)
                times.Add(frame / 60.0);
            waved = waves;
        }
        Assert.Equal(10.1, times[0], 0.1);
        // Pairing each start with the next one gives the gaps between waves, which vary from 8 to
        // about 12 seconds.
        Assert.All(times.Zip(times.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 8, 12.1));
    }

    [Fact]
    public void ABeltFollowsItsSetAndTweenedSpeed()
    {
        using var game = new GameWorld();
        var wheel = new SceneObject("wheel");
        var belt = new ConveyerBeltItem();
        game.World.Add(
            new SceneObject
            {
                belt,
                new Animator
                {
                    Graph = new AnimationGraph(new AnimationState("Run") { SpeedParameter = "Speed" }),
                    Clips =
                    [
                        new AnimationClip
                        {
                            // The clip turns the wheel by 100 degrees in 100 seconds, so at speed
                            // 1 the wheel turns one degree per second.
                            Name = "Run",
                            Length = 100,
                            Tracks =
                            {
                                ["wheel"] = new ClipTrack { Rotation = [new(0, 0), new(100, 100, Ease.Linear)] },
                            },
                        },
                    ],
                },
                wheel,
            }
        );
        belt.Reset();
        Assert.Equal(0, Turned(1), 2);
        belt.SetSpeed(1);
        // The tween to 0 waits 0.5 seconds and then takes 0.2. The first half second therefore
        // turns the full 0.5 degrees, the second about 0.2 * 0.5 = 0.1.
        belt.TweenSpeed(0, 0.2f, 0.5f);
        Assert.Equal(0.5f, Turned(0.5), 2);
        Assert.InRange(Turned(0.5), 0.05f, 0.15f);
        belt.SetSpeed(1);
        belt.TweenSpeed(0.5f, 1, 0);
        // Reset has to stop the belt and also end the tween just begun, which would otherwise keep
        // the wheel turning.
        belt.Reset();
        Assert.Equal(0, Turned(1), 2);

        float Turned(double seconds)
        {
            var before = wheel.LocalAngleZ;
            game.Seconds(seconds);
            return wheel.LocalAngleZ - before;
        }
    }

    [Fact]
    public void RotatorsRandomVariantsAndDeparentApplyTheirEffects()
    {
        using var game = new GameWorld();
        var steady = game.World.Add(
            new SceneObject(angle: 10)
            {
                new RotateConstantOnAxis { RotationSpeed = 90, RotateOnZAxis = true },
            }
        );
        var child = new SceneObject("child");
        game.World.Add(
            new SceneObject
            {
                new RotateOnRandomAxis { AnimationSpeed = 90, RotateZAxis = true },
                child,
            }
        );
        var looks = game.World.Add(
            new SceneObject
            {
                new RandomlyEnableChildObject(),
                new SceneObject("a"),
                new SceneObject("b"),
                new SceneObject("c"),
            }
        );
        // free sits at 1 inside made, which sits at 1 inside holder. Deparent moves free up to
        // holder, and its world position has to stay at 1 + 1 = 2.
        var free = new SceneObject("free", at: Vector3.UnitX) { new Deparent() };
        var holder = game.World.Add(new SceneObject("holder") { new SceneObject("made", at: Vector3.UnitX) { free } });
        game.Seconds(1);
        // The start angle of 10 plus 90 degrees in one second gives 100. The random rotator turns
        // its child instead of itself, only about Z, and by at most 90 degrees either way.
        Assert.Equal(100, steady.LocalAngleZ, 1);
        Assert.InRange(MathF.Abs(child.LocalAngleZ), 0.1f, 90);
        Assert.Equal((0, 0), (child.LocalAngles.X, child.LocalAngles.Y));
        Assert.Single(looks.Children, static look => look.Active);
        Assert.Equal((holder, 2), (free.Parent, free.Position.X));
    }
}
