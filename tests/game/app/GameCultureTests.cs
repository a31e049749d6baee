/*
 * Checks that dates and numbers are read day first and with a decimal point under cultures with
 * other separators or calendars, and that text written by a running game follows the same format.
 */
using System.Globalization;

namespace Zorvane.Tests;

public class GameCultureTests
{
    [Theory]
    [InlineData("en-US")]
    [InlineData("de-DE")]
    [InlineData("th-TH")]
    [InlineData("ar-SA")]
    public void Dates_and_numbers_are_parsed_and_formatted_the_same_in_every_culture(string culture)
    {
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        var third = new DateTime(2030, 2, 3, 14, 5, 0, DateTimeKind.Utc);
        Assert.Equal(third, GameCulture.ParseDate("03/02/2030 14:05Z"));
        Assert.Equal(third, GameCulture.ParseDate("2030-02-03 16:05 +02:00"));
        Assert.Equal(third.Date, GameCulture.ParseDate("3/2/2030")?.ToLocalTime());
        // Day first makes 28 the month, so the text is refused rather than read month first.
        Assert.Null(GameCulture.ParseDate("02/28/2030"));
        Assert.Null(GameCulture.ParseDate(""));
        Assert.Equal(1.25f, GameCulture.ParseNumber("1.25"));
        Assert.Null(GameCulture.ParseNumber("1,25"));
        Assert.Null(GameCulture.ParseNumber("1.2.3"));

        using var game = new GameWorld();
        var written = "";
        // A separate thread shows that the game's format also reaches threads other than the one
        // that created the world.
        var worker = new Thread(() => written = $"{1.5} {third}");
        worker.Start();
        worker.Join();
        Assert.Equal("1.5 03/02/2030 14:05:00", written);
    }
}
