using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The first menu screen: starts one of up to three players, creates one by choosing a picture, or deletes one. Its two
/// sections slide past each other. <see cref="ProfileSelectVOPlayer"/> speaks for it.
/// </summary>
public sealed partial class ProfileSelectView : HQScreenMenuView
{
    public const int SECTION_PICKPROFILE = 0;
    public const int SECTION_PICKPICTURE = 1;

    const float SlideDistance = 500;
    const float SectionFadeSeconds = 0.25f;
    const float IntroDelay = 0.1f;

    static readonly Motion _slide = new(1, Ease.InOutQuad);

    [Authored]
    SceneObject _profileSelect = null!;

    [Authored]
    SceneObject _profileCreate = null!;

    [Authored]
    ProfileCreationMenu _profileCreateMenu = null!;

    [Authored]
    List<ProfileCreationButton> _buttons = null!;

    ZVRobotController _zvRobot = null!;
    GameUIOverlay _topBar = null!;
    Phase _phase;
    int _selectedProfileIndex;
    int _newProfileIndex;
    bool _canGoBack;

    /// <summary>What the screen waits for. Inputs alone can't tell: resuming the game switches them all on.</summary>
    enum Phase
    {
        ChoosingProfile,
        Sliding,
        ChoosingPicture,
        Deleting,
        Leaving,
    }

    /// <summary>Raised when the picture choice opens for a new player.</summary>
    public Signal ProfilePicked { get; } = new();

    public Signal PicturePicked { get; } = new();

    public Signal ProfileStarted { get; } = new();

    public Signal ProfileDeleting { get; } = new();

    /// <summary>Raised when a deletion has been done, refused or cancelled.</summary>
    public Signal ProfileDeletingStopped { get; } = new();

    /// <summary>Raised with <see cref="SECTION_PICKPROFILE"/> or <see cref="SECTION_PICKPICTURE"/>.</summary>
    public Signal<int> OnSectionChanged { get; } = new();

    public bool HasProfiles => _buttons.Exists(static button => button.Object.Active && !button.IsNew);

    protected override int MenuDepth => 0;

    static GameSave Save => Services.Save;

    public override void Setup(ViewManagerBase manager)
    {
        MenuMusic.Play();
        base.Setup(manager);
        _profileCreateMenu.OnContinuePressed(picture => HandleContinuePressed(picture.ItemName));
        _profileCreate.Active = false;
        foreach (var button in _buttons)
        {
            button.OnNewProfileRequested.Add(HandleCreateNewProfile);
            button.OnProfileSelected.Add(HandleProfileSelected);
            button.OnDeleteProfileRequested.Add(HandleDeleteProfile);
        }
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredStartMenu(Strings.profile_select_title, backButtonOverride: null);
        _zvRobot = ZVRobotController.InScene();
        Services.Tracking.TrackEvent(EVENT_SCREEN_CHANGE, PARAM_SCREEN_NAME, "ProfileSelect");
        BeginIdle = true;
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        ResetProfileOrder();
        SetupButtons();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _canGoBack = true;
        _topBar.EnteredStartMenu(Strings.profile_select_title, OverrideBackButton);
        // He introduces himself to the first player, once he can see the house beside which he has to stand.
        if (!HasProfiles)
            this.CallAfter(IntroDelay, UnlessLeaving(PulseNewProfile));
    }

    /// <summary>Returns the ids of the existing profiles, in the order of their slots.</summary>
    static List<int> UsedProfiles() =>
        [
            .. Save.GetAllProfileImagesVOUsed()
                .Where(static slot => slot.profileImage is not null)
                .Select(static slot => slot.profileID),
        ];

    /// <summary>Closes the gap that a deleted profile leaves among the slots.</summary>
    static void ResetProfileOrder()
    {
        foreach (var (slot, id) in UsedProfiles().Index())
            Save.SetSlotIDForProfile(id, slot);
    }

    /// <summary>Shows the profiles and, if an id is free, one button for a new player.</summary>
    void SetupButtons()
    {
        var ids = UsedProfiles();
        _newProfileIndex = ids.Count;
        ids.AddRange(Save.GetEmptyProfileSlots().Take(1));
        foreach (var (index, button) in _buttons.Index())
        {
            button.Object.Active = index < ids.Count;
            if (index < ids.Count)
                button.Setup(profileCreated: index < _newProfileIndex, ids[index]);
        }
    }

    void HandleCreateNewProfile(int profileID)
    {
        if (_phase != Phase.ChoosingProfile)
            return;
        _selectedProfileIndex = profileID;
        Save.SetSlotIDForProfile(profileID, _newProfileIndex);
        _topBar.SetTitle(Strings.profileCopy_Title_ChoosePicture, animate: false);
        Run(SlideToPictures());
    }

