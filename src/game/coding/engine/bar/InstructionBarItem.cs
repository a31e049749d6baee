using System.Numerics;

namespace Zorvane.UI;

/// <summary>One entry of the palette, with an endless supply of one kind of tile.</summary>
public sealed partial class InstructionBarItem : VelmoBehaviour, IControl, IPointerHover
{
    const float Scale = 0.96f;
    const float HoveredScale = 1.05f;
    const float InactiveAlpha = 0.2f;

    [Authored]
    InstructionTile _tile = null!;

    [Authored]
    SceneObject _placeholder = null!;

    [Authored]
    InstructionTile _placeholderIcon = null!;

    string _instruction = "";

    /// <summary>Raised when a finger takes the item's tile.</summary>
    public InstructionBarItemEvent OnStartDragItem { get; } = new();

    /// <summary>The loop count on a loop-end tile; 0 for all other tiles.</summary>
    public int RepetitionNumber { get; private set; }

    /// <summary>True if the player can pick up this item's tile.</summary>
    [NotAuthored]
    public bool InteractionEnabled { get; set; } = true;

    /// <summary>
    /// True if the tile is drawn opaque, false if dimmed. Independent of <see cref="InteractionEnabled"/>.
    /// </summary>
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
        (_placeholderIcon.ShowsBackground, _placeholderIcon.Group.Alpha) = (false, InactiveAlpha);
        _placeholderIcon.Show(bGManager, instruction, repetitionNumber);
        _tile.Show(bGManager, instruction, repetitionNumber);
        Refill(popsUp: false);
    }

    public string GetInstruction() => _instruction;

    /// <summary>Hides the tile and shows its placeholder, while the tile is being dragged.</summary>
    public void ShowPlaceholder() => (_tile.Object.Active, _placeholder.Active) = (false, true);

    /// <summary>Shows the tile again instead of its placeholder.</summary>
    /// <param name="popsUp">Scales the tile up as if it were new, for when the previous one was placed.</param>
    public void Refill(bool popsUp)
    {
        (_tile.Object.Active, _placeholder.Active) = (true, false);
        _tile.Object.LocalScale = new Vector3(popsUp ? 0.3f : Scale);
        if (popsUp)
            _tile.Object.ScaleTo(Scale, new Motion(0.3f, Ease.OutBack));
    }

    /// <summary>Makes the tile hop once to draw the player's attention.</summary>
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

/// <summary>An event whose argument is the palette item.</summary>
public sealed class InstructionBarItemEvent : Signal<InstructionBarItem>;
