namespace Lattix;

/// <summary>A screen, or a layer over it.</summary>
public abstract class AbstractView : VelmoBehaviour
{
    public virtual void OnShowStart(SObject? data) { }

    public virtual void OnShowComplete() { }

    public virtual AbstractView? RequestView(Type view) => null;

    public virtual AbstractView? RequestOverlay(Type overlay, bool disableInputsOnScreen) => null;

    public virtual void RequestOverlayClose(Type overlay) { }
}
