using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Identity;
using Microsoft.Extensions.Options;

namespace Quenta.Server.Accounts;

/// <summary>Passwords, and the random codes for logins and emails. Only their hashes are stored.</summary>
public static class Secrets
{
    private const int Rounds = 210_000;

    private static readonly PasswordHasher<string> Passwords =
        new(Options.Create(new PasswordHasherOptions { IterationCount = Rounds }));

    // Checked if there is no such account, so that the response time doesn't reveal that.
    private static readonly string NoPassword = Passwords.HashPassword("", New());

    public static string New() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    /// <summary>A random code is long enough for a plain hash, which also makes it easy to look up.</summary>
    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Wait for one of the <see cref="Turns"/> before.</summary>
    public static string HashPassword(string password) => Passwords.HashPassword("", password);

    /// <inheritdoc cref="HashPassword"/>
    public static bool IsPassword(string? hash, string password) =>
        Passwords.VerifyHashedPassword("", hash ?? NoPassword, password) != PasswordVerificationResult.Failed && hash is not null;
}
