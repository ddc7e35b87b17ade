using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>Counts what can be tried only so often, for all servers together.</summary>
public sealed class Attempts(Database database)
{
    private static readonly TimeSpan Window = TimeSpan.FromMinutes(15);

    /// <summary>False when it was tried too often: with this address, from this machine, or with both.</summary>
    public Task<bool> Begin(string what, string email, string machine) => database.Do(async work =>
    {
        var now = Time.Now;
        await work.Run($"DELETE FROM attempts WHERE until < {now}");
        foreach (var (name, most) in Counted(what, email, machine))
        {
            var count = await work.First(
                $"""
                INSERT INTO attempts (name, count, until) VALUES ({name}, 1, {now + (long)Window.TotalMilliseconds})
                ON CONFLICT (name) DO UPDATE SET count = attempts.count + 1 RETURNING count
                """,
                row => row.Number(0));
            // What is refused counts no further: a machine that has used up its own leaves the owner of the address his.
            if (count > most) return false;
        }
        return true;
    });

    /// <summary>It was rightly tried: a whole school may log in from one machine.</summary>
    public Task Forgive(string what, string email, string machine) => database.Do(async work =>
    {
        foreach (var (name, _) in Counted(what, email, machine))
            await work.Run($"UPDATE attempts SET count = count - 1 WHERE name = {name}");
        return true;
    });

    // In this order always, or two transactions could wait for each other.
    private static (string Name, int Most)[] Counted(string what, string email, string machine) =>
    [
        ($"{what} {Secrets.Hash(email)} {machine}", 10),
        ($"{what} {machine}", 100),
        ($"{what} {Secrets.Hash(email)}", 100),
    ];
}
