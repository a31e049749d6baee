using System.Numerics;

namespace Zorvane;

/// <summary>
/// One slot of the profile screen: a player's house with their picture and a bin, or the outline of a house for a new
/// player.
/// </summary>
public sealed partial class ProfileCreationButton : LattixUGUIButton, IHQScreenMenuItem
{
    /// <summary>The houses by profile id, so that a player keeps theirs when another is deleted.</summary>
    static readonly string[] _houses = ["profile-house-coral", "profile-house-lagoon", "profile-house-grape"];

    [Authored]
    SceneObject _createNewProfileObj = null!;

    [Authored]
    SceneObject _useExistingProfileObj = null!;

    [Authored]
    Image _house = null!;

    [Authored]
    Image _profileIcon = null!;

    [Authored]
    LattixUGUIButton _deleteProfileButton = null!;

    TintedSprites? _allSprites;
    float _tint;

    // Each is raised with the slot's profile id.
    public Signal<int> OnNewProfileRequested { get; } = new();
    public Signal<int> OnProfileSelected { get; } = new();
    public Signal<int> OnDeleteProfileRequested { get; } = new();

    public int ProfileID { get; private set; }

    /// <summary>True if the slot is free.</summary>
    public bool IsNew { get; private set; }

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        _deleteProfileButton.Button.Clicked.Add(HandleDeletePressed);
    }

    /// <summary>Shows the slot for a profile id. An unreadable profile can't be deleted, so it has no bin.</summary>
    public void Setup(bool profileCreated, int profileIndex)
    {
        (IsNew, ProfileID) = (!profileCreated, profileIndex);
        _createNewProfileObj.Active = IsNew;
        _useExistingProfileObj.Active = !IsNew;
        if (IsNew)
            return;
        _house.Sprite = MenuArt.GetSprite(_houses[profileIndex], ProfileCreationMenuData.Atlas);
        _profileIcon.Sprite = ProfileCreationMenuData.GetSprite(
            Services.Save.LoadUserProfile(profileIndex).ProfileImage
        );
        _deleteProfileButton.Object.Active = !Services.Save.IsProfileUnreadable(profileIndex);
    }

    protected override void ButtonPressed()
    {
        base.ButtonPressed();
        if (_enabled)
            (IsNew ? OnNewProfileRequested : OnProfileSelected).Raise(ProfileID);
    }

    void HandleDeletePressed() => OnDeleteProfileRequested.Raise(ProfileID);

    /// <summary>Makes the player's picture jump for joy.</summary>
    public void Cheer() =>
        _profileIcon.Object.ScaleTo(new Vector3(1.18f), new Motion(0.15f) { Loops = 4, PingPong = true });

    public void InitAnimation() => SetTint(1);

    /// <inheritdoc/>
    /// <remarks>The callback is not used.</remarks>
    public void AnimateItem(bool toggleOn, float time, float delay, Action? callback) =>
        World.Tweens.Start(
            this,
            static button => button._tint,
            static (button, tint) => button.SetTint(tint),
            toggleOn ? 0f : 1f,
            new Motion(time) { Delay = delay + (toggleOn ? 0 : time) }
        );

    void SetTint(float tint)
    {
        _tint = tint;
        (_allSprites ??= new TintedSprites(Object, withTexts: false)).Apply(tint);
    }
}
