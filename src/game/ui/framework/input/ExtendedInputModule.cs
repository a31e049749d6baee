namespace Lattix;

/// <summary>Gives access to a pointer's UI state, so that code can take over or cancel a press or a drag.</summary>
public sealed class ExtendedInputModule
{
    public UiPointer GetInputData(int pointerId) => World.Current.Ui.Pointer(pointerId);
}
