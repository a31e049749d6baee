/*
 * Builds the scene trees of the road obstacles from the pen models in ObstacleModels. The
 * factories make their pieces with Part, which gives them the item role, and gather them under
 * Holder. Motion comes either from IdleMotion components, which need no trigger, or from clips
 * made with ToyAnimation.Once, which start on a named trigger. Clips find their targets by part
 * name, so the names given in Trestle and Funnel must stay the same as those in their tracks.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Creates each obstacle's "Holder": its models and their idle motion. The road runs along z.</summary>
static class ObstacleLooks
{
    /// <summary>
    /// The default name matters: the clip in Funnel moves the part called "Model", which gets that
    /// name from here.
    /// </summary>
    static SceneObject Part(Action<Pen> model, Vector3 at = default, string name = "Model") =>
        Toy.Part(name, model, ToyRole.Item, at);

    static SceneObject Holder(params SceneObject[] parts) => new SceneObject("Holder").With(parts);

    static SceneObject Drifting(Action<Pen> model, Vector3 at, Vector3 drift, float period, float phase) =>
        Part(model, at)
            .With(
                new IdleMotion
                {
                    Drift = drift,
                    Period = period,
                    Phase = phase,
                }
            );

    /// <summary>
    /// The drop starts at the tip of the spout, which the can's tilt in the model puts near (-0.6,
    /// 0.95, 0.33). It falls 0.85, from y 0.9 to 0.05, so moving the can means moving the drop.
    /// </summary>
    public static SceneObject OilCan() =>
        Holder(
            Part(ObstacleModels.OilCan),
            Drifting(ObstacleModels.OilDrop, new(-0.62f, 0.9f, 0.35f), new(0, -0.85f, 0), 0.9f, 0)
        );

    /// <summary>
    /// The planks rest against the leg struts on the -z side. At height 0.45 a strut's centre is at
    /// z -0.2 and its radius is 0.08, so the low plank sits at -0.3; higher up the struts have
    /// closed in, and -0.17 is enough.
    /// </summary>
    public static SceneObject Trestle() =>
        Holder(
            Part(ObstacleModels.TrestleLeg, new(-0.62f, 0, 0), "LeftLeg"),
            Part(ObstacleModels.TrestleLeg, new(0.62f, 0, 0), "RightLeg"),
            Part(ObstacleModels.TrestlePlank, new(0, 0.92f, -0.17f), "TopPlank"),
            Part(ObstacleModels.TrestlePlank, new(0, 0.45f, -0.3f), "LowPlank"),
            Toy.Shadow(0.95f, 0.5f)
        );

    /// <summary>Creates the animator that throws the parts of <see cref="Trestle"/> about.</summary>
    public static Animator Toppling(string trigger)
    {
        // X runs evenly while Y slows towards its peak at 0.45 and speeds up on the way down,
        // which together give a thrown arc. The part shrinks to nothing in the last fifth, so no
        // debris is left lying.
        static ClipTrack Thrown(float x, float height, float turn) =>
            new()
            {
                X = [new(0, 0), new(1, x, Ease.Linear)],
                Y = [new(0, 0), new(0.45f, height, Ease.OutQuad), new(1, 0, Ease.InQuad)],
                Rotation = [new(0, 0), new(1, turn, Ease.Linear)],
                Scale = [new(0.8f, 1), new(1, 0)],
            };

        return ToyAnimation.Once(
            trigger,
            ("LeftLeg", Thrown(-1.8f, 0.9f, 300)),
            ("RightLeg", Thrown(1.8f, 1.1f, -300)),
            ("TopPlank", Thrown(0.9f, 2, -540)),
            ("LowPlank", Thrown(-1.1f, 1.6f, 480))
        );
    }

    public static SceneObject AppleCrate() => Holder(Part(ObstacleModels.AppleCrate), Toy.Shadow(0.95f, 0.95f));

    public static SceneObject Puddle() =>
        Holder(
            Part(ObstacleModels.Puddle),
            Drifting(ObstacleModels.MudBubble, new(-0.45f, 0.05f, -0.3f), new(0, 0.3f, 0), 1.1f, 0),
            Drifting(ObstacleModels.MudBubble, new(0.4f, 0.05f, -0.45f), new(0, 0.3f, 0), 1.1f, 0.5f)
        );

    public static SceneObject BubbleGum() =>
        Holder(
            Part(ObstacleModels.Gum),
            Part(ObstacleModels.GumBubble, new(0, 0.25f, 0))
                .With(new IdleMotion { Sway = new(0, 0, 12), Period = 1.3f })
        );

    public static SceneObject Funnel()
    {
        var toot = new ClipTrack
        {
            Stretch = [new(0, 1), new(0.1f, 0.65f), new(0.25f, 1.4f), new(0.45f, 0.85f), new(0.6f, 1)],
        };
        // The camera turn and the toot belong to "SmokeBombAnim". The shadow and the puffs hang on
        // the holder beside it, so that neither is turned or stretched with the funnel.
        var holder = Holder(
            new SceneObject("SmokeBombAnim")
            {
                new FacesCamera(),
                ToyAnimation.Once(SmokeBombObstacle.HitState, ("Model", toot)),
                Part(ObstacleModels.Funnel),
            },
            Toy.Shadow(0.85f, 0.85f)
        );
        // Dividing by 3f gives the phases 0, 0.33 and 0.67, so the puffs follow one another. An
        // integer division would give 0 for all three, and they would rise as one.
        for (var i = 0; i < 3; i++)
            holder.Add(Drifting(ObstacleModels.SmokePuff, new(0, 1.2f, 0), new(0.3f, 1.1f, 0), 1.6f, i / 3f));
        return holder;
    }

    public static SceneObject Magnet() =>
        Holder(
            Part(ObstacleModels.Bollard),
            Part(ObstacleModels.Magnet, new(0, 0.75f, 0), "Pivot").With(ObstacleEffects.MagnetField()),
            Toy.Shadow(0.7f, 0.7f)
        );

    public static SceneObject Signpost() =>
        Holder(
            Part(ObstacleModels.Post),
            Part(ObstacleModels.Arrows).With(new IdleMotion { Sway = new(0, 40, 5), Period = 1.2f }),
            Toy.Shadow(0.7f, 0.7f)
        );

    public static SceneObject Snowflake() =>
        Holder(
            Part(ObstacleModels.IcePatch),
            Part(ObstacleModels.Snowflake, new(0, 1.15f, 0))
                .With(new IdleMotion { Spin = new(0, 0, 50), Bob = new(0, 0.07f, 0) })
        );

    public static SceneObject Snail() =>
        Holder(
            Part(ObstacleModels.Snail).With(new IdleMotion { Sway = new(0, 8, 3), Bob = new(0.12f, 0, 0) }),
            Toy.Shadow(1, 0.55f)
        );

    public static SceneObject Woolball() => Holder(Part(ObstacleModels.Woolball), Toy.Shadow(0.65f, 0.65f));

    /// <summary>
    /// The whirl's height of 0.95 must match the centre of the ring in ObstacleModels.Gate.
    /// </summary>
    public static SceneObject Gate() =>
        Holder(
            Part(ObstacleModels.Gate),
            Part(ObstacleModels.Whirl, new(0, 0.95f, 0)).With(new IdleMotion { Spin = new(0, 0, -200) }),
            Part(ObstacleModels.Orbit, name: "Orbit"),
            Toy.Shadow(0.9f, 0.45f)
        );
}
