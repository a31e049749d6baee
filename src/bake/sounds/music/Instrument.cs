namespace Bake.Sounds;

/// <summary>An instrument in the sound font, identified by MIDI program and bank.</summary>
/// <param name="Middle">The note around which chords and chord degrees are voiced.</param>
/// <param name="LowCut">High-pass cutoff in hertz. Below it the samples contain only noise.</param>
/// <param name="Rings">True if notes ring on, so that they are held slightly past their written length.</param>
sealed record Instrument(int Program, string Middle, double LowCut = 120, bool Rings = false, int Bank = 0)
{
    /// <summary>Seconds by which notes start early, to make up for a slow attack.</summary>
    public double LeadTime { get; init; }

    /// <summary>MIDI keys of the drum sounds written as "x" and "o". Empty for a pitched instrument.</summary>
    public int[] Drums { get; init; } = [];

    public static readonly Dictionary<string, Instrument> All = new()
    {
        ["bass"] = new(32, "G2", 35),
        ["ukulele"] = new(24, "B4", 180, Rings: true, Bank: 8),
        ["guitar"] = new(24, "E3", 80, Rings: true),
        ["harp"] = new(46, "D5", 90, Rings: true),
        ["pizzicato"] = new(45, "D4", 90, Rings: true),
        ["strings"] = new(49, "B3") { LeadTime = 0.12 },
        ["marimba"] = new(12, "D4", 90, Rings: true),
        ["xylophone"] = new(13, "G5", 250, Rings: true),
        ["vibraphone"] = new(11, "D5", 150, Rings: true),
        ["celesta"] = new(8, "G5", 200, Rings: true),
        ["glockenspiel"] = new(9, "G6", 400, Rings: true),
        ["musicbox"] = new(10, "G5", 250, Rings: true),
        ["recorder"] = new(74, "G5", 250),
        ["flute"] = new(73, "G5", 200) { LeadTime = 0.03 },
        ["clarinet"] = new(71, "D5", 120) { LeadTime = 0.015 },
        ["bassoon"] = new(70, "G3", 60) { LeadTime = 0.01 },
        ["horn"] = new(60, "D4", 80) { LeadTime = 0.05 },
        ["timpani"] = new(47, "G2", 50, Rings: true),
        ["kit"] = Drum(40, 36, 38),
        ["shaker"] = Drum(0, 70) with { LeadTime = 0.02 },
        ["woodblock"] = Drum(0, 76, 77),
        ["triangle"] = Drum(0, 81),
        ["bongos"] = Drum(0, 60, 61),
        ["claps"] = Drum(0, 39),
        ["sticks"] = Drum(0, 37),
        ["cymbal"] = Drum(40, 55),
    };

    static Instrument Drum(int kit, params int[] keys) => new(kit, "C4", 60, Rings: true, Bank: 128) { Drums = keys };
}
