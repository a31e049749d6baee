namespace Zorvane;

/// <summary>Speaks for the <see cref="ProfileSelectView"/> on its object, and keeps that screen's idle timer.</summary>
public sealed class ProfileSelectVOPlayer : VelmoBehaviour
{
    const float IdleSeconds = 10;

    public List<string> Intro = VoiceLines.Of("ProfileIntro");

    /// <summary>The intro while there is no player yet.</summary>
    public List<string> IntroCreate = VoiceLines.Of("ProfileIntroCreate");
    public List<string> ProfileIdle = VoiceLines.Of("ProfileIdle");
    public List<string> ProfileCreateIdle = VoiceLines.Of("ProfileCreateIdle");
    public List<string> PictureIdle = VoiceLines.Of("PictureIdle");
    public List<string> PicturePicked = VoiceLines.Of("PicturePicked");
    public List<string> ProfilePicked = VoiceLines.Of("ProfilePicked");

    ProfileSelectView? _view;
    int _currentSection;

    /// <summary>True once an idle prompt has spoken since the last touch.</summary>
    bool _hasPrompted;

    /// <summary>What to say once the screen has started to hide, which stops all voices.</summary>
    List<string>? _partingLines;

    bool IsFirstPlayer => _view is { HasProfiles: false };

    List<string> IdleLines =>
        _currentSection == ProfileSelectView.SECTION_PICKPICTURE ? PictureIdle
        : IsFirstPlayer ? ProfileCreateIdle
        : ProfileIdle;

    public override void Setup()
    {
        base.Setup();
        _view = Object.Get<ProfileSelectView>();
        if (_view is not null)
        {
            _view.OnSectionChanged.Add(HandleSectionChanged);
            _view.ProfilePicked.Add(HandleProfilePicked);
            _view.ProfileStarted.Add(HandleProfileStarted);
            _view.PicturePicked.Add(HandlePicturePicked);
            _view.ProfileDeleting.Add(HandleProfileDeleting);
            _view.ProfileDeletingStopped.Add(HandleProfileDeletingStopped);
            Services.View.ViewClosed.Add(HandleScreenHiding);
        }
        VoiceOver.Say(IsFirstPlayer ? IntroCreate : Intro);
        VoiceOver.Queue(IdleLines);
        (_canPlayIdle, _idleTime, _canStartOverUI) = (true, IdleSeconds, true);
    }

    void HandleSectionChanged(int section) => _currentSection = section;

    void HandleProfilePicked()
    {
        VoiceOver.StopAll();
        VoiceOver.Say(ProfilePicked);
        VoiceOver.Queue(PictureIdle);
    }

    void HandlePicturePicked() => _partingLines = PicturePicked;

    void HandleProfileStarted() => _partingLines ??= ProfilePicked;

    void HandleScreenHiding(AbstractView screen)
    {
        if (screen != _view)
            return;
        _canPlayIdle = false;
        VoiceOver.Say(_partingLines ?? []);
    }

    void HandleProfileDeleting() => _canPlayIdle = false;

    void HandleProfileDeletingStopped() => _canPlayIdle = true;

    public void PulseCreatedProfile() => _view?.PulseCreatedProfile();

    public void PulseNewProfile() => _view?.PulseNewProfile();

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        ResetIdle();
        _hasPrompted = false;
    }

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        if (_view is null || Services.Sound.VoiceIsPlaying || Services.View.ScreenCover is not null)
            return;
        // A new player has only one thing to tap, so the gesture is enough from the second prompt on.
        if (!_hasPrompted || !IsFirstPlayer)
            VoiceOver.Say(IdleLines);
        _hasPrompted = true;
        _view.PlayIdle();
    }
}
