namespace Engine;

/// <summary>Catches pointers in its object's rectangle without showing anything.</summary>
public sealed class TouchArea : Element
{
    protected internal override void Draw(Painter painter) { }
}
