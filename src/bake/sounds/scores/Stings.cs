namespace Bake.Sounds;

/// <summary>Scores of short jingles for success and failure, in the same key as the music.</summary>
static class Stings
{
    /// <summary>Jingle for a completed section: the theme's first bar, resolving to the tonic. It ends as the guide begins.</summary>
    public const string Done = """
        tempo 126
        part tune     recorder    -1    0.1  0.4
        part mallets  marimba     -1    0.3  0.3
        part sparkle  glockenspiel -6   0.4  0.6
        part ukulele  ukulele     -4   -0.3  0.2
        part guitar   guitar      -2    0.2  0.3
        part strings  strings     -6    0    0.7
        part bass     bass        -4    0    0.1
        part drums    kit         -7    0    0.2
        part shaker   shaker     -12    0.4  0.2

        section all 1 1
        chords   G D
        tune     g5 - b5 d6 - b5 a5 -
        mallets  b4 - d5 g5 - d5 f#5 a5
        ukulele  v - v ^ - ^ v ^
        guitar   v - - v - - v -
        bass     1 - . 1 1 . 5 .
        drums    x . o . x . o o
        shaker   XxxxXxxx

        section end 1 0.9
        chords   G
        tune     g5! - - . . . . .
        mallets  b5+d6 . . . . . . .
        sparkle  g6 b6 d7 . . . . .
        ukulele  v - - . . . . .
        guitar   v - - . . . . .
        strings  * - - . . . . .
        bass     1 - - . . . . .
        drums    x . . . . . . .

        form all end
        """;

    /// <summary>
    /// Jingle for a completed level or race. It reaches its top note within 1.5 seconds and then dies away, because the
    /// guide speaks next.
    /// </summary>
    public const string Triumph = """
        tempo 160
        part horns    horn        -3   -0.2  0.5
        part tune     flute       -1    0.2  0.4
        part mallets  xylophone   -5    0.3  0.4
        part sparkle  glockenspiel -8   0.4  0.6
        part ukulele  ukulele     -6   -0.3  0.2
        part strings  strings     -7    0    0.7
        part bass     bass        -4    0    0.1
        part timpani  timpani     -7   -0.1  0.5
        part drums    kit         -8    0    0.2
        part cymbal   cymbal     -12    0.2  0.6

        section call 1 1
        chords   G C D7 G
        horns    d4+g4 d4+g4 e4+g4 g4+c5 - f#4+c5 g4+b4! -
        tune     d5 g5 b5 c6 - a5 g6! -
        mallets  d5 g5 b5 e6 c6 f#6 g6! d6
        sparkle  . . . . . . g6! b6
        ukulele  v . v v . ^ v! -
        strings  * * * *
        bass     1 . 5 1 . 1 1! -
        timpani  g2 . . c3 . d3 g2! -
        drums    x . o x o o x! -
        cymbal   . . . . . . x -

        section end 1 0.7
        chords   G
        horns    g4+b4 - - . . . . .
        tune     g6 - . . . . . .
        mallets  b5? g5? d5? . . . . .
        sparkle  d7? . g6? . . . . .
        strings  * - - . . . . .
        bass     1 - - . . . . .

        form call end
        """;

    /// <summary>Jingle for discovering something.</summary>
    public const string Discovery = """
        tempo 100
        part harp     harp       -2   -0.3  0.5
        part celesta  celesta     0    0.3  0.6
        part strings  strings    -8    0    0.7

        section all 1 1
        chords   C D
        harp     c4 e4 g4 b4 d5 f#5 a5 d6
        celesta  . . . . . . a5 b5
        strings  * - - - * - - -

        section end 1 1
        chords   G
        harp     g4+g5 - - - - - - -
        celesta  d6 - - g6 - - - -
        strings  * - - - - - . .

        form all end
        """;

    /// <summary>Gentle jingle for a failed attempt. Its open ending invites another try.</summary>
    public const string TryAgain = """
        tempo 138
        part low      bassoon     0   -0.2  0.4
        part plucks   pizzicato  -2    0.2  0.4
        part reed     clarinet   -5    0    0.4
        part mallets  marimba    -3    0.3  0.4

        section all 1 1
        chords   Em
        low      b3' - a3' - g3' - - f#3
        plucks   g4' . f#4' . e4' . . .
        reed     b4' - a4' - g4' - - f#4

        section end 1 0.9
        chords   Em D7sus4
        low      e3 - - . . . . .
        reed     e4 - - . . . . .
        plucks   g3+b3 . . . . . . .
        mallets  . . . . a4' d5' . .

        form all end
        """;
}
