namespace Quenta.Foundation;

/// <summary>Which form of a word goes with a number.</summary>
public static class WordForms
{
    /// <summary>
    /// By the rule of the player's language. Languages with three forms take an English text, which stands in where
    /// their own is missing, by the English rule.
    /// </summary>
    public static string Choose(IReadOnlyList<string> forms, int count) =>
        forms.Count == 3 && HasThreeForms(LocalizationManager.Instance.preferredLocalization)
            ? Slavic(forms, count)
            : count == 1 || forms.Count == 1 ? forms[0] : forms[1];

    private static bool HasThreeForms(PreferredLocalization language) => language is PreferredLocalization.Russian
        or PreferredLocalization.Ukrainian or PreferredLocalization.SerboCroatian or PreferredLocalization.Czeck;

    private static string Slavic(IReadOnlyList<string> forms, int count) => Math.Abs(count % 100) is >= 5 and <= 20
        ? forms[2]
        : (count % 10) switch
        {
            1 => forms[0],
            2 or 3 or 4 => forms[1],
            _ => forms[2],
        };
}
