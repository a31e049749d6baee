using System.Numerics;

namespace Zorvane;

partial class PackSelectMenuItem
{
    /// <summary>A pack's icon is enlarged a little, to fill the sunflower.</summary>
    const float IconScale = 1.06f;

    /// <summary>Builds a tile. In the racing mode its plaque carries that mode's crest.</summary>
    internal static SceneObject Template(bool isRacing)
    {
        var sandbox = ItemParts.Plaque("SandBox", hasCrest: false);
        var builder = MenuArt.Picture("Icon", "track-builder-tile");
        sandbox.Add(builder);
        builder.SiblingIndex = 0;

        var title = ItemParts.Plaque("PackTitle", hasCrest: isRacing);
        if (isRacing)
            title.Add(ItemParts.Crest("driving_carvoll_icon"));

        var progress = new Image { FillMode = FillMode.Radial, BlocksPointers = false };
        var spinner = MenuArt.Picture("Loading", Widgets.GetSprite("spinner"));
        spinner.Add(new CanvasGroup());
        var holder = MenuParts.Group(
            "Holder",
            0,
            0,
            MenuArt.Picture("Disc", "item-disc"),
            Icon(new RawImage { BlocksPointers = false }),
            MenuArt.Picture("ShopIcon", "shop-tile"),
            sandbox,
            MenuParts.Group("Downloading", 0, 0, Icon(progress), spinner),
            title,
            Padlock.Template("Locked", 0, 0, 1),
            MenuArt.Picture("NewLevels", "new-levels", -62, 60)
        );
        holder.Add(new CanvasGroup());
        return new SceneObject("Pack") { new UiRect(), new PackSelectMenuItem(), holder };
    }

    static SceneObject Icon(UiElement picture)
    {
        var icon = new SceneObject("Icon") { new UiRect(), picture };
        icon.LocalScale = new Vector3(IconScale);
        return icon;
    }
}
