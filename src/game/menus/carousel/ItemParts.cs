namespace Zorvane;

/// <summary>The parts that the templates of carousel items have in common.</summary>
public static class ItemParts
{
    /// <summary>The height of the items' centres on the screens that have the sunflower.</summary>
    public const float FrameY = 18;

    const float PlaqueY = -99;

    /// <summary>Builds an empty group in the centre of its parent.</summary>
    public static SceneObject Group(string name, params SceneObject[] children) =>
        MenuParts.Group(name, 0, 0, children);

    /// <summary>Builds the wooden plaque under an item, with the children "Frame" and "Text".</summary>
    /// <param name="name">The group's name.</param>
    /// <param name="hasCrest">True to keep the text clear of a <see cref="Crest"/>.</param>
    public static SceneObject Plaque(string name, bool hasCrest)
    {
        var text = Widgets.NameText(15);
        (text.MinSize, text.Wrap) = (8, false);
        return MenuParts.Group(
            name,
            0,
            0,
            MenuArt.Picture("Frame", "item-plaque", 0, PlaqueY),
            new SceneObject("Text") { UiRect.Box(hasCrest ? 13 : 0, PlaqueY + 1, hasCrest ? 108 : 134, 27), text }
        );
    }

    /// <summary>Builds the round badge of a game mode on the left end of the plaque, with the child "Icon".</summary>
    public static SceneObject Crest(string sprite) =>
        MenuParts.Group("CarvollIcon", 0, 0, MenuArt.Picture("Icon", sprite, -66, PlaqueY + 2));
}
