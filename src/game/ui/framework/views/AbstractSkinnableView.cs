namespace Lattix;

/// <summary>
/// The visuals of a <see cref="SkinnedViewController"/>, on a root object of their own that outlives the controller and
/// the scene. Its clips run in game time.
/// </summary>
public abstract class AbstractSkinnableView : ViewRequest
{
    SkinnedViewController? _viewController;
    Routine? _transition;

    public AnimationClip? inTransition { get; set; }

    public AnimationClip? outTransition { get; set; }

    public Signal EventShowComplete { get; } = new();

    public Signal EventHideComplete { get; } = new();

    public virtual void Setup(ViewManagerBase manager, SkinnedViewController controller) =>
        (_manager, _viewController) = (manager, controller);

    public virtual void OnShowStart(SObject? data) => Play(inTransition, OnShowComplete);

    public virtual void OnShowComplete() => EventShowComplete.Raise();

    public virtual void OnHideStart() => Play(outTransition, OnHideComplete);

    public virtual void OnHideComplete() => EventHideComplete.Raise();

    /// <summary>Returns a button of the controller.</summary>
    public AbstractButton? GetButtonForName(string name) => _viewController?.GetButtonForName(name);

    public void AddButtonPressedHandler(string name, Action callback) =>
        _viewController?.AddButtonPressedHandler(name, callback);

    public void AddButtonDownHandler(string name, Action callback) =>
        _viewController?.AddButtonDownHandler(name, callback);

    protected override void OnCreated() => Object.KeepAcrossScenes();

    void Play(AnimationClip? clip, Action done)
    {
        _transition?.Stop();
        _transition = PlayClip(clip, realTime: false, done);
    }
}

/// <summary>A view whose skin shows before it and hides in its place.</summary>
public abstract class SkinnedViewController : AbstractView
{
    SObject? _cachedData;

    public AbstractSkinnableView BrandedView { get; set; } = null!;

    public override void Setup(ViewManagerBase manager)
    {
        OpenSkinnedView();
        BrandedView.Setup(manager, this);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        _cachedData = data;
        BrandedView.EventShowComplete.Add(SkinShown);
        BrandedView.OnShowStart(data);
    }

    public override void OnHideStart()
    {
        BrandedView.EventShowComplete.Remove(SkinShown);
        BrandedView.EventHideComplete.Add(OnHideComplete);
        BrandedView.OnHideStart();
    }

    public override void OnHideComplete()
    {
        BrandedView.EventShowComplete.Remove(SkinShown);
        BrandedView.EventHideComplete.Remove(OnHideComplete);
        base.OnHideComplete();
    }

    /// <summary>Called first in the set-up. An override finds or creates the skin and sets <see cref="BrandedView"/>.</summary>
    protected virtual void OpenSkinnedView() { }

    void SkinShown()
    {
        BrandedView.EventShowComplete.Remove(SkinShown);
        base.OnShowStart(_cachedData);
    }
}
