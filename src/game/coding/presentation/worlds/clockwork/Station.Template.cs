/*
 * Holds the look of a station and the template that assembles it; the rest of the class decides
 * when each clip plays. Template hangs a machine from the rail, adds the trigger that demands the
 * instruction and, if asked, hangs a cover in front. Machine and cover are both built by Hanging
 * and share one graph, but each has its own animator, so that the cover can lift while the machine
 * works.
 */
using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane;

partial class Station
{
    /// <summary>
    /// These names serve as states of the graph, as names of clips and as arguments to Play, so the
    /// three can't drift apart.
    /// </summary>
    const string Rest = nameof(Rest);
    const string Work = nameof(Work);
    const string Shake = nameof(Shake);
    const string Lift = nameof(Lift);

    /// <summary>Where a station in the top row hangs from the rail.</summary>
    static readonly Vector3 _hook = new(0, 0.81f, 0);

    /// <summary>
    /// Machine and cover share these states, though neither has a clip for all of them: Lift
    /// belongs to the cover alone, Work and Shake to the machine. Play only what the animator has a
    /// clip for.
    /// </summary>
    static readonly AnimationGraph _graph = new(new(Rest), new(Work), new(Shake), new(Lift));

    static readonly AnimationClip[] _machineClips =
    [
        Clip(Rest, 1, new() { Stretch = [new(0, 1)], Rotation = [new(0, 0)] }),
        Clip(
            Work,
            0.9f,
            new() { Stretch = [new(0, 1), new(0.1f, 0.9f), new(0.28f, 1.16f), new(0.6f, 0.96f), new(0.9f, 1)] }
        ),
        Clip(
            Shake,
            0.9f,
            new() { Rotation = [new(0, 0), new(0.1f, 9), new(0.28f, -9), new(0.46f, 7), new(0.66f, -4), new(0.9f, 0)] }
        ),
    ];

    /// <summary>
    /// The cover stays opaque until 0.35 seconds and fades during the last 0.15, when it is already
    /// well on its way up.
    /// </summary>
    static readonly AnimationClip[] _coverClips =
    [
        Clip(Rest, 1, new() { Y = [new(0, 0)], Alpha = [new(0, 1)] }),
        Clip(
            Lift,
            0.5f,
            new() { Y = [new(0, 0), new(0.5f, 1.6f, Ease.InBack)], Alpha = [new(0.35f, 1), new(0.5f, 0)] }
        ),
    ];

    /// <summary>
    /// The key must match the name of the child that Hanging creates.
    /// </summary>
    static AnimationClip Clip(string name, float length, ClipTrack track) =>
        new()
        {
            Name = name,
            Length = length,
            Tracks = { ["part"] = track },
        };

    /// <summary>Template for a station. It belongs in the top row, two rows above the product.</summary>
    /// <param name="step">The name of its building instruction, without "Instruction".</param>
    public static SceneObject Template(string step, bool isCovered)
    {
        var machine = Hanging(step, _machineClips, LevelArt.ItemOrder);
        var station = new Station { Animator = machine.Require<Animator>() };
        // The beam is placed from the machine's mouth, but mustn't swing with it.
        var beam = ClockworkWorld.Picture("workshop", "Beam", new Vector3(0, -1.3f, 0), LevelArt.GroundOrder - 1);
        beam.Add(new Deparent());
        machine.Require("part").Add(OutsideBody.Mark(beam));
        // The trigger is 5 cells high and centred on the station, so it reaches 2.5 cells down and
        // takes in the product two rows below.
        var template = new SceneObject
        {
            new GameItem { CoversCells = false },
            new BoxCollider { Size = new Vector3(1, 5, 1), IsTrigger = true },
            new RequireInstructionOnEnter { InstructionRequired = step + "Instruction" },
            station,
            machine,
        };
        if (!isCovered)
            return template;
        var cover = Hanging("Cover", _coverClips, LevelArt.ItemOrder + 1);
        station.Cover = cover.Require<Animator>();
        template.Add(cover);
        return template;
    }

    /// <summary>
    /// The outer object sits at the hook and the clips move its child, so a machine swings about
    /// the point from which it hangs.
    /// </summary>
    static SceneObject Hanging(string sprite, AnimationClip[] clips, int order) =>
        new(sprite, _hook)
        {
            new Animator { Graph = _graph, Clips = [.. clips] },
            new SceneObject("part") { new CanvasGroup(), ClockworkWorld.Picture("workshop", sprite, order: order) },
        };
}
