using System.Security.Claims;
using Microsoft.AspNetCore.Http.Metadata;
using Microsoft.AspNetCore.Mvc;
using Quenta.Server.Accounts;

namespace Quenta.Server;

/// <summary>
/// Only players who send their progress may send much. One internet address may only send so much at once, and the server reads only so much
/// at once, because a request can take ten times its size in memory.
/// </summary>
internal static class LargeBodies
{
    /// <summary>Enough for a login, and for the results of an evening.</summary>
    public const int From = 32 << 10;

    /// <summary>Twice the size of two years of progress, which old programs send in one request.</summary>
    private const int Largest = 4 << 20;

    /// <summary>Programs don't wait longer for an answer.</summary>
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(100);

    /// <summary>A thousand internet addresses could otherwise fill the disk.</summary>
    private const int LargestOfAll = 1 << 30;

    public static RequestSizeLimitAttribute Allowed { get; } = new(Largest);

    public static void UseLargeBodies(this WebApplication app)
    {
        // One for each kilobyte. The queue would be too short for bytes: it would let through all requests after the first few hundred.
        var sending = new Turns(4 * Largest >> 10, mostOfAccount: Largest >> 10, mostOfAll: LargestOfAll >> 10);
        // With fewer at once, each one ends sooner, and the next doesn't wait long.
        var reading = new SharedTurns(2 * Largest >> 10);
        app.Use(async (context, next) =>
        {
            var size = context.Request.ContentLength ?? Largest;
            if (size <= From || context.GetEndpoint()?.Metadata.GetMetadata<IRequestSizeLimitMetadata>() is not { MaxRequestBodySize: not null })
            {
                await next(context);
                return;
            }
            var (account, machine, count) = (context.User.FindFirstValue(Login.Account)!, Internet.Machine(context), (int)Math.Min(size, Largest) >> 10);
            using var place = await sending.Take(account, machine, context.RequestAborted, count);
            // Otherwise, a slow sender could keep the turns for hours.
            using var end = new CancellationTokenSource(LongestWait);
            using var hangingUp = end.Token.Register(context.Abort);
            // Wait for everything, in a temporary file, because slow senders would otherwise keep other addresses waiting.
            await using var body = CreateFile();
            await context.Request.Body.CopyToAsync(body, context.RequestAborted);
            body.Position = 0;
            context.Request.Body = body;
            using var turn = await reading.AcquireAsync((account, machine), count, context.RequestAborted);
            await next(context);
        });
    }

    private static FileStream CreateFile()
    {
        // On most Linux systems /tmp is in memory. But in a container, it is often the only folder that can be written to.
        try
        {
            return CreateFile(OperatingSystem.IsLinux() ? "/var/tmp" : Path.GetTempPath());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return CreateFile(Path.GetTempPath());
        }
    }

    /// <summary>Not even a server that is killed leaves it behind.</summary>
    private static FileStream CreateFile(string folder)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.ReadWrite, Options = FileOptions.DeleteOnClose | FileOptions.Asynchronous };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var file = new FileStream(Path.Combine(folder, Path.GetRandomFileName()), options);
        // Systems other than Windows keep a deleted file until it is closed.
        if (!OperatingSystem.IsWindows()) File.Delete(file.Name);
        return file;
    }
}
