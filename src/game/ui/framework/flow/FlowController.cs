namespace Lattix;

/// <summary>
/// Navigates by a table when an <see cref="AutoFlowButton"/> or a button of an <see cref="AutoFlowButtonGroup"/> is
/// pressed. A button without a row whose name contains "back" returns to where the player came from.
/// </summary>
public sealed class FlowController : Component
{
    /// <summary>The screen and the overlays that were open before a press, and the transition that led away.</summary>
    sealed record FlowSnapshot(string OpenView, Type[] OpenOverlays, string Transition);

    readonly Stack<FlowSnapshot> _viewBreadcrumbs = [];

    /// <summary>The table. By default it is the configuration's <see cref="LattixConfig.FlowInfo"/>.</summary>
    public List<FlowItem>? Flow { get; set; }

    List<FlowItem> Rows => Flow ??= LattixConfig.Load().FlowInfo;

    public bool HasInformationForView(string viewName, string buttonName) => RowsOf(viewName, buttonName).Count > 0;

    /// <exception cref="InvalidOperationException">The press leads nowhere.</exception>
    public void Press(AbstractView view, string buttonName)
    {
        if (HasInformationForView(view.Name, buttonName))
            SetItem(view, buttonName);
        else if (IsBack(buttonName))
            RestoreSnapshot(view);
        else
            throw new InvalidOperationException("Button has no destination assigned to it in the flow");
    }

    /// <summary>Remembers what is open, and runs all rows of a button.</summary>
    public void SetItem(AbstractView view, string buttonName)
    {
        var rows = RowsOf(view.Name, buttonName);
        if (Services.View.CurrentScreen is { } screen && rows is [var first, ..])
        {
            var overlays = Services.View.OpenOverlays.Where(open =>
                open is not (AbstractTransition or AbstractModalPopup)
            );
            _viewBreadcrumbs.Push(
                new(screen.Name, [.. overlays.Select(open => open.GetType())], first.Options.TransitionType)
            );
        }
        foreach (var row in rows)
            RunRow(view, row, row.Options);
    }

    /// <summary>Reverses the row that led to a view or, if that isn't known, the first row that could have.</summary>
    public void RestoreSnapshot(AbstractView view)
    {
        var leadingHere = Select(row => row.Options.ExitPoint == view.Name);
        var taken = _viewBreadcrumbs.TryPeek(out var last)
            ? leadingHere.Find(row => row.EntryPoint == last.OpenView)
            : null;
        if ((taken ?? leadingHere.FirstOrDefault()) is not { EntryPoint: not "" } row)
            throw new InvalidOperationException("Couldn't find any view to take the view to, so bailing out!");
        var transition = taken is null ? row.Options.TransitionType : last!.Transition;
        RunRow(view, row, row.Options with { ExitPoint = row.EntryPoint, TransitionType = transition });
    }

    protected override void OnStarted() => Services.View.ViewOpened.Add(HandleViewOpened);

    protected override void OnDestroyed() => Services.View?.ViewOpened.Remove(HandleViewOpened);

    static void RunRow(AbstractView view, FlowItem row, FlowOption option)
    {
        if (option.ExitPoint != "")
            Open(view, row, option);
        if (option.OpenOrCloseView == ViewOpenType.Close)
            view.RequestOverlayClose(view.GetType());
    }

    // The requests go to the manager, since the view may have closed by the time that a question is answered.
    static void Open(AbstractView view, FlowItem row, FlowOption option)
    {
        var question = row.PopupOptions;
        if (option is { OpenAsType: ViewType.Overlay, PopupType: not "" })
            Services.View.RequestModalPopup(
                ClassOf(option.PopupType),
                () => Answer(0),
                question.YesText,
                () => Answer(1),
                question.NoText,
                question.BodyText
            );
        else if (option.OpenAsType == ViewType.Overlay)
            Services.View.RequestOverlay(ClassOf(option.ExitPoint));
        else if (option.TransitionType != "")
            Services.View.TransitionTo(ClassOf(option.ExitPoint), ClassOf(option.TransitionType));
        else
            Services.View.RequestView(ClassOf(option.ExitPoint));

        void Answer(int id)
        {
            var answer = question.Options.ElementAtOrDefault(id);
            if (answer?.OpenOrCloseView == ViewOpenType.Close)
                view.RequestOverlayClose(view.GetType());
            else if (answer is { ExitPoint: not "" } or { PopupType: not "" })
                Open(view, row, answer);
        }
    }

    void HandleViewOpened(AbstractView screen)
    {
        if (_viewBreadcrumbs.TryPeek(out var last) && last.OpenView == screen.Name)
            foreach (var overlay in _viewBreadcrumbs.Pop().OpenOverlays)
                Services.View.RequestOverlay(overlay);
        if (!screen.Object.GetAllInChildren<AbstractButton>().Exists(button => IsBack(button.Name)))
            _viewBreadcrumbs.Clear();
    }

    List<FlowItem> RowsOf(string viewName, string buttonName) =>
        Select(row => row.EntryPoint == viewName && row.ButtonName == buttonName);

    /// <summary>Returns the matching overlay rows, last first, and then the matching screen rows in their order.</summary>
    List<FlowItem> Select(Predicate<FlowItem> matches)
    {
        var byType = Rows.FindAll(matches).ToLookup(row => row.Options.OpenAsType);
        return [.. byType[ViewType.Overlay].Reverse(), .. byType[ViewType.View]];
    }

    static bool IsBack(string buttonName) => buttonName.Contains("back", StringComparison.OrdinalIgnoreCase);

    static Type ClassOf(string name) =>
        GameViews.Find(name) ?? throw new InvalidOperationException($"The flow names the unknown view \"{name}\".");
}
