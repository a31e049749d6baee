namespace Zorvane.UI;

partial class InstructionTile
{
    /// <summary>
    /// Height of the centre of the tile's face above the tile's centre, caused by the lip drawn under it.
    /// </summary>
    const float FaceHeight = 1.7f;

    internal static SceneObject Template(string name)
    {
        var tile = new InstructionTile
        {
            _shadows = [Shadow(), Shadow()],
            _bgSprite = InstructionArt.Picture("command_tile_square", InstructionArt.Tile),
            _icon = InstructionArt.Picture("DefaultInstruction", InstructionArt.Tile),
            _loopIcon = InstructionArt.Picture("LoopIcon", InstructionArt.Tile),
            _repetitionText = new Text
            {
                Font = "Title",
                Size = 17,
                Wrap = false,
                Color = Widgets.Ink,
                Outline = 0.03f,
                OutlineColor = Widgets.Ink,
            },
        };
        return new SceneObject(name)
        {
            tile,
            new CanvasGroup(),
            InstructionArt.Part("FarShadow", tile._shadows[0], 6, -8),
            InstructionArt.Part("NearShadow", tile._shadows[1], 3, -4),
            InstructionArt.Part("BGSprite", tile._bgSprite),
            InstructionArt.Part("LoopIcon", tile._loopIcon, 0, FaceHeight),
            InstructionArt.Part("Icon", tile._icon),
            new SceneObject("RepetitionNumber") { UiRect.Box(0, FaceHeight - 1, 30, 30), tile._repetitionText },
        };
    }

    static SpriteRenderer Shadow()
    {
        var shadow = InstructionArt.Picture("command_tile_square", InstructionArt.Tile);
        shadow.Color = Widgets.Ink.WithAlpha(0.2f);
        return shadow;
    }
}
