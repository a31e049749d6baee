namespace Bake.Sounds;

/// <summary>
/// Makes the game's sounds from their recipes and scores. That is done once, when one of these has changed; the files are
/// kept with the other assets, so that the game can be built without any music program.
/// </summary>
public static class SoundMaker
{
    /// <summary>A sound font with all instruments; Debian's package fluid-soundfont-gm brings it.</summary>
    const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    const double Quality = 4;

    /// <summary>The better, the closer the end of an effect comes to its start.</summary>
    const double LoopQuality = 8;

    static readonly Recipe[] Effects =
    [
        .. InterfaceSounds.All,
        .. TreasureSounds.All,
        .. HeroSounds.All,
        .. BumpSounds.All,
        .. WindSounds.All,
        .. MachineSounds.All,
        .. RobotSounds.All,
    ];

    /// <summary>The game plays the tune and what one thinks by quieter than the rest.</summary>
    static readonly Dictionary<string, Func<Band, double[][]>> Music = new()
    {
        ["Music/mainMusicIntro"] = band => band.PlayInto(new Score(MainTheme.Intro), -18),
        ["Music/mainMusicLoop"] = band => band.PlayLoop(new Score(MainTheme.Loop), -18),
        ["Music/musicSoft"] = band => band.PlayLoop(new Score(CodingMusic.Thinking), -18),
        ["Music/GameplayGeneric"] = band => band.PlayLoop(new Score(CodingMusic.Running), -22),
        ["Stings/zv_sting1"] = band => band.PlayOnce(new Score(Stings.Done), -18, tail: 1.2),
        ["Stings/zv_sting2"] = band => band.PlayOnce(new Score(Stings.Triumph), -18, tail: 1.5),
        ["Stings/zv_sting3"] = band => band.PlayOnce(new Score(Stings.Discovery), -20, tail: 1.5),
        ["Stings/zv_fail2"] = band => band.PlayOnce(new Score(Stings.TryAgain), -19, tail: 0.6),
    };

    /// <param name="folder">Where the sounds are kept.</param>
    /// <param name="names">Those to make; none for all.</param>
    public static void Make(string folder, IReadOnlyCollection<string> names)
    {
        var unknown = names.Except([.. Effects.Select(effect => effect.Path), .. Music.Keys], SameName).ToList();
        if (unknown.Count > 0)
            throw new InvalidDataException($"there is no recipe and no score for {string.Join(", ", unknown)}");

        var effects = Effects.Where(effect => IsWanted(effect.Path)).AsParallel();
        foreach (var (effect, sound) in effects.Select(effect => (effect, effect.Render())))
            Write(effect.Path, effect.Loops ? LoopQuality : Quality, sound);
        var music = Music.Where(piece => IsWanted(piece.Key)).ToList();
        if (music.Count == 0)
            return;
        var band = new Band(SoundFont);
        foreach (var (path, play) in music)
            Write(path, Quality, play(band));

        bool IsWanted(string path) => names.Count == 0 || names.Contains(path, SameName);
        void Write(string path, double quality, params double[][] channels) =>
            OggWriter.Write(Path.Combine(folder, "Audio", path + ".ogg"), quality, channels);
    }

    static readonly IEqualityComparer<string> SameName = EqualityComparer<string>.Create(
        (one, other) => Path.GetFileName(one) == Path.GetFileName(other),
        path => Path.GetFileName(path).GetHashCode()
    );
}
