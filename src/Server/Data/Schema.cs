namespace Quenta.Server.Data;

/// <summary>
/// All tables, as a list of versions. Each step runs once on every database, so never edit a released one: add a new step at the end
/// instead. Times are milliseconds since 1970, and secrets are only stored as hashes.
/// </summary>
public static class Schema
{
    public static readonly FormattableString[][] Steps = [First, Second, Third, Fourth, Fifth];

    // The first servers didn't store a version, so these tables may already exist.
    private static FormattableString[] First =>
    [
        // changes counts the writes to the player's progress. Writers lock this row.
        $"""
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY,
            email TEXT NOT NULL UNIQUE,
            verified BIGINT NOT NULL,
            name TEXT NOT NULL,
            name_key TEXT NOT NULL UNIQUE,
            password TEXT NOT NULL,
            level TEXT NOT NULL,
            created BIGINT NOT NULL,
            changes BIGINT NOT NULL)
        """,
        // One row per login. synced is the time of its program's last synchronization, knows the number of changes at that time, and wrote
        // that of its own last write.
        $"""
        CREATE TABLE IF NOT EXISTS tokens (
            hash TEXT PRIMARY KEY,
            account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            usable BIGINT NOT NULL,
            synced BIGINT NOT NULL,
            knows BIGINT NOT NULL,
            wrote BIGINT NOT NULL)
        """,
        $"CREATE INDEX IF NOT EXISTS tokens_of_account ON tokens (account)",
        // Emails whose link hasn't been opened. token is the login that waits for it, or empty.
        $"""
        CREATE TABLE IF NOT EXISTS letters (
            hash TEXT PRIMARY KEY,
            account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            email TEXT NOT NULL,
            token TEXT NOT NULL,
            until BIGINT NOT NULL)
        """,
        // kind is the type of record, day its date as a number or 0, and item identifies the record within the day.
        $"""
        CREATE TABLE IF NOT EXISTS progress (
            account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            kind TEXT NOT NULL,
            day BIGINT NOT NULL,
            item TEXT NOT NULL,
            body TEXT NOT NULL,
            changed BIGINT NOT NULL,
            PRIMARY KEY (account, kind, day, item))
        """,
        // state is the relation of account to other: following or blocked. Without a row, it is neither.
        $"""
        CREATE TABLE IF NOT EXISTS relations (
            account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            other TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            state TEXT NOT NULL,
            since BIGINT NOT NULL,
            PRIMARY KEY (account, other))
        """,
        $"CREATE INDEX IF NOT EXISTS relations_to_other ON relations (other)",
        $"""
        CREATE TABLE IF NOT EXISTS invites (
            id TEXT PRIMARY KEY,
            account TEXT NOT NULL UNIQUE REFERENCES accounts (id) ON DELETE CASCADE)
        """,
        $"""
        CREATE TABLE IF NOT EXISTS attempts (
            name TEXT PRIMARY KEY,
            count BIGINT NOT NULL,
            until BIGINT NOT NULL)
        """,
    ];

    private static FormattableString[] Second =>
    [
        // Old servers accepted records without a content id. Requests about their players then failed.
        $"""DELETE FROM progress WHERE kind = 'step' AND body NOT LIKE '%"contentId":"%' OR kind = 'score' AND body NOT LIKE '%"annotationId":"%'""",
        // The machine that requested the email, because its attempts are counted.
        $"ALTER TABLE letters ADD COLUMN machine TEXT NOT NULL DEFAULT ''",
    ];

    private static FormattableString[] Third =>
    [
        // The XP of the latest days as the login's program knows it; empty if that isn't known.
        $"ALTER TABLE tokens ADD COLUMN days TEXT NOT NULL DEFAULT ''",
    ];

    private static FormattableString[] Fourth =>
    [
        // The length of all bodies in progress.
        $"ALTER TABLE accounts ADD COLUMN size BIGINT NOT NULL DEFAULT 0",
        $"UPDATE accounts SET size = (SELECT COALESCE(SUM(LENGTH(body)), 0) FROM progress WHERE account = id)",
    ];

    private static FormattableString[] Fifth =>
    [
        // The time of the login.
        $"ALTER TABLE tokens ADD COLUMN since BIGINT NOT NULL DEFAULT 0",
    ];
}
