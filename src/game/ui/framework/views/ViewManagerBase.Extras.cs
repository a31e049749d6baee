namespace Lattix;

// Models, modal popups, and screen changes behind a transition.
public abstract partial class ViewManagerBase
{
    /// <summary>Opens a question. If a popup of this class is already open, returns that one unchanged.</summary>
    public AbstractModalPopup? RequestModalPopup(
        Type popup,
        Action? okCallback,
        string okText,
        Action? dismissCallback,
        string dismissText,
        string bodyText
    )
    {
        var data = new SObject();
        data.AddString(AbstractModalPopup.BUTTON_OK_TEXT, okText);
        data.AddString(AbstractModalPopup.BUTTON_DISMISS_TEXT, dismissText);
        data.AddString(AbstractModalPopup.BODY_TEXT, bodyText);
        if (okCallback is not null)
            data.AddAction(AbstractModalPopup.BUTTON_OK_CALLBACK, okCallback);
        if (dismissCallback is not null)
            data.AddAction(AbstractModalPopup.BUTTON_DISMISS_CALLBACK, dismissCallback);
        return RequestOverlay(popup, data) as AbstractModalPopup;
    }

    /// <summary>Covers the screen with a transition overlay, changes the screen behind it, and uncovers it.</summary>
    /// <param name="data">Passed to the transition, not to the screen.</param>
    public void TransitionTo(Type screen, Type transition, SObject? data = null)
    {
        CurrentScreen?.DisableAllInputs();
        Run(ChangeScreenBehind(RequestOverlay(transition, data), screen));
    }

    IEnumerator<Wait> ChangeScreenBehind(AbstractView transition, Type screen)
    {
        yield return Wait.Until(() => !IsOpening(transition));
        if (!transition.HasManager)
            yield break;
        AbstractView? target = null;
        try
        {
            target = RequestView(screen);
        }
        finally
        {
            // Also if the screen has thrown.
            if (target is null)
            {
                CurrentScreen?.EnableAllInputs();
                RequestOverlayClose(transition.GetType());
            }
        }
        if (target is null)
            yield break;
        yield return Wait.Until(() => !IsOpening(target));
        RequestOverlayClose(transition.GetType());
    }

    void RegisterWithModel(AbstractView view)
    {
        var modelName = view.GetType().Name + "Model";
        World.FindAll<AbstractModel>().Find(model => model.GetType().Name == modelName)?.RegisterView(view);
    }
}
