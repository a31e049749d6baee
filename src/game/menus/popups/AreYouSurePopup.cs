namespace Zorvane;

/// <summary>
/// Asks for a yes or a no. With a player's picture it asks about deleting that player. Without data it asks about
/// leaving, and yes goes back in the scene history. The back key closes it without either callback.
/// </summary>
public sealed partial class AreYouSurePopup : BaseTarnwickView
{
    // Data keys: the actions for yes and no, and the name of the player's picture.
    public const string TickCallback = nameof(TickCallback);
    public const string CloseCallback = nameof(CloseCallback);
    public const string SelectedProfile = "selectedProfile";

    const float FadeSeconds = 0.3f;

    [Authored]
    Image _profileIcon = null!;

    [Authored]
    Text _title = null!;

    [Authored]
    Text _message = null!;

    PopupFade _fade = null!;
    Action? _tickCallback;
    Action? _closeCallback;

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        ShowUIOverlayOnLoad = false;
        _fade = new PopupFade(Object);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        _fade.Show(FadeSeconds);
        data ??= new SObject();
        _tickCallback = data.HasKey(TickCallback) ? data.GetAction(TickCallback) : null;
        _closeCallback = data.HasKey(CloseCallback) ? data.GetAction(CloseCallback) : null;
        var isAboutPlayer = data.HasKey(SelectedProfile);
        _title.Value = Services.CMS.GetText(isAboutPlayer ? Strings.delete_profile_title : Strings.leave_title);
        _message.Object.Active = isAboutPlayer;
        if (isAboutPlayer)
            _profileIcon.Sprite = ProfileCreationMenuData.GetSprite(data.GetString(SelectedProfile));
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("NoButton", HandleNo);
        AddButtonPressedHandler("YesButton", HandleYes);
    }

    void HandleNo()
    {
        RequestOverlayClose<AreYouSurePopup>();
        _closeCallback?.Invoke();
    }

    void HandleYes()
    {
        if (_tickCallback is null)
            Services.Scene.GoBack(immediate: false);
        else
            _tickCallback();
        RequestOverlayClose<AreYouSurePopup>();
    }

    public override void OnHideStart()
    {
        Services.State.GamePaused.Remove(HandleGamePaused);
        Services.State.GameResumed.Remove(HandleGameResumed);
        DisableAllInputs();
        _fade.Hide(IfStillOpen(OnHideComplete));
    }
}
