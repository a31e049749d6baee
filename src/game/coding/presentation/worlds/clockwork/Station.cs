using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// A machine above the belt. Its marker requires its instruction of the product that arrives below it. It dips as it
/// works, and shakes when it is given another instruction. A covered one shows itself only when the product arrives.
/// </summary>
public sealed partial class Station : PlayStateItem
{
    public Animator Animator = null!;

    /// <summary>Plays the clips of the cover; null if there is none.</summary>
    public Animator? Cover;

    int _column;

    bool IsProductBelow => _actor?.X == _column;

    public override void SetGridManager(GridManager gridManager, BaseActor actor)
    {
        if (actor != _actor && actor is BuildableActor builder)
        {
            _column = Object.RequireInParents<GridCell>().X;
            builder.OnCharacterMove.Add(HandleMove);
            builder.OnCharacterGenericInstruction.Add(HandleStep);
            builder.OnCharacterFail.Add(HandleFailure);
        }
        base.SetGridManager(gridManager, actor);
    }

    void HandleMove(Vector3 target, int cells, Action? callback)
    {
        if (IsProductBelow)
            Cover?.Play(Lift);
    }

    void HandleStep(string step, Action<int> callback)
    {
        if (IsProductBelow)
            Animator.Play(Work);
    }

    void HandleFailure(string requiredInstruction, Action callback)
    {
        if (IsProductBelow)
            Animator.Play(Shake);
    }

    public override void Reset()
    {
        Animator.Play(Rest);
        Cover?.Play(Rest, blend: 0.3f);
    }
}
