/*
 * Builds two scores as plain text, one meant to be heard once and one to repeat, from a shared
 * header and two separate bodies. The header sets the tempo, the swing and the named parts; each
 * body then writes its sections as one row per part and ends with a form line that gives the
 * playing order. Everything is a constant joined at compile time, so nothing runs here and a
 * mistake in a score does not stop the build. A row is tied to its part, and a form entry to its
 * section, by spelling alone.
 */
namespace Bake.Sounds;

/// <summary>
/// Scores of the main theme, for the title and the menus. The intro ends with the same rest as the loop, so the loop
/// can start after it at any time.
/// </summary>
static class MainTheme
{
    /// <summary>
    /// Both scores start with this text, so a change to the tempo or to a part alters the intro and
    /// the loop together and they still match where one hands over to the other. The blank line
    /// before the closing quotes matters: a raw string drops its last line break, so without that
    /// line the claps entry would run straight into the first section, as in "0.4section hello 2
    /// 1". The loop has rows for all fifteen parts, while the intro has none for flute, answer, box
    /// or strings, so check both scores before renaming or removing a part. This must stay const,
    /// or Intro and Loop could not be const.
    /// </summary>
    const string Players = """
        tempo 116
        swing 0.05
        part tune     recorder    -2    0.1  0.4
        part flute    flute       -2   -0.1  0.5
        part answer   clarinet    -4   -0.3  0.4
        part mallets  marimba     -4    0.3  0.3
        part sparkle  glockenspiel -11  0.4  0.6
        part box      musicbox    -1    0.2  0.6
        part ukulele  ukulele     -8   -0.3  0.2
        part guitar   guitar      -4    0.3  0.3
        part plucks   pizzicato   -6    0.4  0.5
        part strings  strings    -11   -0.1  0.7
        part bass     bass        -3    0    0.1
        part drums    kit         -9    0    0.2
        part shaker   shaker     -15    0.4  0.2
        part blocks   woodblock  -13   -0.5  0.4
        part claps    claps      -13   -0.2  0.4

        """;

    /// <summary>
    /// The first number after a section's name matches its count of bars, here 2 + 4 + 2 = 8, and
    /// the chords row spells out each of those bars between the | signs. A bar written out in full
    /// has eight steps, with or without spaces, so "x.xxx.xx" fills one just as "v - v ^ - ^ v ^"
    /// does. The last bar of turn matches the last bar of home in Loop row for row, except that
    /// home also has a b4 for answer. After its third step only the blocks still strike, on steps
    /// five and seven, so edit both bars together.
    /// </summary>
    public const string Intro =
        Players
        + """
            section hello 2 1
            chords   G                       | Em7 D7
            tune     g5 - b5 d6 - b5 a5 -    | g5 - - - . . . .
            mallets  g4 - b4 d5 - b4 a4 -    | g4 - - - a4' . f#4' .
            sparkle  g6 - . d7 - . . .       | . . . . . . . .
            ukulele  v . . v . . v .         | v . . . v' . v' .
            bass     1 - . 1 - . 1 .         | 1 - - . 1' . 5' .
            blocks   . . . . . . . .         | . . . . x . x x

            section groove 4 0.9
            chords   G | Em7 | C | D
            ukulele  v - v ^ - ^ v ^
            guitar   . . *' . . . *' .
            bass     1 - . 5 1 - 5 .
            shaker   x.xxx.xx
            mallets  . . . . . . . .          | . . . . g4 - b4 d5 | e5 - d5 c5 - g4 - .     | a4 - d5 f#5 - a5 - .
            plucks   . . . . d5' . b4' .      | .                  | . . . . e5' . c5' .     | . . d5' . f#5' . a5' .
            claps    . . . . . . . .          | . . . . . . . .    | . . x . . . x .         | . . x . . . x x

            section turn 2 1
            chords   Am7 Am7 D7sus4 D7        | G
            tune     c6 - b5 a5 g5 - f#5 a5   | g5 - - . . . . .
            mallets  c5 - b4 a4 g4 - f#4 a4   | g4 - - . . . . .
            sparkle  .                        | g6 . . . . . . .
            ukulele  v - v ^ - ^ v ^          | v - - . . . . .
            guitar   . . *' . . . *' . | * - - . . . . .
            bass     1 - . 1 1 - 5 .          | 1 - - . . . . .
            drums    x . o . x . o .          | x . . . . . . .
            shaker   xxxxxxxx                 | x . . . . . . .
            blocks   .                        | . . . . x . o .

            form hello groove turn
            """;

