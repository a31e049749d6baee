using static Zorvane.LevelSelectScrollMenuData;

namespace Zorvane;

/// <summary>
/// The tile of a coding level, with its number, stars and emblem. The hidden level's tile shows a key instead. A locked
/// tile is pale stone, behind a padlock.
/// </summary>
public sealed partial class LevelSelectScrollMenuItem : HQScreenScrollMenuItem
{
    const float LOCKED_ALPHA = 0.33f;
    const float UnlockSeconds = 1;

    static readonly Color _grey = new(0.5f, 0.5f, 0.5f);

    static readonly string[] _partsOfNumberedTiles =
    [
        "Title/Text",
        "Emblem",
        "Stars",
        "StarsHolder",
        "Asleep/Awards",
        "Asleep/Number",
    ];

    CanvasGroup _group = null!;
    CanvasGroup _asleep = null!;
    CanvasGroup _number = null!;
    Image _keyFilled = null!;
    Padlock _padlock = null!;
    bool _unlocked;
    bool _isEasterEgg;

    /// <summary>Raised with this tile when it starts to unlock.</summary>
    public Signal<LevelSelectScrollMenuItem> ReadyToUnlock { get; } = new();

    public override void Setup()
    {
        _group = Object.Require<CanvasGroup>();
        _asleep = Object.Require<CanvasGroup>("Asleep");
        _number = Object.Require<CanvasGroup>("Asleep/Number");
        _keyFilled = Object.Require<Image>("Title/Key/KeyFilled");
        _padlock = Object.Require<Padlock>("Padlock");
        base.Setup();
        _asleep.Object.GetAllInChildren<Drawable>().ForEach(Sprites.Exclude);
        Sprites.Exclude(_padlock.Object.Require<Image>());
        Sprites.Exclude(Object.Require<Text>("Title/Text"));
    }

    public override void UpdateSprites()
    {
        Sprites.Apply(_tint, _unlocked ? Color.White : _grey);
        _padlock.Alpha = _unlocked ? 1 : 1 - _tint;
        var shown = 1 - _tint;
        // While the tile unlocks, only the stone fades, over solid colours and under a solid number: a translucent
        // number has a double edge.
        if (_unlocked && _asleep.Object.Active)
            shown = Math.Min(1, shown / (1 - LOCKED_ALPHA));
        _group.Alpha = shown * (_unlocked ? 1 : LOCKED_ALPHA);
        _asleep.Alpha = _unlocked ? Math.Min(_tint / LOCKED_ALPHA, shown) : shown;
        _number.Alpha = shown;
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var level = (LevelSelectScrollMenuData)data;
        _isEasterEgg = level.EasterEggLevel;

        var stars = Object.Require("Stars").Children;
        for (var i = 0; i < stars.Count; i++)
            stars[i].Active = i < level.Stars;
        var holder = Object.Require("Emblem");
        var emblem = holder.Children[0];
        if (level.EmblemName != "")
        {
            holder.Require<Image>().Sprite = Widgets.GetSprite(level.EmblemName + "_emblem_holder");
            Object.Require<Image>("Asleep/Awards/Emblem").Sprite = holder.Require<Image>().Sprite;
            emblem.Require<Image>().Sprite = Widgets.GetSprite(level.EmblemName + "_emblem");
        }
        emblem.Active = level.EmblemCollected;
        Object.Require<Text>("Title/Text").Value = Object.Require<Text>("Asleep/Number").Value = level.LevelName;

        foreach (var part in _partsOfNumberedTiles)
            Object.Require(part).Active = !_isEasterEgg;
        foreach (var key in (string[])["Title/Key", "Asleep/Key"])
            Object.Require(key).Active = _isEasterEgg;
        _keyFilled.Sprite = MenuArt.GetSprite(Completed ? "key_gold" : "key-silver");
        Object.Require<Floating>().Phase = Object.SiblingIndex * 0.37f;
        ToggleUnlockState(level.LockState);
    }

    public void ToggleUnlockState(LockDefinition lockState)
    {
        StopRoutines();
        _unlocked = _keyFilled.Object.Active = lockState == LockDefinition.Unlocked;
        Toggle(_unlocked);
        _padlock.Show(!_unlocked);
        _asleep.Object.Active = !_unlocked;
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
        _unlocked = _keyFilled.Object.Active = true;
        _tint = LOCKED_ALPHA;
        UpdateSprites();
        _padlock.SpringOpen();
        AnimateItem(true, UnlockSeconds, 0, UnlockAnimationComplete);
    }

    void UnlockAnimationComplete()
    {
        _asleep.Object.Active = false;
        // The hidden level's key arrives with confetti of its own.
        if (!_isEasterEgg)
            Object.Require<SpriteAnimationVFX>("UnlockVFX").Play();
        Toggle(true);
    }

    public override void Refuse()
    {
        if (!_unlocked)
            _padlock.Shake();
    }
}
