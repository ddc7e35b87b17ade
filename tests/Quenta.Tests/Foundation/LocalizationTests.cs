/*
 * Tests the shipped texts and the rules that turn them into what a player reads. Some tests read
 * the texts of the languages from the assets and compare them with English or with the glyphs in
 * the fonts. Others choose a language through LocalizationManager.Instance or the settings and
 * then ask for a text, a note name or a percentage. That choice is shared state, so it has to be
 * made before the text is asked for.
 */
using System.Text;
using System.Text.RegularExpressions;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tests.Foundation;

public sealed partial class LocalizationTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void A_translation_has_all_texts_in_the_same_form()
    {
        var translations = Languages.All.Where(language => language != PreferredLocalization.English && LocalizationManager.HasTexts(language)).ToArray();
        // Assert.All passes on an empty list, so this is needed to notice that no translation was
        // found at all.
        Assert.NotEmpty(translations);
        Assert.All(translations, SaysEverythingInTheSameForm);
    }

    /// <summary>The fonts for Chinese, Japanese and Korean have only the characters that the texts used when the fonts were made.</summary>
    [Fact]
    public void Every_letter_is_in_the_shipped_fonts()
    {
        // Emoji appear only in texts that players send to others.
        const int FirstEmoji = 0x1F000;
        using var own = Font("fonts/" + Device.Assets.List("fonts").First());
        using var signs = Font("fonts/fallback/signs_700.ttf");
        foreach (var language in Languages.All)
        {
            var file = $"fonts/fallback/{Languages.Code(language)}_700.otf";
            // Languages without a font of their own get null here. The comparison with true below
            // then counts a letter as missing if neither of the two common fonts has it.
            using var letters = Device.Assets.Exists(file) ? Font(file) : null;
            // The language's own name is checked along with its texts. Runes keep a character
            // outside the basic plane whole, where chars would give two halves without a glyph.
            var missing = string.Concat(LocalizationManager.Read(language)!.Values.Append(Languages.Name(language))).EnumerateRunes().Distinct()
                .Where(letter => !Rune.IsWhiteSpace(letter) && letter.Value < FirstEmoji && !own.ContainsGlyph(letter.Value) && !signs.ContainsGlyph(letter.Value) && letters?.ContainsGlyph(letter.Value) != true);
            Assert.True(!missing.Any(), $"{language} lacks {string.Concat(missing)}: run tools/Fonts/subset");
        }

        static SKFont Font(string file)
        {
            using var data = SKData.CreateCopy(Device.Assets.ReadBytes(file));
            return new SKFont(SKTypeface.FromData(data));
        }
    }

    private static void SaysEverythingInTheSameForm(PreferredLocalization language)
    {
        // Texts with a number that need no second form in English.
        string[] counted = ["DAILY_GOAL_COMPLETE_STREAK", "WEEKLY_GOAL_COMPLETE_STREAK", "NOTIFICATION_DAILY_GOAL_1", "DAY_STREAK_DESCRIPTION", "DAY_STREAK_SHARE"];

        var english = LocalizationManager.Read(PreferredLocalization.English)!;
        var translated = LocalizationManager.Read(language)!;
        var wordForms = WordForms.Count(language);
        Assert.Equal(english.Keys.Order(), translated.Keys.Order());
        foreach (var (key, text) in english)
        {
            var translation = translated[key];
            // {1} is the lowercase letter, which some languages use for minor keys.
            var marks = Marks(key.StartsWith("SCALE_", StringComparison.Ordinal) ? translation.Replace("{1}", "{0}") : translation);
            // The marks are sorted before they are compared, so a translation may move them but
            // not drop, add or repeat one: "{1} von {0}" and "{0} of {1}" both give "{0} {1}".
            Assert.True(translation.Length > 0 && Marks(text) == marks, $"{key}: {translation}");
            var forms = WordGroup().Matches(translation).Select(group => group.Value.Split(',').Length).ToArray();
            // A text needs exactly one group, with as many forms as the language has, if English
            // has a bracket or the key is in counted. Russian has three, so [час,часа,часов] gives
            // [3]. Other texts, and those of a language with a single form, must have no group.
            int[] expected = wordForms > 1 && (text.Contains('[') || counted.Contains(key)) ? [wordForms] : [];
            Assert.True(expected.SequenceEqual(forms), $"{key}: {translation}");
        }
        foreach (var (list, length) in new[] { ("MONTHS", 12), ("MONTH_DAYS", 12), ("WEEKDAYS", 7), ("TIMESIGNS", 3) })
            Assert.Equal(length, translated[list].Split(',').Length);

        static string Marks(string text) => string.Join(" ", Mark().Matches(text).Select(mark => mark.Value).Order());
    }

    /// <summary>
    /// Russian goes by the last digits: 21 and 121 take the form of 1, but 111 takes the one of 0
    /// and 12. The negative number gets that last form too.
    /// </summary>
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
    [InlineData("ru", 14, "14 часов")]
    [InlineData("ru", 25, "25 часов")]
    [InlineData("ru", -1, "-1 часов")]
    public void A_word_has_the_form_for_its_number(string code, int count, string text)
    {
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(code));
        Assert.Equal(text, Localized.StringForCount("WEEKLY_GOAL_HOURS", "", count));
    }

    /// <summary>
    /// Each row tries its codes with its counts, and chosen lists the results in the order of the
    /// counts. The counts sit where the rules part: 21 is like 1 in Russian but not in Polish, and
    /// Romanian changes at 20 and again at 101.
    /// </summary>
    [Theory]
    [InlineData("ja hu tr", "a", "0 1 2 5", "a a a a")]
    [InlineData("en de sv el", "a,b", "0 1 2 21 101", "b a b b b")]
    [InlineData("fr pt", "a,b", "0 1 2 21 101", "a a b b b")]
    [InlineData("ru uk hbs", "a,b,c", "0 1 2 5 11 12 21 22 25 111 112 122", "c a b c c c a b c c c b")]
    [InlineData("pl", "a,b,c", "0 1 2 5 11 12 21 22 25 101 112 122", "c a b c c c c b c c c b")]
    [InlineData("cs", "a,b,c", "0 1 2 4 5 12 21 22 102", "c a b b c c c c c")]
    [InlineData("ro", "a,b,c", "0 1 2 19 20 21 100 101 119 120", "b a b b c c c b b c")]
    // An English text that replaces a missing one.
    [InlineData("ja ru pl cs ro", "a,b", "0 1 2 21", "b a b b")]
    public void Each_language_has_its_rule(string codes, string forms, string counts, string chosen) =>
        Assert.All(codes.Split(' '), code => Assert.Equal(chosen, string.Join(' ', counts.Split(' ').Select(count =>
            WordForms.Choose(Languages.FromCode(code), forms.Split(','), int.Parse(count))))));

    /// <summary>
    /// An unclosed group still gives its chosen word, doubled braces become single, and a text with
    /// a broken placeholder is shown as it stands.
    /// </summary>
    [Theory]
    [InlineData("{0} {{x}} [a,b", 1, "1 {x} a")]
    [InlineData("{ {0", 1, "{ {0")]
    [InlineData("{0} [week,weeks] left", 5, "5 weeks left")]
    public void A_mistake_in_a_text_does_no_harm(string text, int count, string shown)
    {
        Assert.Equal(shown, Localized.StringForCount("no such key", text, count));
        // For a missing text, a language with three forms uses the English one.
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.Russian);
        Assert.Equal(shown, Localized.StringForCount("no such key", text, count));
    }

    /// <summary>
    /// More than the first part of the name can matter: zh alone gives English, but zh-Hant-TW
    /// gives zt. A language without a match, such as da, falls back to English, while be gets ru.
    /// </summary>
    [Theory]
    [InlineData("be-BY", "ru")]
    [InlineData("de-AT", "de")]
    [InlineData("da-DK", "en")]
    [InlineData("zh", "en")]
    [InlineData("zh-Hant-TW", "zt")]
    [InlineData("hr-HR", "hbs")]
    [InlineData("", "en")]
    public void The_system_decides_the_language(string system, string code) =>
        Assert.Equal(code, Languages.Code(Languages.FromSystem(system)));

    [Fact]
    public void A_language_without_texts_is_English()
    {
        var shipped = Device.Assets;
        Device.Settings.SetString("PreferredLocalization", "el");
        Device.Assets = new FolderAssets("no such folder");
        try
        {
            Assert.Equal("x", Localized.String("TODAY", "x"));
            Assert.Equal(PreferredLocalization.English, LocalizationManager.Instance.preferredLocalization);
            Assert.Equal("", Localized.String(null, "x"));
        }
        finally
        {
            // Device.Assets is static, so a failed assertion would otherwise leave the missing
            // folder to the tests that follow.
            Device.Assets = shipped;
        }
    }

    [Theory]
    [InlineData("en", "A# B B<sup>7</sup> Bb Bb/B, B harmonic minor")]
    [InlineData("de", "A# H H<sup>7</sup> Bb Bb/H, h-Moll harmonisch")]
    [InlineData("pl", "A# H H<sup>7</sup> Bb Bb/H, h-moll harmoniczna")]
    public void A_note_has_its_local_name(string code, string names)
    {
        var chord = new Harmony { Chord = "B7" };
        // Formatting once before the language is chosen makes sure that a name remembered from
        // then is not shown later: German must give H7, not B7.
        chord.FormattedChordName("E");
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(code));
        Assert.Equal(names, string.Join(' ', PitchNamesList.NameOf(58), PitchNamesList.NameOf(59), chord.FormattedChordName("E"), PitchNamesList.Shown("Bb"), PitchNamesList.Shown("Bb/B")) + ", " + ScaleName.Shown("B harmonic minor"));
    }

    /// <summary>The recording is in English, so players with other languages read its words, but not twice.</summary>
    [Theory]
    [InlineData("In dieser Lektion üben wir diese drei Töne", true)]
    [InlineData("In dieser Lektion üben wir", false)]
    public void Spoken_words_are_left_out_if_the_title_says_them(string title, bool areLeftOut)
    {
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.German);
        // An empty result means that the words are left out. The shorter title holds only their
        // beginning, so they must still be shown.
        Assert.Equal(areLeftOut, Voices.WordsOf("voices/lesson_practice_these_three_notes.mp3", title) == "");
    }

    /// <summary>
    /// Turkish has the sign in front and French a narrow no-break space before it. Both have a
    /// decimal comma, and a whole number is written without decimals.
    /// </summary>
    [Theory]
    [InlineData("en", "85% 33.5%")]
    [InlineData("tr", "%85 %33,5")]
    [InlineData("fr", "85\u202F% 33,5\u202F%")]
    public void Percentages_are_written_in_the_local_way(string code, string written)
    {
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(code));
        Assert.Equal(written, $"{VadStringFormatter.Percent(85)} {VadStringFormatter.Percent(33.5f)}");
    }

    [GeneratedRegex(@"<[^>]+>|\{\d\}|\n| $")]
    private static partial Regex Mark();

    [GeneratedRegex(@"\[[^\]]+\]")]
    private static partial Regex WordGroup();
}
