namespace Lattix;

/// <summary>
/// Listens to the views that are registered with it. A model in the scene whose class is named after a view, with
/// "Model" appended, gets that view when it opens.
/// </summary>
public abstract class AbstractModel : Component
{
    protected readonly List<AbstractView> knownViews = [];

    public virtual void RegisterView(AbstractView view)
    {
        if (knownViews.Contains(view))
            return;
        knownViews.Add(view);
        view.ViewEvent.Add(HandleViewEvent);
        view.ViewClosedEvent.Add(ViewClosed);
    }

    /// <summary>Receives what a view sends with <see cref="AbstractView.DispatchEventToModel"/>.</summary>
    public virtual void HandleViewEvent(AbstractView sender, SObject data) { }

    /// <summary>Forgets a view. Called when it has closed.</summary>
    public virtual void ViewClosed(AbstractView view)
    {
        knownViews.Remove(view);
        view.ViewEvent.Remove(HandleViewEvent);
        view.ViewClosedEvent.Remove(ViewClosed);
    }
}
