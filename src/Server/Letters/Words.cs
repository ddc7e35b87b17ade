/*
 * Holds the wording of emails and pages in four languages. The property initializers are the
 * English texts, and each other language is an instance that overrides them. In picks the instance
 * by language code, and PageRoutes passes its texts on to Pages, which encodes them for HTML, so
 * they are written here as plain text.
 */
namespace Quenta.Server.Letters;

/// <summary>The texts of emails, and of the pages that their links open.</summary>
public sealed record Words
{
    /// <summary>
    /// A text that a translation leaves out appears in English, because the initializer of its
    /// property then stays in force. Keys are compared exactly: "sv" finds Swedish, but "SV" and
    /// "sv-SE" fall back to English, so callers must cut off the region first.
    /// </summary>
    private static readonly Dictionary<string, Words> Languages = new()
    {
        ["en"] = new Words(),
        ["sv"] = new Words
        {
            VerifySubject = "Bekräfta din e-postadress",
            VerifyText = "Öppna länken för att bekräfta din adress för Quenta:",
            VerifyTitle = "Är det din adress?",
            VerifyButton = "Ja, bekräfta",
            ResetSubject = "Logga in i Quenta",
            ResetText = "Någon vill logga in i Quenta utan lösenord. Öppna länken bara om det var du, och välj ett nytt:",
            ResetTitle = "Välj ett nytt lösenord",
            ResetWarning = "Bara om du själv just har begärt det i Quenta: den som gjorde det blir inloggad.",
            ResetButton = "Spara och logga in",
            ResetSeveral = "Inloggning har begärts flera gånger, så det här brevet släpper inte in någon. Logga sedan in i Quenta med det nya lösenordet.",
            SaveButton = "Spara",
            Saved = "Sparat. Logga nu in i Quenta med det nya lösenordet.",
            PasswordHint = "Minst 8 tecken",
            Done = "Klart. Gå tillbaka till Quenta.",
            TooOld = "Länken är för gammal eller redan använd.",
            Invitation = "{0} spelar med Quenta och bjuder in dig. Skapa ett konto i programmet och lägg till {0} som vän.",
        },
        ["de"] = new Words
        {
            VerifySubject = "Bestätige deine E-Mail-Adresse",
            VerifyText = "Öffne diesen Link, um deine Adresse für Quenta zu bestätigen:",
            VerifyTitle = "Ist das deine Adresse?",
            VerifyButton = "Ja, bestätigen",
            ResetSubject = "Anmeldung bei Quenta",
            ResetText = "Jemand möchte sich ohne Passwort bei Quenta anmelden. Öffne den Link nur, wenn du das warst, und wähle ein neues:",
            ResetTitle = "Wähle ein neues Passwort",
            ResetWarning = "Nur wenn du es gerade selbst in Quenta verlangt hast: Wer das war, wird angemeldet.",
            ResetButton = "Speichern und anmelden",
            ResetSeveral = "Es wurde mehrmals eine Anmeldung verlangt, deshalb lässt dieser Brief niemanden ein. Melde dich danach in Quenta mit dem neuen Passwort an.",
            SaveButton = "Speichern",
            Saved = "Gespeichert. Melde dich jetzt in Quenta mit dem neuen Passwort an.",
            PasswordHint = "Mindestens 8 Zeichen",
            Done = "Fertig. Geh zurück zu Quenta.",
            TooOld = "Der Link ist zu alt oder wurde schon benutzt.",
            Invitation = "{0} spielt mit Quenta und lädt dich ein. Erstelle im Programm ein Konto und füge {0} als Freund hinzu.",
        },
        ["ru"] = new Words
        {
            VerifySubject = "Подтвердите адрес почты",
            VerifyText = "Откройте ссылку, чтобы подтвердить адрес для Quenta:",
            VerifyTitle = "Это ваш адрес?",
            VerifyButton = "Да, подтвердить",
            ResetSubject = "Вход в Quenta",
            ResetText = "Кто-то хочет войти в Quenta без пароля. Откройте ссылку, только если это были вы, и выберите новый:",
            ResetTitle = "Выберите новый пароль",
            ResetWarning = "Только если вы сами только что попросили об этом в Quenta: войдёт тот, кто это сделал.",
            ResetButton = "Сохранить и войти",
            ResetSeveral = "Вход запрашивали несколько раз, поэтому это письмо никого не впустит. Потом войдите в Quenta с новым паролем.",
            SaveButton = "Сохранить",
            Saved = "Сохранено. Теперь войдите в Quenta с новым паролем.",
            PasswordHint = "Не меньше 8 знаков",
            Done = "Готово. Вернитесь в Quenta.",
            TooOld = "Ссылка устарела или уже использована.",
            Invitation = "{0} играет с Quenta и приглашает вас. Создайте в программе аккаунт и добавьте {0} в друзья.",
        },
    };

