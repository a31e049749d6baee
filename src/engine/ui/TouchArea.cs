namespace Engine;

/// <summary>An invisible element that receives pointer events in its object's rectangle.</summary>
public sealed class TouchArea : UiElement
{
    protected internal override void Draw(DrawContext context) { }
}
