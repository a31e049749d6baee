/*
 * Gives callers compile-time names for clips, where each constant's value is its own identifier.
 * Callers hand a name to an AudioChannel, whose FindClip looks it up in SoundPaths.Paths and loads
 * the clip at the path found there. The same string then serves as the sound's identity on the
 * channel: fades, volume changes and PlayOnce find a sound by it, and the start and end events
 * carry it. A constant therefore needs an entry of the same spelling in SoundPaths.Paths, or Play
 * logs an error and returns null.
 */
namespace Zorvane;

/// <summary>The names of the shipped sound clips. <see cref="SoundPaths"/> has their paths.</summary>
public static class Sounds
{
    /// <summary>
    /// nameof reads the identifier and not the value, so the constant can refer to itself. Renaming
    /// the member changes the string too: renamed to Pop1, it would be looked up as "Pop1", and the
    /// key in SoundPaths.Paths has to change with it.
    /// </summary>
    public const string Pop = nameof(Pop);

    public const string GameplayGeneric = nameof(GameplayGeneric);
    public const string mainMusicIntro = nameof(mainMusicIntro);
    /// <summary>
    /// The name doesn't make a sound loop; the loop argument does, and it is false by default in
    /// Play. When FadeInAndPlay starts a looping sound without delay, it uses the name as the key
    /// to the position to resume from, and a name with no stored position starts at 0.
    /// </summary>
    public const string mainMusicLoop = nameof(mainMusicLoop);
    public const string musicSoft = nameof(musicSoft);

    /// <summary>
    /// Channels compare names with ==, which is case-sensitive, so the mixed spelling styles in
    /// this class have to be kept exactly.
    /// </summary>
    public const string oops_01 = nameof(oops_01);

    public const string SndCarouselSelect1 = nameof(SndCarouselSelect1);
    public const string TestCarHorn = nameof(TestCarHorn);
    public const string SndRaceComplete = nameof(SndRaceComplete);
    public const string SndVehicleJump1 = nameof(SndVehicleJump1);
    public const string SndVehicleJump2 = nameof(SndVehicleJump2);
    public const string SndVehicleLand1 = nameof(SndVehicleLand1);
    public const string SndVehicleLand2 = nameof(SndVehicleLand2);

    public const string tavish_mobile_jet = nameof(tavish_mobile_jet);
    public const string smash_01 = nameof(smash_01);
    public const string water_splash = nameof(water_splash);

