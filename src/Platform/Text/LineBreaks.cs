namespace Quenta.Platform;

/// <summary>Where a line may break.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．・：；？！゛゜ヽヾゝゞ々ー’”）〕］｝〉》」』】ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.:;?!)]}%…";
    private const string NeverLast = "‘“（〔［｛〈《「『【([{";
    private const string PunctuationLast = "、。，．！？）〕］｝〉》」』】";

    // Japanese has no spaces. Phrases often end with these syllables, mostly particles, when another kind of letter follows.
    private const string JapanesePartLast = "はがをにへとでもやのてねよかなだたるうくすつぬむぶぐずら";

    /// <summary>
    /// Whether a line may break before this letter: after spaces and hyphens, between Chinese characters, and between Japanese
    /// phrases.
    /// </summary>
    public static bool IsAllowed(string text, int at)
    {
        char before = text[at - 1], after = text[at];
        if (after is ' ' or '\t' or '\n') return false;
        if (before is ' ' or '\t' or '\u200B' or '\u3000') return true;
        if (before is '-' or '\u2010' or '–' or '—') return at > 1 && char.IsLetter(text[at - 2]) && char.IsLetter(after);
        if (char.IsAsciiDigit(before)) return false;
        if (Fonts.Language == "ja" && !PunctuationLast.Contains(before) && !(JapanesePartLast.Contains(before) && !IsHiragana(after))) return false;
        return (IsIdeographic(before) || IsIdeographic(after)) && !NeverFirst.Contains(after) && !NeverLast.Contains(before)
            && !char.IsLowSurrogate(after) && after != '\u00A0' && before != '\u00A0';
    }

    private static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    // Korean has spaces between words, so it isn't included.
    private static bool IsIdeographic(char letter) => letter is (>= '\u2E80' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF') or (>= '\uFF00' and <= '\uFFEF')
        or (>= '\uD840' and <= '\uD87F');
}
