namespace Zorvane.UI;

partial class InstructionSlot
{
    /// <summary>
    /// Builds a slot at the bar's first position. Parts that scale and shake together are children of "Socket".
    /// </summary>
    internal static SceneObject Template()
    {
        var tile = InstructionTile.Template("Instruction");
        var slot = new InstructionSlot
        {
            _highlightGridSprite = InstructionArt.Picture("beam", InstructionArt.Beam, alpha: 0),
            _highlightBarSprite = InstructionArt.Picture("glow", InstructionArt.Band, alpha: 0),
            _defaultIconBG = InstructionArt.Picture("timeline_square_empty", InstructionArt.Hollow),
            _defaultIcon = InstructionArt.Picture("peg", InstructionArt.Hollow),
            _selectedIconBG = InstructionArt.Picture("timeline_square_selected", InstructionArt.Frame, alpha: 0),
            _plaster = InstructionArt.Picture("plaster", InstructionArt.Plaster, alpha: 0),
            _connectingBar = InstructionArt.Picture("link", 0),
            _tileView = tile.Require<InstructionTile>(),
        };
        slot._socket = new SceneObject("Socket")
        {
            InstructionArt.Part("defaultIconBG", slot._defaultIconBG),
            InstructionArt.Part("defaultIcon", slot._defaultIcon),
            InstructionArt.Part("SelectedIconBG", slot._selectedIconBG),
            tile,
            new SceneObject("Plaster", at: new(17, 20, 0), turn: -42) { slot._plaster },
        };
        return new SceneObject("InstructionBarItemTemplate", active: false)
        {
            UiRect.Box(-243, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new TouchArea(),
            slot,
            InstructionArt.Part("GridHighlight", slot._highlightGridSprite),
            InstructionArt.Part("HighlightBar", slot._highlightBarSprite),
            InstructionArt.Part("ConnectingBar", slot._connectingBar, InstructionBar.SlotSize / 2),
            slot._socket,
        };
    }
}
