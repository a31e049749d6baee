namespace Zorvane.UI;

partial class InstructionBarItem
{
    /// <summary>Builds a palette item: a tile, and a faint placeholder that shows while the tile is dragged.</summary>
    internal static SceneObject Template()
    {
        var (tile, icon) = (InstructionTile.Template("Tile"), InstructionTile.Template("Icon"));
        tile.Require<InstructionTile>().IsInPalette = true;
        var placeholder = new SceneObject("Placeholder", scale: 0.94f)
        {
            InstructionArt.CreateRenderer("print", InstructionArt.SocketOrder),
            icon,
        };
        return new SceneObject("ButtonTemplate", active: false)
        {
            UiRect.Box(0, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new TouchArea(),
            new InstructionBarItem
            {
                _tile = tile.Require<InstructionTile>(),
                _placeholder = placeholder,
                _placeholderIcon = icon.Require<InstructionTile>(),
            },
            placeholder,
            tile,
        };
    }
}
