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
            _highlightGridSprite = InstructionArt.CreateRenderer("beam", InstructionArt.ColumnHighlightOrder, alpha: 0),
            _highlightBarSprite = InstructionArt.CreateRenderer("glow", InstructionArt.BandOrder, alpha: 0),
            _defaultIconBG = InstructionArt.CreateRenderer("timeline_square_empty", InstructionArt.SocketOrder),
            _defaultIcon = InstructionArt.CreateRenderer("peg", InstructionArt.SocketOrder),
            _selectedIconBG = InstructionArt.CreateRenderer(
                "timeline_square_selected",
                InstructionArt.SlotFrameOrder,
                alpha: 0
            ),
            _plaster = InstructionArt.CreateRenderer("plaster", InstructionArt.PlasterOrder, alpha: 0),
            _connectingBar = InstructionArt.CreateRenderer("link", 0),
            _tileView = tile.Require<InstructionTile>(),
        };
        slot._socket = new SceneObject("Socket")
        {
            InstructionArt.CreatePart("defaultIconBG", slot._defaultIconBG),
            InstructionArt.CreatePart("defaultIcon", slot._defaultIcon),
            InstructionArt.CreatePart("SelectedIconBG", slot._selectedIconBG),
            tile,
            new SceneObject("Plaster", at: new(17, 20, 0), angle: -42) { slot._plaster },
        };
        return new SceneObject("InstructionBarItemTemplate", active: false)
        {
            UiRect.Box(-243, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new TouchArea(),
            slot,
            InstructionArt.CreatePart("GridHighlight", slot._highlightGridSprite),
            InstructionArt.CreatePart("HighlightBar", slot._highlightBarSprite),
            InstructionArt.CreatePart("ConnectingBar", slot._connectingBar, InstructionBar.SlotSize / 2),
            slot._socket,
        };
    }
}
