namespace Tarnwick;

/// <summary>Copies a colour, which something else animates, to the sprite on its object in every frame.</summary>
public sealed class AnimateSpriteColor : Component
{
    public Color Col = Color.White;

    SpriteRenderer _sprite = null!;

    protected override void OnCreated() => _sprite = Object.Require<SpriteRenderer>();

    protected override void OnFrame() => _sprite.Color = Col;
}