    public const string CelebrateWithKick = nameof(CelebrateWithKick);
    public const string TavishMobile = nameof(TavishMobile);
    public const string TavishSwimming = nameof(TavishSwimming);
    public const string GenericEngine = nameof(GenericEngine);
    public const string GrabberDown = nameof(GrabberDown);
    public const string GrabberDownSpray = nameof(GrabberDownSpray);
    public const string SorvelGlider = nameof(SorvelGlider);
    public const string SndAlarm1 = nameof(SndAlarm1);
    public const string SndButton1 = nameof(SndButton1);
    public const string SndButton2 = nameof(SndButton2);
    public const string SndButton3 = nameof(SndButton3);
    public const string SndButton4 = nameof(SndButton4);
    public const string SndRennicSpecial1 = nameof(SndRennicSpecial1);
    /// <summary>
    /// The numbers begin at 2 here, so names built by counting up from 1 would include one that has
    /// no constant.
    /// </summary>
    public const string SndClang2 = nameof(SndClang2);
    public const string SndClang3 = nameof(SndClang3);
    /// <summary>
    /// Numbered names are unrelated to the channel: PlayOnce with SndCollect1 isn't held back by a
    /// SndCollect2 that a source still holds.
    /// </summary>
    public const string SndCollect1 = nameof(SndCollect1);
    public const string SndCollect2 = nameof(SndCollect2);
    public const string SndCollect3 = nameof(SndCollect3);
    public const string SndCollect4 = nameof(SndCollect4);
    public const string SndCollect5 = nameof(SndCollect5);
    public const string SndCollect6 = nameof(SndCollect6);
    public const string SndCollect7 = nameof(SndCollect7);
    public const string SndCollide1 = nameof(SndCollide1);
    public const string SndCollide2 = nameof(SndCollide2);
    public const string SndCollide3 = nameof(SndCollide3);
    public const string SndCollide4 = nameof(SndCollide4);
    public const string SndCollide5 = nameof(SndCollide5);
    public const string SndCollide6 = nameof(SndCollide6);
    public const string SndError1 = nameof(SndError1);
    public const string SndError2 = nameof(SndError2);
    public const string SndError3 = nameof(SndError3);
    public const string SndFootstep1 = nameof(SndFootstep1);
    public const string SndFootstep2 = nameof(SndFootstep2);
    public const string SndTavishSpecial1 = nameof(SndTavishSpecial1);
    public const string SndTavishSpecial2 = nameof(SndTavishSpecial2);
    /// <summary>
    /// To vary a sound, a caller lists the names for PlayRandom itself. With the seven jump names
    /// it draws an index from 0 to 6; a new constant joins the draw only where a caller adds it.
    /// </summary>
    public const string SndJump1 = nameof(SndJump1);
    public const string SndJump2 = nameof(SndJump2);
    public const string SndJump3 = nameof(SndJump3);
    public const string SndJump4 = nameof(SndJump4);
    public const string SndJump5 = nameof(SndJump5);
    public const string SndJump6 = nameof(SndJump6);
    public const string SndJump7 = nameof(SndJump7);
    public const string SndLand1 = nameof(SndLand1);
    public const string SndMirelHoverLoop1 = nameof(SndMirelHoverLoop1);
    public const string SndMagnet1 = nameof(SndMagnet1);
    public const string SndSorvel1 = nameof(SndSorvel1);
    public const string SndSorvelSpecial1 = nameof(SndSorvelSpecial1);
    public const string SndSorvelSpecial2 = nameof(SndSorvelSpecial2);
    public const string SndPunch1 = nameof(SndPunch1);
    public const string SndPunch2 = nameof(SndPunch2);
    public const string SndPunch3 = nameof(SndPunch3);
    public const string SndPunch4 = nameof(SndPunch4);
    public const string SndPunch5 = nameof(SndPunch5);
    public const string SndSmash1 = nameof(SndSmash1);
    public const string SndSmash2 = nameof(SndSmash2);
    public const string SndSmash3 = nameof(SndSmash3);
    public const string SndSplat1 = nameof(SndSplat1);
    public const string SndSplat2 = nameof(SndSplat2);
    public const string SndSplat3 = nameof(SndSplat3);
    public const string SndSplat4 = nameof(SndSplat4);
    public const string SndSplat5 = nameof(SndSplat5);
    public const string SndSplat6 = nameof(SndSplat6);
    /// <summary>
    /// A prefix doesn't route a sound. The channel on which the caller plays it decides its mixer
    /// group and how many sounds can overlap.
    /// </summary>
    public const string SndUIOpen1 = nameof(SndUIOpen1);
    public const string SndWindGust1 = nameof(SndWindGust1);
    public const string SndWindGust2 = nameof(SndWindGust2);
    public const string SndWindLoop1 = nameof(SndWindLoop1);
    public const string SndWindStart1 = nameof(SndWindStart1);
    public const string SndZap1 = nameof(SndZap1);
    public const string engineFX2 = nameof(engineFX2);
    public const string explosion = nameof(explosion);
    public const string swoosh = nameof(swoosh);
    /// <summary>
    /// Names match as a whole, so FadeOutAndStop with "swoosh" leaves a playing "swoosh_2" alone.
    /// </summary>
    public const string swoosh_2 = nameof(swoosh_2);
    public const string throwSplat_1 = nameof(throwSplat_1);
    public const string throwSplat_2 = nameof(throwSplat_2);

    public const string supersorvelgust_01 = nameof(supersorvelgust_01);

    public const string ZVRobot_07 = nameof(ZVRobot_07);
    public const string ZVRobot_08 = nameof(ZVRobot_08);
    public const string ZVRobot_beeping_04 = nameof(ZVRobot_beeping_04);
    public const string ZVRobot_moving_03 = nameof(ZVRobot_moving_03);
    public const string ZVRobot_moving_05 = nameof(ZVRobot_moving_05);
    public const string ZVRobot_moving_05_a = nameof(ZVRobot_moving_05_a);
    public const string ZVRobot_moving_05_b = nameof(ZVRobot_moving_05_b);

    public const string Click = nameof(Click);
    public const string LoopRun = nameof(LoopRun);
    public const string Rewind = nameof(Rewind);
    public const string UI_Drop = nameof(UI_Drop);
    public const string UI_Drop_Error = nameof(UI_Drop_Error);
    public const string UI_PickUp = nameof(UI_PickUp);
    public const string UI_Tick = nameof(UI_Tick);
    public const string machinery_01 = nameof(machinery_01);
    public const string swipe_in = nameof(swipe_in);
    public const string swipe_out = nameof(swipe_out);
    public const string swoosh_03 = nameof(swoosh_03);

    public const string zv_fail2 = nameof(zv_fail2);
    public const string zv_sting1 = nameof(zv_sting1);
    public const string zv_sting2 = nameof(zv_sting2);
    /// <summary>
    /// Play with a SoundClip skips the path lookup and takes the part of the clip's name after the
    /// last slash. A clip named "x/zv_sting3" would thus be found by fades under this same name.
    /// </summary>
    public const string zv_sting3 = nameof(zv_sting3);
}
