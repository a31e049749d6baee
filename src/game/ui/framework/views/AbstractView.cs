namespace Lattix;

/// <summary>A screen, or a layer over it.</summary>
public abstract class AbstractView : VelmoBehaviour
{
    public virtual void OnShowStart(SObject? data) { }

    public virtual void OnShowComplete() { }
}
