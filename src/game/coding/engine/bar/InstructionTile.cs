using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// What is seen of a tile wherever it is, in the palette, in the hand or in a slot: its shape, its sign and, on a loop's
/// tile, the ring with the number.
/// </summary>
public sealed partial class InstructionTile : Component
{
    // One in the hand is larger, and tilted by so many degrees.
    public const float LiftedScale = 1.2f;
    public const float Tilt = 7;

    /// <summary>Other shapes have less room for a sign than the square.</summary>
    const float SignOnShape = 0.86f;
    const float SignInRing = 0.42f;

    static readonly Motion _spring = new(1, Ease.OutElastic);
    static readonly Motion _shrink = new(0.2f, Ease.InQuad);

    [Authored]
    SpriteRenderer[] _shadows = [];

    [Authored]
    SpriteRenderer _bgSprite = null!;

    [Authored]
    SpriteRenderer _icon = null!;

    [Authored]
    SpriteRenderer _loopIcon = null!;

    [Authored]
    Text _repetitionText = null!;

    bool _isLoop;

    /// <summary>In the air: it casts a shadow, and lies over all others.</summary>
    [NotAuthored]
    public bool IsLifted
    {
        get;
        set
        {
            field = value;
            Stack();
        }
    }

    /// <summary>Without it only the sign is there, as if painted on what lies behind.</summary>
    [NotAuthored]
    public bool HasBody
    {
        get => _bgSprite.Enabled;
        set => _bgSprite.Enabled = value;
    }

    public CanvasGroup Group => Object.Get<CanvasGroup>()!;

    /// <param name="looks">Knows its shape and its sign.</param>
    /// <param name="instruction">What it stands for.</param>
    /// <param name="repetitions">Shown on the end of a loop.</param>
    public void Show(InstructionBGManager looks, string instruction, int repetitions)
    {
        var shape = looks.GetInstructionBG(instruction);
        var isEnd = instruction == InstructionManifest.LoopEndInstruction;
        ShowShape(shape, InstructionBar.IsLoop(instruction));
        _icon.Sprite = InstructionArt.Sprite(looks.GetInstructionIcon(instruction));
        _icon.Enabled = !isEnd;
        _icon.Object.LocalPosition = new Vector3(0, _isLoop ? FaceHeight * (1 - SignInRing) : 0, 0);
        Settle(
            _icon,
            _isLoop ? SignInRing
                : shape == InstructionBGManager.DEFAULT_SPRITE_SHAPE || !HasBody ? 1
                : SignOnShape
        );
        Settle(_loopIcon, 1);
        _loopIcon.Color = Color.White.WithAlpha(_isLoop ? 1 : 0);
        Settle(_repetitionText, 1);
        _repetitionText.Value = isEnd && repetitions > 0 ? $"{repetitions}" : "";
    }

    void ShowShape(string shape, bool isLoop)
    {
        _isLoop = isLoop;
        _bgSprite.Sprite = _shadows[0].Sprite = _shadows[1].Sprite = InstructionArt.Sprite("command_tile_" + shape);
        Stack();
    }

    void Settle(Drawable part, float scale)
    {
        World.Tweens.Stop(part);
        World.Tweens.Stop(part.Object);
        (part.Object.LocalScale, part.Object.Turn) = (new Vector3(scale), 0);
    }

    void Stack()
    {
        var order =
            IsLifted ? InstructionArt.Lifted
            : _isLoop ? InstructionArt.LoopTile
            : InstructionArt.Tile;
        _bgSprite.SortingOrder = _icon.SortingOrder = _loopIcon.SortingOrder = _repetitionText.SortingOrder = order;
        foreach (var shadow in _shadows)
            (shadow.SortingOrder, shadow.Enabled) = (order, IsLifted);
    }

    /// <summary>The ring of a loop swells while its slot is played.</summary>
    public void SwellRing(bool swollen)
    {
        if (_isLoop)
            _loopIcon.Object.ScaleTo(swollen ? 1.15f : 1, new Motion(0.1f, Ease.InOutQuad));
    }

    /// <summary>A pass is over: the ring turns, and the number of those left springs up.</summary>
    public void CountDown(int passes)
    {
        TurnRing(0.5f);
        _repetitionText.Object.ScaleTo(0, _shrink with { Done = SpringUp });

        void SpringUp()
        {
            _repetitionText.Value = $"{passes}";
            _repetitionText.Object.ScaleTo(1, _spring);
        }
    }

    /// <summary>The loop has run out: its ring goes, and what is left is a step forward.</summary>
    public void RunOut(InstructionBGManager looks)
    {
        if (_loopIcon.Color.A == 0)
            return;
        TurnRing(0.25f);
        World.Tweens.Stop(_repetitionText.Object);
        _repetitionText.Object.ScaleTo(0, _shrink);
        _loopIcon.FadeTo(0, new Motion(0.1f, Ease.InOutQuad) { Delay = 0.15f, Done = StepForward });

        void StepForward()
        {
            _icon.Sprite = InstructionArt.Sprite(looks.GetInstructionIcon(InstructionManifest.ForwardInstruction));
            _icon.Enabled = true;
            (_icon.Object.LocalPosition, _icon.Object.LocalScale) = (Vector3.Zero, Vector3.Zero);
            _icon.Object.ScaleTo(1, _spring);
        }
    }

    /// <summary>It no longer hugs its neighbour.</summary>
    public void BecomeSquare() => ShowShape(InstructionBGManager.DEFAULT_SPRITE_SHAPE, isLoop: false);

    void TurnRing(float seconds) =>
        _loopIcon.Object.TurnBy(new Vector3(0, 0, -180), new Motion(seconds, Ease.InOutQuad));
}
