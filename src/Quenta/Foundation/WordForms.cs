using static Quenta.Foundation.PreferredLocalization;

namespace Quenta.Foundation;

/// <summary>Selects the form of a word that matches a number.</summary>
public static class WordForms
{
    /// <summary>The number of forms in a language's texts, and the index of the form for a number.</summary>
    private static (int Forms, Func<int, int> Form) Rule(PreferredLocalization language) => language switch
    {
        Japanese or Korean or ChineseSimplified or ChineseTraditional or Indonesian or Turkish or Hungarian => (1, _ => 0),
        French or Portuguese => (2, n => n is 0 or 1 ? 0 : 1),
        Russian or Ukrainian or SerboCroatian => (3, n => n % 10 == 1 && n % 100 != 11 ? 0 : EndsInTwoToFour(n) ? 1 : 2),
        Polish => (3, n => n == 1 ? 0 : EndsInTwoToFour(n) ? 1 : 2),
        Czeck => (3, n => n == 1 ? 0 : n is 2 or 3 or 4 ? 1 : 2),
        Romaian => (3, n => n == 1 ? 0 : n == 0 || n % 100 is >= 1 and <= 19 ? 1 : 2),
        _ => (2, n => n == 1 ? 0 : 1),
    };

    /// <summary>Texts in a language with one form have no brackets.</summary>
    public static int Count(PreferredLocalization language) => Rule(language).Forms;

    /// <summary>
    /// If the number of forms doesn't match the language, the text is an English one that replaces a missing translation, so it
    /// follows the English rule.
    /// </summary>
    public static string Choose(PreferredLocalization language, IReadOnlyList<string> forms, int count)
    {
        var rule = Rule(forms.Count == Count(language) ? language : English);
        return forms[Math.Min(rule.Form(count), forms.Count - 1)];
    }

    private static bool EndsInTwoToFour(int n) => n % 10 is 2 or 3 or 4 && n % 100 is not (12 or 13 or 14);
}
