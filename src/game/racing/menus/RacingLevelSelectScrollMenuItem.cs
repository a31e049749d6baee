/*
 * Setup looks up the tile's parts once, SetData fills them from a data item, and ToggleUnlockState
 * then gives the tile its locked, unlocked or just unlocked look. That look rests on _tint,
 * _unlocked and _isUnlocking, which UpdateSprites turns into colour and alpha. A tile that was
 * just unlocked first appears locked, and the Unlock routine then opens it.
 */
using System.Globalization;
using static Zorvane.LevelSelectScrollMenuData;

namespace Zorvane.Racing;

/// <summary>
/// The tile of a racing pack's track, with its number, objectives and best score, or the tile that leads to My Tracks.
/// A locked tile is grey stone, behind a padlock.
/// </summary>
public sealed partial class RacingLevelSelectScrollMenuItem : HQScreenScrollMenuItem
{
    const float LOCKED_ALPHA = 0.33f;
    const float UnlockSeconds = 1;

    CanvasGroup _group = null!;
    Padlock _padlock = null!;
    Material _asleep = null!;
    List<Image> _allImgs = [];
    bool _unlocked;

    /// <summary>True while the fade value makes the tile glow instead of hiding it.</summary>
    bool _isUnlocking;

    public override void Setup()
    {
        var racing = GameService.Data.ZVData.Racing;
        foreach (var image in Object.GetAllInChildren<AtlasedImage>())
            image.SetSprite(image.SpriteName, racing.GetObjectivesAtlasName(), racing.GetCurrentPackBundle());
        _group = Object.Require<CanvasGroup>();
        _padlock = Object.Require<Padlock>("Locked");
        _asleep = MenuArt.CreateMaterial("asleep");
        _allImgs = Object.GetAllInChildren<Image>();
        // The padlock's own image leaves the list, or SetUnlocked would give it the grey material
        // too.
        _allImgs.Remove(_padlock.Object.Require<Image>());
        base.Setup();
        Sprites.Exclude(_padlock.Object.Require<Image>());
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var level = (LevelSelectScrollMenuData)data;
        var emblems = Object.Require("Stars").Children;
        for (var i = 0; i < emblems.Count; i++)
            emblems[i].Active = i < level.Stars;
        Object.Require<Text>("Title/Text").Value = level.LevelName;
        Object.Require<Text>("ScoreBox/Score").Value = level.LevelScore.ToString(CultureInfo.InvariantCulture);
        foreach (var part in (string[])["Frame", "Title", "Stars", "StarsHolder", "ScoreBox"])
            Object.Require(part).Active = !level.Sandbox;
        Object.Require("SandBox").Active = level.Sandbox;
        // Neighbours get different phases (0, 0.37, 0.74 and so on), so that they do not float in
        // step.
        Object.Require<Floating>().Phase = Object.SiblingIndex * 0.37f;
        ToggleUnlockState(level.LockState);
    }

    public void ToggleUnlockState(LockDefinition lockState)
    {
        // An unlocking that still runs for earlier data must not go on to open the tile for the
        // new data.
        StopRoutines();
        SetUnlocked(lockState == LockDefinition.Unlocked);
        // JustUnlocked counts as available here, although SetUnlocked has just given it the locked
        // look.
        Toggle(lockState != LockDefinition.Locked);
        _padlock.Show(!_unlocked);
        if (lockState == LockDefinition.JustUnlocked)
            Run(Unlock());
    }

    void SetUnlocked(bool unlocked)
    {
        _unlocked = unlocked;
        foreach (var image in _allImgs)
            image.Material = unlocked ? null : _asleep;
        UpdateSprites();
    }

    IEnumerator<Wait> Unlock()
    {
        // While the list fades in and scrolls, the tile would unlock unseen.
        yield return Wait.Until(() => _tint == 0);
        (_tint, _isUnlocking) = (LOCKED_ALPHA, true);
        // UpdateSprites runs in here, so _isUnlocking has to be true already, or the tile would
        // drop to an alpha of 0.67.
        SetUnlocked(true);
        _padlock.SpringOpen();
        Object.Require<Confetti>("SandBox/ConfettiCone").Play();
        AnimateItem(true, UnlockSeconds, 0, UnlockAnimationComplete);
    }

    void UnlockAnimationComplete()
    {
        _isUnlocking = false;
        Object.Require<SpriteAnimationVFX>("UnlockVFX").Play();
    }

    public override void UpdateSprites()
    {
        Sprites.Apply(_tint, _unlocked ? Color.White : LevelSelectScrollMenuItem.Stone);
        // Normally a tint of 0.33 gives an alpha of 0.67. During the unlocking both stay opaque.
        _group.Alpha = _padlock.Alpha = _isUnlocking ? 1 : 1 - _tint;
    }

    public override void Refuse()
    {
        if (!_unlocked)
            _padlock.Shake();
    }
}
