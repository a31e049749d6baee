using Zorvane.Instructions;

namespace Zorvane.UI;

// The loops of the solution, and the bands that lie around them until they have run.
public sealed partial class InstructionBar
{
    /// <summary>Seconds after which a number of changes has come to rest.</summary>
    const float SettleTime = 4 / 60f;

    /// <summary>How much wider a band is than the way from slot to slot.</summary>
    const float BandOverlap = 9;

    /// <summary>A band for each loop, in their order.</summary>
    readonly List<CanvasGroup> _loopHighlighters = [];

    static bool IsLoopStart(InstructionSlot slot) =>
        slot.GetHelpInstructionForSlot() == InstructionManifest.LoopStartInstruction;

    static bool IsLoopEnd(InstructionSlot slot) =>
        slot.GetHelpInstructionForSlot() == InstructionManifest.LoopEndInstruction;

    /// <summary>The slots with the start and the end of each loop. A damaged level may have them the wrong way round.</summary>
    IEnumerable<(InstructionSlot Start, InstructionSlot End)> Loops() =>
        _slots.Where(IsLoopStart).Zip(_slots.Where(IsLoopEnd)).Where(loop => X(loop.First) < X(loop.Second));

    static float X(InstructionSlot slot) => slot.Object.LocalPosition.X;

    /// <summary>Brings the bands in line with the program, once for all changes of a moment.</summary>
    void UpdateLoopHighlight()
    {
        CancelCalls(RefreshLoopHighlighters);
        CallLater(RefreshLoopHighlighters, SettleTime);
    }

    void RefreshLoopHighlighters()
    {
        var loops = Loops().ToList();
        while (_loopHighlighters.Count < loops.Count)
            _loopHighlighters.Add(Object.Find("LoopHighlighter")!.Copy(Object).Get<CanvasGroup>()!);
        foreach (var spare in _loopHighlighters.Skip(loops.Count))
            spare.Object.Destroy();
        _loopHighlighters.RemoveRange(loops.Count, _loopHighlighters.Count - loops.Count);

        foreach (var (band, loop) in _loopHighlighters.Zip(loops))
        {
            band.Object.SetParent(loop.Start.Object, keepPlace: false);
            band.Object.Rect!.Size = band.Object.Rect.Size with { X = X(loop.End) - X(loop.Start) + BandOverlap };
            Show(band, !loop.End.IsLoopOver);
            if (loop.End.IsLoopOver)
                loop.Start.ExitedLoop();
            else
                loop.Start.LoopReset();
        }
    }

    void Show(CanvasGroup band, bool on)
    {
        World.Tweens.Stop(band);
        band.Object.Active = true;
        band.FadeTo(on ? 1 : 0, new Motion(0.2f, Ease.InOutQuad) { Done = () => band.Object.Active = on });
    }
}
