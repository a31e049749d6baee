namespace Zorvane.UI;

partial class InstructionSlot
{
    /// <summary>It has the place of the first slot. What swells and wobbles as one hangs below "Socket".</summary>
    internal static SceneObject Template()
    {
        var slot = new InstructionSlot
        {
            _highlightGridSprite = InstructionArt.Picture("beam", InstructionArt.Beam, alpha: 0),
            _highlightBarSprite = InstructionArt.Picture("glow", InstructionArt.Band, alpha: 0),
            _defaultIconBG = InstructionArt.Picture("timeline_square_empty", InstructionArt.Hollow),
            _defaultIcon = InstructionArt.Picture("peg", InstructionArt.Hollow),
            _selectedIconBG = InstructionArt.Picture("timeline_square_selected", InstructionArt.Frame, alpha: 0),
            _plaster = InstructionArt.Picture("plaster", InstructionArt.Plaster, alpha: 0),
        };
        return new SceneObject("InstructionBarItemTemplate", active: false)
        {
            UiRect.Box(-243, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new TouchArea(),
            slot,
            InstructionArt.Part("GridHighlight", slot._highlightGridSprite),
            InstructionArt.Part("HighlightBar", slot._highlightBarSprite),
            InstructionArt.Part("ConnectingBar", InstructionArt.Picture("link", 0), InstructionBar.SlotSize / 2),
            new SceneObject("Socket")
            {
                InstructionArt.Part("defaultIconBG", slot._defaultIconBG),
                InstructionArt.Part("defaultIcon", slot._defaultIcon),
                InstructionArt.Part("SelectedIconBG", slot._selectedIconBG),
                InstructionTile.Template("Instruction"),
                new SceneObject("Plaster", at: new(17, 20, 0), turn: -42) { slot._plaster },
            },
        };
    }
}
