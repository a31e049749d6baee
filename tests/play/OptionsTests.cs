using Engine;

namespace Zorvane.Play.Tests;

public sealed class OptionsTests
{
    [Theory]
    [InlineData("ko-KR", "ko")]
    [InlineData("ko_KR", "ko")]
    [InlineData("de", "de")]
    [InlineData("es-MX", "es_419")]
    [InlineData("es_419", "es_419")]
    [InlineData("zh-TW", "zh_Hant")]
    [InlineData("zh_Hant_TW", "zh_Hant")]
    public void Either_spelling_of_a_locale_chooses_its_language(string locale, string language)
    {
        using var game = new GameWorld(device: Options.Parse(["--device", $"Locale={locale}"]).Device);
        Assert.Equal(language, Tarnwick.Services.CMS.GetCurrentLanguage());
    }

    [Fact]
    public void The_clock_can_start_at_another_date()
    {
        var device = Options.Parse(["--device", "Now=2030-12-24T18:00Z"]).Device;
        Assert.Equal(new DateTimeOffset(2030, 12, 24, 18, 0, 0, TimeSpan.Zero), device.Now(), TimeSpan.FromMinutes(5));
    }

    [Fact]
    public void Device_overrides_add_up()
    {
        var device = Options.Parse(["--device", "Store=0", "--dev", "--device", "Platform=Android"]).Device;
        Assert.Equal((0, true, DevicePlatform.Android), (device.Store, device.Development, device.Platform));
    }
}