    public string VerifySubject { get; init; } = "Confirm your email address";

    /// <summary>
    /// Ends with a colon in every language, to lead up to the link.
    /// </summary>
    public string VerifyText { get; init; } = "Open this link to confirm your address for Quenta:";

    /// <summary>
    /// The heading of the confirmation page. The address itself stands below it, so the question
    /// must make sense without naming it.
    /// </summary>
    public string VerifyTitle { get; init; } = "Is this your address?";

    /// <summary>
    /// Pressing this sends the code back, and only then is it passed to AccountBook.Open.
    /// </summary>
    public string VerifyButton { get; init; } = "Yes, confirm it";

    public string ResetSubject { get; init; } = "Log in to Quenta";

    /// <summary>
    /// Warns the reader, because a login can be asked for by somebody who doesn't own the address.
    /// </summary>
    public string ResetText { get; init; } =
        "Somebody wants to log in to Quenta without the password. Open this link only if it was you, and choose a new one:";

    /// <summary>
    /// The heading of the password form, whether or not the letter lets anybody in, so it must not
    /// promise a login.
    /// </summary>
    public string ResetTitle { get; init; } = "Choose a new password";

    /// <summary>
    /// Shown above the password field if the letter's LetsIn is true. It has to be clear that the
    /// login goes to whoever asked for it, not to whoever opens the link.
    /// </summary>
    public string ResetWarning { get; init; } = "Only if you have just asked for it in Quenta yourself: whoever did will be logged in.";

    /// <summary>
    /// Goes with ResetWarning. If the letter lets nobody in, SaveButton takes its place.
    /// </summary>
    public string ResetButton { get; init; } = "Save and log in";

    /// <summary>
    /// Replaces ResetWarning if LetsIn is false. The password can still be changed, but the player
    /// has to log in with it afterwards.
    /// </summary>
    public string ResetSeveral { get; init; } =
        "A login was asked for more than once, so this letter lets nobody in. Log in to Quenta with the new password afterwards.";

    /// <summary>
    /// Promises no login, unlike ResetButton, because it stands below ResetSeveral.
    /// </summary>
    public string SaveButton { get; init; } = "Save";

    /// <summary>
    /// The answer after a new password was sent with a letter that lets nobody in. In the other
    /// successful cases Done is shown.
    /// </summary>
    public string Saved { get; init; } = "Saved. Now log in to Quenta with the new password.";

    /// <summary>
    /// Used twice: as the placeholder of the password field, and as the whole page if
    /// AccountBook.IsPassword refuses the password. The number must agree with that check and with
    /// the minlength in Pages.Reset.
    /// </summary>
    public string PasswordHint { get; init; } = "At least 8 characters";

    /// <summary>
    /// Shown both after an address was confirmed and after a reset that logs the player in, so it
    /// must fit both.
    /// </summary>
    public string Done { get; init; } = "Done. Go back to Quenta.";

    /// <summary>
    /// Comes with status 404 whenever a code isn't found, before or after the form is sent, and
    /// also for an invitation whose inviter isn't found.
    /// </summary>
    public string TooOld { get; init; } = "This link is too old, or was used already.";

    /// <summary>
    /// PageRoutes fills in the name with Replace, not with string.Format, so {0} may occur several
    /// times and other braces would do no harm. The name is encoded later, in Pages.
    /// </summary>
    public string Invitation { get; init; } =
        "{0} plays with Quenta and invites you to join in. Create an account in the program, and add {0} as a friend.";

    /// <summary>English if the language is missing.</summary>
    public static Words In(string? language) => Languages.GetValueOrDefault(language ?? "") ?? Languages["en"];
}
