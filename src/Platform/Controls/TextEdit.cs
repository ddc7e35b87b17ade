using System.Globalization;

namespace Quenta.Platform;

/// <summary>A line of text being edited: its letters, the caret and the selection.</summary>
internal sealed class TextEdit
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The other end of the selection; same as the caret when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public string Selected => Text[Start..End];

    /// <summary>Replaces all text, and puts the caret at the end.</summary>
    public void Set(string text)
    {
        SelectAll();
        Insert(text);
    }

    /// <summary>Replaces the selection with this text. Line breaks become spaces.</summary>
    public void Insert(string text)
    {
        text = string.Concat(text.ReplaceLineEndings(" ").Where(letter => !char.IsControl(letter)));
        var start = Start;
        Text = Text[..start] + text + Text[End..];
        Move(start + text.Length);
    }

    /// <summary>Deletes the selection, or else the letter or word before or after the caret.</summary>
    public void Delete(bool forwards, bool word)
    {
        if (Start == End) Move(Step(forwards, word), select: true);
        Insert("");
    }

    public void Move(int caret, bool select = false)
    {
        Caret = Math.Clamp(caret, 0, Text.Length);
        if (!select) Anchor = Caret;
    }

    /// <summary>Moves the caret by a letter or word, or from a selection to its end.</summary>
    public void Move(bool forwards, bool word, bool select)
    {
        if (!select && !word && Start != End) Move(forwards ? End : Start);
        else Move(Step(forwards, word), select);
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    public void SelectWord(int at)
    {
        Move(at);
        while (Anchor > 0 && IsWord(Anchor - 1)) Anchor--;
        while (Caret < Text.Length && IsWord(Caret)) Caret++;
    }

    private int Step(bool forwards, bool word)
    {
        var at = Caret;
        if (word)
        {
            if (forwards)
            {
                while (at < Text.Length && IsWord(at)) at++;
                while (at < Text.Length && !IsWord(at)) at++;
            }
            else
            {
                while (at > 0 && !IsWord(at - 1)) at--;
                while (at > 0 && IsWord(at - 1)) at--;
            }
            return at;
        }
        // Accents and combined signs count as one letter with their base.
        if (forwards) return at + (at < Text.Length ? StringInfo.GetNextTextElementLength(Text, at) : 0);
        return StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < at);
    }

    private bool IsWord(int at) => char.IsLetterOrDigit(Text[at]) || char.IsSurrogate(Text[at]) || Text[at] == '_';
}
