namespace Zorvane;

/// <summary>A game mode in the hub's carousel.</summary>
public sealed class CarvollSelectDataItem : BaseScrollMenuDataItem
{
    /// <summary>The sprite name of the mode's picture.</summary>
    public required string IconTexture { get; init; }

    /// <summary>The sprite name of the mode's crest.</summary>
    public required string CrestIcon { get; init; }

    /// <summary>The voice line that is played when the mode is chosen.</summary>
    public required string TitleVO { get; init; }
}

/// <summary>The tile of a game mode: its picture, crest and title.</summary>
public sealed class CarvollSelectItem : HQScreenScrollMenuItem
{
    internal static SceneObject Template() =>
        new("Mode")
        {
            new UiRect(),
            new CarvollSelectItem(),
            MenuParts.Group(
                "Holder",
                0,
                0,
                MenuArt.Picture("Icon", "coding_carvoll_icon"),
                ItemParts.Plaque("PackTitle", hasCrest: true),
                ItemParts.Crest("code_carvoll_icon")
            ),
        };

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var mode = (CarvollSelectDataItem)data;
        Object.Require<Image>("Holder/Icon").Sprite = MenuArt.GetSprite(mode.IconTexture);
        Object.Require<Image>("Holder/CarvollIcon/Icon").Sprite = MenuArt.GetSprite(mode.CrestIcon);
        Object.Require<Text>("Holder/PackTitle/Text").Value = mode.LocalisedName;
        Toggle(true);
    }
}
