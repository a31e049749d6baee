namespace Lattix;

public enum ViewOpenType
{
    Open,
    Close,
}

/// <summary>A row of the flow table: what a button on a view does. Views are named by their class.</summary>
public sealed record FlowItem
{
    /// <summary>The view that the button is on.</summary>
    public string EntryPoint = "";

    /// <summary>The name of the button, or of its group.</summary>
    public string ButtonName = "";

    public FlowOption Options = new();

    /// <summary>The question to ask if <see cref="Options"/> names a popup.</summary>
    public FlowPopupOption PopupOptions = new();
}

public sealed record FlowOption
{
    public ViewType OpenAsType;

    /// <summary>Close makes the view that the button is on close itself as an overlay.</summary>
    public ViewOpenType OpenOrCloseView;

    /// <summary>The transition that covers the change to a screen, if any.</summary>
    public string TransitionType = "";

    /// <summary>The modal popup to open in place of an overlay, if any.</summary>
    public string PopupType = "";

    /// <summary>The view to open, if any.</summary>
    public string ExitPoint = "";
}

public sealed record FlowPopupOption
{
    public string BodyText = "";
    public string YesText = "";
    public string NoText = "";

    /// <summary>What the OK button does, and then what the dismiss button does.</summary>
    public List<FlowOption> Options = [];
}
