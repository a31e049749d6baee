/*
 * Builds one carousel entry and, in SetData, gives it the picture named by its data.
 */
namespace Zorvane;

/// <summary>One picture of the <see cref="ProfileCreationMenu"/>. Its entry's name is the sprite's name.</summary>
public sealed class ProfileCreationMenuItem : HQScreenScrollMenuItem
{
    [Authored]
    Image _icon = null!;

    internal static SceneObject Template()
    {
        var item = new ProfileCreationMenuItem { ItemWidth = 210 };
        // Null matches no name, so this loads the first picture, which SetData replaces.
        var icon = MenuArt.Picture("Icon", ProfileCreationMenuData.GetSprite(null), scale: 1.08f);
        icon.Add(new Swaying { Rock = 2.5f, Seconds = 3.2f });
        return new SceneObject("Item") { UiRect.Box(0, 0, 210, 210), item, icon.Bind(out item._icon) };
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        // A name missing from the list also shows the first picture.
        _icon.Sprite = ProfileCreationMenuData.GetSprite(data.ItemName);
        Toggle(true);
    }
}
