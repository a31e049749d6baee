/*
 * Holds two pieces of music as plain text, to be read by a score parser. Each score sets a tempo,
 * declares its parts with an instrument and mix numbers, writes sections of eight bars and ends
 * with a form line that gives the playing order. A line in a section starts with the name of a
 * declared part, and the form uses the section names, so a rename must be made in every place.
 * Bars are split by | and have eight slots. The raw strings lose the indentation of their closing
 * quotes, so no line of text may start further left than those.
 */
namespace Bake.Sounds;

/// <summary>
/// Scores for the coding levels: a sparse piece for placing tiles, and one for while the program runs. The second has a
/// beat every half second, matching the hero's steps.
/// </summary>
static class CodingMusic
{
    /// <summary>
    /// Numbers are counted from the current chord, so one bar of bass serves all eight chords,
    /// while names such as b5 are fixed pitches and must be changed by hand if the chords change.
    /// The guitar's two-bar pattern gives the shape with 9 to the odd bars and the one with 12 to
    /// the even bars. In river and evening the chords don't alternate that way, so all eight bars
    /// are written out. Parts take turns to keep the music sparse: in cloud the harp plays the odd
    /// bars and the drops the even ones, and in path the vibes enter only in the second half of
    /// even bars.
    /// </summary>
    public const string Thinking = """
        tempo 84
        part guitar   guitar     -4   -0.2  0.4
        part vibes    vibraphone  0    0.2  0.6
        part flute    flute      -2    0.1  0.6
        part reed     clarinet   -3   -0.1  0.6
        part drops    celesta    -4    0.4  0.7
        part harp     harp       -3   -0.4  0.6
        part strings  strings    -9    0    0.8
        part bass     bass       -6    0    0.2
        part shaker   shaker    -21    0.3  0.4

        section window 8 0.9
        chords   Gadd9 | Em7 | Cadd9 | D | Gadd9 | Bm7 | Cadd9 | D7sus4
        guitar   1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5
        vibes    b5 - - - - - a5 - | g5 - - - - - - - | e5 - - - g5 - b5 - | a5 - - - - - . . | b5 - - - - - d6 - | a5 - - - f#5 - - - | g5 - - - e5 - g5 - | a5 - - - - - . .
        bass     1 - - - - - - .

        section path 8 0.95
        chords   Gadd9 | Em7 | Cadd9 | D | Gadd9 | Bm7 | Cadd9 | D7sus4
        guitar   1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5
        vibes    . | . . . . b5 - d6 - | . | . . . . a5 - f#5 - | . | . . . . d6 - a5 - | . | . . . . g5 - a5 -
        flute    d5 - - - g5 - a5 - | b5 - - - - - . . | g5 - - - e5 - d5 - | f#5 - - - - - . . | d5 - - - g5 - a5 - | b5 - - - a5 - f#5 - | e5 - - - - - g5 - | d5 - - - - - . .
        strings  *
        shaker   x . . x . . x .
        bass     1 - - - - - 5 -

        section cloud 8 1
        chords   Cadd9 | Cadd9 | G/B | G/B | Am7 | Am7 | D7sus4 | D7sus4
        harp     1 5 8 10 12 - - - | . . . . . . . . | 1 5 8 10 12 - - - | . . . . . . . . | 1 5 8 10 12 - - - | . . . . . . . . | 1 5 8 10 12 - - - | . . . . . . . .
        drops    . | g6 - - e6 - - b5 - | . | d6 - - b5 - - g5 - | . | e6 - - c6 - - g5 - | . | a5 - - c6 - - d6 -
        strings  *
        bass     1 - - - - - - -

        section river 8 0.95
        chords   Bm7 | F#m7 | Gadd9 | D/F# | Em7 | Bm7 | Em7 | D7sus4
        guitar   1 5 8 10 12 10 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5
        reed     d5 - - - c#5 - d5 - | a4 - - - - - . . | b4 - - - a4 - b4 - | f#4 - - - a4 - - - | g4 - - - b4 - d5 - | f#5 - - - d5 - - - | b4 - - - d5 - g5 - | a5 - - - - - . .
        harp     . | . . . . 8 10 12 - | . | . . . . 8 10 12 - | . | . . . . 8 10 12 - | . | . . . . 8 10 12 -
        strings  *
        shaker   x . . x . . x .
        bass     1 - - - - - 5 -

        section evening 8 0.85
        chords   Gadd9 | Em7 | Cadd9 | D | Em7 | G/B | Cadd9 | D7sus4
        guitar   1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 10 12 10 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 9 10 9 8 5 | 1 5 8 10 12 10 8 5
        vibes    b5 - - - - - a5 - | g5 - - - - - - - | e5 - - - g5 - a5 - | f#5 - - - - - . . | g5 - - - b5 - - - | d6 - - - - - b5 - | g5 - - - - - e5 - | d5 - - - - - . .
        drops    . | . . . . . . b6 - | . | . . . . . . a6 - | . | . . . . . . d6 - | . | .
        bass     1 - - - - - - .

        form window path cloud river evening
        """;

