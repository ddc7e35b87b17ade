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

    private static readonly SemaphoreSlim Turns = new(Math.Max(1, Environment.ProcessorCount / 2));

    public static string New() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    /// <summary>A random code is long enough for a plain hash, which also makes it easy to look up.</summary>
    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>
    /// Limits how many passwords are processed at once. Each takes a while on purpose, so a flood of them would otherwise stop everything
    /// else.
    /// </summary>
    public static async Task<T> InTurn<T>(Func<Task<T>> action)
    {
        await Turns.WaitAsync();
        try
        {
            return await action();
        }
        finally
        {
            Turns.Release();
        }
    }

    public static Task<string> HashPassword(string password) => InTurn(() => Task.FromResult(Passwords.HashPassword("", password)));

    /// <summary>Call it <see cref="InTurn"/>.</summary>
    public static bool IsPassword(string? hash, string password) =>
        Passwords.VerifyHashedPassword("", hash ?? NoPassword, password) != PasswordVerificationResult.Failed && hash is not null;
}
