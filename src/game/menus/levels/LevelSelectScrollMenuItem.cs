using static Zorvane.LevelSelectScrollMenuData;

namespace Zorvane;

/// <summary>
/// The tile of a coding level, with its number, stars and emblem. The hidden level's tile shows a key instead. A locked
/// tile is pale stone, behind a padlock.
/// </summary>
public sealed partial class LevelSelectScrollMenuItem : HQScreenScrollMenuItem
{
    enum State
    {
        Locked,

        /// <summary>The stone fades off, while the fade value runs from <see cref="LOCKED_ALPHA"/> to 0.</summary>
        Unlocking,
        Open,
    }

    const float LOCKED_ALPHA = 0.33f;
    const float UnlockSeconds = 1;

    static readonly Color _grey = new(0.5f, 0.5f, 0.5f);

    [Authored]
    CanvasGroup _group = null!;

    [Authored]
    SceneObject _stars = null!;

    [Authored]
    Image _emblem = null!;

    [Authored]
    Image _collectedEmblem = null!;

    [Authored]
    Text _number = null!;

    [Authored]
    Image _keyFilled = null!;

    [Authored]
    Padlock _padlock = null!;

    [Authored]
    SpriteAnimationVFX _unlockEffect = null!;

    // The copy in stone.
    [Authored]
    CanvasGroup _stone = null!;

    [Authored]
    Image _stoneEmblem = null!;

    [Authored]
    Text _stoneNumber = null!;

    [Authored]
    CanvasGroup _stoneNumberGroup = null!;

    /// <summary>What the tiles of numbered levels have, and the hidden level's tile doesn't.</summary>
    [Authored]
    List<SceneObject> _numberedParts = null!;

    /// <summary>What only the hidden level's tile has.</summary>
    [Authored]
    List<SceneObject> _keyParts = null!;

    State _state;
    bool _isEasterEgg;

    /// <summary>Raised with this tile when it starts to unlock.</summary>
    public Signal<LevelSelectScrollMenuItem> ReadyToUnlock { get; } = new();

    public override void Setup()
    {
        base.Setup();
        _stone.Object.GetAllInChildren<Drawable>().ForEach(Sprites.Exclude);
        Sprites.Exclude(_padlock.Object.Require<Image>());
        Sprites.Exclude(_number);
    }

    public override void UpdateSprites()
    {
        var shown = 1 - _tint;
        // While the tile unlocks, only the stone fades, over solid colours and under a solid number: a translucent
        // number has a double edge.
        var solid = Math.Min(1, shown / (1 - LOCKED_ALPHA));
        (_group.Alpha, _stone.Alpha, _stoneNumberGroup.Alpha) = _state switch
        {
            State.Locked => (shown * LOCKED_ALPHA, shown, shown),
            State.Unlocking => (solid, Math.Min(_tint / LOCKED_ALPHA, solid), solid),
            _ => (shown, 0, 0),
        };
        Sprites.Apply(_tint, _state == State.Locked ? _grey : Color.White);
        _padlock.Alpha = _state == State.Locked ? shown : 1;
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var level = (LevelSelectScrollMenuData)data;
        foreach (var (i, star) in _stars.Children.Index())
            star.Active = i < level.Stars;
        if (level.EmblemName != "")
        {
            _emblem.Sprite = _stoneEmblem.Sprite = Widgets.GetSprite(level.EmblemName + "_emblem_holder");
            _collectedEmblem.Sprite = Widgets.GetSprite(level.EmblemName + "_emblem");
        }
        _collectedEmblem.Object.Active = level.EmblemCollected;
        _number.Value = _stoneNumber.Value = level.LevelName;

        _isEasterEgg = level.EasterEggLevel;
        _numberedParts.ForEach(part => part.Active = !_isEasterEgg);
        _keyParts.ForEach(part => part.Active = _isEasterEgg);
        _keyFilled.Sprite = MenuArt.GetSprite(Completed ? "key_gold" : "key-silver");
        Object.Require<Floating>().Phase = Object.SiblingIndex * 0.37f;
        ToggleUnlockState(level.LockState);
    }

    public void ToggleUnlockState(LockDefinition lockState)
    {
        StopRoutines();
        var isOpen = lockState == LockDefinition.Unlocked;
        _state = isOpen ? State.Open : State.Locked;
        _keyFilled.Object.Active = isOpen;
        _stone.Object.Active = !isOpen;
        _padlock.Show(!isOpen);
        Toggle(lockState != LockDefinition.Locked);
        UpdateSprites();
        if (lockState != LockDefinition.JustUnlocked)
            return;
        ReadyToUnlock.Raise(this);
        Run(Unlock());
    }

    IEnumerator<Wait> Unlock()
    {
        // While the list fades in and scrolls, the tile would unlock unseen.
        yield return Wait.Until(() => _tint == 0);
        (_state, _tint) = (State.Unlocking, LOCKED_ALPHA);
        _keyFilled.Object.Active = true;
        UpdateSprites();
        _padlock.SpringOpen();
        AnimateItem(true, UnlockSeconds, 0, UnlockAnimationComplete);
    }

    void UnlockAnimationComplete()
    {
        _state = State.Open;
        _stone.Object.Active = false;
        // The hidden level's key arrives with confetti of its own.
        if (!_isEasterEgg)
            _unlockEffect.Play();
    }

    public override void Refuse()
    {
        if (_state == State.Locked)
            _padlock.Shake();
    }
}
