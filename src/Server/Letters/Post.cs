using System.Net;
using System.Net.Mail;
using System.Net.Mime;
using System.Text;

namespace Quenta.Server.Letters;

/// <summary>Sends emails. Without a mail server, it prints them, which is enough to try everything on one machine.</summary>
public sealed class Post(ServerSettings settings, TextWriter printer)
{
    private const int LongestWait = 20_000;

    /// <summary>Many mail servers don't deliver to a name such as jörg. Domains may have any letters.</summary>
    public static bool Reaches(string address) => Ascii.IsValid(address.AsSpan(0, address.LastIndexOf('@')));

    public async Task Send(string to, string subject, string text)
    {
        if (settings.MailHost.Length == 0)
        {
            await printer.WriteLineAsync($"To {to}: {subject}\n{text}");
            return;
        }
        using var client = new SmtpClient(settings.MailHost, settings.MailPort)
        {
            Timeout = LongestWait,
            // Encrypt passwords and login links, except on this machine.
            EnableSsl = !(IPAddress.TryParse(settings.MailHost, out var address) ? IPAddress.IsLoopback(address) : settings.MailHost == "localhost"),
        };
        if (settings.MailUser.Length > 0) client.Credentials = new NetworkCredential(settings.MailUser, settings.MailPassword);
        using var letter = new MailMessage(settings.MailFrom, to, subject, text.ReplaceLineEndings("\r\n"));
        // By default, the line ends of English texts would be encoded like other characters, which isn't valid.
        if (Ascii.IsValid(text)) letter.BodyTransferEncoding = TransferEncoding.SevenBit;
        // Some providers refuse emails without it.
        letter.Headers["Message-ID"] = $"<{Guid.NewGuid():N}@{letter.From!.Host}>";
        await client.SendMailAsync(letter).WaitAsync(TimeSpan.FromMilliseconds(LongestWait));
    }
}
