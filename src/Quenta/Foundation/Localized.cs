using System.Globalization;

namespace Quenta.Foundation;

/// <summary>Texts for the player. Each has a key, and an English text to use if the key isn't found.</summary>
public static class Localized
{
    public static string String(string? key, string? fallback = null) =>
        LocalizationManager.Instance.GetLocalizedString(key, fallback);

    /// <summary>A text in which values replace "{0}", "{1}" and so on. Values that the text doesn't mention are ignored.</summary>
    public static string Format(string key, string fallback, params ReadOnlySpan<object> values)
    {
        var text = String(key, fallback);
        for (var i = 0; i < values.Length; i++) text = text.Replace($"{{{i}}}", Convert.ToString(values[i], CultureInfo.InvariantCulture));
        return text;
    }

    /// <summary>"1 240", with a thin space between the thousands, which readers of all languages understand.</summary>
    public static string Grouped(int number) => number.ToString("N0", CultureInfo.InvariantCulture).Replace(',', '\u2009');

    /// <summary>The name of a month; January is 1.</summary>
    public static string MonthName(int month) =>
        String("MONTHS", "January,February,March,April,May,June,July,August,September,October,November,December").Split(',').ElementAtOrDefault(month - 1) ?? "";

    /// <summary>
    /// A text with a number and the matching form of a word. The text has "{0}" for the number, and the forms in brackets, as in
    /// "{0} [hour,hours]".
    /// </summary>
    public static string StringForCount(string key, string placeholder, int count)
    {
        var text = String(key, placeholder)
            .Replace("{0}", Grouped(count))
            .Replace("{{", "{").Replace("}}", "}");
        var open = text.IndexOf('[');
        if (open < 0) return text;
        var group = text[(open + 1)..];
        var close = group.IndexOf(']');
        var forms = (close < 0 ? group : group[..close]).Split(',');
        return text[..open] + WordForms.Choose(LocalizationManager.Instance.preferredLocalization, forms, count) + (close < 0 ? "" : group[(close + 1)..]);
    }
}
