using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Identity;
using Microsoft.Extensions.Options;

namespace Quenta.Server.Accounts;

/// <summary>Passwords, and the random words that stand for a login or a letter. Only what is made of them is stored.</summary>
public static class Secrets
{
    private const int Rounds = 210_000;

    private static readonly PasswordHasher<string> Passwords =
        new(Options.Create(new PasswordHasherOptions { IterationCount = Rounds }));

    // Checked when there is no such account, so that the time taken doesn't tell.
    private static readonly string NoPassword = Passwords.HashPassword("", New());

    private static readonly SemaphoreSlim Turns = new(Math.Max(1, Environment.ProcessorCount / 2));

    public static string New() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    /// <summary>A random word is long enough to be found again by its plain hash.</summary>
    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>
    /// Passwords take the processor a while on purpose. Only a few are looked at together, or somebody who sends many would
    /// stop everything else.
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