    /// <summary>
    /// Seven sections of eight bars, each named once in the form line, make 56 bars; at four beats
    /// a bar and tempo 116 that is about 116 seconds before the repeat. The order carries the
    /// harmony: wonder ends on D7, which leads to the G of again, race ends on A7, which leads to
    /// the D of hush, and hush ends on D7 before the G of home. Moving a section breaks these
    /// links. Rows such as tune, flute and box spell out their notes, so a changed chord does not
    /// move them and they need editing by hand. A row that lists its bars needs all eight, with a
    /// lone dot where the part is silent.
    /// </summary>
    public const string Loop =
        Players
        + """
            section stroll 8 0.9
            chords   G | Em7 | C | D | G | Em7 | Am7 Am7 D7sus4 D7 | G
            tune     g5 - b5 d6 - b5 a5 - | g5 - e5 g5 - - . . | a5 - g5 e5 - g5 a5 - | b5 - a5 - - . d5 e5 | g5 - b5 d6 - b5 a5 - | g5 - e5 g5 - a5 b5 - | c6 - b5 a5 g5 - f#5 a5 | g5 - - - . . . .
            ukulele  v - - ^ - ^ v - | v - - ^ - ^ v - | v - - ^ - ^ v - | v - - ^ - ^ v ^ | v - - ^ - ^ v - | v - - ^ - ^ v - | v - - ^ - ^ v - | v - - ^ v - v ^
            guitar   1 . 5 . 8 . 5 .
            bass     1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 5 - 3 - | 1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 1 - - . | 1 - 5 - 1 - . .
            shaker   . . x . . . x .
            blocks   . | . . . . . x . x | . | . | . | . . . . . x . x | . | . . . . x . x x

            section friends 8 1
            chords   G | Em7 | C | D | G | Em7 | Am7 Am7 D7sus4 D7 | G
            flute    g5 - b5 d6 - b5 a5 - | g5 - e5 g5 - a5 b5 - | c6 - b5 a5 - g5 e5 - | f#5 - a5 d6 - - . . | g5 - b5 d6 - b5 a5 - | g5 - a5 b5 - d6 e6 - | e6 - c6 a5 c6 - a5 f#5 | g5 - - - - - . .
            answer   . | . . . . d5 - b4 - | c5 - - - - - e5 - | d5 - - - f#5 - a5 - | g5 - - - - - . . | e5 - - - - - b4 - | c5 - - - d5 - - - | b4 - d5 - g4 - . .
            mallets  g4' . d5' . b4' . d5' . | e4' . b4' . g4' . b4' . | c5' . g4' . e4' . g4' . | d5' . a4' . f#4' . a4' . | g4' . d5' . b4' . d5' . | e4' . b4' . g4' . b4' . | c5' . a4' . g4' . f#4' . | g4' . b4' . d5' . . .
            ukulele  v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ v ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ v - - .
            guitar   . . *' . . . *' .
            bass     1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . 1 5 - 3 - | 1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . . 1 - . . | 1 - 5 - 1 - . .
            drums    x . o . x . o .
            shaker   xxxxxxxx
            claps    . | . | . | . . . . . . x x | . | . | . | . . . . . . x x

            section wonder 8 0.9
            chords   Em | Bm7 | C | G/B | Am7 | Em7 | A7 | D7
            flute    b5 - - - g5 - a5 - | b5 - a5 - f#5 - - . | g5 - - - e5 - f#5 - | g5 - d5 - - - . . | e5 - g5 - c6 - b5 - | b5 - g5 - e5 - - . | a5 - - - g5 - e5 - | f#5 - - - a5 - - .
            strings  *
            plucks   1' . 5' . 8' . 5' .
            ukulele  v - - - v - - ^
            guitar   1 5 8 5 10 5 8 5
            bass     1 - - - 5 - - -
            sparkle  . | . . . . . . b6 - | . | . . . . . . d7 - | . | . . . . . . b6 - | . | .
            shaker   x . x x x . x x

            section again 8 0.95
            chords   G | Em7 | C | D | G | Em7 | Am7 Am7 D7sus4 D7 | G
            answer   g4 - b4 d5 - b4 a4 - | g4 - e4 g4 - - . . | a4 - g4 e4 - g4 a4 - | b4 - a4 - - . . . | g4 - b4 d5 - b4 a4 - | g4 - e4 g4 - a4 b4 - | c5 - b4 a4 g4 - f#4 a4 | g4 - - - . . . .
            tune     . | . . . . b5 d6 b5 - | . | . . . . f#5 a5 d6 - | . | . . . . b5 - d6 e6 | . | . . . . d6 - b5 -
            plucks   1' . 5' . 8' . 5' .
            guitar   1 . 5 . 8 . 5 .
            bass     1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 5 - 3 - | 1 - - . 5 - - . | 1 - - . 5 - - . | 1 - - . 1 - - . | 1 - 5 - 1 - . .
            shaker   x . x x x . x x
            claps    . . x . . . x .

            section race 8 1
            chords   G | D | G | D | Em7 | F#m7 | G | A7
            mallets  b4' d5' . g5' . d5' b4' . | . . . . . . . . | b4' d5' . g5' . d5' b4' . | . . . . . . . . | e4' g4' . b4' . g4' e4' . | f#4' a4' . c#5' . a4' f#4' . | g4' b4' . d5' . b4' g4' . | a4' c#5' e5' g5' a5' - . .
            tune     . | a5 - f#5 d5 - f#5 a5 . | . | a5 - f#5 e5 d5 - . . | g5 - . g5 f#5 e5 - . | a5 - . a5 f#5 e5 - . | b5 - . b5 a5 g5 - . | e5 - g5 - a5 - - .
            ukulele  v . v . v . v ^ | v - v ^ - ^ v ^ | v . v . v . v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v . v . v - - .
            guitar   *' . *' . *' . *' .
            bass     1 - 5 - 8 - 5 - | 1 - 5 - 8 - 5 - | 1 - 5 - 8 - 5 - | 1 - 5 - 8 - 5 - | 1 - - 1 5 - - . | 1 - - 1 5 - - . | 1 - - 1 5 - - . | 1 - 5 - 1 - - .
            drums    x . o . x x o .
            shaker   XxxxXxxx
            claps    . | . . x . . . x . | . | . . x . . . x . | . | . | . | . . . . x x x .
            sparkle  . | . | . | . | . | . | . | . . . . a6 - - -

            section hush 8 1
            chords   D | A/C# | Bm7 | G | Em7 | G/B | C | D7sus4 D7
            box      d6 - f#6 a6 - - - - | e6 - - - - - - - | d6 - f#6 b6 - - - - | d6 - - - b5 - - - | g5 - b5 e6 - b5 g5 - | d6 - - - - - - - | e6 - d6 - c6 - g5 - | g5 - - - f#5 - - -
            plucks   1' . . . 5' . . . | 1' . . . 5' . . . | 1' . . . 5' . . . | 1' . . . 5' . . . | 1' . 5' . 8' . 5' . | 1' . 5' . 8' . 5' . | 1' . 5' . 8' . 5' . | 1' 5' 8' 5' 1' 5' 8' 10'
            strings  . | . | * | * | * | * | * | *
            bass     1 - - - - - - . | 1 - - - - - - . | 1 - - - - - - . | 1 - - - - - - . | 1 - - - - - - . | 1 - - - - - - . | 1 - - - 5 - - - | 1 - - - 1 - 1 -
            shaker   . | . | . | . | x . . x . . x . | x . . x . . x . | x . x x x . x x | xxxxxxxx

            section home 8 1.05
            chords   G | Em7 | C | D | G | Em7 | Am7 Am7 D7sus4 D7 | G
            tune     g5 - b5 d6 - b5 a5 - | g5 - e5 g5 - a5 b5 - | c6 - b5 a5 - g5 e5 - | f#5 - a5 d6 - - d5 e5 | g5 - b5 d6 - b5 a5 - | g5 - a5 b5 - d6 e6 - | c6 - b5 a5 g5 - f#5 a5 | g5 - - . . . . .
            mallets  b4 - d5 g5 - d5 d5 - | b4 - b4 e5 - e5 g5 - | e5 - g5 e5 - e5 c5 - | d5 - f#5 a5 - - . . | b4 - d5 g5 - d5 d5 - | b4 - e5 g5 - g5 b5 - | c5 - b4 a4 g4 - f#4 a4 | g4 - - . . . . .
            answer   . . . . . . d5 - | e5 - - - d5 - b4 - | c5 - - - e5 - g5 - | f#5 - - - - - . . | . . . . . . d5 - | e5 - - - g5 - - - | e5 - - - d5 - c5 - | b4 - - . . . . .
            sparkle  g6 - . d7 - . . . | . | . | . . . d7 - . . . | g6 - . d7 - . . . | . | . | g6 . . . . . . .
            ukulele  v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - v ^ - ^ v ^ | v - - . . . . .
            guitar   . . *' . . . *' . | . . *' . . . *' . | . . *' . . . *' . | . . *' . . . *' . | . . *' . . . *' . | . . *' . . . *' . | . . *' . . . *' . | * - - . . . . .
            bass     1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . 1 5 - 3 - | 1 - . 1 5 - - . | 1 - . 1 5 - - . | 1 - . 1 1 - 5 . | 1 - - . . . . .
            drums    x . o . x . o . | x . o . x . o . | x . o . x . o . | x . o . x . o o | x . o . x . o . | x . o . x . o . | x . o . x . o . | x . . . . . . .
            shaker   XxxxXxxx | XxxxXxxx | XxxxXxxx | XxxxXxxx | XxxxXxxx | XxxxXxxx | XxxxXxxx | x . . . . . . .
            blocks   . | . | . | . | . | . | . | . . . . x . o .

            form stroll friends wonder again race hush home
            """;
}
