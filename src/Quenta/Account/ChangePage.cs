/*
 * Builds a form around one text field whose edits run the caller's check to enable the button; the
 * owner reads the text once Sent fires.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Account;

/// <summary>A form to change the player's name or email address.</summary>
internal sealed class ChangePage : AccountPage
{
    private readonly StringField _field;

    public ChangePage(string title, string name, string placeholder, Func<string, bool> isValid) : base(title, Localized.String("SAVE", "Save"))
    {
        _field = new StringField(name) { SpansScreen = true };
        _field.Field.Placeholder = placeholder;
        _field.Changed = text =>
        {
            Send.Usable = isValid(text);
            // An error passed to ShowWrong stops the glow; the next edit restores it, valid or
            // not.
            Send.Shines = true;
        };
        _field.Field.Submitted = () =>
        {
            // Submitting from the field bypasses the button, so invalid text has to be stopped
            // here.
            if (Send.Usable) Sent?.Invoke();
        };
        Children = [Title, _field, Send];
    }

    public string Text { get => _field.Text; set => _field.Text = value; }

    protected override StringField First => _field;

    public void ShowWrong(string? wrong) => Mark(_field, wrong);
}