    IEnumerator<Wait> SlideToPictures()
    {
        var slide = Slide(_profileSelect, new Vector2(-SlideDistance, 0), _profileCreate);
        _profileCreateMenu.Reset();
        ProfilePicked.Raise();
        yield return slide;
        _phase = Phase.ChoosingPicture;
        OnSectionChanged.Raise(SECTION_PICKPICTURE);
        yield return Wait.Seconds(1);
        _canGoBack = true;
    }

    IEnumerator<Wait> AnimateFromAvatarSelectionToProfileSelection()
    {
        SetupButtons();
        var slide = Slide(_profileCreate, new Vector2(0, -SlideDistance), _profileSelect);
        _topBar.SetTitle(Strings.profile_select_title, animate: false);
        OnSectionChanged.Raise(SECTION_PICKPROFILE);
        yield return slide;
        (_phase, _canGoBack) = (Phase.ChoosingProfile, true);
        EnableAllInputs();
    }

    /// <summary>Slides one section out and the other in. Both fade, because a wide window shows where they stop.</summary>
    Tween Slide(SceneObject leaving, Vector2 to, SceneObject coming)
    {
        (_phase, _canGoBack) = (Phase.Sliding, false);
        _zvRobot.Hide();
        coming.Active = true;
        DisableAllInputs();
        coming.Require<CanvasGroup>().Alpha = 0;
        coming.Require<CanvasGroup>().FadeTo(1, _slide with { Ease = Ease.OutQuad });
        coming.Require<UiRect>().AnchoredPosition = new Vector2(SlideDistance, 0);
        coming.Require<UiRect>().MoveTo(Vector2.Zero, _slide);
        leaving.Require<CanvasGroup>().FadeTo(0, _slide with { Ease = Ease.InQuad });
        return leaving.Require<UiRect>().MoveTo(to, _slide with { Done = () => leaving.Active = false });
    }

    void HandleContinuePressed(string picture)
    {
        if (_phase != Phase.ChoosingPicture)
            return;
        GameService.Data.SwitchProfile(_selectedProfileIndex);
        Save.GetActiveProfile().ProfileImage = picture;
        GameService.Data.Save();
        PicturePicked.Raise();
        StartActiveProfile();
    }

    void HandleProfileSelected(int profileID)
    {
        if (_phase != Phase.ChoosingProfile)
            return;
        _buttons.Find(button => button.ProfileID == profileID)?.Cheer();
        GameService.Data.SwitchProfile(profileID);
        StartActiveProfile();
    }

    void StartActiveProfile()
    {
        _phase = Phase.Leaving;
        ProfileStarted.Raise();
        var progress = GameService.Data.ZVData;
        progress.SkippingDifficultySelectAfterProfileSelect = progress.HasSetDifficulty;
        if (progress.HasSetDifficulty)
            RequestView<CarvollSelectView>();
        else
            RequestView<DifficultySelectView>();
        _topBar.DisableBackButton();
    }

    void OverrideBackButton()
    {
        World.Log.Info("GO BACK --> Profile Select");
        if (!_canGoBack)
            return;
        if (_phase == Phase.ChoosingPicture)
            Run(AnimateFromAvatarSelectionToProfileSelection());
        else if (_phase == Phase.ChoosingProfile)
        {
            _phase = Phase.Leaving;
            Services.Scene.MoveToScene(TWScene.MainApp, immediateLoad: false, manuallyHideLoadingOverlay: false);
            _topBar.DisableBackButton();
        }
    }

    /// <summary>Has the guide point at one of the players, if there is one.</summary>
    public void PulseCreatedProfile() => PointAtButton(isNew: false);

    public void PulseNewProfile() => PointAtButton(isNew: true);

    void PointAtButton(bool isNew)
    {
        if (_buttons.FindAll(button => button.IsActive && button.IsNew == isNew) is { Count: > 0 } buttons)
            _zvRobot.TapOn(buttons.Random());
    }

    public override void PlayIdle()
    {
        base.PlayIdle();
        if (_phase == Phase.ChoosingProfile)
            PointAtButton(isNew: !HasProfiles);
        else if (_phase == Phase.ChoosingPicture && _profileCreateMenu.GetSelection() is { } picture)
            _zvRobot.TapOn(picture);
    }

    /// <summary>Fades the slots one after another, also when they hide, and calls back after the last.</summary>
    public override void AnimateItems(bool toggleOn, float time, float delay, Action? callback)
    {
        var step = time / _buttons.Count;
        foreach (var (index, button) in _buttons.Index())
            button.AnimateItem(toggleOn, step, delay + index * step, null);
        this.CallAfter(delay + time, callback);
        if (toggleOn)
            return;
        // The pictures and the last slot would otherwise still be there when the screen closes.
        var fade = new Motion(SectionFadeSeconds) { Delay = delay + time - SectionFadeSeconds };
        _profileSelect.Require<CanvasGroup>().FadeTo(0, fade);
        _profileCreate.Require<CanvasGroup>().FadeTo(0, fade);
    }

    public override void OnHideStart()
    {
        _phase = Phase.Leaving;
        VoiceOver.StopAll();
        _zvRobot.Hide();
        base.OnHideStart();
    }
}
