namespace Quenta.Server.Data;

/// <summary>
/// All tables, as one version after the other has made them. Each step runs once on every database, so one that was released
/// is never edited: what changes is a new step at the end. Times are milliseconds since 1970; secrets are kept as hashes only.
/// </summary>
public static class Schema
{
    public static readonly FormattableString[][] Steps = [First, Second];

    // The first servers didn't count, so its tables may be there already.
    private static FormattableString[] First =>
    [
        // changes counts what was written to the player's progress, and is locked by whoever writes.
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
        // One for each login. synced is when its program last asked for the account, knows the number of changes then,
        // wrote the number of its own last one.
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
        // Letters whose link was not opened yet. token is the login that waits for it, or empty.
        $"""
        CREATE TABLE IF NOT EXISTS letters (
            hash TEXT PRIMARY KEY,
            account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            email TEXT NOT NULL,
            token TEXT NOT NULL,
            until BIGINT NOT NULL)
        """,
        // kind is that of the record, day its date as a number or 0, item which one it is of that day.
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
        // state is what account does towards other: following or blocked. Without a row it is neither.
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
        // Records of nothing were taken once, and nobody could be told of the player who had one.
        $"""DELETE FROM progress WHERE kind = 'step' AND body NOT LIKE '%"contentId":"%' OR kind = 'score' AND body NOT LIKE '%"annotationId":"%'""",
        // The machine that asked for the letter, as its attempts are counted.
        $"ALTER TABLE letters ADD COLUMN machine TEXT NOT NULL DEFAULT ''",
    ];
}
