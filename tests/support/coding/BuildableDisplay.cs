using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

/// <summary>Moves a building machine and answers it as displays do, without anything to look at.</summary>
public sealed class BuildableDisplay : Component
{
    /// <summary>Steps that a piece takes. All others are unknown here.</summary>
    public static readonly Dictionary<string, int> Pieces = new() { ["DropCake"] = 1, ["IceCake"] = 3 };

    BuildableActor _actor = null!;

    /// <summary>What has been asked for.</summary>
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
        _actor = Object.Get<BuildableActor>()!;
        _actor.OnCharacterMove.Add(
            (target, steps, _) => Object.MoveTo(target, new Motion(_actor.TimeStep * steps, Ease.Linear))
        );
        _actor.OnCharacterGenericInstruction.Add(Build);
        _actor.OnCharacterFail.Add((_, complete) => CallLater(complete, 2));
    }

    void Build(string piece, Action<int> takes)
    {
        Built.Add(piece);
        if (Pieces.TryGetValue(piece, out var steps))
            takes(steps);
    }
}
