/*
 * Checks the helpers in TWUtils and the extension methods for lists, text, enums and vectors,
 * mostly by comparing results with values worked out by hand. Most tests need no game; those for
 * lists and store links create a TestWorld first, the latter to choose the device model.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class UtilitiesTests
{
    [Theory]
    [InlineData(11, 1)]
    [InlineData(-1, 9)]
    [InlineData(25, 15)]
    [InlineData(10, 10)]
    [InlineData(0, 0)]
    public void A_value_outside_the_range_wraps_once(int val, int expected)
    {
        // The range's width is added or subtracted once at most: 11 gives 1 and -1 gives 9, but 25
        // gives 15, which is still outside. The upper bound itself stays as it is.
        Assert.Equal(expected, TWUtils.WrapInt(val, 0, 10));
        Assert.Equal(expected, TWUtils.WrapFloat(val, 0, 10));
    }

    [Fact]
    public void Directions_and_sizes()
    {
        Assert.Equal(90, TWUtils.GetAngle(Vector2.Zero, Vector2.UnitY), 0.001f);
        // Despite its name, GetDegrees answers in radians: a quarter turn is 1.5708, where
        // GetAngle gives 90.
        Assert.Equal(1.5708f, TWUtils.GetDegrees(Vector2.Zero, Vector2.UnitY), 0.001f);
        TestWorld.AssertNear(new Vector3(0, -3, 0), TWUtils.GetXY(3, -90));
        // The ratios are 50/10 = 5 and 40/20 = 2. Resize takes the smaller, so that the whole fits
        // inside; ResizeToFit takes the larger, so that the target is covered.
        Assert.Equal(new Vector2(2), TWUtils.Resize(new Vector2(10, 20), new Vector2(50, 40)));
        Assert.Equal(new Vector2(5), TWUtils.ResizeToFit(new Vector2(10, 20), new Vector2(50, 40)));
        // Halfway, the four points weigh 1/8, 3/8, 3/8 and 1/8, so x is 3/8 + 1/8 and y is 3/8 +
        // 3/8.
        TestWorld.AssertNear(
            new Vector3(0.5f, 0.75f, 0),
            TWUtils.Bezier(Vector3.Zero, Vector3.UnitY, new Vector3(1, 1, 0), Vector3.UnitX, 0.5f)
        );
        // The highest set bit counts: 8 + 32 gives 5. Zero and negative masks give -1.
        Assert.Equal([5, 0, -1, -1], new[] { 1 << 3 | 1 << 5, 1, 0, -8 }.Select(TWUtils.LayerMaskToInt));
    }

    /// <summary>
    /// The arguments after the time are start, change and duration. At 0.5 of 2 seconds, a quarter
    /// of the way, the value is 10 + 4 * 0.5² = 11.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(0.5f, 11)]
    [InlineData(1, 14)]
    [InlineData(2, 18)]
    public void A_value_eases_in_and_out(float time, float expected) =>
        Assert.Equal(expected, TWUtils.EaseInOut(time, 10, 8, 2), 0.001f);

    [Theory]
    [InlineData("#FF8000", "FF8000")]
    [InlineData("ff8000cc", "FF8000")]
    [InlineData("", "000000")]
    public void Colours_are_read_and_written_without_their_opacity(string text, string expected)
    {
        var colour = TWUtils.HexToColour(text);
        // The "cc" in the text and the alpha of 0.3 are both ignored, and empty text gives opaque
        // black.
        Assert.Equal((expected, 1), (TWUtils.ColourToHex(colour.WithAlpha(0.3f)), colour.A));
    }

    [Fact]
    public void Text_keeps_every_character_as_two_bytes()
    {
        // The low byte comes first. The last character is half of a surrogate pair, which an
        // ordinary text encoder would replace, so it shows that characters are copied unchanged.
        Assert.Equal([0x41, 0, 0xAC, 0x20, 0, 0xD8], TWUtils.StringToByteArray("A€\uD800"));
        Assert.Equal("A€\uD800", TWUtils.ByteArrayToString(TWUtils.StringToByteArray("A€\uD800")));
        Assert.Throws<ArgumentException>(() => TWUtils.ByteArrayToString(new byte[3]));
    }

    [Fact]
    public void Tagged_descendants_are_found_parents_first()
    {
        var tree = new SceneObject("Tree")
        {
            new SceneObject("a", tag: "leaf") { new SceneObject("b", tag: "leaf") },
            new SceneObject("c") { new SceneObject("d", tag: "leaf") },
            new SceneObject("e", tag: "leaf"),
        };
        Assert.Equal("ae", Names(false));
        // The search also goes through "c", which lacks the tag itself, to reach "d".
        Assert.Equal("abde", Names(true));

        string Names(bool recursive) =>
            string.Concat(TWUtils.GetChildrenWithTagType(tree, "leaf", recursive).Select(found => found.Name));
    }

    [Fact]
    public void Lists()
    {
        using var test = new TestWorld();
        var list = new List<string> { "a", "b", "c" };
        // After the last item comes the first, and so it does for an item that isn't in the list.
        Assert.Equal(["b", "a", "a"], new[] { "a", "c", "x" }.Select(list.Next));
        Assert.Equal("1,2,3,", new[] { 1, 2, 3 }.ContentToString(","));
        Assert.Equal("Linear Default ", new object[] { Ease.Linear, "Default" }.ContentToString(" "));
        // 5 and 9 are equally near to 7, and the earlier one wins. An empty array gives
        // int.MaxValue.
        Assert.Equal((5, int.MaxValue), (new[] { 1, 5, 9 }.ClosestTo(7), Array.Empty<int>().ClosestTo(7)));
        // The distance from 5 to int.MinValue is greater than an int can hold, so it must not wrap
        // round and seem the smaller one.
        Assert.Equal(int.MaxValue, new[] { int.MinValue, int.MaxValue }.ClosestTo(5));
        Assert.Equal("(1.235, -20, 0)", new Vector3(1.23456f, -20, 0).ToStringMoreDecimals());

        Assert.Null(Array.Empty<string>().Random());
        Assert.Equal(list, Enumerable.Range(0, 100).Select(_ => list.Random()).Distinct().Order());
        var orders = Enumerable.Range(0, 200).Select(_ => Shuffled(list)).Distinct();
        // Three items have 3! = 6 orders, and 200 shuffles are enough to meet each of them in
        // practice.
        Assert.Equal(6, orders.Count());

        static string Shuffled(List<string> list)
        {
            list.Shuffle();
            return string.Concat(list);
        }
    }

    [Fact]
    public void Enum_names_are_parsed_ignoring_case()
    {
        Assert.Equal(Ease.InOutQuad, "inoutQUAD".ToEnum<Ease>());
        Assert.Throws<ArgumentException>(() => "unknown".ToEnum<Ease>());
    }

    [Theory]
    [InlineData("Desktop", "AMZN://apps/android?p=x", "https://www.amazon.com/gp/mas/dl/android?p=x")]
    [InlineData("Amazon Tablet", "amzn://apps/android?p=x", "amzn://apps/android?p=x")]
    [InlineData("Desktop", "market://details?id=x", "market://details?id=x")]
    public void A_store_link_becomes_a_web_address_where_the_store_app_is_missing(
        string model,
        string link,
        string opened
    )
    {
        // The link's scheme is matched in any case, but only this store's links change, and only
        // on a device of another make.
        using var test = new TestWorld(new Device { Model = model });
        Assert.Equal(opened, TWUtils.ParseAmazonStoreLink(link));
    }

    /// <summary>
    /// A line feed inside the text becomes a pair as well, not just the breaks between elements.
    /// </summary>
    [Fact]
    public void Xml_is_written_with_tabs_and_both_line_end_characters() =>
        Assert.EndsWith(
            "utf-8\"?>\r\n<a>\r\n\t<b>x\r\ny</b>\r\n</a>",
            TWUtils.BeautifyXML(System.Xml.Linq.XDocument.Parse("<a><b>x\ny</b></a>"))
        );
}