    /// <summary>
    /// Tempo 120 gives 60 / 120 = 0.5 seconds a beat, so changing it breaks the match with the
    /// steps. The sections tiptoe, along and skip repeat the same chords and plucked tune under a
    /// changing accompaniment, so an edit to that tune belongs in all three. Brook is meadow moved
    /// down a fourth, with its tune on the reed: b5 a5 g5 becomes f#5 e5 d5, and Em7 becomes Bm7.
    /// In riddle the low part holds a note in bars 2 and 4 while the xylo answers. Sneak stays thin
    /// until its last bar, where mallets and bongos fill every slot.
    /// </summary>
    public const string Running = """
        tempo 120
        part plucks   pizzicato   0   -0.2  0.4
        part mallets  marimba    -3    0.3  0.3
        part tune     flute      -1    0.1  0.4
        part low      bassoon    -3   -0.3  0.4
        part xylo     xylophone  -6    0.4  0.5
        part reed     clarinet   -4    0.2  0.5
        part strings  strings   -11    0    0.7
        part bass     bass       -3    0    0.1
        part shaker   shaker    -14    0.4  0.2
        part sticks   sticks    -15   -0.3  0.3
        part bongos   bongos    -10   -0.2  0.3
        part triangle triangle  -19    0.5  0.5

        section tiptoe 8 0.9
        chords   G | G | C | G | Em7 | C | Am7 | D7
        plucks   g4' . b4' . d5' . e5' d5' | b4' . d5' . . . . . | c5' . e5' . g5' . a5' g5' | d5' . b4' . . . . . | e5' . g5' . b5' . a5' g5' | e5' . g5' e5' c5' . . . | a4' . c5' e5' . g5' e5' . | f#5' . a5' . d5' . . .
        bass     1' . . . 5' . . .
        sticks   . . x . . . x .
        shaker   x.xxx.xx

        section along 8 1
        chords   G | G | C | G | Em7 | C | Am7 | D7
        plucks   g4' . b4' . d5' . e5' d5' | b4' . d5' . . . . . | c5' . e5' . g5' . a5' g5' | d5' . b4' . . . . . | e5' . g5' . b5' . a5' g5' | e5' . g5' e5' c5' . . . | a4' . c5' e5' . g5' e5' . | f#5' . a5' . d5' . . .
        low      . | . . . . g3' . a3' . | . | . . . . g3' . d3' . | . | . . . . g3' . e3' . | . | . . . . d3' . f#3' a3'
        mallets  8' 5' 3' 5' 8' 5' 3' 5'
        bass     1' . . 1' 5' . . .
        bongos   x . o x . x o .
        sticks   . . x . . . x .
        shaker   xxxxxxxx

        section meadow 8 0.95
        chords   Em7 | Em7 | C | C | G | G | D | D
        tune     b5 - - - a5 - g5 - | e5 - - - - - d5 e5 | g5 - - - e5 - c5 - | e5 - - - - - . . | d5 - - - g5 - a5 - | b5 - - - - - g5 - | a5 - - - f#5 - d5 - | a5 - - - - - . .
        mallets  1' 5' 8' 5' 10' 5' 8' 5'
        strings  *
        bass     1 - . 1 5 - . .
        bongos   x . o x . x o .
        shaker   xxxxxxxx
        triangle x . . . . . . . | .

        section riddle 8 0.95
        chords   Am7 | D7 | G | C | Am7 | D7 | G | D7
        low      a3' . c4' . e4' . c4' . | d4' - - . . . . . | g3' . b3' . d4' . b3' . | e4' - - . . . . . | a3' . c4' . e4' . c4' . | d4' . a3' . f#3' . a3' . | g3' - - . . . . . | d3' . f#3' . a3' . c4' .
        xylo     . . . . . . . . | . . . . f#5' a5' d6' . | . . . . . . . . | . . . . g5' e5' c6' . | . . . . . . . . | . . . . f#5' a5' d6' . | . . b5' . g5' . d5' . | .
        plucks   . . * . . . * .
        bass     1' . . . 5' . . .
        sticks   . . x . . . x x
        shaker   x.xxx.xx

        section skip 8 1.05
        chords   G | G | C | G | Em7 | C | Am7 | D7
        plucks   g4' . b4' . d5' . e5' d5' | b4' . d5' . . . . . | c5' . e5' . g5' . a5' g5' | d5' . b4' . . . . . | e5' . g5' . b5' . a5' g5' | e5' . g5' e5' c5' . . . | a4' . c5' e5' . g5' e5' . | f#5' . a5' . d5' . . .
        reed     d5 - - - - - b4 - | g4 - - - - - . . | e5 - - - - - c5 - | b4 - - - - - . . | g4 - - - b4 - - - | c5 - - - g4 - - - | a4 - - - c5 - - - | a4 - - - - - . .
        mallets  8' 5' 3' 5' 8' 5' 3' 5'
        bass     1 - . 1 5 - 3 .
        bongos   x . o x . x o o
        sticks   . . x . . . x .
        shaker   XxxxXxxx

        section brook 8 0.95
        chords   Bm7 | Bm7 | G | G | D | D | A | A
        reed     f#5 - - - e5 - d5 - | b4 - - - - - a4 b4 | d5 - - - b4 - g4 - | b4 - - - - - . . | a4 - - - d5 - e5 - | f#5 - - - - - d5 - | e5 - - - c#5 - a4 - | e5 - - - - - . .
        mallets  1' 5' 8' 5' 10' 5' 8' 5'
        strings  *
        bass     1 - . 1 5 - . .
        bongos   x . o x . x o .
        shaker   xxxxxxxx
        triangle x . . . . . . . | .

        section sneak 8 1.1
        chords   Em7 | Em7 | C | C | Am7 | Am7 | D7sus4 | D7
        mallets  1' . 5' . 8' . 5' . | 1' . 5' . 10' . 5' . | 1' . 5' . 8' . 5' . | 1' . 5' . 10' . 5' . | 1' . 5' . 8' . 5' . | 1' . 5' . 10' . 5' . | 1' . 5' . 8' . 5' . | 1' 5' 8' 5' 10' 8' 5' 3'
        xylo     . | . . . . b5' . g5' . | . | . . . . e5' . g5' . | . | . . . . c6' . a5' . | . | .
        bass     1 - - - - - . . | . . . . 5' . . . | 1 - - - - - . . | . . . . 5' . . . | 1 - - - - - . . | . . . . 5' . . . | 1 - - - - - . . | 1' . 1' . 1' . 3' .
        bongos   . | . . . . . x o . | . | . . . . . x o . | . | . . . . . x o . | . | x x o x x x o o
        sticks   . . x . . . x .

        form tiptoe along meadow riddle skip brook sneak
        """;
}
