using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>Limits repeated attempts, across all servers.</summary>
public sealed class Attempts(Database database, ServerSettings settings)
{
    private static readonly TimeSpan Window = TimeSpan.FromMinutes(15);

    /// <summary>False after too many attempts with this address, from this machine, or with both. A refused attempt doesn't count.</summary>
    public async Task<bool> Begin(string what, string email, string machine)
    {
        var now = Time.Now;
        // Separately, because two requests that had both deleted something would then wait for each other.
        // Those far in the future are from when the clock was ahead, and would lock players out until then.
        await database.Do(work => work.Run($"DELETE FROM attempts WHERE until NOT BETWEEN {now} AND {now + 2 * (long)Window.TotalMilliseconds}"));
        return await database.Do(async work =>
        {
            var counted = Counted(what, email, machine);
            for (var i = 0; i < counted.Length; i++)
            {
                var (name, most) = counted[i];
                var isLeft = await work.First(
                    $"""
                    INSERT INTO attempts (name, count, until) VALUES ({name}, 1, {now + (long)Window.TotalMilliseconds})
                    ON CONFLICT (name) DO UPDATE SET count = attempts.count + 1 WHERE attempts.count < {most} RETURNING count
                    """,
                    row => row.Number(0)) > 0;
                if (isLeft) continue;
                await Forgive(work, counted[..i]);
                return false;
            }
            return true;
        });
    }

    /// <summary>Takes back a successful attempt, because a whole school may log in from one machine.</summary>
    public Task Forgive(string what, string email, string machine) => database.Do(work => Forgive(work, Counted(what, email, machine)));

    private static async Task<bool> Forgive(Work work, (string Name, int Most)[] counted)
    {
        foreach (var (name, _) in counted)
            if (await work.Run($"UPDATE attempts SET count = count - 1 WHERE name = {name} AND count > 1") == 0)
                await work.Run($"DELETE FROM attempts WHERE name = {name} AND count <= 1");
        return true;
    }

    // Always in this order, because otherwise two transactions could wait for each other. The machine comes first, so that
    // one that is refused can't fill the table with addresses.
    private (string Name, int Most)[] Counted(string what, string email, string machine) =>
    [
        .. Internet.Neighborhood(machine) is var neighborhood && neighborhood != machine ? [($"{what} {neighborhood}", 10 * settings.Attempts)] : Array.Empty<(string, int)>(),
        ($"{what} {machine}", settings.Attempts),
        ($"{what} {Secrets.Hash(email)} {machine}", 10),
        ($"{what} {Secrets.Hash(email)}", 100),
    ];
}
