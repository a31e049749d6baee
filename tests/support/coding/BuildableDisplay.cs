using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

/// <summary>A display without graphics for tests: moves a building machine and invokes its callbacks.</summary>
public sealed class BuildableDisplay : Component
{
    /// <summary>Duration in ticks of each piece that this display knows.</summary>
    public static readonly Dictionary<string, int> Pieces = new() { ["DropCake"] = 1, ["IceCake"] = 3 };

    BuildableActor _actor = null!;

    /// <summary>Names of the pieces requested so far, in order.</summary>
    public List<string> Built { get; } = [];

    public static SceneObject Template() =>
        new()
        {
            new BoxCollider { Size = new Vector3(0.5f, 1, 1) },
            new BuildableActor(),
            new BuildableDisplay(),
        };

    protected override void OnCreated()
    {
        _actor = Object.Require<BuildableActor>();
        _actor.OnCharacterMove.Add(
            (target, steps, _) => Object.MoveTo(target, new Motion(_actor.TimeStep * steps, Ease.Linear))
        );
        _actor.OnCharacterGenericInstruction.Add(Build);
        _actor.OnCharacterFail.Add((_, complete) => CallLater(complete, 2));
    }

    void Build(string piece, Action<int> reportTicks)
    {
        Built.Add(piece);
        if (Pieces.TryGetValue(piece, out var steps))
            reportTicks(steps);
    }
}
