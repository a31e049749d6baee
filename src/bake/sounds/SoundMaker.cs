namespace Bake.Sounds;

/// <summary>
/// Renders the game's sound effects and music to .ogg files. It is run by hand after a recipe or score has changed. The
/// files are committed, so a normal build needs neither the encoder nor the sound font.
/// </summary>
public static class SoundMaker
{
    /// <summary>The General MIDI sound font from Debian's package fluid-soundfont-gm.</summary>
    const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    const double Quality = 4;

    /// <summary>
    /// Vorbis quality of looping effects. It is higher so that encoding errors don't click at the seam.
    /// </summary>
    const double LoopQuality = 8;

    static readonly Recipe[] _effects =
    [
        .. InterfaceSounds.All,
        .. TreasureSounds.All,
        .. HeroSounds.All,
        .. BumpSounds.All,
        .. HazardSounds.All,
        .. WindSounds.All,
        .. MachineSounds.All,
        .. RobotSounds.All,
        .. RivalSounds.All,
        .. ClockworkSounds.All,
        .. HarbourSounds.All,
        .. VehicleSounds.All,
        .. SnowSounds.All,
    ];

    /// <summary>
    /// Loudness of the looping tracks. They are much louder than the jingles because the game plays them 16 dB lower.
    /// </summary>
    const double Track = -13;

    /// <summary>How each piece of music is rendered, by path.</summary>
    static readonly Dictionary<string, Func<ScoreRenderer, double[][]>> _music = new()
    {
        ["Music/mainMusicIntro"] = renderer => renderer.RenderIntro(new Score(MainTheme.Intro), Track),
        ["Music/mainMusicLoop"] = renderer => renderer.RenderLoop(new Score(MainTheme.Loop), Track),
        ["Music/musicSoft"] = renderer => renderer.RenderLoop(new Score(CodingMusic.Thinking), Track),
        ["Music/GameplayGeneric"] = renderer => renderer.RenderLoop(new Score(CodingMusic.Running), Track),
        ["Stings/zv_sting1"] = renderer => renderer.RenderOnce(new Score(Stings.Done), -20, tail: 0.8),
        ["Stings/zv_sting2"] = renderer => renderer.RenderOnce(new Score(Stings.Triumph), -20, tail: 0.8),
        ["Stings/zv_sting3"] = renderer => renderer.RenderOnce(new Score(Stings.Discovery), -20, tail: 1.5),
        ["Stings/zv_fail2"] = renderer => renderer.RenderOnce(new Score(Stings.TryAgain), -22, tail: 0.6),
        ["FilchaMusic"] = renderer => renderer.RenderOnce(new Score(RivalMusic.Filcha), Track, tail: 1.5),
        ["TupwickMusic"] = renderer => renderer.RenderOnce(new Score(RivalMusic.Tupwick), Track, tail: 1.5),
        ["DumplockMusic"] = renderer => renderer.RenderOnce(new Score(RivalMusic.Dumplock), Track, tail: 1.5),
    };

    /// <summary>The <see cref="Recipe.Bundle"/> of each piece of music that isn't among the shared sounds.</summary>
    static readonly Dictionary<string, string> _musicBundles = new()
    {
        ["FilchaMusic"] = "store/harbour",
        ["TupwickMusic"] = "store/snow",
        ["DumplockMusic"] = "store/clockwork",
    };

    /// <param name="folder">The assets folder.</param>
    /// <param name="names">Names of the sounds to render; empty for all.</param>
    public static void Make(string folder, IReadOnlyCollection<string> names)
    {
        var unknown = names.Except([.. _effects.Select(effect => effect.Path), .. _music.Keys], _sameName).ToList();
        if (unknown.Count > 0)
            throw new InvalidDataException($"there is no recipe and no score for {string.Join(", ", unknown)}");

        var music = _music.Where(piece => IsWanted(piece.Key)).ToList();
        if (music.Count > 0 && !File.Exists(SoundFont))
            throw new InvalidDataException("music needs the sound font from Debian's package fluid-soundfont-gm");

        var effects = _effects.Where(effect => IsWanted(effect.Path)).AsParallel();
        foreach (var (effect, sound) in effects.Select(effect => (effect, effect.Render())))
            Write(effect.Bundle, effect.Path, effect.Loops ? LoopQuality : Quality, sound);
        if (music.Count == 0)
            return;
        var renderer = new ScoreRenderer(SoundFont);
        foreach (var (path, play) in music)
            Write(_musicBundles.GetValueOrDefault(path), path, Quality, play(renderer));

        bool IsWanted(string path) => names.Count == 0 || names.Contains(path, _sameName);
        void Write(string? bundle, string path, double quality, params double[][] channels) =>
            OggWriter.Write(
                Path.Combine(
                    folder,
                    bundle is null ? "bundles/resources/sounds/Audio" : bundle + "/sounds",
                    path + ".ogg"
                ),
                quality,
                channels
            );
    }

    static readonly IEqualityComparer<string> _sameName = EqualityComparer<string>.Create(
        (one, other) => Path.GetFileName(one) == Path.GetFileName(other),
        path => Path.GetFileName(path).GetHashCode()
    );
}
