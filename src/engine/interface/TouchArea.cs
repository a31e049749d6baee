namespace Engine;

/// <summary>An invisible element that receives pointer events in its object's rectangle.</summary>
public sealed class TouchArea : Element
{
    protected internal override void Draw(Painter context) { }
}
