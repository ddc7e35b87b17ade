/*
 * Lays out the languages that have texts in rows of three buttons and reports a click through
 * Chosen. The buttons are also kept in one flat list in reading order, which the arrow keys use to
 * move the focus. The current language is read only during construction, so a later change doesn't
 * restyle the buttons.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>All languages that have texts, each with its own name.</summary>
public sealed class LanguageList : Column
{
    private const int Columns = 3;

    private readonly List<PushButton> _buttons = [];

    public LanguageList()
    {
        Gap = Look.SpaceTight;
        Align = Align.Stretch;
        foreach (var languages in Languages.All.Where(LocalizationManager.HasTexts).Chunk(Columns))
        {
            var row = Add(new Row { Gap = Look.SpaceTight });
            foreach (var language in languages) _buttons.Add(row.Add(Button(language)));
            // Empty cells keep the columns aligned in the last row.
            for (var i = languages.Length; i < Columns; i++) row.Add(new View { Grow = 1 });
        }
    }

    public Action<PreferredLocalization>? Chosen { get; set; }

    /// <summary>The arrow keys move between the languages, starting at the current one.</summary>
    protected override bool OnKey(KeyPress key)
    {
        var step = key.Key switch { Key.Left => -1, Key.Right => 1, Key.Up => -Columns, Key.Down => Columns, _ => 0 };
        if (step == 0) return false;
        var from = _buttons.FindIndex(button => button.HasFocus);
        // Without a focused button, the current language is the start, as it alone isn't a
        // QuietButton.
        if (from < 0) from = _buttons.FindIndex(button => button is not QuietButton);
        // Up from index 4 leads to 1; up from 1 would give -2, so the focus stays, yet the key
        // counts as handled.
        if (from + step >= 0 && from + step < _buttons.Count) Stage!.Focus(_buttons[from + step], byKeyboard: true);
        return true;
    }

    private PushButton Button(PreferredLocalization language)
    {
        var isCurrent = language == LocalizationManager.Instance.preferredLocalization;
        var button = isCurrent ? new PushButton(Languages.Name(language)) { Tone = Look.SurfaceLit } : new QuietButton(Languages.Name(language));
        button.Grow = 1;
        button.Clicked = () => Chosen?.Invoke(language);
        return button;
    }
}
