/*
 * Pins down the two JSON formats: Write and Read keep null as it is, while WriteFields and
 * ReadFields turn missing texts and lists into empty ones. The nested classes supply the cases,
 * such as an inherited field, an enum, a reference to the same type and members that must not be
 * written. The tests compare exact text, so the order of fields and the form of numbers count too.
 */
using System.Globalization;
using System.Numerics;
using Newtonsoft.Json;

namespace Engine.Tests;

public class JsonTests
{
    /// <summary>
    /// The inherited Version comes last here but first in Filled, which also leaves out the empty
    /// Next and Others. The enum is written as its number, 2 for Race.
    /// </summary>
    const string Mapped =
        """{"Title":null,"Cells":null,"Kind":2,"At":{"x":1.5,"y":-2.0,"z":0.0},"Next":null,"Others":null,"Version":0.25}""";
    const string Filled = """{"Version":0.25,"Title":"","Cells":[],"Kind":2,"At":{"x":1.5,"y":-2.0,"z":0.0}}""";

    [Fact]
    public void BothFormatsAreExactInEveryCulture()
    {
        // German writes decimals with a comma, so 1.5 would come out as 1,5 if the current culture
        // had a say.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        var level = new Level
        {
            Kind = Kind.Race,
            At = new Vector3(1.5f, -2, 0),
            Version = 0.25f,
            Now = 7,
        };
        Assert.Equal(Mapped, Json.Write(level));
        Assert.Equal(Filled, Json.WriteFields(level));
        Assert.Equal("{\n  \"Version\": 0.0\n}", Json.Write(new Versioned(), indented: true).ReplaceLineEndings("\n"));
    }

    [Fact]
    public void MissingKeysKeepTheirDefaults()
    {
        // The title looks like a date, which Newtonsoft.Json by default would turn into one and
        // reformat; it has to stay the same text. Unknown keys are passed over, whatever they
        // contain.
        const string Text = """{"Unknown":[1,{"a":2}],"Title":"2024-05-01T10:00:00Z","Version":3}""";
        var mapped = Json.Read<Level>(Text)!;
        var filled = Json.ReadFields<Level>(Text);
        Assert.Equal(("2024-05-01T10:00:00Z", 3, Kind.Puzzle), (mapped.Title, mapped.Version, mapped.Kind));
        Assert.Equal(("2024-05-01T10:00:00Z", 3, Kind.Puzzle), (filled.Title, filled.Version, filled.Kind));
        Assert.Null(mapped.Cells);
        Assert.Empty(filled.Cells!);
    }

    [Fact]
    public void CircularReferencesAreOmitted()
    {
        var level = new Level();
        // A level that refers to itself would otherwise be written without end.
        level.Next = level;
        Assert.DoesNotContain("Next", Json.Write(level));
    }

    [Fact]
    public void RecordsComeBackAsTheyWere()
    {
        var data = new Look("hat", new Color(1, 0.5f, 0.25f), new Rect(1, 2, 3, 4));
        var text = Json.Write(data);
        Assert.Equal(data, Json.Read<Look>(text));
        Assert.Equal("""{"X":1.0,"Y":2.0,"Width":3.0,"Height":4.0}""", Json.Write(data.Box));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("no json")]
    [InlineData("""{"Version":"often"}""")]
    public void BadTextThrows(string text) => Assert.ThrowsAny<JsonException>(() => Json.ReadFields<Level>(text));

    [Fact]
    public void InvalidValuesCanBeSkipped()
    {
        const string Text = """{"Title":"a","Version":"often","Next":{"Cells":[1,"x"],"Kind":2},"Others":[5,{}]}""";
        var places = new List<string>();
        // Returning true skips the value at that place, false lets the read fail. The list lives
        // on between calls, so the first read gets its three skips and the second fails at its
        // first bad value.
        bool PassOver(string place)
        {
            places.Add(place);
            return places.Count <= 3;
        }

        var level = Json.Read<Level>(Text, PassOver)!;
        Assert.Equal(["Version", "Next.Cells[1]", "Others[0]"], places);
        // A skipped field keeps its default, here 0. A skipped number drops out of its list,
        // whereas a skipped object leaves null in its place.
        Assert.Equal(("a", 0, Kind.Race), (level.Title, level.Version, level.Next!.Kind));
        Assert.Equal([1], level.Next.Cells);
        Assert.Equal([true, false], level.Others!.Select(other => other is null));

        Assert.ThrowsAny<JsonException>(() => Json.Read<Level>(Text, PassOver));
        // Text after the end of the first value is an error that can't be skipped, even if the
        // callback agrees to everything.
        Assert.ThrowsAny<JsonException>(() => Json.Read<Level>("{} {}", _ => true));
    }

    public enum Kind
    {
        None,
        Puzzle,
        Race,
    }

    public class Versioned
    {
        public float Version;
    }

    public sealed class Level : Versioned
    {
        public string? Title;
        public List<int>? Cells;
        /// <summary>
        /// The default is not the enum's zero value, so a test can tell a kept default from a field
        /// that was reset.
        /// </summary>
        public Kind Kind = Kind.Puzzle;
        public Vector3 At;
        public Level? Next;
        public List<Level?>? Others;

        /// <summary>
        /// Neither this field nor the read-only Count may appear in the written text.
        /// </summary>
        [NonSerialized]
        public int Now;
        public int Count => 5;
    }

    sealed record Look(string Name, Color Tint, Rect Box);
}
