namespace Lattix;

/// <summary>What the pointers are doing to the interface, for those who want to take something out of their hands.</summary>
public sealed class ExtendedInputModule
{
    public UiPointer GetInputData(int pointerId) => World.Current.Interface.Pointer(pointerId);
}
