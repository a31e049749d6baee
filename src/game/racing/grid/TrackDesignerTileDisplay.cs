using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// A cell of the designer's grid: the piece that it holds, that piece's sprites, and the marks above them.
/// </summary>
public sealed partial class TrackDesignerTileDisplay : Component
{
    // The local heights of the sprites' pivots: the base layer, the other layers, and all layers of a movable piece.
    public const float TILE_OFFSET = -0.225f;
    public const float TILE_LAYER_2_OFFSET = -0.178f;
    public const float HOLO_TILE_OFFSET = -0.177f;

    /// <summary>The prefix of the sprites of a piece that the child may move in a pack's level.</summary>
    public const string HoloPrefix = "holo_";

    /// <summary>The width of a cell in the UI units in which sprites are sized.</summary>
    public const float SpriteUnitsPerCell = 43.2f;

    const float LandingHeight = 0.09f;

    static readonly (float Angle, float Seconds)[] _shake = [(8, 0.1f), (-8, 0.2f), (8, 0.2f), (-8, 0.2f), (0, 0.1f)];

    [Authored]
    AtlasedSprite[] _spriteLayers = [];

    [Authored]
    SpriteRenderer _hoverSprite = null!;

    [Authored]
    SpriteRenderer _highlightSprite = null!;

    [Authored]
    SpriteRenderer _highlightNextSprite = null!;

    [Authored]
    SpriteRenderer _endFlag = null!;

    Sequence? _rotateSequence;

    /// <summary>True if the child can't change this cell.</summary>
    public bool Locked { get; set; }

    /// <summary>The one-cell copy of the piece, or null if the cell is empty.</summary>
    public TrackPieceData? Data { get; private set; }

    /// <summary>The other cells of a piece that covers several.</summary>
    [NotAuthored]
    public IReadOnlyList<TrackDesignerTileDisplay> AssociatedTiles { get; set; } = [];

    /// <summary>
    /// Holds a piece without drawing it. Only a piece's anchor cell draws it, with <see cref="Load"/>.
    /// </summary>
    public void LoadDataOnly(TrackPieceData? piece)
    {
        Data = piece;
        foreach (var layer in _spriteLayers)
            layer.Object.Active = false;
    }

    /// <summary>Draws the piece, and removes the marks from all of its cells.</summary>
    /// <param name="placingUsableTile">True for the look of a piece that the child may move.</param>
    public void Load(bool placingUsableTile)
    {
        var piece = Data ?? throw new InvalidOperationException($"{Object.Path} has no piece to draw.");
        var groups = piece.LayeredSprites ?? [];
        var variant = groups.Count > 0 ? World.Random.Next(groups[0].Sprites.Count) : 0;
        Show(0, piece.BaseTileSprite, TILE_OFFSET);
        foreach (var (i, group) in groups.Take(_spriteLayers.Length - 1).Index())
            Show(i + 1, group.Sprites.ElementAtOrDefault(variant), TILE_LAYER_2_OFFSET);
        foreach (var cell in AssociatedTiles.Append(this))
        {
            cell.HoverOut();
            cell.ResetIncorrectHighlight();
            cell.ResetHighlightNext();
        }

        void Show(int index, string? sprite, float y)
        {
            if (string.IsNullOrEmpty(sprite))
                return;
            var layer = _spriteLayers[index];
            layer.Object.LocalPosition = layer.Object.LocalPosition with
            {
                Y = placingUsableTile ? HOLO_TILE_OFFSET : y,
            };
            layer.Object.Active = true;
            layer.SetSprite((placingUsableTile ? HoloPrefix : "") + sprite, piece.AtlasName, piece.AssetBundle);
        }
    }

    /// <summary>Removes the piece from this cell and its other cells, and unlocks them.</summary>
    public void Clear()
    {
        if (Data is null)
            return;
        Locked = false;
        LoadDataOnly(null);
        HoverOut();
        ResetIncorrectHighlight();
        foreach (var cell in AssociatedTiles)
            cell.Clear();
        AssociatedTiles = [];
    }

    /// <summary>Shows that a dragged piece would land here.</summary>
    public void HoverIn() => FadeIn(_hoverSprite, 1, 0.2f);

    public void HoverOut() => FadeOut(_hoverSprite);

    /// <summary>Pulses red to show that the piece is wrong.</summary>
    public void HighlightIncorrect() => Pulse(_highlightSprite);

    public void ResetIncorrectHighlight() => FadeOut(_highlightSprite);

    /// <summary>Shows that the road goes on here: an empty cell pulses, and a piece stays clear within the rim.</summary>
    public void HighlightNext()
    {
        if (Data is null)
        {
            Pulse(_highlightNextSprite);
            return;
        }
        World.Tweens.Stop(_highlightNextSprite);
        _highlightNextSprite.Color = _highlightNextSprite.Color.WithAlpha(0);
        _highlightNextSprite.Object.Active = true;
    }

    public void ResetHighlightNext() => FadeOut(_highlightNextSprite);

    void Pulse(SpriteRenderer mark)
    {
        mark.Color = mark.Color.WithAlpha(0);
        FadeIn(mark, 0.5f, new Motion(1, Ease.InOutQuad) { Loops = Motion.Forever, PingPong = true });
    }

    void FadeIn(SpriteRenderer mark, float alpha, Motion motion)
    {
        World.Tweens.Stop(mark);
        mark.Object.Active = true;
        mark.FadeTo(alpha, motion);
    }

    void FadeOut(SpriteRenderer mark)
    {
        if (!mark.Object.Active)
            return;
        World.Tweens.Stop(mark);
        mark.FadeTo(0, new Motion(0.1f, Ease.InOutQuad) { Done = () => mark.Object.Active = false });
    }

    /// <summary>Lets the piece fall into its cell and bounce.</summary>
    public void Land()
    {
        var piece = Object.Require("Tile");
        World.Tweens.Stop(piece);
        (piece.LocalPosition, piece.LocalScale) = (new Vector3(0, LandingHeight, 0), new Vector3(1.22f, 1.22f, 1));
        piece.MoveLocalYTo(0, new Motion(0.35f, Ease.OutBounce));
        piece.ScaleTo(1, new Motion(0.3f, Ease.OutBack));
    }

    public void CarCrashOnTile()
    {
        _rotateSequence?.Stop();
        _rotateSequence = World.Tweens.Sequence(this);
        foreach (var (angle, seconds) in _shake)
            _rotateSequence.Then(() => Object.TurnTo(new Vector3(0, 0, angle), new Motion(seconds, Ease.InOutQuad)));
    }

    public void SetChecked() => Tint(new Color(1, 0, 0));

    public void ClearChecked() => Tint(Color.White);

    void Tint(Color color)
    {
        foreach (var layer in _spriteLayers)
            layer.Object.Require<SpriteRenderer>().Color = color;
    }

    /// <param name="height">The road's height level in this cell.</param>
    public void ShowEndFlag(int height)
    {
        var flag = _endFlag.Object;
        flag.LocalPosition = flag.LocalPosition with { Y = height < 1 ? TILE_LAYER_2_OFFSET : 0 };
        _endFlag.SortingOrder = height + (height < 1 ? 1 : 2);
        flag.Active = true;
    }

    public void HideEndFlag() => _endFlag.Object.Active = false;

    /// <summary>Returns the middle of the piece's top.</summary>
    public Vector3 GetPosition() => Object.Position + new Vector3(0, GridGeometry.SurfaceOffset, 0);

    public float GetHighestPoint() => Data?.Height?.Append(0).Max() ?? 0;
}
