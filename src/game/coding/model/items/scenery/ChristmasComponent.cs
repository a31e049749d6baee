namespace Zorvane.Core.Items;

/// <summary>
/// Changes an object's colour or sprite in December, or destroys the object depending on whether it is December.
/// </summary>
public sealed class ChristmasComponent : Component
{
    const int December = 12;

    public bool DestroyIfNotChristmas;
    public bool DestroyIfChristmas;

    public bool SetColour;
    public Color ChristmasColour = Color.White;
    public bool SetSprite;
    public Sprite? ChristmasSprite;

    public Text? TextToColour;
    public Image? ImageToColour;
    public SpriteRenderer? SpriteToColour;

    protected override void OnCreated()
    {
        var isChristmas = World.Device.Now().Month == December;
        if (isChristmas ? DestroyIfChristmas : DestroyIfNotChristmas)
            Object.Destroy();
        else if (isChristmas)
            ApplyChristmasLook();
    }

    void ApplyChristmasLook()
    {
        if (SetColour)
            foreach (var target in new Drawable?[] { TextToColour, ImageToColour, SpriteToColour })
                if (target is not null)
                    target.Color = ChristmasColour;
        if (!SetSprite)
            return;
        if (ImageToColour is not null)
            ImageToColour.Sprite = ChristmasSprite;
        if (SpriteToColour is not null)
            SpriteToColour.Sprite = ChristmasSprite;
    }
}
