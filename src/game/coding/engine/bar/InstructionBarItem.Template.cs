namespace Zorvane.UI;

partial class InstructionBarItem
{
    /// <summary>Below the tile lies its print, which shows while it is away.</summary>
    internal static SceneObject Template() =>
        new("ButtonTemplate", active: false)
        {
            UiRect.Box(0, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new TouchArea(),
            new InstructionBarItem(),
            new SceneObject("Print", scale: 0.94f)
            {
                InstructionArt.Picture("print", InstructionArt.Hollow),
                InstructionTile.Template("Sign"),
            },
            InstructionTile.Template("Tile"),
        };
}
