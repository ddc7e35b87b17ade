using System.Net.Mail;

namespace Quenta.Account;

public static class EmailValidator
{
    /// <summary>Whether the whole text is one address, and nothing more.</summary>
    public static bool IsValidEmail(string email) => MailAddress.TryCreate(email, out var address) && address.Address == email;
}
