using System.Numerics;

namespace Zorvane;

partial class BaseScrollMenu
{
    /// <summary>The height of the strip that takes the player's finger, in UI units.</summary>
    const float StripHeight = 270;

    /// <summary>Builds a carousel as wide as its parent.</summary>
    /// <param name="name">The object's name.</param>
    /// <param name="menu">The carousel's component, with its <see cref="ItemTemplate"/>.</param>
    /// <param name="y">The height of the items' centres.</param>
    /// <param name="frame">What stands behind the centred item, such as <see cref="ItemFrame.Template"/>.</param>
    public static SceneObject Template(string name, BaseScrollMenu menu, float y, SceneObject frame)
    {
        menu.RecenterEase = Ease.OutQuart;
        menu.CenterScaleDistance = 150;
        var content = new UiRect
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = new Vector2(0, 1),
            Pivot = new Vector2(0, 0.5f),
        };
        return new SceneObject(name)
        {
            new UiRect
            {
                AnchorMin = new Vector2(0, 0.5f),
                AnchorMax = new Vector2(1, 0.5f),
                AnchoredPosition = new Vector2(0, y),
                SizeDelta = new Vector2(0, StripHeight),
            },
            new TouchArea(),
            menu,
            new ScrollView
            {
                Content = content,
                Vertical = false,
                DecelerationRate = 0.03f,
            },
            frame,
            new SceneObject("Viewport")
            {
                UiRect.Fill(),
                new SceneObject("Content")
                {
                    content,
                    new HorizontalLayout { Horizontal = HorizontalAlign.Left, Vertical = VerticalAlign.Middle },
                },
            },
        };
    }
}
