/*
 * Measures the game in groups and prints each figure beside its limit, with an exit code that
 * tells whether all of them hold. An argument such as "menus" or "guide" ends the run after that
 * group and reports it alone, though the groups before it are still measured. Any other argument,
 * or none, leads to the full report. The two "empty" arguments show a bare window or scene and
 * measure nothing.
 */
using System.Globalization;
using Bench;
using Zorvane.Core;

// Numbers are printed with a decimal point whatever the machine's language.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
switch (args)
{
    case ["empty-window"]:
        StartUp.ShowEmptyWindow();
        return 0;
    case ["empty-scene"]:
        StartUp.ShowEmptyScene();
        return 0;
}

// First, so that the first race finds nothing compiled or generated yet.
var race = Race.Measure();
// The fourth value is the limit, the fifth the measurement. Figures are upper bounds unless
// AtLeast is set.
Figure[] raceFigures =
[
    new("race, the game's own work in a frame", "ms", 2, race.Milliseconds),
    new("bytes allocated in its steady frame", "bytes", 0, race.Bytes),
    new("triangles in its fullest frame, in software", "", 150_000, race.Triangles),
    new("race without a window, game seconds in a real second", "s", 100, race.Speed, AtLeast: true),
    new("first race, from the closed cover to the countdown", "s", 3, race.FirstLoad),
    new("any later race", "s", 1.5, race.Load),
];
if (args is ["race"])
    return Report(raceFigures);

var carousel = PackCarousel.Measure();
Figure[] menuFigures =
[
    new("carousel of 20 packs, the game's own work in a frame", "ms", 1, carousel.Milliseconds),
    new("bytes allocated in its steady frame", "bytes", 0, carousel.Bytes),
];
if (args is ["menus"])
    return Report(menuFigures);

var guide = GuideArrival.Measure();
Figure[] guideFigures =
[
    new("the guide's arrival on a popup", "ms", 1, guide.Milliseconds),
    new("bytes allocated in it", "bytes", 20_000, guide.Bytes),
];
if (args is ["guide"])
    return Report(guideFigures);

var designer = Designer.Measure();
Figure[] designerFigures =
[
    new("full designer grid, the game's own work in a frame", "ms", 1, designer.Milliseconds),
    new("bytes allocated in its steady frame", "bytes", 0, designer.Bytes),
];
if (args is ["designer"])
    return Report(designerFigures);

var rounds = Rounds.Measure();
// These are ratios, so 1.05 allows five percent of growth.
Figure[] roundFigures =
[
    new("managed heap after 20 rounds, against the second", "times", 1.05, rounds.Heap),
    new("components in the world", "times", 1.05, rounds.Components),
    new("textures on the graphics card", "times", 1.05, rounds.Textures),
    new("meshes on the graphics card", "times", 1.05, rounds.Meshes),
    new("shaders on the graphics card", "times", 1.05, rounds.Shaders),
    new("resident size", "times", 1.15, rounds.Resident),
];
if (args is ["rounds"])
    return Report(roundFigures);

var coding = CodingScreen.Measure();
// The elements are evaluated in the order written, which matters for the bakes: the one with
// nothing changed relies on the output of the clean one. Groups measured earlier are spread in
// without running again.
Figure[] figures =
[
    new("2,000 sprites, against the graphics library alone", "times", 1.25, Sprites.Measure()),
    new("idle world, game seconds in a real second", "s", 300, IdleWorld.GameSeconds(), AtLeast: true),
    new("bytes allocated in its steady frame", "bytes", 0, IdleWorld.BytesPerFrame()),
    new("coding screen, the game's own work in a frame", "ms", 2, coding.Milliseconds),
    new("bytes allocated in its steady frame", "bytes", 0, coding.Bytes),
    new("all levels played, game seconds in a real second", "s", 4_500, LevelCheck.Run("baked").Speed, AtLeast: true),
    .. menuFigures,
    .. guideFigures,
    .. raceFigures,
    .. designerFigures,
    .. roundFigures,
    new("start to first frame, against an empty window", "times", 3, StartUp.Measure()),
    new("clean bake", "s", 60, Bakes.Clean()),
    new("bake with nothing changed", "s", 1, Bakes.Unchanged()),
];
return Report(figures);

// Prints every figure before judging, so one failure doesn't hide the others. The result becomes
// the exit code of the process.
static int Report(Figure[] figures)
{
    foreach (var figure in figures)
        Console.WriteLine(figure);
    return figures.All(figure => figure.Holds) ? 0 : 1;
}

namespace Bench
{
    /// <summary>One line of the report.</summary>
    sealed record Figure(string Name, string Unit, double Limit, double Value, bool AtLeast = false)
    {
        /// <summary>
        /// The limit itself still passes, so a limit of 0 bytes accepts no allocation at all. A
        /// value that isn't a number fails either way.
        /// </summary>
        public bool Holds => AtLeast ? Value >= Limit : Value <= Limit;

        /// <summary>
        /// OVER marks any figure that doesn't hold, including one that falls below an "at least"
        /// limit.
        /// </summary>
        public override string ToString() =>
            $"{Name, -52} {Value, 9:0.##} {Unit, -6} {(AtLeast ? "at least" : "at most")} {Limit, -6:0.##}{(Holds ? "" : " OVER")}";
    }
}
