using System.Net.Mail;

namespace Quenta.Account;

public static class EmailValidator
{
    /// <summary>Whether the text is exactly one address.</summary>
    public static bool IsValidEmail(string email) => MailAddress.TryCreate(email, out var address) && address.Address == email;
}
