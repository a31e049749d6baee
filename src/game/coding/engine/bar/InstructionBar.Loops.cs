using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

// The solution's loops, and the highlight band that surrounds each loop until it has finished.
public sealed partial class InstructionBar
{
    /// <summary>Seconds to wait after a change before updating the bands, so that changes are batched.</summary>
    const float SettleTime = 4 / 60f;

    /// <summary>Width added to the distance between a loop's start and end slots to give its band's width.</summary>
    const float BandOverlap = 9;

    /// <summary>One band for each loop, from left to right.</summary>
    readonly List<CanvasGroup> _loopHighlighters = [];

    static bool IsLoopStart(InstructionSlot slot) =>
        slot.GetHelpInstructionForSlot() == InstructionManifest.LoopStartInstruction;

    static bool IsLoopEnd(InstructionSlot slot) =>
        slot.GetHelpInstructionForSlot() == InstructionManifest.LoopEndInstruction;

    /// <summary>
    /// Returns each loop's start and end slots, skipping pairs that a damaged level has in reverse order.
    /// </summary>
    IEnumerable<(InstructionSlot Start, InstructionSlot End)> Loops() =>
        _slots.Where(IsLoopStart).Zip(_slots.Where(IsLoopEnd)).Where(loop => X(loop.First) < X(loop.Second));

    static float X(InstructionSlot slot) => slot.Object.LocalPosition.X;

    /// <summary>Schedules one update of the loop bands, replacing any pending update.</summary>
    void UpdateLoopHighlight()
    {
        CancelCalls(RefreshLoopHighlighters);
        CallLater(RefreshLoopHighlighters, SettleTime);
    }

    void RefreshLoopHighlighters()
    {
        var loops = Loops().ToList();
        while (_loopHighlighters.Count < loops.Count)
            _loopHighlighters.Add(_bandTemplate.Copy(Object).Require<CanvasGroup>());
        foreach (var spare in _loopHighlighters.Skip(loops.Count))
            spare.Object.Destroy();
        _loopHighlighters.RemoveRange(loops.Count, _loopHighlighters.Count - loops.Count);

        foreach (var (band, loop) in _loopHighlighters.Zip(loops))
        {
            band.Object.SetParent(loop.Start.Object, keepWorldTransform: false);
            band.Object.Rect!.Size = BandSize(band, loop);
            FadeBand(band, !loop.End.IsLoopOver);
            if (loop.End.IsLoopOver)
                loop.Start.ExitedLoop();
            else
                loop.Start.LoopReset();
        }
    }

    /// <summary>Stretches the loops' bands to their slots, after the slots have moved.</summary>
    public void AnimateLoopHighlightResize(float time)
    {
        foreach (var (band, loop) in _loopHighlighters.Zip(Loops()))
        {
            World.Tweens.Stop(band.Object.Rect!);
            band.Object.Rect!.SizeTo(BandSize(band, loop), new Motion(time, Ease.InOutQuad));
        }
    }

    static Vector2 BandSize(CanvasGroup band, (InstructionSlot Start, InstructionSlot End) loop) =>
        band.Object.Rect!.Size with
        {
            X = X(loop.End) - X(loop.Start) + BandOverlap,
        };

    void FadeBand(CanvasGroup band, bool on)
    {
        World.Tweens.Stop(band);
        band.Object.Active = true;
        band.FadeTo(on ? 1 : 0, new Motion(0.2f, Ease.InOutQuad) { Done = () => band.Object.Active = on });
    }
}
