namespace Bake.Sounds;

/// <summary>
/// Each rival's music, which plays once from the start of a run. The tune begins at once, because most runs last ten
/// seconds, and there is a beat every half second, as in <see cref="CodingMusic.Running"/>.
/// </summary>
static class RivalMusic
{
    /// <summary>A strutting hornpipe.</summary>
    public const string Filcha = """
        tempo 120
        part pipe   recorder      0    0.1  0.4
        part reed   clarinet     -2   -0.1  0.4
        part strum  ukulele      -5   -0.3  0.3
        part shine  glockenspiel -9    0.4  0.6
        part bass   bassoon      -4    0    0.2
        part clogs  woodblock   -13    0.3  0.3
        part shaker shaker      -16   -0.4  0.2

        section strut 8 1
        chords   G | G | Am | D | G | C | D7 | G
        pipe     g5' d5' g5' a5' b5 - g5' . | d6' b5' g5' b5' d5 - . . | a5' e5' a5' b5' c6 - a5' . | f#5' a5' d6' c6' b5' a5' f#5' d5' | g5' d5' g5' a5' b5 - d6' . | e6' c6' g5' c6' e6 - d6' c6' | b5' d6' a5' c6' f#5' a5' d5' f#5' | g5' . g5' . g5 - . .
        strum    . v' . ^' . v' v' ^'
        shine    . | . . . . . . b6 d7 | . | . | . | . | . | . . . . . . d7 g7
        bass     1' . . . 5' . . .
        clogs    x . o . x . o o

        section mirror 8 0.95
        chords   Em | Bm | C | G | Am | Em | A7 | D7
        reed     e5 - g5' e5' b4 - . b4' | d5 - f#5' d5' b4 - . . | c5' e5' g5' e5' a5 - g5' e5' | d5 - b4' d5' g4 - . . | a4' c5' e5' a5' g5' e5' c5' e5' | g5 - e5' g5' b5 - . . | a5' g5' e5' c#5' a4' c#5' e5' g5' | f#5' . a5' . d5 - . .
        shine    . | . . . . . . f#6 b6 | . | . . . . . . d6 g6 | . | . . . . . . e6 b6 | . | .
        strum    . v' . ^' . v' . ^'
        bass     1' . . . 5' . 3' .
        shaker   x.xxx.xx

        form strut mirror strut
        """;

    /// <summary>A well-fed waddle.</summary>
    public const string Dumplock = """
        tempo 120
        part belly  bassoon    0   -0.1  0.3
        part spoons xylophone -5    0.3  0.4
        part box    musicbox  -4    0.2  0.5
        part plucks pizzicato -6   -0.3  0.4
        part bass   bass      -4    0    0.1
        part tick   woodblock -12   0.4  0.3

        section waddle 8 1
        chords   G | D7 | D7 | G | G | C | D7 | G
        belly    g3 - . d3' g3' . b3' . | a3 - . f#3' d3 - . . | a3 - . f#3' a3' . c4' . | b3 - . a3' g3 - . . | d4 - . b3' g3' . b3' . | e4 - . c4' g3 - . . | f#3' g3' a3' b3' c4' . f#3' . | g3' . d3' . g2 - . .
        spoons   . | . . . . . . a5' d6' | . | . . . . . . b5' g6' | . | . . . . . . e6' g6' | . | .
        plucks   . . *' . . . *' .
        bass     1' . . . 5' . . .
        tick     x . o . x . o .

        section crumbs 8 0.9
        chords   C | G | Am | Em | C | G | A7 | D7
        box      e6 g6 e6 c6 g5 - c6 - | d6 g6 d6 b5 g5 - . . | c6 e6 c6 a5 e5 - a5 - | b5 - g5 - e5 - . . | e6 g6 e6 c6 g5 - e6 - | d6 - b5 - g6 - . . | e6 - c#6 - a5 - c#6 e6 | d6 - a5 - f#5 - . .
        belly    . | . . . . . . d3' g3' | . | . . . . . . b2' e3' | . | . . . . . . d3' g3' | . | . . . . d3' . f#3' .
        plucks   . . *' . . . *' .
        bass     1' . . . 5' . . .
        tick     x . o . x . o .

        form waddle crumbs waddle
        """;

    /// <summary>A headlong gallop with sleigh bells.</summary>
    public const string Tupwick = """
        tempo 120
        part call   horn       0   -0.1  0.5
        part frost  celesta   -2    0.3  0.6
        part plucks pizzicato -5   -0.3  0.4
        part bass   bass      -4    0    0.1
        part hooves woodblock -12   0.2  0.3
        part bells  shaker    -13  -0.4  0.4
        part ping   triangle  -18   0.5  0.5

        section charge 8 1
        chords   G | G | C | G | Em | C | D7 | G
        call     d4' . g4' g4' g4' . b4' . | d5 - b4' g4' d4 - . . | e4' . g4' g4' c5' . e5' . | d5 - - b4' g4 - . . | b4' . b4' b4' e5' . b4' . | c5' . c5' c5' g4' . e4' . | d4' f#4' a4' c5' d5 - f#4' . | g4' . b4' . g4 - . .
        frost    . | . . . . . . g6 d6 | . | . . . . . . b6 g6 | . | . | . | . . . . . . d6 g6
        plucks   . 5' 8' 5' . 5' 8' 5'
        bass     1' . . . 5' . . .
        hooves   x . o o x . o o
        bells    x x x x x x x x

        section skid 8 0.9
        chords   C | D | Bm | Em | Am | G | A7 | D7
        frost    g6 e6 c6 e6 g6 - e6 - | a6 f#6 d6 f#6 a6 - . . | f#6 d6 b5 d6 f#6 - d6 - | g6 e6 b5 g5 e5 - . . | a5 c6 e6 a6 g6 - e6 - | d6 - b5 d6 g6 - . . | a6 g6 e6 c#6 a5 - e6 - | d6 - f#6 - a6 - . .
        plucks   1' . 5' . 8' . 5' .
        bass     1' . . . 5' . . .
        bells    x x x x x x x x
        ping     x . . . . . . .

        form charge skid charge
        """;
}
