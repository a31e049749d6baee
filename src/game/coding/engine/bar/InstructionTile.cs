using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// Draws a tile, whether in the palette, dragged or in a slot: its shape, its icon and, on loop tiles, the ring with
/// the count.
/// </summary>
public sealed partial class InstructionTile : Component
{
    // Scale, and tilt in degrees, of a tile that is being dragged.
    public const float LiftedScale = 1.2f;
    public const float Tilt = 7;

    /// <summary>Icon scale on shapes other than the square, which have less room.</summary>
    const float IconScaleOnShape = 0.86f;
    const float IconScaleInRing = 0.42f;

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
    SpriteRenderer _wrongCount = null!;

    [Authored]
    Text _wrongCountText = null!;

    [Authored]
    Text _repetitionText = null!;

    bool _isLoop;

    /// <summary>True while the tile casts a shadow and is drawn in front of all other tiles.</summary>
    [NotAuthored]
    public bool IsLifted
    {
        get;
        set
        {
            field = value;
            UpdateSortingOrder();
        }
    }

    /// <summary>Whether the tile's background shape is drawn. If false, only the icon shows.</summary>
    [NotAuthored]
    public bool ShowsBackground
    {
        get => _bgSprite.Enabled;
        set => _bgSprite.Enabled = value;
    }

    /// <summary>True for a tile in the palette, where loop tiles must not reach over their neighbours.</summary>
    public bool IsInPalette;

    public CanvasGroup Group => Object.Require<CanvasGroup>();

    /// <summary>Shows an instruction on the tile and resets the animations of its parts.</summary>
    /// <param name="bgManager">Chooses the shape and the icon.</param>
    /// <param name="instruction">The instruction's name.</param>
    /// <param name="repetitions">The count to show on a loop end.</param>
    public void Show(InstructionBGManager bgManager, string instruction, int repetitions)
    {
        var shape = bgManager.GetInstructionBG(instruction);
        var isEnd = instruction == InstructionManifest.LoopEndInstruction;
        ShowShape(shape, InstructionBar.IsLoop(instruction));
        _icon.Sprite = InstructionArt.Sprite(bgManager.GetInstructionIcon(instruction));
        _icon.Enabled = !isEnd;
        _icon.Object.LocalPosition = new Vector3(0, _isLoop ? FaceHeight * (1 - IconScaleInRing) : 0, 0);
        ResetPart(
            _icon,
            _isLoop ? IconScaleInRing
                : shape == InstructionBGManager.DEFAULT_SPRITE_SHAPE || !ShowsBackground ? 1
                : IconScaleOnShape
        );
        ResetPart(_loopIcon, 1);
        _loopIcon.Color = Color.White.WithAlpha(_isLoop ? 1 : 0);
        ResetPart(_repetitionText, 1);
        _repetitionText.Value = isEnd && repetitions > 0 ? $"{repetitions}" : "";
    }

    void ShowShape(string shape, bool isLoop)
    {
        _isLoop = isLoop;
        var prefix = isLoop && IsInPalette ? "palette_tile_" : "command_tile_";
        _bgSprite.Sprite = _shadows[0].Sprite = _shadows[1].Sprite = InstructionArt.Sprite(prefix + shape);
        UpdateSortingOrder();
    }

    void ResetPart(Drawable part, float scale)
    {
        World.Tweens.Stop(part);
        World.Tweens.Stop(part.Object);
        (part.Object.LocalScale, part.Object.LocalAngleZ) = (new Vector3(scale), 0);
    }

    void UpdateSortingOrder()
    {
        var order =
            IsLifted ? InstructionArt.LiftedOrder
            : _isLoop ? InstructionArt.LoopTileOrder
            : InstructionArt.TileOrder;
        _bgSprite.SortingOrder = _icon.SortingOrder = _loopIcon.SortingOrder = _repetitionText.SortingOrder = order;
        _wrongCount.SortingOrder = _wrongCountText.SortingOrder = order;
        foreach (var shadow in _shadows)
            (shadow.SortingOrder, shadow.Enabled) = (order, IsLifted);
    }

    /// <summary>Enlarges a loop tile's ring while its slot is played, or restores it. Ignored on other tiles.</summary>
    public void SetRingEnlarged(bool enlarged)
    {
        if (_isLoop)
            _loopIcon.Object.ScaleTo(enlarged ? 1.15f : 1, new Motion(0.1f, Ease.InOutQuad));
    }

    /// <summary>Covers a loop end's ring with its count, large and on red, until <see cref="HideWrongCount"/>.</summary>
    public void ShowWrongCount(int count)
    {
        var badge = _wrongCount.Object;
        _wrongCountText.Value = $"{count}";
        (_wrongCount.Color, badge.LocalScale) = (Color.White, new Vector3(1.7f));
        badge.ScaleTo(1, _spring);
    }

    public void HideWrongCount() => (_wrongCount.Color, _wrongCountText.Value) = (Color.Clear, "");

    /// <summary>Animates the end of a loop pass: rotates the ring and pops up the number of passes left.</summary>
    public void CountDown(int passes)
    {
        RotateRing(0.5f);
        _repetitionText.Object.ScaleTo(0, _shrink with { Done = SpringUp });

        void SpringUp()
        {
            _repetitionText.Value = $"{passes}";
            _repetitionText.Object.ScaleTo(1, _spring);
        }
    }

    /// <summary>Animates the end of a loop: fades out the ring and shows the Forward icon.</summary>
    public void AnimateLoopFinished(InstructionBGManager bgManager)
    {
        if (_loopIcon.Color.A == 0)
            return;
        RotateRing(0.25f);
        World.Tweens.Stop(_repetitionText.Object);
        _repetitionText.Object.ScaleTo(0, _shrink);
        _loopIcon.FadeTo(0, new Motion(0.1f, Ease.InOutQuad) { Delay = 0.15f, Done = StepForward });

        void StepForward()
        {
            _icon.Sprite = InstructionArt.Sprite(bgManager.GetInstructionIcon(InstructionManifest.ForwardInstruction));
            _icon.Enabled = true;
            (_icon.Object.LocalPosition, _icon.Object.LocalScale) = (Vector3.Zero, Vector3.Zero);
            _icon.Object.ScaleTo(1, _spring);
        }
    }

    /// <summary>Gives a loop tile the plain square shape, which doesn't overlap its neighbour.</summary>
    public void BecomeSquare() => ShowShape(InstructionBGManager.DEFAULT_SPRITE_SHAPE, isLoop: false);

    void RotateRing(float seconds) =>
        _loopIcon.Object.TurnBy(new Vector3(0, 0, -180), new Motion(seconds, Ease.InOutQuad));
}
