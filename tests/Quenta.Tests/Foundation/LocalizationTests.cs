using System.Text.RegularExpressions;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed partial class LocalizationTests : IDisposable
{
    private readonly Installation _installation = new();

    public static TheoryData<string, int> Translations => new() { { "sv", 2 }, { "de", 2 }, { "ru", 3 } };

    public void Dispose() => _installation.Dispose();

    [Theory, MemberData(nameof(Translations))]
    public void A_translation_says_everything_in_the_same_form(string code, int wordForms)
    {
        // Counted texts whose English needs no second form.
        string[] counted = ["DAILY_GOAL_COMPLETE_STREAK", "WEEKLY_GOAL_COMPLETE_STREAK", "NOTIFICATION_DAILY_GOAL_1", "DAY_STREAK_DESCRIPTION", "DAY_STREAK_SHARE"];

        var english = LocalizationManager.Read(PreferredLocalization.English)!;
        var translated = LocalizationManager.Read(Languages.FromCode(code))!;
        Assert.Equal(english.Keys.Order(), translated.Keys.Order());
        foreach (var (key, text) in english)
        {
            var translation = translated[key];
            Assert.True(translation.Length > 0 && Marks(text) == Marks(translation), $"{key}: {translation}");
            var forms = WordGroup().Matches(translation).Select(group => group.Value.Split(',').Length).ToArray();
            int[] expected = text.Contains('[') || counted.Contains(key) ? [wordForms] : [];
            Assert.True(expected.SequenceEqual(forms), $"{key}: {translation}");
        }
        foreach (var (list, length) in new[] { ("MONTHS", 12), ("MONTH_DAYS", 12), ("WEEKDAYS", 7), ("TIMESIGNS", 3) })
            Assert.Equal(length, translated[list].Split(',').Length);

        static string Marks(string text) => string.Join(" ", Mark().Matches(text).Select(mark => mark.Value).Order());
    }

    [Theory]
    [InlineData("en", 0, "0 hours")]
    [InlineData("en", 1, "1 hour")]
    [InlineData("en", 2, "2 hours")]
    [InlineData("ru", 1, "1 час")]
    [InlineData("ru", 21, "21 час")]
    [InlineData("ru", 111, "111 часов")]
    [InlineData("ru", 121, "121 час")]
    [InlineData("ru", 3, "3 часа")]
    [InlineData("ru", 22, "22 часа")]
    [InlineData("ru", 0, "0 часов")]
    [InlineData("ru", 12, "12 часов")]
    [InlineData("ru", 25, "25 часов")]
    [InlineData("ru", -1, "-1 часов")]
    public void A_word_fits_its_number(string code, int count, string text)
    {
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(code));
        Assert.Equal(text, Localized.StringForCount("WEEKLY_GOAL_HOURS", "", count));
    }

    [Theory]
    [InlineData("{0} {{x}} [a,b", 1, "1 {x} a")]
    [InlineData("{ {0", 1, "{ {0")]
    [InlineData("{0} [week,weeks] left", 5, "5 weeks left")]
    public void A_slip_in_a_text_harms_nothing(string text, int count, string shown)
    {
        Assert.Equal(shown, Localized.StringForCount("no such key", text, count));
        // The English text stands in where a language with three forms has none.
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.Russian);
        Assert.Equal(shown, Localized.StringForCount("no such key", text, count));
    }

    [Theory]
    [InlineData("be-BY", "ru")]
    [InlineData("de-AT", "de")]
    [InlineData("da-DK", "en")]
    [InlineData("zh", "en")]
    [InlineData("zh-Hant-TW", "zt")]
    [InlineData("hr-HR", "hbs")]
    [InlineData("", "en")]
    public void The_system_names_the_language(string system, string code) =>
        Assert.Equal(code, Languages.Code(Languages.FromSystem(system)));

    [Fact]
    public void A_language_without_texts_is_English()
    {
        Device.Settings.SetString("PreferredLocalization", "el");
        Assert.Equal("Today", Localized.String("TODAY"));
        Assert.True(LocalizationManager.Instance.isReady);
        Assert.Equal(PreferredLocalization.English, LocalizationManager.Instance.preferredLocalization);
        Assert.Equal("", Localized.String(null, "x"));
        Assert.Equal("x", Localized.String("no such key", "x"));
    }

    [GeneratedRegex(@"<[^>]+>|\{\d\}|\n| $")]
    private static partial Regex Mark();

    [GeneratedRegex(@"\[[^\]]+\]")]
    private static partial Regex WordGroup();
}
