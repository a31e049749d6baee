namespace Engine;

/// <summary>A control that raises <see cref="Clicked"/> when it is pressed and released.</summary>
public sealed class Button : Control, IPointerClick
{
    public Signal Clicked { get; } = new();

    public void OnPointerClick(UiPointer pointer)
    {
        if (InteractableInTree)
            Clicked.Raise();
    }
}
