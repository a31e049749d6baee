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
            _bgSprite = InstructionArt.CreateRenderer("command_tile_square", InstructionArt.TileOrder),
            _icon = InstructionArt.CreateRenderer("DefaultInstruction", InstructionArt.TileOrder),
            _loopIcon = InstructionArt.CreateRenderer("LoopIcon", InstructionArt.TileOrder),
            _wrongCount = InstructionArt.CreateRenderer("wrong_count", InstructionArt.TileOrder, alpha: 0),
            _wrongCountText = new Text
            {
                Font = "Title",
                Size = 32,
                Wrap = false,
                Color = Color.White,
                Outline = 0.08f,
                OutlineColor = Widgets.Ink,
            },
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
            InstructionArt.CreatePart("FarShadow", tile._shadows[0], 6, -8),
            InstructionArt.CreatePart("NearShadow", tile._shadows[1], 3, -4),
            InstructionArt.CreatePart("BGSprite", tile._bgSprite),
            InstructionArt.CreatePart("LoopIcon", tile._loopIcon, 0, FaceHeight),
            InstructionArt.CreatePart("Icon", tile._icon),
            new SceneObject("RepetitionNumber") { UiRect.Box(0, FaceHeight - 1, 30, 30), tile._repetitionText },
            new SceneObject("WrongCount")
            {
                tile._wrongCount,
                new SceneObject("Number") { UiRect.Box(0, -1, 44, 44), tile._wrongCountText },
            },
        };
    }

    static SpriteRenderer Shadow()
    {
        var shadow = InstructionArt.CreateRenderer("command_tile_square", InstructionArt.TileOrder);
        shadow.Color = Widgets.Ink.WithAlpha(0.2f);
        return shadow;
    }
}
