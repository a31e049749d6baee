using System.Numerics;

namespace Zorvane.UI;

/// <summary>A tile of the palette. There is always another one below it.</summary>
public sealed partial class InstructionBarItem : VelmoBehaviour, IPointerHover
{
    const float Scale = 0.96f;
    const float HoveredScale = 1.05f;
    const float InactiveAlpha = 0.2f;

    string _instruction = "";
    InstructionTile _tile = null!;
    SceneObject _print = null!;

    /// <summary>How often the loop runs that ends with this tile; 0 for all others.</summary>
    public int RepetitionNumber { get; private set; }

    /// <summary>The child can take it.</summary>
    [NotAuthored]
    public bool InteractionEnabled { get; set; } = true;

    /// <summary>It looks as if the child could take it.</summary>
    [NotAuthored]
    public bool IsVisuallyActive
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _tile.Group.FadeTo(value ? 1 : InactiveAlpha, new Motion(0.2f, Ease.InOutQuad));
            if (value)
                Hop(delay: 0);
        }
    } = true;

    public void Setup(string instruction, int repetitionNumber, InstructionBGManager bGManager)
    {
        (_instruction, RepetitionNumber) = (instruction, repetitionNumber);
        _tile = Object.Find("Tile")!.Get<InstructionTile>()!;
        _print = Object.Find("Print")!;
        var sign = _print.Find("Sign")!.Get<InstructionTile>()!;
        (sign.HasBody, sign.Group.Alpha) = (false, InactiveAlpha);
        sign.Show(bGManager, instruction, repetitionNumber);
        _tile.Show(bGManager, instruction, repetitionNumber);
        Refill(popsUp: false);
    }

    public string GetInstruction() => _instruction;

    /// <summary>Its tile is in the child's hand.</summary>
    public void LeavePrint() => (_tile.Object.Active, _print.Active) = (false, true);

    /// <param name="popsUp">A new tile comes, as the last one has found a slot.</param>
    public void Refill(bool popsUp)
    {
        (_tile.Object.Active, _print.Active) = (true, false);
        _tile.Object.LocalScale = new Vector3(popsUp ? 0.3f : Scale);
        if (popsUp)
            _tile.Object.ScaleTo(Scale, new Motion(0.3f, Ease.OutBack));
    }

    /// <summary>"Take me."</summary>
    public void Hop(float delay) =>
        _tile.Object.MoveLocalYTo(
            6,
            new Motion(0.12f)
            {
                Delay = delay,
                Done = () => _tile.Object.MoveLocalYTo(0, new Motion(0.3f, Ease.OutBounce)),
            }
        );

    public void OnPointerEnter(UiPointer pointer)
    {
        if (InteractionEnabled)
            _tile.Object.ScaleTo(HoveredScale, new Motion(0.2f, Ease.OutBack));
    }

    public void OnPointerExit(UiPointer pointer) => _tile.Object.ScaleTo(Scale, 0.2f);
}
