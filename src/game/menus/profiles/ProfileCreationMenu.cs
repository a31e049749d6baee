namespace Zorvane;

/// <summary>The carousel of the pictures that no other player has. A tap on the centred one chooses it.</summary>
public sealed class ProfileCreationMenu : BaseScrollMenu
{
    const float FadeSeconds = 0.3f;

    internal static SceneObject Template(string name) =>
        Template(
            name,
            new ProfileCreationMenu
            {
                ItemTemplate = ProfileCreationMenuItem.Template(),
                MinScale = 0.8f,
                TapDistance = 40,
            },
            y: 6,
            ItemFrame.Template()
        );

    /// <summary>Returns the centred picture, or null until the pictures have been built.</summary>
    public SceneObject? GetSelection() => GetSelected() is null ? null : GetItem(SelectedIndex).Object;

    /// <summary>
    /// Rebuilds the pictures, without those that are in use by now, and centres the second, which has a neighbour on
    /// either side.
    /// </summary>
    public override void Reset() => SetupItems(ProfileCreationMenuData.Load());

    public void SetupItems(ProfileCreationMenuData pData)
    {
        var free = pData.DataItems.Except(Services.Save.GetAllProfileImagesUsed());
        DataToLoad = new BaseScrollMenuData();
        DataToLoad.DataItems.AddRange(free.Select(static name => new BaseScrollMenuDataItem { ItemName = name }));
        SetupItems(() =>
        {
            UpdateItems();
            AnimateItems(true, FadeSeconds, delay: 0);
            MoveToStart(1, animate: false);
        });
    }
}
